/*
 * Defines the process instance list for the generic list code: columns, row identity, actions,
 * exports and the engine notifications it names. One record of columns is the source for three
 * orders. Its own order serves the column menu and the exports, while the table moves a few
 * important columns to the front. Formats turn row values into cells, and a few are replaced for
 * CSV.
 */
import { uniq } from 'es-toolkit';
import { getHumanizedDurationFromValue } from '../../../engine-core/shared/dateTimes';
import { processInstanceNames } from '../../../engine-core/shared/displayTexts';
import { getShortCorrelationId, getShortProcessInstanceId } from '../../../engine-core/shared/shortIds';
import type { Column, CsvColumn, EngineList } from '../EngineList';
import { formatDate, formatJson, formatShortened, formatText, formatYesNo } from '../formats';
import type { ProcessInstanceListEntry } from './ProcessInstanceListEntry';

type Key = keyof ProcessInstanceListEntry;

/**
 * Zero and missing durations both give null, so a cell shows nothing for them. The CSV format
 * turns that null into an empty text.
 */
const formatDuration = (value: unknown) => (value ? getHumanizedDurationFromValue(value as number) : null);
const formatId = formatShortened(getShortProcessInstanceId);

/** A sub-process has the id of the process around it: its own one tells them apart. */
function formatModelId(value: unknown, row: object): string {
  // An embedded instance of sub-process S in process P reads 'P › S', any other just 'P'. The
  // embedded id sits in another field, which is why this format needs the whole row.
  const { embeddedProcessModelId } = row as ProcessInstanceListEntry;
  return embeddedProcessModelId ? `${value} › ${embeddedProcessModelId}` : String(value);
}

/** By subject: in this order they stand in the menu of the columns and in the CSV file. */
const columns: Record<Key, [isVisible: boolean, format?: Column['format'], more?: Partial<Column>]> = {
  createdAt: [true, formatDate],
  startEventId: [false],
  startEventType: [false],
  startToken: [false, formatJson],
  finishedAt: [true, formatDate],
  durationInMilliseconds: [true, formatDuration],
  endEventId: [false],
  endEventType: [false],
  endToken: [false, formatJson],
  state: [true],
  error: [false, formatJson],
  correlationId: [true, formatShortened(getShortCorrelationId)],
  processInstanceId: [true, formatId],
  parentProcessInstanceId: [false, formatId],
  embeddedProcessModelId: [
    false,
    formatShortened((id) => id),
    { isLeftByShowAll: true, isSupported: (engines, url) => engines.engineSupportsReworkedSubProcesses(url) },
  ],
  ownerId: [false],
  startedByRootAccessToken: [false, formatYesNo, { menuId: 'started-by-root-access-token' }],
  processModelId: [true, formatModelId],
  processModelName: [false],
  processModelVersion: [false, formatText, { isSupported: (engines, url) => engines.engineSupportsVersionsInProcessInstanceQuery(url) }],
  processDefinitionId: [false],
  processInstanceMetadata: [false, formatJson],
  correlationMetadata: [false, formatJson],
};
/**
 * Object.keys returns these names in the order in which they are written, so moving an entry above
 * also moves it in the column menu and the exports.
 */
const order = Object.keys(columns) as Key[];
/**
 * These come first in the table and the rest follow in the order above. uniq keeps the first
 * occurrence of a key, so none of the five appears again further on.
 */
const firstInTable: Key[] = ['processModelId', 'state', 'createdAt', 'finishedAt', 'processInstanceId'];

/**
 * JSON.stringify returns undefined for undefined, hence the empty text. A plain text token is
 * written with its quotes, and null as the word null.
 */
const writeToken = (value: unknown) => (value === undefined ? '' : JSON.stringify(value));
/**
 * Only columns whose CSV text is set here have an entry. For the others the export gets an
 * undefined format.
 */
const csvFormats: Partial<Record<Key, CsvColumn['format']>> = {
  startToken: writeToken,
  endToken: writeToken,
  durationInMilliseconds: (value) => formatDuration(value) ?? '',
  processModelId: formatModelId,
};

export const processInstanceList: EngineList<ProcessInstanceListEntry> = {
  kind: 'ProcessInstanceList',
  title: 'Process Instances',
  tabLabel: 'Instances',
  columns: uniq([...firstInTable, ...order]).map((key) => {
    // An entry without a format falls back to formatText. The extras are spread last, so they can
    // add to or replace the values set here.
    const [isVisible, format = formatText, more] = columns[key];
    return { key, label: processInstanceNames[key], isVisible, width: 0, format, ...more };
  }),
  fixedWidths: { collapseGroup: 0, checkbox: 30, options: 75 },
  menuOrder: order,
  getRowId: ({ processInstanceId }) => processInstanceId,
  // Only embedded instances name a parent. One with a parent but no embedded model, such as a
  // process started by a call activity, remains a row of its own.
  getParentId: ({ embeddedProcessModelId, parentProcessInstanceId }) => (embeddedProcessModelId ? parentProcessInstanceId : undefined),
  bulkActions: [
    ['Terminate', 'tolvaneBrowser.processInstanceList.terminateMultipleProcessInstances'],
    ['Retry', 'tolvaneBrowser.processInstanceList.retryMultipleProcessInstances'],
    ['Delete', 'tolvaneBrowser.processInstanceList.deleteMultipleProcessInstances'],
  ],
  openAction: {
    label: 'Open Instance in Debugger',
    command: 'tolvaneBrowser.openProcessInstanceInDebugger',
    // The debugger command reads the engine's URL from engineInfo.url and is disabled without it,
    // so the URL has to be nested like this. The exports below leave out embeddedProcessModelId as
    // a column of its own; in the CSV file, formatModelId already writes it behind the model id.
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
      .map((key) => ({ key, label: processInstanceNames[key], format: csvFormats[key] })),
  },
  isLimited: true,
  hasFilterPresets: true,
};
