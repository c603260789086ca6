import type { Filters } from '../EngineListModel';
import { readPartialDate } from '../readPartialDate';
import type { FlattenedProcessModel } from './processModelList';

/** Leaves the rows that pass every filter. Texts match whatever their case, as a whole or in part. */
export function filterProcessModels(rows: FlattenedProcessModel[], filters: Filters, partialMatch: boolean): FlattenedProcessModel[] {
  const tests = Object.entries(filters).map(([key, filter]) => {
    const matches = createTest(filter, partialMatch);
    return (row: FlattenedProcessModel) => matches(row[key as keyof FlattenedProcessModel]);
  });
  return rows.filter((row) => tests.every((test) => test(row)));
}

function createTest(filter: unknown, partialMatch: boolean): (value: unknown) => boolean {
  if (typeof filter === 'string') {
    const text = filter.trim().toLowerCase();
    return (value) =>
      partialMatch
        ? String(value ?? '')
            .toLowerCase()
            .includes(text)
        : String(value ?? '').toLowerCase() === text;
  }
  if (typeof filter !== 'object' || filter === null) return (value) => value === filter;
  const { after, before } = filter as { after?: string; before?: string };
  const [start, end] = [after, before].map((text) => (text ? (readPartialDate(text)?.getTime() ?? Number.NaN) : undefined));
  return (value) => {
    const time = value instanceof Date ? value.getTime() : Number.NaN;
    return (start === undefined || time > start) && (end === undefined || time < end); // no time passes a bound that is no date
  };
}

/** What is empty comes first in ascending order. Equal rows keep the engine's order. */
export function sortProcessModels(
  rows: FlattenedProcessModel[],
  column: keyof FlattenedProcessModel,
  direction: 'ASC' | 'DESC',
): FlattenedProcessModel[] {
  const sign = direction === 'ASC' ? 1 : -1;
  return rows.toSorted((a, b) => sign * compare(a[column], b[column]));
}

const { compare: compareTexts } = new Intl.Collator();

function compare(a: unknown, b: unknown): number {
  if (!a || !b) return Number(Boolean(a)) - Number(Boolean(b));
  return typeof a === 'string' ? compareTexts(a, String(b)) : Number(a) - Number(b);
}
