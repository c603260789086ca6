/*
 * Builds descriptors for the badges that diagrams have in common; nothing is drawn here. Badges
 * whose text is fixed come from a factory and need only an element's id, the others take what
 * varies as arguments. Both ways end in createBadge, which pairs the OverlayBadge component with
 * its props for the overlay manager to draw later.
 */
import type { ComponentProps } from 'react';
import type { Halvek } from '../../../../workbench/Halvek';
import { OverlayPosition, type PositionedOverlay } from './BpmnElementOverlayDescriptor';
import { OverlayBadge } from './OverlayBadge';

/** Id → class names of the icon sheets. */
export const overlayIcons: Record<string, string> = {
  'bpmn/element/overlay/preScript': 'bpmn-icon-script',
  'bpmn/element/overlay/postScript': 'bpmn-icon-script',
  'bpmn/element/overlay/documentation': 'far fa-file-alt',
  'bpmn/element/overlay/processNotExecutable': 'fas fa-exclamation-triangle fa-2x',
  'bpmn/element/overlay/singletonProcess': 'fad fa-arrow-alt-circle-up',
  'bpmn/element/overlay/taskSkipped': 'far fa-fast-forward',
  'bpmn/element/overlay/initialValue': 'fas fa-brackets-curly',
};

/**
 * Data contracts and initial values use it too, so its style is not for scripts alone.
 */
const scriptClass = 'flow-node-overlay__script-indicator';

export const createPreScriptBadge = createBadgeFactory('bottomLeft', 'preScript', 'Flow Node has Pre Script', scriptClass);
export const createPostScriptBadge = createBadgeFactory('bottomRight', 'postScript', 'Flow Node has Post Script', scriptClass);
export const createDataObjectInitialValueIndicatorBadge = createBadgeFactory(
  'topLeft',
  'initialValue',
  'Data Object has Initial Value',
  scriptClass,
);
export const createProcessNotExecutableOverlay = createBadgeFactory(
  'topRight',
  'processNotExecutable',
  'Process is not marked as executable',
  'bpmn-element-overlay__process-not-executable',
);
export const createSingletonProcessOverlay = createBadgeFactory(
  'topRight',
  'singletonProcess',
  'This process is a Singleton and will only be active one instance at a time.',
  'bpmn-element-overlay__process-is-singleton',
);
/**
 * The top right corner is shared with other badges. Where an element has several, they stand in
 * the order of its descriptors.
 */
export const createTaskSkippedIndicator = createBadgeFactory(
  'topRight',
  'taskSkipped',
  'This task is skipped and will finish automatically.',
  'flow-node-overlay__task-skipped',
);

export const createDataContractBadge = (elementId: string): PositionedOverlay =>
  createBadge(elementId, OverlayPosition.topRight, {
    className: scriptClass,
    tooltip: 'Flow Node has Data Contract',
    icons: ['far fa-file-contract dataContract-marker-indicator'],
  });

/**
 * The handler becomes part of the props that are compared before drawing: passing the same
 * function each time spares the element a new drawing.
 */
export const createDocumentationBadge = (elementId: string, onClick: (elementId: string) => void): PositionedOverlay =>
  createBadge(elementId, OverlayPosition.topRight, {
    className: 'flow-node-overlay__docu-indicator',
    tooltip: 'View Element Documentation',
    icons: ['bpmn/element/overlay/documentation'],
    onClick,
  });

/**
 * The count is taken as it is, so the caller decides when there are too many: a 1 would give the
 * warning as well.
 */
export const createMultipleOutgoingSequenceFlowsWarning = (elementId: string, count: number): PositionedOverlay =>
  createBadge(elementId, OverlayPosition.middleRight, {
    className: 'flow-node-overlay__multiple-outgoing-sequence-flows-indicator',
    tooltip: `Error: Flow Node has ${count} outgoing Sequence Flows. Only one is allowed.`,
    text: String(count),
  });

/**
 * Being below the element, it takes part in the search for a free place, where it counts as 24
 * wide because it has no text. It does not ask to stay large, so alone it shrinks with the
 * diagram.
 */
export const createCallActivityTargetLink = (
  { commands }: Halvek,
  elementId: string,
  command: string,
  commandArgs: unknown[],
  tooltip = 'Open Target Process in new tab',
): PositionedOverlay =>
  createBadge(elementId, OverlayPosition.below, {
    className: 'bpmn-element-overlay__below-item bpmn-element-overlay__below-item--action',
    tooltip,
    icons: ['fal fa-external-link', 'fas fa-external-link'],
    // The click handler is fetched at the click, not when the badge is made. The element's id is
    // not needed, as the arguments are already bound. This function is a new one on each call, so
    // a rebuilt badge never equals the previous one.
    onClick: (_elementId, event) => commands.getClickHandler()(command, commandArgs)(event),
  });

/**
 * The icon is the end of a key in overlayIcons: 'preScript' becomes
 * 'bpmn/element/overlay/preScript'.
 */
function createBadgeFactory(position: keyof typeof OverlayPosition, icon: string, tooltip: string, className: string) {
  return (elementId: string) =>
    createBadge(elementId, OverlayPosition[position], { className, tooltip, icons: [`bpmn/element/overlay/${icon}`] });
}

/**
 * The id is needed twice: the manager groups descriptors by it, and the badge passes it to its
 * click handler.
 */
const createBadge = (
  elementId: string,
  position: OverlayPosition,
  badge: Omit<ComponentProps<typeof OverlayBadge>, 'elementId'>,
): PositionedOverlay => ({ type: 'positioned', elementId, position, overlayElement: OverlayBadge, overlayProps: { elementId, ...badge } });
