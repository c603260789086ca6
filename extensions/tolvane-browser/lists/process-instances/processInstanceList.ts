import { getHumanizedDurationFromValue } from '../../../engine-core/shared/dateTimes';
import { getHumanReadableProcessInstancePropertyName } from '../../../engine-core/shared/displayTexts';
import { getShortCorrelationId, getShortProcessInstanceId } from '../../../engine-core/shared/shortIds';
import type { Column, CsvColumn, EngineList } from '../EngineList';
import { formatDate, formatJson, formatShortened, formatText, formatYesNo } from '../formats';
import type { ProcessInstanceListEntry } from './ProcessInstanceListEntry';

type Row = [key: keyof ProcessInstanceListEntry, isVisible: boolean, format?: Column['format'], more?: Partial<Column>];

const formatDuration = (value: unknown) => (value ? getHumanizedDurationFromValue(value as number) : null);
const formatId = formatShortened(getShortProcessInstanceId);

const rows: Row[] = [
  ['processModelId', true],
  ['state', true],
  ['createdAt', true, formatDate],
  ['finishedAt', true, formatDate],
  ['processInstanceId', true, formatId],
  ['startEventId', false],
  ['startEventType', false],
  ['startToken', false, formatJson],
  ['durationInMilliseconds', true, formatDuration],
  ['endEventId', false],
  ['endEventType', false],
  ['endToken', false, formatJson],
  ['error', false, formatJson],
  ['correlationId', true, formatShortened(getShortCorrelationId)],
  ['parentProcessInstanceId', false, formatId],
  [
    'embeddedProcessModelId',
    false,
    formatShortened((id) => id),
    { isLeftByShowAll: true, isSupported: (engines, url) => engines.engineSupportsReworkedSubProcesses(url) },
  ],
  ['ownerId', false],
  ['startedByRootAccessToken', false, formatYesNo, { menuId: 'started-by-root-access-token' }],
  ['processModelName', false],
  ['processModelVersion', false, formatText, { isSupported: (engines, url) => engines.engineSupportsVersionsInProcessInstanceQuery(url) }],
  ['processDefinitionId', false],
  ['processInstanceMetadata', false, formatJson],
  ['correlationMetadata', false, formatJson],
];

/** The menu of the columns and the CSV file have an order of their own: by subject. */
const order: (keyof ProcessInstanceListEntry)[] = [
  ...(['createdAt', 'startEventId', 'startEventType', 'startToken', 'finishedAt', 'durationInMilliseconds'] as const),
  ...(['endEventId', 'endEventType', 'endToken', 'state', 'error', 'correlationId', 'processInstanceId'] as const),
  ...(['parentProcessInstanceId', 'embeddedProcessModelId', 'ownerId', 'startedByRootAccessToken', 'processModelId'] as const),
  ...(['processModelName', 'processModelVersion', 'processDefinitionId', 'processInstanceMetadata', 'correlationMetadata'] as const),
];

const writeToken = (value: unknown) => (value === undefined ? '' : JSON.stringify(value));
const csvFormats: Partial<Record<string, CsvColumn['format']>> = {
  startToken: writeToken,
  endToken: writeToken,
  durationInMilliseconds: (value) => formatDuration(value) ?? '',
};

export const processInstanceList: EngineList<ProcessInstanceListEntry> = {
  kind: 'ProcessInstanceList',
  title: 'Process Instances',
  tabLabel: 'Instances',
  columns: rows.map(([key, isVisible, format = formatText, more]) => ({
    key,
    label: getHumanReadableProcessInstancePropertyName(key),
    isVisible,
    width: 0,
    format,
    ...more,
  })),
  fixedWidths: { collapseGroup: 0, checkbox: 30, options: 75 },
  menuOrder: order,
  getRowId: ({ processInstanceId }) => processInstanceId,
  bulkActions: [
    ['Terminate', 'tolvaneBrowser.processInstanceList.terminateMultipleProcessInstances'],
    ['Retry', 'tolvaneBrowser.processInstanceList.retryMultipleProcessInstances'],
    ['Delete', 'tolvaneBrowser.processInstanceList.deleteMultipleProcessInstances'],
  ],
  openAction: {
    label: 'Open Instance in Debugger',
    command: 'tolvaneBrowser.openProcessInstanceInDebugger',
    getArgs: ({ processInstanceId, processModelId, processModelName }, engineUrl) => ({
      engineInfo: { url: engineUrl },
      processInstanceId,
      processModelId,
      processModelName,
    }),
  },
  notifications: [
    'onProcessUndeployed',
    'onProcessStarted',
    'onProcessEnded',
    'onProcessError',
    'onProcessTerminated',
    'onProcessOwnerChanged',
    'onProcessInstancesDeleted',
    'onProcessInstanceMetadataChanged',
    'onCorrelationMetadataChanged',
  ],
  exports: {
    name: 'Process Instance',
    id: 'processInstances',
    fileNames: { csv: 'ProcessInstances', json: 'ProcessInstances' },
    columns: order
      .filter((key) => key !== 'embeddedProcessModelId')
      .map((key) => ({ key, label: getHumanReadableProcessInstancePropertyName(key), format: csvFormats[key] })),
  },
  hasCounter: true,
};
