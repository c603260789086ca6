/*
 * Tests the client's subscriptions against a bare Socket.IO server that records the tokens it lets
 * in. A test subscribes, waits until a token has been recorded, emits events from the server and
 * counts the calls of the listeners. Several tests then stop the server, start another on the same
 * port or change the token, to see that subscriptions move to the new connection. Plain requests
 * get a 404, which the tests that send one have to catch. Servers and clients put their endings
 * into a shared list, worked off backwards after each test.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { Server } from 'socket.io';
import { afterEach, expect, test, vi } from 'vitest';
import { EngineClient } from '../../engine-client/EngineClient';

// Errors still pass at this level, which the test of the failing listener relies on.
process.env.minLogLevel = 'error';

const ends: (() => unknown)[] = [];
afterEach(async () => {
  for (const end of ends.splice(0).reverse()) await end();
});

/** Only the realtime side of an engine below the path /engine, which tells who is connected and refuses what `refused` holds. */
async function startRealtime(port = 0, refused: string[] = []) {
  const http = createServer((_, response) => response.writeHead(404).end());
  const server = new Server(http, { path: '/engine/socket.io' });
  const tokens: string[] = [];
  // Runs before a connection to the namespace is made. A refused token is not recorded, so tokens
  // lists the accepted connections in their order.
  const api = server.of('/api').use((socket, next) => {
    const token = socket.handshake.headers.authorization!;
    if (refused.includes(token)) return next(new Error('expired'));
    tokens.push(token);
    next();
  });
  // Port 0 lets the system choose a free port, so it can be read only after listening has begun. A
  // restart passes the old port to be found by the same client.
  await new Promise<void>((resolve) => http.listen(port, resolve));
  const stop = () => server.close();
  ends.push(stop);
  return {
    url: `http://localhost:${(http.address() as AddressInfo).port}/engine`,
    port: (http.address() as AddressInfo).port,
    api,
    tokens,
    stop,
  };
}

function connect(url: string, identity?: ConstructorParameters<typeof EngineClient>[1]) {
  const client = new EngineClient(url, identity);
  ends.push(() => client.dispose());
  return client;
}

test('all clients of an engine share one connection per user, and every subscription ends alone', async () => {
  const { url, api, tokens } = await startRealtime();
  const client = connect(url);
  const [first, second, once, other] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  const removed = await client.notification.onProcessEnded(first);
  await client.notification.onProcessEnded(second);
  await client.events.onMessageTriggered(once, { subscribeOnce: true });
  const ben = { userId: 'ben', token: 'b' };
  await client.notification.onProcessEnded(other, { identity: ben });
  // Four subscriptions, but two connections: three were made with the client's own identity, one
  // as ben.
  await expect.poll(() => tokens.length).toBe(2);

  client.notification.removeSubscription(removed, ben); // not his
  // The removal above named the wrong user and must have changed nothing, so first still gets this
  // event.
  api.emit('OnProcessFinished', { processInstanceId: '1' });
  await expect
    .poll(() => [first, second, other].map((listener) => listener.mock.calls))
    .toEqual(Array(3).fill([[{ processInstanceId: '1' }]]));
  client.notification.removeSubscription(removed);
  api.emit('message_triggered', {});
  api.emit('message_triggered', {});
  // Sent last on purpose. Events of one connection arrive in order, so once second has its second
  // call, both message events have been delivered too and the counts below are final.
  api.emit('OnProcessFinished', {});
  await expect.poll(() => second.mock.calls.length).toBe(2);
  expect(first).toHaveBeenCalledTimes(1);
  expect(once).toHaveBeenCalledTimes(1);
});

test('a listener that fails harms no other', async () => {
  const log = vi.spyOn(console, 'log').mockReturnValue();
  const { url, api, tokens } = await startRealtime();
  const client = connect(url);
  const listener = vi.fn();
  // Subscribed before the healthy listener, so its error is thrown while the other is still
  // waiting for the same event.
  await client.notification.onSignalTriggered(() => {
    throw new Error('Oops');
  });
  await client.notification.onSignalTriggered(listener);
  await expect.poll(() => tokens.length).toBe(1);
  api.emit('signal_triggered', {});
  await expect.poll(() => listener.mock.calls.length).toBe(1);
  expect(log.mock.calls.join()).toContain('Oops');
  log.mockRestore();
});

