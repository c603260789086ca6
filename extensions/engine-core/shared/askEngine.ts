import type { EngineClient } from '../../../engine-client/EngineClient';
import { isNetworkError } from '../../../engine-client/identity/executeWithRetry';
import type { Identity } from '../../../engine-client/identity/Identity';
import type { Halvek } from '../../../workbench/Halvek';

/** Sends a request to an engine as the user who is active there. */
export async function askEngine<Result>(
  { engines }: Halvek,
  engineUrl: string,
  send: (client: EngineClient, identity: Identity) => Promise<Result>,
): Promise<Result> {
  try {
    return await send(engines.getClient(engineUrl), engines.getIdentityForRequest(engineUrl));
  } catch (cause) {
    const isAnswer = typeof (cause as { code?: unknown }).code === 'number';
    if (isAnswer || !isNetworkError(cause)) throw cause;
    // the browser says no more than "Failed to fetch"
    throw new Error(`The engine at ${engineUrl} does not answer. Start it or check the connection.`, { cause });
  }
}
