import debug from 'debug';

export type HttpHeaders = Record<string, string>;

export interface HttpResponse {
  status: number;
  statusText: string;
  text(): Promise<string>;
  json(): Promise<unknown>;
}

/** Requests with JSON in and out. A status that reports a failure is an answer like any other: callers look at it. */
export class HttpService {
  protected readonly log = debug('/HttpService');

  async getText(_url: string, _headers: HttpHeaders = {}): Promise<string> {
    throw new Error('implement me');
  }

  async getJson<Result = unknown>(url: string, headers: HttpHeaders = {}): Promise<Result> {
    const response = await this.request(url, 'GET', { Accept: 'application/json', ...headers }, null);
    return response.json() as Promise<Result>;
  }

  async postText(_url: string, _body: unknown = {}, _headers: HttpHeaders = {}): Promise<string> {
    throw new Error('implement me');
  }

  async postJson<Result = unknown>(url: string, body: unknown = {}, headers: HttpHeaders = {}): Promise<Result> {
    const jsonHeaders = { Accept: 'application/json', 'Content-Type': 'application/json;charset=UTF-8' };
    const response = await this.request(url, 'POST', { ...jsonHeaders, ...headers }, JSON.stringify(body));
    return response.json() as Promise<Result>;
  }

  async request(url: string, method: string, headers: HttpHeaders, body: string | null): Promise<HttpResponse> {
    this.log('%s %s', method, url);
    return fetch(url, { method, headers, body });
  }
}
