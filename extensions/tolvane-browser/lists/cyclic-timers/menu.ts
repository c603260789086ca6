/*
 * Builds the menu for one row of the cyclic timers. The entries only name a command and its
 * arguments, so nothing runs while the menu is built. Opening the model reuses the open action of
 * the list, which keeps both ways of opening it alike.
 */
import type { CronjobConfiguration as Row } from '../../../../engine-client/records/CronjobConfiguration';
import type { MenuItem } from '../../../../workbench/menus/MenuItem';
import { createMenuItems, divider, getRowMenuId, type RowMenuArgs } from '../menus';
import { cyclicTimersList } from './cyclicTimersList';
import type { EditorDocumentCyclicTimersList as Model } from './EditorDocumentCyclicTimersList';

const item = createMenuItems(getRowMenuId(cyclicTimersList));

/**
 * The label of the toggle follows `row.enabled` at the time of building, while its id stays
 * `enable` in both states.
 */
export function buildCyclicTimerMenu({ model, row }: RowMenuArgs<Model, Row>): MenuItem[] {
  const { engineUrl, list } = model;
  // The property name is the last command argument; `keyof Row` makes a misspelt one fail to
  // compile.
  const copy = (label: string, id: string, key: keyof Row) =>
    item(label, id, 'tolvaneBrowser.cyclicTimersList.copyCronjobProperty', row, key);
  return [
    item('Open Process Model', 'open-process-model', 'tolvaneBrowser.openRemoteDiagram', list.openAction.getArgs(row, engineUrl)),
    divider,
    item(
      'Open last started Process Instance',
      'open-last-started-process-instance',
      'tolvaneBrowser.showLastStartedProcessInstance',
      engineUrl,
      row,
    ),
    item(
      'Show all started Process Instances',
      'open-process-instance-list',
      'tolvaneBrowser.showProcessInstancesForCronjob',
      engineUrl,
      row,
    ),
    divider,
    item(row.enabled ? 'Disable' : 'Enable', 'enable', 'engine.toggleCronjobEnabled', model, row),
    divider,
    {
      type: 'menu',
      id: `${getRowMenuId(cyclicTimersList)}/copy-options`,
      label: 'Copy',
      submenu: [
        copy('Start Event ID', 'copy-start-event-id', 'startEventId'),
        copy('Process Model ID', 'copy-process-model-id', 'processModelId'),
        copy('Process Definition ID', 'copy-process-definition-id', 'processDefinitionId'),
      ],
    },
  ];
}
