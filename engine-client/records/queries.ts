import type { IdentityLike } from '../identity/IdentityAccessor';

/** Why something failed inside the engine. */
export type EngineError = Pick<Error, 'message'> &
  Partial<Pick<Error, 'name' | 'stack'>> & { code?: number | string; additionalInformation?: unknown };

/** A list matches any of its values, null an empty field. */
export type FilterValue = string | number | boolean | Date | null | readonly (string | number | boolean)[] | SearchFilter;

export type Filter<Field extends string> = { [field in Field]?: FilterValue };

export interface SearchFilter {
  operator: 'or';
  searchParams: { searchString: string; caseSensitive: boolean; partialMatch: boolean }[];
}

export interface SortSettings<Column extends string = string> {
  sortBy: Column | `${Column}`;
  sortDir: 'ASC' | 'DESC';
}

export interface QueryOptions<Column extends string = string> {
  offset?: number;
  limit?: number;
  sortSettings?: SortSettings<Column>;
  /** Whether `totalCount` is needed; it is unless this is false. */
  includeCount?: boolean;
  identity?: IdentityLike;
  signal?: AbortSignal;
}

/** One page of all records that match; `totalCount` counts these. */
export type ListResult<Name extends string, Item> = { totalCount: number } & { [name in Name]: Item[] };
