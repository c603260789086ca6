import type { Settings } from '../../workbench/settings/SettingsManager';

/** Null stands for a column that can't be hidden. A width of 0 is that of the content. */
type Column = [key: string, isVisible: boolean | null, width: number];

/** In the order in which the lists show them. */
const processInstanceColumns: Column[] = [
  ['collapseGroup', true, 0],
  ['checkbox', null, 30],
  ['processModelId', true, 0],
  ['state', true, 0],
  ['createdAt', true, 0],
  ['finishedAt', true, 0],
  ['processInstanceId', true, 0],
  ['startEventId', false, 0],
  ['startEventType', false, 0],
  ['startToken', false, 0],
  ['durationInMilliseconds', true, 0],
  ['endEventId', false, 0],
  ['endEventType', false, 0],
  ['endToken', false, 0],
  ['error', false, 0],
  ['correlationId', true, 0],
  ['parentProcessInstanceId', false, 0],
  ['embeddedProcessModelId', false, 0],
  ['ownerId', false, 0],
  ['startedByRootAccessToken', false, 0],
  ['processModelName', false, 0],
  ['processModelVersion', false, 0],
  ['processDefinitionId', false, 0],
  ['processInstanceMetadata', false, 0],
  ['correlationMetadata', false, 0],
  ['options', null, 75],
];

const processModelColumns: Column[] = [
  ['checkbox', null, 50],
  ['processModelName', true, 250],
  ['processModelId', true, 250],
  ['processDefinitionId', true, 250],
  ['version', false, 100],
  ['isExecutable', false, 100],
  ['isSingleton', false, 100],
  ['deployedAt', false, 175],
  ['deployedByUserId', false, 250],
  ['options', null, 75],
];

const cyclicTimerColumns: Column[] = [
  ['checkbox', null, 50],
  ['crontab', true, 100],
  ['enabled', true, 100],
  ['startEventId', true, 250],
  ['processModelId', true, 250],
  ['processDefinitionId', true, 250],
  ['nextTriggerDate', true, 175],
  ['lastTriggerDate', false, 175],
  ['lastStartedProcessInstance', false, 225],
  ['startedProcessInstances', false, 175],
  ['options', null, 75],
];

/** Maps with a "*" hold further entries by the address of an engine or authority. */
export const defaultSettings: Settings = {
  'tolvaneBrowser.autoLogin': true,
  'tolvaneBrowser.connections.showInSeperateActivityPane': true,
  ...createListSettings('processInstanceList', processInstanceColumns),
  'tolvaneBrowser.processInstanceList.queryCountEnabled': { '*': false },
  'tolvaneBrowser.processInstanceList.defaultLimit': { '*': 50 },
  ...createListSettings('processModelList', processModelColumns),
  ...createListSettings('cyclicTimersList', cyclicTimerColumns),
  'tolvaneBrowser.cyclicTimersList.queryCountEnabled': { '*': false },
  'tolvaneBrowser.authorityConfiguration': {
    '*': {
      clientId: 'quarrow',
      scope: 'openid profile email engine_read engine_observer engine_write engine_admin',
      responseType: 'code',
    },
  },
  'tolvaneBrowser.dontAskForAuthorityConfigurationMigration.clientIdAndResponseTypeMigration': false,
};

function createListSettings(list: string, columns: Column[]): Settings {
  const visibility = columns.filter(([, isVisible]) => isVisible !== null).map(([key, isVisible]) => [key, isVisible]);
  return {
    [`tolvaneBrowser.${list}.autoRefresh`]: false,
    [`tolvaneBrowser.${list}.filterUsesPartialMatching`]: false,
    [`tolvaneBrowser.${list}.columnVisibility`]: { '*': Object.fromEntries(visibility) },
    [`tolvaneBrowser.${list}.columnWidths`]: { '*': Object.fromEntries(columns.map(([key, , width]) => [key, width])) },
  };
}
