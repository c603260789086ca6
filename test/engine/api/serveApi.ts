/*
 * Receives each HTTP request, logs it, finds its route, reads the body and has the engine answer
 * it. A disturbance taken for the route can delay the answer, replace it or drop it. Errors from
 * any of these steps are turned into answers in one place, so the request is still answered. The
 * log entry is a shared object that is filled in as the request proceeds.
 */
import type { IncomingMessage, RequestListener } from 'node:http';
import { BadRequestError, NotFoundError, UnauthorizedError } from '../../../engine-client/errors/errors';
import type { Engine } from '../Engine';
import type { Caller } from '../Identities';
import { answerError } from './answerError';
import type { Disturbance, Disturbances } from './Disturbances';
import { findRoute } from './findRoute';
import { readQuery } from './query';
import type { Routes } from './routes';

/** One request as it came, and the status of its answer once there is one. */
export interface LoggedRequest {
  method: string;
  /** The address as it was sent, with its encoding. */
  url: string;
  /** The client's name for the route; undefined when there is no such route. */
  route?: keyof Routes;
  headers: IncomingMessage['headers'];
  body?: unknown;
  /**
   * Stays undefined while the request is pending, and for good when the answer is dropped.
   */
  status?: number;
}

interface Answer {
  status: number;
  text: string;
}

/** Answers the requests of the REST interface and notes each of them in the log. */
export function serveApi(engine: Engine, log: LoggedRequest[], disturbances: Disturbances): RequestListener {
  return async (request, response) => {
    const { method = '', url = '', headers } = request;
    const entry: LoggedRequest = { method, url, headers };
    // The entry is logged before anything can fail, so requests without a route or with a broken
    // body appear too.
    log.push(entry);
    const abort = new AbortController();
    // The response also closes after a complete answer, so the signal is raised then as well.
    response.on('close', () => abort.abort());

    // If the route or the body fails before a disturbance is taken, this empty one lets the error
    // be answered normally.
    let disturbance: Disturbance = {};
    let answer: Answer;
    try {
      const route = findRoute(method, url.replace(/\?.*/, ''));
      entry.route = route?.name;
      entry.body = await readBody(request);
      disturbance = disturbances.take(route?.name);
      await disturbance.until;
      // A prepared answer takes the place of the engine, which then does not see the request.
      answer = disturbance.answer ?? (await askEngine(engine, entry, route, abort.signal));
    } catch (error) {
      answer = answerError(error);
    }
    // By now the engine may have done the work; only its answer is lost.
    if (disturbance.dropsAnswer) {
      request.socket.destroy();
      return;
    }
    entry.status = answer.status;
    response.writeHead(answer.status, { 'Content-Type': answer.text.startsWith('<') ? 'text/html' : 'application/json' }).end(answer.text);
  };
}

async function askEngine(
  engine: Engine,
  { method, url, headers, body }: LoggedRequest,
  route: ReturnType<typeof findRoute>,
  signal: AbortSignal,
): Promise<Answer> {
  // The caller is read before the route is checked, so an unknown address without a token is
  // answered as unauthorized, not as missing.
  const caller = route?.name === 'getApplicationInfo' ? anybody : await readCaller(engine, headers);
  if (!route) throw new NotFoundError(`There is no route ${method} ${url}.`);
  const result = await route.answer({ engine, caller, ids: route.ids, query: readQuery(url.replace(/^[^?]*/, '')), body, signal });
  // JSON.stringify gives no text for undefined, hence the separate status for handlers that return
  // nothing.
  return result === undefined ? { status: 204, text: '' } : { status: 200, text: JSON.stringify(result) };
}

/** Whoever looks for an engine has no token for it yet. */
const anybody: Caller = { userId: '', isRoot: false };

async function readCaller({ identities }: Engine, { authorization = '' }: LoggedRequest['headers']): Promise<Caller> {
  const [, token] = /^Bearer (.+)$/i.exec(authorization) ?? [];
  if (!token) throw new UnauthorizedError('No auth token provided!');
  return identities.getCaller(token);
}

async function readBody(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  // Decoding waits for all chunks, because a character of several bytes may be spread over two.
  const text = Buffer.concat(chunks).toString('utf8');
  try {
    return text ? JSON.parse(text) : undefined;
  } catch (error) {
    throw Object.assign(new BadRequestError('The body of the request is no JSON.'), { cause: error });
  }
}
