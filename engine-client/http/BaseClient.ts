import { IdentityAccessor, type IdentityLike } from '../identity/IdentityAccessor';
import type { Raw } from '../records/mappers';
import type { QueryOptions } from '../records/queries';
import { type Address, buildUrl, type Query } from './buildUrl';
import { EngineRestApiSettings } from './EngineRestApiSettings';
import { HttpClient, type HttpMethod } from './HttpClient';

export interface ClientOptions {
  /** Sends the requests in place of the platform's own `fetch`. */
  fetch?: typeof globalThis.fetch;
  /** Told of the identity of every request. */
  onIdentity?: (accessor: IdentityAccessor) => void;
}

type Route = keyof typeof EngineRestApiSettings.paths;

interface Request extends Address {
  body?: unknown;
  identity?: IdentityLike | null;
  signal?: AbortSignal;
}

/** Proxies and servers refuse longer addresses. */
const longestAddress = 8000;

/** What the clients of all resources of an engine share. */
export class BaseClient {
  protected readonly identityAccessor: IdentityAccessor;
  private readonly httpClient: HttpClient;

  constructor(
    protected readonly engineUrl: string,
    identity?: IdentityLike,
    protected readonly options: ClientOptions = {},
  ) {
    if (!/^https?:\/\//i.test(engineUrl)) throw new TypeError(`\`${engineUrl}\` is not a valid http(s) URL!`);
    this.identityAccessor = IdentityAccessor.wrap(identity, engineUrl);
    this.httpClient = new HttpClient(engineUrl, options.fetch);
  }

  /** Without a realtime connection there is nothing to tell that the engine is offline. */
  get connected(): boolean {
    return true;
  }

  getEngineUrl(): string {
    return this.engineUrl;
  }

  dispose(): void {
    this.identityAccessor.dispose();
  }

  protected async send<Result = void>(
    method: HttpMethod,
    route: Route,
    { body, identity, signal, ...address }: Request = {},
  ): Promise<Result> {
    const url = buildUrl(EngineRestApiSettings.paths[route], address);
    const headers = await this.createRequestAuthHeaders(identity);
    const { result } = await this.httpClient.send(method, url, { headers, body, signal });
    return result as Result;
  }

  /**
   * Reads one page of a list. Where the ids in the filter make the address too long, the two halves of them are asked one after the other:
   * the page is complete, but sorted only within each part.
   */
  protected async queryList<Item>(
    list: List<Item>,
    filter: Query,
    options: QueryOptions = {},
    parameters?: Address['parameters'],
  ): Promise<Page<Item>> {
    const { identity, signal, includeCount = true, ...page } = options;
    const { offset = 0, limit = 0 } = page;
    const address = { filter, page, parameters: { includeCount, ...parameters } };
    const halves = this.isTooLong(list.route, address) ? splitLongestList(filter) : null;
    if (!halves) {
      const answer = await this.send<Raw>('GET', list.route, { ...address, identity, signal });
      return { totalCount: answer.totalCount as number, items: this.readList(answer, list.name, limit).map(list.map) };
    }
    const first = await this.queryList(list, halves[0], { ...options, includeCount: true }, parameters);
    const missing = limit && Math.max(limit - first.items.length, 1); // a limit of 0 would be none
    const rest = { ...options, offset: Math.max(offset - first.totalCount, 0), limit: missing };
    const second = await this.queryList(list, halves[1], rest, parameters);
    const items = [...first.items, ...second.items];
    return { totalCount: first.totalCount + second.totalCount, items: limit ? items.slice(0, limit) : items };
  }

  /** Engines may send more than they were asked for, and what stands between may answer in their place. */
  protected readList(answer: Raw, name: string, limit = 0): Raw[] {
    const list = answer[name];
    if (!Array.isArray(list)) throw new Error(`${this.engineUrl} has answered, but not like an engine. A proxy may want you to sign in.`);
    return limit > 0 ? list.slice(0, limit) : list;
  }

  protected isTooLong(route: Route, address: Address): boolean {
    return this.engineUrl.length + 1 + buildUrl(EngineRestApiSettings.paths[route], address).length > longestAddress;
  }

  private async createRequestAuthHeaders(identity?: IdentityLike | null): Promise<Record<string, string>> {
    const accessor = this.getAccessor(identity);
    const { token, userId, anonymousSessionId } = await accessor.getIdentity();
    this.options.onIdentity?.(accessor);
    return {
      Authorization: `Bearer ${token}`,
      ...(anonymousSessionId && { 'anonymous-session-id': anonymousSessionId }),
      ...(userId && { 'user-id': userId }),
    };
  }

  protected getAccessor(identity?: IdentityLike | null): IdentityAccessor {
    return identity ? IdentityAccessor.forCall(identity, this.engineUrl) : this.identityAccessor;
  }
}

/** A list of the engine: where it is asked for, what the answer calls it and how its records are read. */
export interface List<Item> {
  route: Route;
  name: string;
  map: (raw: Raw) => Item;
}

interface Page<Item> {
  totalCount: number;
  items: Item[];
}

/** Two filters that together match what the given one does; null when no list is left to split. */
export function splitLongestList(filter: Query): [Query, Query] | null {
  const lists = Object.entries(filter).filter(
    (entry): entry is [string, readonly string[]] => Array.isArray(entry[1]) && entry[1].length > 1,
  );
  const [name, ids] = lists.reduce((longest, list) => (list[1].length > longest[1].length ? list : longest), ['', [] as readonly string[]]);
  if (!name) return null;
  const middle = Math.ceil(ids.length / 2);
  return [
    { ...filter, [name]: ids.slice(0, middle) },
    { ...filter, [name]: ids.slice(middle) },
  ];
}
