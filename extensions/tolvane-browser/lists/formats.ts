import { getHumanizedDateTime } from '../../engine-core/shared/dateTimes';
import type { CellContent, Column } from './EngineList';

// How cells show their values.

export const formatText = (value: unknown): CellContent => (value ? String(value) : null);

/** Where nothing is drawn for an empty text. */
export const formatPlainText = (value: unknown): CellContent => String(value ?? '');

export const formatDate = (value: unknown): CellContent => getHumanizedDateTime(value as Date) || null;

/** As users write it where they live. */
export const formatLocalDate = (value: unknown): CellContent =>
  (value as Date | undefined)?.toLocaleString().replace(/ (?=\D+$)/, '\u00a0') ?? null; // no time without its "PM"

export const isDateFormat = (format: Column['format']): boolean => format === formatDate || format === formatLocalDate;

export const formatYesNo = (value: unknown): CellContent => (value ? 'Yes' : 'No');

export const formatShortened =
  (shorten: (id: string) => string) =>
  (value: unknown): CellContent =>
    value ? { text: shorten(String(value)), tooltip: String(value) } : null;

/** A token or another record; an empty one says nothing. Only its beginning is shown: there may be hundreds of large ones in a list. */
export function formatJson(value: unknown): CellContent {
  const isEmpty = value === undefined || value === null || (typeof value === 'object' && Object.keys(value).length === 0);
  if (isEmpty) return null;
  const text = JSON.stringify(value, null, 2);
  const beginning = text.slice(0, 400).split('\n', 8).join('\n');
  return { text: text.slice(0, 100), tooltip: beginning === text ? text : `${beginning}\n…` };
}
