import { limitAsync } from 'es-toolkit';
import type { EngineClient } from '../../../engine-client/EngineClient';
import { isNetworkError } from '../../../engine-client/identity/executeWithRetry';
import type { Identity } from '../../../engine-client/identity/Identity';
import type { EngineManager } from '../../../workbench/engines/EngineManager';
import type { Halvek } from '../../../workbench/Halvek';
import { tellWhileWaiting } from './tellWhileWaiting';

/** An engine wants another login than the one it was asked with. */
export type LoginRefusal = Error & { code: 401; engineUrl: string };

/** A client that sends several requests keeps back the rest of them when the signal tells that nobody waits any more. */
type Send<Result> = (client: EngineClient, identity: Identity, signal?: AbortSignal) => Promise<Result>;
export type Ask = <Result>(send: Send<Result>) => Promise<Result>;

/** A browser sends no more to one engine. Others would wait out of reach, and of thousands it refuses the last, as if nobody answered. */
const requestsAtOnce = 6;

/** Sends what a user wants to an engine, as the one who is active there. Who has to wait for it is told so. */
export function askEngine<Result>(halvek: Halvek, engineUrl: string, send: Send<Result>): Promise<Result> {
  return actOnEngine(halvek, engineUrl, (ask) => ask(send));
}

/**
 * The same for an action of many requests. `ask` sends each of them in its turn; once the user has stopped waiting, it fails instead. The
 * action itself goes on, and tells what was done until then.
 */
export function actOnEngine<Result>(halvek: Halvek, engineUrl: string, act: (ask: Ask) => Promise<Result>): Promise<Result> {
  return tellWhileWaiting(halvek, engineUrl, (signal) => {
    const ask: Ask = (send) => askEngineQuietly(halvek, engineUrl, send, signal);
    return act(limitAsync(ask, requestsAtOnce));
  });
}

/** For views, which show themselves that they load. */
export async function askEngineQuietly<Result>(
  { engines }: Halvek,
  engineUrl: string,
  send: Send<Result>,
  signal?: AbortSignal,
): Promise<Result> {
  signal?.throwIfAborted();
  try {
    return await send(engines.getClient(engineUrl), engines.getIdentityForRequest(engineUrl), signal);
  } catch (cause) {
    const { code, message } = cause as Error & { code?: unknown };
    if (code === 401) throw refuseLogin(engines, engineUrl, cause);
    if (typeof code === 'number') throw cause;
    const name = `"${engines.getEngineName(engineUrl)}"`;
    // the browser says no more than "Failed to fetch"
    if (isNetworkError(cause)) throw new Error(`The engine ${name} does not answer. Start it or check the connection.`, { cause });
    if (!message?.includes(engineUrl)) throw cause;
    throw new Error(
      message.replaceAll(engineUrl, () => name),
      { cause },
    ); // the client knows its engine by the address alone
  }
}

/** An authority may have lost its keys, so that a login is refused long before it ends. */
function refuseLogin(engines: EngineManager, engineUrl: string, cause: unknown): LoginRefusal {
  const user = engines.getCurrentActiveUser(engineUrl);
  const name = engines.getEngineName(engineUrl);
  const message = user
    ? `The engine "${name}" no longer accepts the login of ${user.displayName}. Sign in again.`
    : `The engine "${name}" is only for users. Sign in first.`;
  return Object.assign(new Error(message, { cause }), { code: 401 as const, engineUrl });
}
