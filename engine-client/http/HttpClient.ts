import { BpmnError, hasMembers } from '../errors/errors';
import { deserializeJson } from '../errors/serializeJson';
import { Logger } from '../logging/Logger';

export type HttpMethod = 'GET' | 'POST' | 'PUT' | 'DELETE';

export interface HttpRequest {
  headers?: Record<string, string>;
  body?: unknown;
  signal?: AbortSignal;
}

const logger = new Logger('HttpClient');
const longestAnswer = 256 * 1024 * 1024;

/** Sends requests to one engine. Every answer outside 200 to 299 becomes an error with a `code`. */
export class HttpClient {
  constructor(
    readonly url: string,
    private readonly fetch?: typeof globalThis.fetch,
  ) {}

  async send(method: HttpMethod, path: string, { headers, body, signal }: HttpRequest = {}): Promise<{ result: unknown; status: number }> {
    const send = this.fetch ?? globalThis.fetch;
    const response = await send(`${this.url}/${path}`, {
      method,
      headers: { 'Access-Control-Allow-Origin': '*', 'Content-Type': 'application/json', ...headers },
      body: JSON.stringify(body),
      referrerPolicy: 'no-referrer',
      cache: 'no-store', // a browser would keep what forms and tokens hold on the disk
      signal,
    });
    const text = await this.read(response);
    const { status } = response;
    // no query and no body: they hold tokens of processes, answers of forms and secrets
    logger.debug('Parsing response of http request', { method, url: path.split('?')[0], status, length: text.length });
    if (status < 200 || status >= 300) throw createError(status, text);
    if (/^\s*</.test(text)) throw new Error(`${this.url} has answered, but not like an engine. A proxy may want you to sign in.`);
    return { result: parse(text), status };
  }

  /** A text without an end would fill the memory of the window. */
  private async read({ body }: Response): Promise<string> {
    const parts: string[] = [];
    let length = 0;
    for await (const part of body?.pipeThrough(new TextDecoderStream()) ?? []) {
      length += part.length;
      if (length > longestAnswer)
        throw new Error(`The answer of ${this.url} was longer than 256 MB and was cut off. Ask for less at once.`);
      parts.push(part);
    }
    return parts.join('');
  }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

function createError(status: number, text: string): Error {
  const value = deserializeJson(text) as ErrorAnswer | null | undefined;
  const bpmnError = findBpmnError(value);
  if (bpmnError) return bpmnError;
  if (value instanceof Error) return Object.assign(value, { code: (value as ErrorAnswer).code ?? status });
  const error = new Error(value?.message || 'Failed to execute request');
  if (value?.stack) error.stack = value.stack;
  return Object.assign(error, { code: status, additionalInformation: value?.additionalInformation });
}

/** The BPMN error that an engine's error tells of. */
function findBpmnError(error: unknown): BpmnError | null {
  const { bpmnError } = ((error as ErrorAnswer | null)?.additionalInformation ?? {}) as { bpmnError?: unknown };
  if (!hasMembers(bpmnError, [])) return null;
  const found = new BpmnError(String(bpmnError.name ?? ''), bpmnError.code as string, String(bpmnError.message ?? ''));
  found.additionalInformation = { ...(bpmnError.additionalInformation as object | undefined) };
  return found;
}

interface ErrorAnswer {
  code?: number | string;
  message?: string;
  stack?: string;
  additionalInformation?: unknown;
}
