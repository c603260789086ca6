import type { FilterValue } from '../../../engine-client/records/queries';
import { readPartialDate } from './readPartialDate';

/** How an engine is asked for a text that somebody typed. */
export function createSearch(searchString: unknown, partialMatch: boolean): FilterValue | undefined {
  if (typeof searchString !== 'string' || searchString === '') return undefined;
  return { operator: 'or', searchParams: [{ searchString, caseSensitive: false, partialMatch }] };
}

/** A bound that is no date (yet) does not count. */
export function createDateBound(range: unknown, bound: 'after' | 'before'): Date | undefined {
  const text = (range as Record<string, string> | undefined)?.[bound];
  return (text && readPartialDate(text)) || undefined;
}
