import { EngineRestApiSettings } from '../http/EngineRestApiSettings';
import { HttpClient } from '../http/HttpClient';
import { Logger } from '../logging/Logger';
import { executeWithRetry } from './executeWithRetry';
import { type ClientCredentialsConfig, type Identity, rootAccessIdentity } from './Identity';

const logger = new Logger('engine-client:identity-accessor');

export function isClientCredentialsConfig(identity: object): identity is ClientCredentialsConfig {
  return ['clientId', 'clientSecret', 'scope', 'authorityUrl', 'engineUrl'].some((name) => name in identity);
}

/** Equal configurations have equal ids, and so one realtime connection. */
export function getConfigurationHash(config: ClientCredentialsConfig): string {
  const text = JSON.stringify(config);
  let hash = 5381;
  for (let index = text.length - 1; index >= 0; index--) hash = Math.imul(hash, 33) ^ text.charCodeAt(index);
  return String(hash >>> 0);
}

/** Asks the engine's authority for a new access token. */
export async function fetchClientCredentialsIdentity(config: ClientCredentialsConfig): Promise<Identity> {
  logger.debug('Fetching new auth token from authority');
  const authorityUrl = (config.authorityUrl || (await getAuthorityAddress(config.engineUrl))).replace(/\/$/, '');
  const wellKnownUrl = `${authorityUrl}/.well-known/openid-configuration`;
  const retryMessage = `${wellKnownUrl} not available, retrying...`;
  const clientId = config.clientId ?? '';
  const { allowInsecureRequests, clientCredentialsGrant, discovery } = await import('openid-client');
  let token: string | undefined;
  try {
    const discover = () => discovery(new URL(wellKnownUrl), clientId, config.clientSecret, undefined, { execute: [allowInsecureRequests] });
    const configuration = await executeWithRetry(discover, retryMessage);
    const grant = () => clientCredentialsGrant(configuration, { scope: config.scope ?? '' });
    token = (await executeWithRetry(grant, retryMessage)).access_token;
  } catch (error) {
    logger.error('Error while getting new token from authority', { err: error, authorityUrl, wellKnownUrl });
    throw error;
  }
  if (!token) throw new Error('No access token found in token set');
  logger.trace('Successfuily received a new access token from authority');
  return { token, userId: clientId };
}

async function getAuthorityAddress(engineUrl?: string): Promise<string> {
  if (!engineUrl) throw new Error('No authorityUrl or engineUrl provided.');
  const path = `${EngineRestApiSettings.baseRoute}/v1${EngineRestApiSettings.paths.getAuthorityAddress}`;
  const headers = { Authorization: `Bearer ${rootAccessIdentity.token}`, 'user-id': rootAccessIdentity.userId };
  try {
    const ask = () => new HttpClient(engineUrl).send('GET', path, { headers });
    const { result } = await executeWithRetry(ask, `${engineUrl} not available, retrying...`);
    return String(result);
  } catch (error) {
    logger.error('Error while getting authority address from engine', { err: error, engineUrl });
    throw error;
  }
}
