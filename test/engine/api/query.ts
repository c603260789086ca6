/*
 * Turns the query string of an address into a map and applies it to rows of records. Parameters
 * listed as options steer sorting, paging and extras; every other name is a filter, and a row must
 * meet all of them. answerList runs the steps in a fixed order: filter, sort, count, then cut out
 * the page. JSON inside a parameter was split at its commas by readQuery, so it is joined again
 * before it is parsed.
 */
import { BadRequestError } from '../../../engine-client/errors/errors';
import type { SearchFilter, SortSettings } from '../../../engine-client/records/queries';

/** The parameters of an address. Each value is a list: the parts between its commas. */
export type Query = Map<string, string[]>;

/**
 * Splits at commas before decoding, so an encoded comma stays inside its value: "id=1,2%2C3" gives
 * ["1", "2,3"]. Of two parameters with the same name the last one wins, and a name without a value
 * gets [""].
 */
export function readQuery(search: string): Query {
  const pairs = search.replace(/^\?/, '').split('&').filter(Boolean);
  return new Map(
    pairs.map((pair) => {
      // Splits at the first equals sign only; "a=b=c" gives "a" and "b=c".
      const [name = '', value = ''] = pair.split(/=(.*)/s);
      return [decodeURIComponent(name), value.split(',').map(decodeURIComponent)];
    }),
  );
}

/** What a list request says besides its filters. */
const options = ['offset', 'limit', 'sortSettings', 'includeCount', 'includeXml', 'includeProcessInstances', 'delete_all_related_data'];

type Row = Record<string, unknown>;

/** One page of the records that match, under the name that the client expects. */
export function answerList(name: string, rows: object[], query: Query): object {
  const matching = sort(filterRows(rows, query), query.get('sortSettings')?.join(','));
  const offset = Number(query.get('offset')?.[0] ?? 0);
  const limit = Number(query.get('limit')?.[0] ?? matching.length);
  // Counts all matches, not just those on the page. When undefined, the field disappears from the
  // JSON.
  const totalCount = query.get('includeCount')?.[0] === 'false' ? undefined : matching.length;
  return { totalCount, [name]: matching.slice(offset, offset + limit) };
}

export const getFilters = (query: Query): [name: string, values: string[]][] => [...query].filter(([name]) => !options.includes(name));

export function filterRows<Item extends object>(rows: Item[], query: Query): Item[] {
  const filters = getFilters(query);
  return rows.filter((row) => filters.every(([name, values]) => matches(row as Row, name, values)));
}

function matches(row: Row, name: string, values: string[]): boolean {
  // The field part is lazy, so a known ending is split off: "createdBefore" gives "created" and
  // "Before". Other names leave the comparison undefined.
  const [, field, comparison] = /^(.+?)(Before|After|GreaterThan|LessThan)?$/.exec(name)!;
  if (comparison) {
    const value = row[field!] ?? row[`${field}At`]; // "createdBefore" asks for `createdAt`
    if (value === undefined) return false;
    // The type of the stored value decides between numbers and dates. What cannot be parsed
    // becomes NaN, and every comparison with it is false.
    const [left, right] = typeof value === 'number' ? [value, Number(values[0])] : [Date.parse(String(value)), Date.parse(values[0]!)];
    return comparison === 'Before' || comparison === 'LessThan' ? left < right : left > right;
  }
  const value = getValue(row, name);
  if (values[0]?.startsWith('{')) return search(String(value ?? ''), readJson(values.join(',')) as SearchFilter);
  return values.includes(String(value ?? null)); // "null" asks for what has no value
}

/** Columns that are called otherwise in a record; a reference to a flow node instance counts as its id. */
function getValue(row: Row, name: string): unknown {
  const names: Record<string, string> = {
    processModelHash: 'hash',
    processInstanceMetadata: 'metadata',
    correlationMetadata: 'correlation',
  };
  const value = row[names[name] ?? name];
  // The stringified version carries quotation marks, so a filter has to send them too.
  if (name === 'processModelVersion') return JSON.stringify(value); // as engines keep it
  if (typeof value !== 'object' || value === null) return value;
  return (value as Row).flowNodeInstanceId ?? JSON.stringify(value);
}

function search(text: string, { searchParams }: SearchFilter): boolean {
  // One hit among the search parameters is enough; an empty list matches nothing.
  return searchParams.some(({ searchString, caseSensitive, partialMatch }) => {
    const [where, what] = caseSensitive ? [text, searchString] : [text.toLowerCase(), searchString.toLowerCase()];
    return partialMatch ? where.includes(what) : where === what;
  });
}

function sort(rows: object[], settings: string | undefined): object[] {
  if (!settings) return rows;
  const { sortBy, sortDir } = readJson(settings) as SortSettings;
  const compare = (a: unknown, b: unknown) => {
    if (a === b) return 0;
    // A missing value comes first in ascending order and therefore last in descending order.
    if (a === undefined || b === undefined) return a === undefined ? -1 : 1;
    return typeof a === 'number' && typeof b === 'number' ? a - b : String(a) < String(b) ? -1 : 1;
  };
  const direction = sortDir === 'DESC' ? -1 : 1;
  return rows.toSorted((a, b) => direction * compare(getValue(a as Row, sortBy), getValue(b as Row, sortBy)));
}

function readJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch (error) {
    throw Object.assign(new BadRequestError(`This part of the query is no JSON: ${text}`), { cause: error });
  }
}
