import type { FilterValue, QueryOptions } from '../records/queries';
import { EngineRestApiSettings } from './EngineRestApiSettings';

export interface Query {
  readonly [name: string]: FilterValue | undefined;
}

export interface Address {
  /** Fill the route's placeholders. */
  ids?: { [name in keyof typeof EngineRestApiSettings.params]?: string };
  filter?: Query;
  page?: Pick<QueryOptions, 'offset' | 'limit' | 'sortSettings'>;
  /** Come after the filter and the page. */
  parameters?: Record<string, string | number | boolean | string[] | undefined>;
}

/** The address of a request, relative to the engine's. */
export function buildUrl(route: string, { ids = {}, filter = {}, page = {}, parameters = {} }: Address = {}): string {
  const { sortSettings, offset = 0, limit = 0 } = page;
  const query = [
    ...encodeMembers(filter, ','),
    ...encodeMembers({ sortSettings, offset: Math.max(offset, 0) || undefined, limit: Math.max(limit, 0) || undefined }, ','),
    ...encodeMembers(parameters, ';'),
  ];
  const path = Object.entries(ids).reduce(fillPlaceholder, route);
  return `${EngineRestApiSettings.baseRoute}/v1${path}${query.length ? '?' : ''}${query.join('&')}`;
}

function encodeMembers(members: Record<string, unknown>, separator: string): string[] {
  return Object.entries(members)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${name}=${Array.isArray(value) ? value.map(encodeValue).join(separator) : encodeValue(value)}`);
}

function encodeValue(value: unknown): string {
  if (value instanceof Date) return encodeURIComponent(value.toISOString());
  return encodeURIComponent(typeof value === 'object' ? JSON.stringify(value) : String(value));
}

function fillPlaceholder(route: string, [name, id]: [string, string]): string {
  const placeholder = EngineRestApiSettings.params[name as keyof typeof EngineRestApiSettings.params];
  return route.replace(placeholder, () => encodeURIComponent(id));
}
