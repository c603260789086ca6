/*
 * Builds the menu of a single row in the list of process models. Items that only need to identify
 * a process get plain ids and the engine's URL. Those that change the engine get the model and the
 * row themselves, because their commands refresh the list and look for other processes of the same
 * diagram.
 */
import type { MenuItem } from '../../../../workbench/menus/MenuItem';
import { createMenuItems, divider, getRowMenuId, type RowMenuArgs } from '../menus';
import type { EditorDocumentProcessModelList as Model } from './EditorDocumentProcessModelList';
import { processModelList, type FlattenedProcessModel as Row } from './processModelList';

/**
 * Has to agree with the prefix under which the commands are registered.
 */
const prefix = 'tolvaneBrowser.processModelList';
const item = createMenuItems(getRowMenuId(processModelList));

export function buildProcessModelMenu({ model, row }: RowMenuArgs<Model, Row>): MenuItem[] {
  const { engineUrl } = model;
  const { processDefinitionId, processModelId, processModelName, isExecutable, isSingleton } = row;
  const process = { engineUrl, processDefinitionId, processModelId };
  // Starting takes more than the ids: the name and both flags of the row go along.
  const start = { ...process, processModelName, isExecutable, isSingleton };
  return [
    item('Open', 'open', 'tolvaneBrowser.openRemoteDiagram', process),
    {
      type: 'menu',
      id: `${getRowMenuId(processModelList)}/start`,
      label: 'Start',
      submenu: [
        item('Start in Debugger', 'start-in-debugger', 'engine.startProcessAndOpenDebugger', start),
        item('Custom Start in Debugger ...', 'custom-start-in-debugger', 'engine.customStartProcessAndOpenDebugger', start),
      ],
    },
    divider,
    item('Download', 'download', 'engine.downloadProcess', process),
    divider,
    item('Show Process Instances for Model', 'show-process-instances', 'tolvaneBrowser.showInstancesForModel', engineUrl, processModelId),
    divider,
    item(
      isExecutable ? 'Disable' : 'Enable',
      'toggle-process-model-executable-flag',
      `${prefix}.toggleSelectedProcessModelEnabled`,
      model,
      row,
    ),
    item('Remove from Engine', 'remove-from-engine', `${prefix}.undeploySelectedProcessModel`, model, row),
  ];
}
