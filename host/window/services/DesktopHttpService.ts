/*
 * Hands each request to the host and gives its plain answer the methods of a response. The body is
 * already complete text, so it can be read more than once.
 */
import type { HostNetwork } from '../../../contract/network';
import { type HttpHeaders, type HttpResponse, HttpService } from '../../../workbench/files/HttpService';
import { host } from '../host';

/** Requests go through the host, so that no server has to permit our pages. */
export class DesktopHttpService extends HttpService {
  override async request(url: string, method: string, headers: HttpHeaders, body: string | null): Promise<HttpResponse> {
    this.log('%s %s', method, url);
    const { response, error } = await host.get<HostNetwork>('network').fetch(url, { method, headers, body: body ?? undefined });
    // A failure arrives as data and becomes an Error again, with its name and code.
    if (error) throw Object.assign(new Error(error.message), { name: error.name ?? 'Error', code: error.code });
    return { ...response, text: async () => response.body, json: async () => JSON.parse(response.body) };
  }
}
