/*
 * Gives each kind of change its icon classes and builds the table of icon ids from them, so that
 * `moved` is registered as `bpmn-diff/element/moved`, the id the pane's badges ask for.
 */
import type { ChangeAction } from './classification/BpmnDiff';

export const changeIcons: Record<ChangeAction, string> = {
  moved: 'far fa-arrows-alt',
  deleted: 'fad fa-minus-circle',
  added: 'fad fa-plus-circle',
  updated: 'fad fa-pen-alt',
};

export const tabIcon = 'bpmn-diff/editor-tab/default';

export const icons: Record<string, string> = {
  [tabIcon]: 'fal fa-columns bpmn__diff-view--tab-icon',
  ...Object.fromEntries(Object.entries(changeIcons).map(([action, icon]) => [`bpmn-diff/element/${action}`, icon])),
};
