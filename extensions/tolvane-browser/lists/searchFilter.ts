import type { FilterValue } from '../../../engine-client/records/queries';
import { isShortId } from '../../engine-core/shared/shortIds';
import { readPartialDate } from './readPartialDate';

/** How an engine is asked for a text that somebody typed. An id is found as the table shows it, too. */
export function createSearch(typed: unknown, partialMatch: boolean): FilterValue | undefined {
  const searchString = typeof typed === 'string' ? typed.trim() : '';
  if (searchString === '') return undefined;
  const searchParams = [{ searchString, caseSensitive: false, partialMatch }];
  // the hyphen stands behind the first part and no other of this length
  if (isShortId(searchString)) searchParams.push({ searchString: `${searchString}-`, caseSensitive: false, partialMatch: true });
  return { operator: 'or', searchParams };
}

/** A bound that is no date (yet) does not count. */
export function createDateBound(range: unknown, bound: 'after' | 'before'): Date | undefined {
  const text = (range as Record<string, string> | undefined)?.[bound];
  return (text && readPartialDate(text)) || undefined;
}