test('after a loss the connection comes back with the newest token of its user', async () => {
  const engine = await startRealtime();
  const client = connect(engine.url);
  const events: string[] = [];
  const listener = vi.fn();
  const old = { userId: 'ann', token: 'old' };
  await client.notification.onProcessStarted(listener, { identity: old });
  // The three listeners write into one list, which shows their order as well as their number.
  client.applicationInfo.onConnected(() => events.push('connect'), false, old);
  client.applicationInfo.onDisconnected(() => events.push('disconnect'), false, old);
  client.applicationInfo.onReconnected(() => events.push('reconnect'), false, old);
  await expect.poll(() => client.applicationInfo.isSocketConnected(old)).toBe(true);

  // signing in again reaches the client with any request
  await client.processInstances.query({}, { identity: { userId: 'ann', token: 'new' } }).catch(() => {});
  await engine.stop();
  await expect.poll(() => events).toEqual(['connect', 'disconnect']);
  // The old token is refused from now on, so a connection can come about only if the client took
  // over the token from the failed query.
  const restarted = await startRealtime(engine.port, ['old']);
  await expect.poll(() => events).toEqual(['connect', 'disconnect', 'connect', 'reconnect']);
  // The subscription itself was made with the old token and still gets the event that follows.
  expect(restarted.tokens).toEqual(['new']);
  restarted.api.emit('OnProcessStarted', {});
  await expect.poll(() => listener.mock.calls.length).toBe(1);
});

test('a refused connection is made at once when a better token comes', async () => {
  const { url, api, tokens } = await startRealtime(0, ['old']);
  const client = connect(url);
  const listener = vi.fn();
  // Listens below the namespace, where the closing of a refused connection can be seen. It has to
  // be set up before the subscription that causes the refusal; waiting for it makes sure that the
  // new token comes after the old one has failed.
  const refusal = new Promise((resolve) => api.server.engine.on('connection', (connection: any) => connection.once('close', resolve)));
  await client.notification.onProcessStarted(listener, { identity: { userId: 'ann', token: 'old' } });
  await refusal;
  await client.notification.onProcessStarted(listener, { identity: { userId: 'ann', token: 'new' } });
  await expect.poll(() => tokens).toEqual(['new']);
  api.emit('OnProcessStarted', {});
  // One event makes two calls, as the same function was subscribed twice: the subscription from
  // the refused attempt counts as well.
  await expect.poll(() => listener.mock.calls.length).toBe(2);
});

test('a renewed token renews the connection, and no subscription notices', async () => {
  const { url, api, tokens } = await startRealtime();
  let count = 0;
  // The count makes each token different, even if two are made within the same moment; otherwise
  // the set of tokens below could not grow to 2.
  const createToken = () => `e30.${btoa(JSON.stringify({ exp: Date.now() / 1000 + 3600, count: count++ }))}.x`;
  const identity = async () => ({ userId: 'ann', token: createToken() });
  const client = connect(url, identity);
  const [lasting, once, lost] = [vi.fn(), vi.fn(), vi.fn()];
  await client.notification.onProcessStarted(lasting);
  await client.notification.onProcessStarted(once, { subscribeOnce: true });
  client.notification.onDisconnected(lost);
  await expect.poll(() => tokens.length).toBe(1);
  api.emit('OnProcessStarted', {});
  await expect.poll(() => once.mock.calls.length).toBe(1);

  // Reaches into the client to renew the token now, since the regular renewal of a token of one
  // hour is far off.
  const accessor = (client.notification as any).identityAccessor;
  await accessor.forceImmediateIdentityRefresh();
  // A second distinct token at the server means that a new connection was made for it.
  await expect.poll(() => new Set(tokens).size).toBe(2);
  await expect.poll(() => client.applicationInfo.connected).toBe(true);
  api.emit('OnProcessStarted', {});
  await expect.poll(() => lasting.mock.calls.length).toBe(2);
  // Moving the subscriptions to the new connection must not bring back one that is used up, nor
  // report the change as a loss.
  expect(once).toHaveBeenCalledTimes(1);
  expect(lost).not.toHaveBeenCalled();
});

test('a computer that slept beyond the end of its token is connected again', async () => {
  const engine = await startRealtime();
  const createToken = () => `e30.${btoa(JSON.stringify({ exp: Date.now() / 1000 + 3600 }))}.x`;
  const client = connect(engine.url, async () => ({ userId: 'ann', token: createToken() }));
  await client.notification.onProcessStarted(() => {});
  await expect.poll(() => engine.tokens.length).toBe(1);
  await engine.stop();
  // The real function is kept before it is replaced; the replacement would otherwise call itself
  // without end.
  const { now } = Date;
  vi.spyOn(Date, 'now').mockImplementation(() => now() + 3_600_000); // the clock has gone on, the timers have not
  ends.push(() => vi.restoreAllMocks());
  // Refuses the tokens that the first server accepted. The client must notice by the clock that
  // its token has ended and fetch another, although no renewal timer has fired.
  const restarted = await startRealtime(engine.port, engine.tokens);
  await expect.poll(() => restarted.tokens.length).toBe(1);
});
