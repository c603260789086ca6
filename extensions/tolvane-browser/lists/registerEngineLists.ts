/*
 * Registers the three lists of an engine with the workbench: process models, process instances and
 * cyclic timers. For each of them registerList sets up the document type, the shared commands and
 * the menus, then the list's own commands and its panes follow. One renderer serves all three,
 * while the model class, the row menu and the filter panes differ. The help texts of all lists are
 * registered together at the end.
 */
import { loadView } from '../../../components/loadView';
import { registerCommands } from '../../../workbench/commands/registerCommands';
import type { EditorDocumentModelClass } from '../../../workbench/editors/EditorDocumentModel';
import type { Halvek } from '../../../workbench/Halvek';
import type { MenuItem } from '../../../workbench/menus/MenuItem';
import { canOpenEngineDocument } from '../../engine-core/shared/canOpenEngineDocument';
import { cyclicTimerCommands } from './cyclic-timers/commands';
import { cyclicTimersList } from './cyclic-timers/cyclicTimersList';
import { EditorDocumentCyclicTimersList } from './cyclic-timers/EditorDocumentCyclicTimersList';
import { cyclicTimerFilterPanes } from './cyclic-timers/filterPanes';
import { buildCyclicTimerMenu } from './cyclic-timers/menu';
import { type EngineList, getListDocumentType, getListSlug } from './EngineList';
import { createListExportCommands } from './exportCommands';
import { listHelpTexts } from './helpTexts';
import { createListCommands } from './listCommands';
import { buildFilterMenu, buildTableOptionsMenu, getFilterMenuId, getRowMenuId, getTableOptionsMenuId } from './menus';
import { ListSettings } from './panes/ListSettings';
import { registerPanes } from './panes/registerPanes';
import { processInstanceCommands } from './process-instances/commands';
import { EditorDocumentProcessInstanceList } from './process-instances/EditorDocumentProcessInstanceList';
import { processInstanceFilterPanes } from './process-instances/filterPanes';
import { buildProcessInstanceMenu } from './process-instances/menus';
import { processInstanceList } from './process-instances/processInstanceList';
import { processModelCommands } from './process-models/commands';
import { EditorDocumentProcessModelList } from './process-models/EditorDocumentProcessModelList';
import { processModelFilterPanes } from './process-models/filterPanes';
import { buildProcessModelMenu } from './process-models/menu';
import { processModelList } from './process-models/processModelList';

/**
 * The view is imported only when loadView calls this function. It is created once for the module,
 * so that all lists share the same component; a new one for each call would be a different
 * component to React.
 */
const EngineListRenderer = loadView(async () => (await import('./view/EngineListRenderer')).EngineListRenderer);
const ProcessInstanceListSettings = loadView(
  async () => (await import('./process-instances/ProcessInstanceListSettings')).ProcessInstanceListSettings,
);

/** What an engine holds, in three lists. The panes of each go before those of the one registered earlier. */
export function registerEngineLists(halvek: Halvek): void {
  // The order of these three blocks matters, since it decides the order of the panes.
  registerList(halvek, processModelList, EditorDocumentProcessModelList, buildProcessModelMenu);
  registerCommands(halvek, processModelCommands);
  registerPanes(
    halvek,
    processModelList,
    {
      name: 'ProcessModelListSettingsPane',
      title: 'Process Model List Settings',
      content: ListSettings,
      helpTextId: 'tolvaneBrowser/properties/process-model-list',
    },
    processModelFilterPanes,
  );

  // This list brings its own settings pane; the other two share ListSettings.
  registerList(halvek, processInstanceList, EditorDocumentProcessInstanceList, buildProcessInstanceMenu);
  registerCommands(halvek, processInstanceCommands);
  registerPanes(
    halvek,
    processInstanceList,
    {
      name: 'ProcessInstanceListSettings',
      title: 'Process Instance List Settings',
      content: ProcessInstanceListSettings,
      helpTextId: 'tolvaneBrowser/properties/process-instance-list',
    },
    processInstanceFilterPanes,
  );

  registerList(halvek, cyclicTimersList, EditorDocumentCyclicTimersList, buildCyclicTimerMenu);
  registerCommands(halvek, cyclicTimerCommands);
  registerPanes(
    halvek,
    cyclicTimersList,
    {
      name: 'CyclicTimersListSettingsPane',
      title: 'Cyclic Timers List Settings',
      content: ListSettings,
      helpTextId: 'tolvaneBrowser/properties/cyclic-timers',
    },
    cyclicTimerFilterPanes,
  );

  halvek.helpTexts.registerHelpTexts(listHelpTexts);
}

/**
 * Each builder takes the arguments of its own model and row. With never as the parameter type all
 * of them fit here, at the price that the compiler does not check that the builder belongs to the
 * list.
 */
function registerList(
  halvek: Halvek,
  list: EngineList,
  modelConstructor: EditorDocumentModelClass,
  buildRowMenu: (args: never) => MenuItem[],
): void {
  const { editors, menus } = halvek;
  // The names below derive from the kind: ProcessModelList gives the URI
  // tolvaneBrowser:ProcessModelList, the key ProcessModelListDocumentRenderer and the key
  // EditorDocumentProcessModelList. The pattern has no end, so that a query may follow; for the
  // same reason no kind may begin with the whole of another.
  const { kind } = list;
  editors.registerDocumentType(getListDocumentType(list), {
    uriMatch: new RegExp(`tolvaneBrowser:${kind}`),
    rendererKey: `${kind}DocumentRenderer`,
    rendererConstructor: EngineListRenderer,
    modelKey: `EditorDocument${kind}`,
    modelConstructor,
    icon: `tolvaneBrowser/document-type/${getListSlug(list)}`,
    canOpen: (uri) => canOpenEngineDocument(halvek, uri),
  });
  // Both tables are merged into one, in which an export command would replace a list command of
  // the same id.
  registerCommands(halvek, { ...createListCommands(list), ...createListExportCommands(list) });
  // Two of the menus have the same builder for every list, but an id for each list. Only the row
  // menu differs in content.
  menus.registerMenu(getTableOptionsMenuId(list), buildTableOptionsMenu);
  menus.registerMenu(getFilterMenuId(list), buildFilterMenu);
  menus.registerMenu(getRowMenuId(list), buildRowMenu);
}
