/*
 * Plays engine and sign-in authority on one local HTTP server, and lets a client with credentials
 * find its way from the engine's address to a token. The engine names the authority, whose
 * configuration names the token endpoint, and the granted token must turn up in the request for
 * the engine's info.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, test } from 'vitest';
import { EngineClient } from '../../engine-client/EngineClient';

process.env.minLogLevel = 'error';

test('a program signs in at the authority that the engine names', async () => {
  const grants: string[] = [];
  const server = createServer(async (request, response) => {
    const answers: Record<string, unknown> = {
      '/dornel_engine/api/v1/authority': `${url}/`,
      '/.well-known/openid-configuration': { issuer: url, token_endpoint: `${url}/token` },
      '/token': { access_token: 'granted', token_type: 'Bearer' },
      '/dornel_engine/api/v1/info': { name: request.headers.authorization },
    };
    if (request.url === '/token') for await (const body of request) grants.push(String(body));
    response.setHeader('Content-Type', 'application/json').end(JSON.stringify(answers[request.url!]));
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

  const client = new EngineClient(url, { clientId: 'robot', clientSecret: 'x', scope: 'engine_read' });
  // The info route echoes the Authorization header as name. Two calls made at once must share one
  // sign-in, so grants ends with a single entry.
  const [info] = await Promise.all([client.applicationInfo.getApplicationInfo(), client.applicationInfo.getApplicationInfo()]);
  client.dispose();
  server.close();
  expect(info.name).toBe('Bearer granted');
  expect(grants).toEqual([expect.stringContaining('scope=engine_read')]);
});
