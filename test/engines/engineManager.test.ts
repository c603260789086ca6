/*
 * Exercises the bookkeeping a window does for its engines: which client, name, identity and online
 * state belong to an address. Where no answer of an engine is needed, a made-up address does and
 * the state is fed in through the settings and `syncFromTolvanes`; the test of the online state
 * starts a real engine. What has to outlive a window lies in `slots`, so a second window that gets
 * the slots of the first plays a restart. The timers that renew logins are driven apart from this,
 * by a fake clock.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { rootAccessIdentity } from '../../engine-client/identity/Identity';
import { readEngineUrl } from '../../workbench/engines/readEngineUrl';
import { RefreshTimers } from '../../workers/RefreshTimers';
import { startEngine } from '../engine/startEngine';
import { createTestHalvek } from '../workbench/createTestHalvek';

process.env.minLogLevel = 'error';
const url = 'http://engine.example';

/** Ends its clients with the test. */
function openEngines(options: Parameters<typeof createTestHalvek>[0] = {}) {
  const { halvek, slots } = createTestHalvek(options);
  halvek.settings.registerDefaults({ 'tolvaneBrowser.autoLogin': false });
  onTestFinished(() => halvek.engines.syncFromTolvanes([]));
  return { ...halvek, slots };
}

const install = (engineUrl: string) => ({ engineUrl, name: 'Engine', authorityUrl: '', lowcodeUrls: [] });

// Numbers decide first, so 19.9.9 fails and 21.0 passes. With equal numbers, a release and a beta
// match in both directions, while two prereleases are compared by order: beta.3 offers what came
// with beta.2, but not the reverse, and alpha.5 is behind beta.1.
test.each([
  ['20.0.0', '20.0.0', true],
  ['20.0.0-beta.1', '20.0.0', true],
  ['20.0.0', '20.0.0-beta.1', true],
  ['20.0.0-beta.3', '20.0.0-beta.2', true],
  ['20.0.0-beta.2', '20.0.0-beta.3', false],
  ['20.0.0-alpha.5', '20.0.0-beta.1', false],
  ['19.9.9', '20.0.0', false],
  ['21.0', '20.0.0', true],
  ['20.0', '20.0.0', false],
])('an engine %s offers what came with %s: %s', (version, required, isOffered) => {
  const { engines, settings } = openEngines();
  // The version comes from the cache, which has to be filled before the engine is added, as no
  // engine answers at this address.
  settings.set('engines.infoCache', { [url]: { url, name: 'Engine', version, loadedExtensions: [] } });
  expect(engines.engineVersionMatches(url, required)).toBe(false); // nobody is connected to it
  engines.syncFromTolvanes([install(url)]);
  expect(engines.engineVersionMatches(url, required)).toBe(isOffered);
});

// A missing scheme becomes http, blanks around the address and the slash at its end are dropped,
// and the scheme is put in lower case while host and path keep their spelling. Another scheme
// gives null.
test.each([
  ['localhost:56100/', 'http://localhost:56100'],
  [' HTTPS://Shop.example/Engine ', 'https://Shop.example/Engine'],
  ['ftp://shop.example', null],
])('the address "%s" of an engine is read as %s', (typed, address) => {
  expect(readEngineUrl(typed)).toBe(address);
});

test('two engines that call themselves alike are told apart by their addresses', () => {
  const { engines } = openEngines();
  engines.syncFromTolvanes([install(url), install('https://other.example/engine')]);
  expect(engines.getTolvanes().map(({ name }) => name)).toEqual(['engine.example (Engine)', 'other.example/engine (Engine)']);
  engines.syncFromTolvanes([install(url)]);
  // The name depends on the other engines in the list, so the address disappears from it as soon
  // as the namesake is gone.
  expect(engines.getEngineName(url)).toBe('Engine');
});

test('a change of the settings in another window leaves open engines alone', () => {
  const { engines, settings } = openEngines();
  const client = engines.getClient(url); // of a document that was opened by its address
  // This engine never went through `syncFromTolvanes`, so the test disposes of its client itself.
  onTestFinished(() => client.dispose());
  settings.merge({ 'workbench.theme': 'dark', 'engines.activeUserIds': null });
  expect(engines.getClient(url)).toBe(client);
  expect(engines.getIdentityForRequest(url)).toEqual(rootAccessIdentity);
});

