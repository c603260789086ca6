/*
 * Turns the rows of a list into CSV text, with the export columns of the list deciding order,
 * labels and formats.
 */
import { getHumanizedDateTime } from '../../engine-core/shared/dateTimes';
import { writeCsvLines } from '../../engine-core/shared/writeCsvLines';
import type { EngineListModel } from './EngineListModel';

/** The list for a spreadsheet: a line of labels, then one for each row. */
export function writeCsv({ list, rows, columns }: EngineListModel): string {
  const visible = new Set(columns.getVisibleColumns().map(({ key }) => key));
  // Hidden columns are left out unless the list asks for them.
  const written = list.exports.columns.filter(({ key }) => list.exports.withHiddenColumns || visible.has(key));
  // A column's own format also gets the whole row, so it can combine several fields.
  const lines = rows.map((row) => written.map(({ key, format = formatValue }) => format(row[key as keyof typeof row], row)));
  return writeCsvLines([written.map(({ label }) => label), ...lines]);
}

function formatValue(value: unknown): string {
  if (value instanceof Date) return getHumanizedDateTime(value);
  // Null and undefined become an empty text, while 0 and false are kept as "0" and "false".
  return typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value ?? '');
}
