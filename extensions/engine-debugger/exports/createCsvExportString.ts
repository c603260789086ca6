/*
 * Builds the text of a CSV export: a header row, then a row for each execution in the order
 * received. Titles and values both come from the one column list, so they stay aligned when it
 * changes. Each value becomes a string in getText before writeCsvLines joins the rows.
 */
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import { getHumanizedDateTime } from '../../engine-core/shared/dateTimes';
import { getHumanReadableFlowNodeInstancePropertyName } from '../../engine-core/shared/displayTexts';
import { writeCsvLines } from '../../engine-core/shared/writeCsvLines';

const columns: (keyof FlowNodeInstance)[] = [
  'flowNodeInstanceId',
  'flowNodeId',
  'flowNodeName',
  'flowNodeLane',
  'flowNodeType',
  'eventType',
  'previousFlowNodeInstanceId',
  'state',
  'processDefinitionId',
  'processModelId',
  'processInstanceId',
  'correlationId',
  'startToken',
  'endToken',
  'ownerId',
  'startedAt',
  'finishedAt',
  'error',
];

/** What an empty field says. */
const emptyTexts: { [column in keyof FlowNodeInstance]?: string } = { startToken: '{}', endToken: '--', error: '--' };

/** One line for each execution. */
export function createCsvExportString(flowNodeInstances: FlowNodeInstance[]): string {
  const header = columns.map(getHumanReadableFlowNodeInstancePropertyName);
  const rows = flowNodeInstances.map((instance) => columns.map((column) => getText(instance, column)));
  return writeCsvLines([header, ...rows]);
}

function getText(instance: FlowNodeInstance, column: keyof FlowNodeInstance): string {
  const value = instance[column];
  if (value instanceof Date) return getHumanizedDateTime(value);
  const emptyText = emptyTexts[column];
  // Columns without an entry in emptyTexts are written as plain strings, so a missing flowNodeLane
  // gives ''. Those with an entry go through JSON: a startToken of { a: 1 } becomes {"a":1}, a
  // missing one {}.
  if (emptyText === undefined) return String(value ?? '');
  if (value === undefined || value === null) return emptyText;
  return JSON.stringify(value);
}
