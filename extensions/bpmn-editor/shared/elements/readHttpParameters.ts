import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import type { HttpParameters } from './BpmnElement';
import { getCustomPropertyValue } from './businessObjects';

/** What an HTTP task sends. Older diagrams have all of it in one property, for the engine to read. */
export function readHttpParameters(task: ModdleElement): HttpParameters {
  const [url, body, contentType, authorization] = ['Url', 'Body', 'ContentType', 'Authorization'].map((name) =>
    getCustomPropertyValue(task, `quarrow.param${name}`),
  );
  if ([url, body, contentType, authorization].some((value) => value !== undefined)) return { url, body, contentType, authorization };
  const params = getCustomPropertyValue(task, 'params')?.trim();
  return params ? (parseParameters(params) ?? cutParameters(params)) : {};
}

/** `["address", body, {"headers": {…}}]`, of which all but the address may be missing. */
function parseParameters(text: string): HttpParameters | null {
  let parts: unknown;
  try {
    parts = JSON.parse(text);
  } catch {
    return null;
  }
  if (!Array.isArray(parts) || typeof parts[0] !== 'string') return null;
  const [url, ...others] = parts;
  const last = others.at(-1);
  const headers = last?.headers && typeof last.headers === 'object' ? others.pop().headers : {};
  const [body] = others;
  return {
    url,
    body: typeof body === 'string' || body === undefined ? body : JSON.stringify(body),
    contentType: headers['Content-Type'],
    authorization: headers.Authorization,
  };
}

/** For a text with expressions of the engine in it, which is no JSON. */
function cutParameters(text: string): HttpParameters {
  const headersStart = text.search(/\{"headers"/);
  const headers = headersStart < 0 ? {} : parseHeaders(text.slice(headersStart));
  const rest = (headersStart < 0 ? text : text.slice(0, headersStart)).trim();
  const [, address = '', bodyPart = ''] = /^([^,]*),?(.*)$/s.exec(rest) ?? [];
  const body = bodyPart.trim().replace(/,$/, '').trim();
  return {
    url: address.replace('[', '').replace(/\]$/, '').replaceAll('"', '').trim() || undefined,
    body: (/^\{.*\}$/s.test(body) ? body : body.replace(/\]$/, '').replace(/^"|"$/g, '')) || undefined,
    contentType: headers['Content-Type'],
    authorization: headers.Authorization,
  };
}

function parseHeaders(text: string): Record<string, string | undefined> {
  try {
    return JSON.parse(text.replace(/\]$/, '')).headers;
  } catch {
    return {};
  }
}
