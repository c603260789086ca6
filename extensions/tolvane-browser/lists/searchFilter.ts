import type { FilterValue } from '../../../engine-client/records/queries';
import { isShortId } from '../../engine-core/shared/shortIds';
import { readPartialDate } from './readPartialDate';

/**
 * How an engine is asked for a text that somebody typed. An id is found as the table shows it, too. What was clicked stands in a list, and means
 * this very text.
 */
export function createSearch(filter: unknown, partialMatch: boolean): FilterValue | undefined {
  if (Array.isArray(filter))
    return { operator: 'or', searchParams: [{ searchString: filter[0], caseSensitive: false, partialMatch: false }] };
  const searchString = typeof filter === 'string' ? filter.trim() : '';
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