test('a root access token is stored protected, also one that was written by hand', () => {
  // Both functions look for the prefix, so protecting twice changes nothing and a plain token can
  // still be revealed. The 5 in `slice(5)` is the length of "safe:".
  const credentialProtection = {
    protect: (text: string) => (text.startsWith('safe:') ? text : `safe:${btoa(text)}`),
    reveal: (text: string) => (text.startsWith('safe:') ? atob(text.slice(5)) : text),
  };
  const { engines, settings, slots } = openEngines({ credentialProtection });
  engines.setRootAccessTokenForEngine(url, 'secret-one');
  expect(engines.getIdentityForRequest(url).token).toBe('secret-one');
  settings.merge({ 'engines.customRootAccessTokens': { [url]: 'secret-two' } });
  expect(engines.getIdentityForRequest(url).token).toBe('secret-two');
  expect([...slots.values()].join()).not.toContain('secret');
  // A token written by hand without quotes arrives as a number and has to be used as its digits.
  settings.merge({ 'engines.customRootAccessTokens': { [url]: 12345 } });
  expect(engines.getIdentityForRequest(url).token).toBe('12345');
  engines.setRootAccessTokenForEngine(url, '');
  expect(engines.getIdentityForRequest(url)).toEqual(rootAccessIdentity);
});

test('the root access token that the user has set brings an engine online, and a wrong one does no harm for long', async () => {
  const engine = await startEngine({ rootAccessToken: 'own' });
  onTestFinished(() => engine.close());
  const first = openEngines();
  first.engines.syncFromTolvanes([install(engine.url)]);
  first.engines.setRootAccessTokenForEngine(engine.url, 'own');
  await expect.poll(() => first.engines.isCurrentlyOnline(engine.url)).toBe(true);

  // Nobody sets the token in this window. It can only come online with what the first one has
  // stored.
  const { engines } = openEngines({ slots: first.slots }); // the next start
  engines.syncFromTolvanes([install(engine.url)]);
  await expect.poll(() => engines.isCurrentlyOnline(engine.url)).toBe(true);
  engines.setRootAccessTokenForEngine(engine.url, 'nonsense');
  const query = () => engines.getClient(engine.url).processInstances.query({}, { identity: engines.getIdentityForRequest(engine.url) });
  // The engine refuses the query itself, and the window then asks for a login. The right token has
  // to bring it back without a restart.
  await expect(query()).rejects.toMatchObject({ code: 401 });
  await expect.poll(() => engines.wantsLogin(engine.url)).toBe(true);
  engines.setRootAccessTokenForEngine(engine.url, 'own');
  await expect.poll(() => engines.isCurrentlyOnline(engine.url)).toBe(true);
  const accept = engine.refuseConnections();
  await expect.poll(() => engines.isCurrentlyOnline(engine.url)).toBe(false);
  accept();
  await expect.poll(() => engines.isCurrentlyOnline(engine.url)).toBe(true);
});

afterEach(() => void vi.useRealTimers());

// The delay is 85 percent of the time left: 1000 s give 850,000 ms. A login that is over still
// waits 100 ms. For 100 days the result would be 7,344,000,000 ms, more than the 2,147,483,647 ms
// a timer can hold, so it is cut to that.
test.each([
  { state: 'ended 5 minutes ago', secondsLeft: -300, delay: 100 },
  { state: 'has 1000 seconds left', secondsLeft: 1000, delay: 850_000 },
  { state: 'ends in 100 days', secondsLeft: 8_640_000, delay: 2_147_483_647 },
])('a login that $state is renewed once after $delay ms', ({ secondsLeft, delay }) => {
  // With the clock at 0, `expiresAt` in seconds equals the seconds left.
  vi.useFakeTimers({ now: 0 });
  const announced: string[] = [];
  const { methods } = new RefreshTimers((event, { id }) => announced.push(`${event} ${id}`));
  methods.startAutoRefreshIfNotExist({ id: 'ada', expiresAt: secondsLeft });
  methods.startAutoRefreshIfNotExist({ id: 'ada', expiresAt: secondsLeft }, 5); // of another window
  methods.startAutoRefreshIfNotExist({ id: 'grace' }); // has no end
  // One millisecond before the delay nothing may have happened. The next one must bring a single
  // event, which shows that the second call for ada added no timer.
  vi.advanceTimersByTime(delay - 1);
  expect(announced).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(announced).toEqual(['expiring ada']);
});
