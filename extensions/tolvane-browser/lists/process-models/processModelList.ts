/*
 * Describes the list of process models as data: its row type, columns, bulk actions, open action
 * and exports. The model, the menus, the commands and the registration all refer to this one
 * object. Column keys are fields of the row, and the action ids must match those in the table of
 * commands.
 */
import type { Column, EngineList } from '../EngineList';
import { formatDate, formatPlainText, formatText, formatYesNo } from '../formats';

/** One process of a deployed diagram. */
export interface FlattenedProcessModel {
  /**
   * Identifies the row, see getRowId, so it has to be unique among all diagrams of the engine.
   */
  processModelId: string;
  processModelName: string;
  /**
   * Shared by all rows whose processes lie in the same diagram.
   */
  processDefinitionId: string;
  isExecutable: boolean;
  /** Runs once at a time. */
  isSingleton: boolean;
  /**
   * Empty when the engine gives none; such rows come first in ascending order.
   */
  version: string;
  /**
   * Must be a real Date: the filter lets no other value pass a bound, not even a text that reads
   * as a date.
   */
  deployedAt: Date;
  deployedByUserId?: string;
}

/**
 * Asked for each engine's URL, so the same column can be there for one engine and missing for
 * another.
 */
const supportsVersions: Column['isSupported'] = (engines, url) => engines.engineSupportsVersionTagForProcessModels(url);
const supportsSingletons: Column['isSupported'] = (engines, url) => engines.engineSupportsSingletonProcesses(url);

/**
 * The narrower key makes the compiler refuse a column that is no field of the row.
 */
const columns: (Column & { key: keyof FlattenedProcessModel })[] = [
  { key: 'processModelName', label: 'Model Name', menuLabel: 'Process Model Name', isVisible: true, width: 250, format: formatText },
  { key: 'processModelId', label: 'Model ID', menuLabel: 'Process Model ID', isVisible: true, width: 250, format: formatText },
  {
    key: 'processDefinitionId',
    label: 'Definition ID',
    menuLabel: 'Process Definition ID',
    isVisible: true,
    width: 250,
    format: formatText,
  },
  { key: 'version', label: 'Version', isVisible: false, width: 100, format: formatPlainText, isSupported: supportsVersions },
  { key: 'isExecutable', label: 'Executable', isVisible: false, width: 100, format: formatYesNo },
  { key: 'isSingleton', label: 'Singleton', isVisible: false, width: 100, format: formatYesNo, isSupported: supportsSingletons },
  { key: 'deployedAt', label: 'Deployed At', isVisible: false, width: 175, format: formatDate },
  { key: 'deployedByUserId', label: 'Deployed By', isVisible: false, width: 250, format: formatText },
];

export const processModelList: EngineList<FlattenedProcessModel> = {
  kind: 'ProcessModelList',
  title: 'Process Models',
  tabLabel: 'Models',
  columns,
  fixedWidths: { checkbox: 50, options: 75 },
  getRowId: ({ processModelId }) => processModelId,
  // A process that is not executable counts as switched off, but stays in the list so that it can
  // be enabled again.
  isDisabled: ({ isExecutable }) => !isExecutable,
  bulkActions: [
    ['Enable', 'tolvaneBrowser.processModelList.enableCheckedProcessModels'],
    ['Disable', 'tolvaneBrowser.processModelList.disableCheckedProcessModels'],
    ['Download', 'tolvaneBrowser.processModelList.downloadCheckedProcessModels'],
    ['Remove from Engine', 'tolvaneBrowser.processModelList.undeployCheckedProcessModels'],
  ],
  openAction: {
    label: 'Open Model',
    command: 'tolvaneBrowser.openRemoteDiagram',
    // The process id goes along so that the viewer selects this process in a diagram that may hold
    // several.
    getArgs: ({ processDefinitionId, processModelId }, engineUrl) => ({ engineUrl, processDefinitionId, processModelId }),
  },
  notifications: ['onProcessDeployed', 'onProcessUndeployed', 'onProcessIsExecutableChanged'],
  exports: {
    name: 'Process Model',
    id: 'processModels',
    fileNames: { csv: 'ProcessModels', json: 'ProcessModel' },
    columns: [
      { key: 'processModelName', label: 'Model Name' },
      { key: 'processModelId', label: 'Model ID' },
      { key: 'processDefinitionId', label: 'Definition Id' },
      { key: 'version', label: 'Version' },
      { key: 'isExecutable', label: 'Executable' },
      { key: 'isSingleton', label: 'Singleton' },
      { key: 'deployedByUserId', label: 'Deployed by' },
      { key: 'deployedAt', label: 'Deployed at' },
    ],
  },
  isLimited: false,
};
