/*
 * Builds the context menu of a row in the process instance list. Most items only name a command
 * and its arguments, so the commands decide what happens and when an item can be used. The filter
 * item depends on the clicked column: dates and durations open a submenu of ranges, other columns
 * filter by the cell's value. Since rows hold display texts, event types are turned back into the
 * engine's values first.
 */
import { EventType } from '../../../../engine-client/process-model/enumerations';
import type { MenuItem } from '../../../../workbench/menus/MenuItem';
import { getHumanizedDateTime } from '../../../engine-core/shared/dateTimes';
import { getEventTypeText } from '../../../engine-core/shared/displayTexts';
import { createMenuItems, divider, getRowMenuId, type RowMenuArgs } from '../menus';
import type { EditorDocumentProcessInstanceList as Model } from './EditorDocumentProcessInstanceList';
import type { ProcessInstanceListEntry as Row } from './ProcessInstanceListEntry';
import { processInstanceList } from './processInstanceList';

const prefix = 'tolvaneBrowser.processInstanceList';
const item = createMenuItems(getRowMenuId(processInstanceList));

export function buildProcessInstanceMenu({ model, row, columnName }: RowMenuArgs<Model, Row>): MenuItem[] {
  const { engineUrl } = model;
  const { processDefinitionId, processInstanceId, processModelId } = row;
  // Copying needs just the row and the key of the field, not the model.
  const copy = (label: string, id: string, key: keyof Row) => item(label, id, `${prefix}.copyProcessInstanceProperty`, row, key);
  return [
    item('Open Process Model', 'open-process-model', 'tolvaneBrowser.openRemoteDiagram', {
      engineUrl,
      processDefinitionId,
      processInstanceId,
      processModelId,
    }),
    divider,
    item('Terminate', 'terminate-process-instance', `${prefix}.terminateProcessInstance`, model, row),
    item('Retry', 'retry-process-instance', `${prefix}.retryProcessInstance`, model, row),
    item('Delete', 'delete-process-instance', `${prefix}.deleteProcessInstance`, model, row),
    divider,
    {
      type: 'menu',
      id: `${getRowMenuId(processInstanceList)}/copy-options`,
      label: 'Copy',
      submenu: [
        copy('Process Instance ID', 'copy-process-instance-id', 'processInstanceId'),
        copy('Correlation ID', 'copy-correlation-id', 'correlationId'),
      ],
    },
    divider,
    buildFilterItem(model, row, columnName as keyof Row | undefined),
    divider,
    item('Show Start Token', 'show-start-token', `${prefix}.showStartTokenModal`, row),
    item('Show End Token', 'show-end-token', `${prefix}.showEndTokenModal`, row),
    item('Show Error', 'show-error', `${prefix}.showErrorModal`, row),
  ];
}

/**
 * The keys must equal those of dateRanges in the commands, as filterByDate is disabled for a range
 * that it doesn't know.
 */
const dateRanges = {
  after: 'After',
  before: 'Before',
  'same-day-before': 'Same day before',
  'same-day-after': 'Same day after',
};

/** Leaves the instances that have in this column what the clicked one has. */
function buildFilterItem(model: Model, row: Row, column: keyof Row | undefined): MenuItem {
  // The range always goes last, after the model and the extra arguments. Both commands rely on
  // this: filterByDate takes column, value, range and filterByDuration takes seconds, range.
  const submenu = (ranges: Record<string, string>, command: string, ...args: unknown[]): MenuItem => ({
    type: 'menu',
    id: `${getRowMenuId(processInstanceList)}/filter`,
    label: `Filter by ${getMenuName(column!)}`,
    submenu: Object.entries(ranges).map(([range, text]) => item(text, `filter-${range}`, `${prefix}.${command}`, model, ...args, range)),
  });
  if (column === 'createdAt' || column === 'finishedAt')
    return submenu(dateRanges, 'filterByDate', column, getHumanizedDateTime(row[column]));
  if (column === 'durationInMilliseconds') {
    // 1500 ms becomes '1.5', which the command multiplies back to 1500. A missing or zero duration
    // gives undefined, and the command is then disabled because that is no number above zero.
    const seconds = row.durationInMilliseconds ? String(row.durationInMilliseconds / 1000) : undefined;
    return submenu({ greaterThan: 'Greater than or equal', lessThan: 'Less than' }, 'filterByDuration', seconds);
  }
  // Undefined when no column was clicked or its value can't be searched for. The item then stays
  // in the menu under the name 'Filter by value', and its command is disabled. The label is safe
  // to build because a defined value implies a column.
  const value = column && getFilterValue(row, column);
  const label = `Filter by ${value === undefined ? 'value' : getMenuName(column!)}`;
  return item(label, 'filter', `${prefix}.filter`, model, column, value);
}

/** Nothing for tokens and other records, which an engine can't look for. */
function getFilterValue(row: Row, column: keyof Row): unknown {
  if (column === 'startToken' || column === 'endToken') return undefined; // they may be plain texts
  // State and event types are filters with several choices, so a single value is given as a list
  // like the one that the panes produce.
  if (column === 'state') return [row.state];
  if (column === 'startEventType' || column === 'endEventType') return [getEventTypeValue(row[column])];
  const value = row[column];
  // Errors and metadata are objects and drop out here. So does null, whose typeof is 'object' as
  // well.
  return typeof value === 'object' ? undefined : value;
}

/** Null for a plain event. */
function getEventTypeValue(text: string): EventType | null {
  // Called without a type, getEventTypeText gives the text of a plain event. Comparing with it
  // keeps this in step with createEntry, which writes the same text for an instance without a
  // type.
  if (text === getEventTypeText()) return null;
  // Searches backwards by producing the text of each type until one matches, which works only
  // while the texts differ from each other. A text that matches none also ends as null.
  return Object.values(EventType).find((eventType) => getEventTypeText(eventType) === text) ?? null;
}

/** The entries have always written these words otherwise than the table. */
function getMenuName(column: keyof Row): string {
  // The lookup can't fail: the column table has an entry for each key of a row, and all of them
  // end up in columns.
  const { label } = processInstanceList.columns.find(({ key }) => key === column)!;
  // Only the first 'ID' and the first ' by ' are replaced, so a label 'Correlation ID' reads
  // 'Correlation Id' in the menu.
  return label.trim().replace('ID', 'Id').replace(' by ', ' By ');
}
