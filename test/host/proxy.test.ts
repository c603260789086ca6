/*
 * Checks how proxy settings from the environment or from the system reach the host's own requests,
 * its child processes and the session of the windows. The proxy module is loaded anew for each
 * case, after the variables are set. A small session records the rules it is given and answers
 * with a fixed text, and the log is read back from a file.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import type { BrowsingSession, ProxyRules } from '../../host/shell/DesktopShell';
import { createHome } from '../driver/startHost';
import { startSite } from '../shell/startSite';

afterEach(() => void vi.unstubAllEnvs());

test('host, child processes and windows take the proxy of the environment, and its password stays out of the log', async () => {
  const requests: unknown[] = [];
  const site = await startSite(({ url, headers }, response) => {
    requests.push([url, headers['proxy-authorization']]);
    response.end();
  });
  const address = site.replace('//', '//user:secret@');
  const { followProxies, buildChildProcessEnvironment, readLog } = await loadProxy({
    ALL_PROXY: ` ${address} `,
    no_proxy: 'a.example .corp',
  });
  const { rules, session } = createSession('DIRECT');
  await followProxies(session, null);
  // A proxy receives the full address in the request line for plain http, so the site sees this
  // URL although the name is never looked up.
  await fetch('http://updates.example/');
  expect(requests).toEqual([['http://updates.example/', `Basic ${btoa('user:secret')}`]]);
  // The exceptions are split into a list for the windows, where '.corp' turns into '*.corp'. Child
  // processes get the text unchanged.
  expect(rules).toEqual([{ http: address, https: address, bypass: ['a.example', '*.corp'] }]);
  expect(buildChildProcessEnvironment({ PATH: '/bin' })).toEqual({
    PATH: '/bin',
    ...{ HTTP_PROXY: address, http_proxy: address, HTTPS_PROXY: address, https_proxy: address },
    ...{ NO_PROXY: 'a.example .corp', no_proxy: 'a.example .corp' },
  });
  expect(readLog()).toContain(site);
  expect(readLog()).not.toContain('secret');
});

// Entries that are direct or SOCKS are passed over, and the first HTTP or HTTPS proxy counts. In
// the second row that is the third entry, whose lower case and double space do no harm.
test.each([
  ['PROXY p:8080; DIRECT', 'http://p:8080'],
  ['direct;SOCKS s:1080; https  p:443', 'https://p:443'],
  ['SOCKS s:1080', undefined],
  ['DIRECT', undefined],
])('of the system answer "%s" the host adopts %s', async (answer, address) => {
  const { adoptSystemProxy, buildChildProcessEnvironment } = await loadProxy({ NO_PROXY: 'example.org, .corp' });
  expect(await adoptSystemProxy(createSession(answer).session, 'http://updates.example')).toBe(address !== undefined);
  // The local addresses are added to the exceptions when a proxy is adopted. Without one, NO_PROXY
  // stays unset as well.
  const { HTTP_PROXY, https_proxy, NO_PROXY } = buildChildProcessEnvironment({});
  expect({ HTTP_PROXY, https_proxy, NO_PROXY }).toEqual({
    HTTP_PROXY: address,
    https_proxy: address,
    NO_PROXY: address && 'example.org,.corp,localhost,127.0.0.1,::1',
  });
});

/** The module as it is when the host starts in such an environment. */
async function loadProxy(variables: Record<string, string>) {
  // Spellings that the test does not give are stubbed as undefined, so a proxy of the computer
  // running the tests has no influence.
  for (const name of ['HTTP_PROXY', 'HTTPS_PROXY', 'ALL_PROXY', 'NO_PROXY'])
    for (const spelling of [name, name.toLowerCase()]) vi.stubEnv(spelling, variables[spelling]);
  // Without the reset a later case would get the module of an earlier one. Both imports below
  // follow the same reset, so the proxy module logs through the instance whose file was opened.
  vi.resetModules();
  const file = join(createHome(), 'log');
  (await import('../../host/log')).openLogFile(file);
  return { ...(await import('../../host/network/proxy')), readLog: () => readFileSync(file, 'utf8') };
}

function createSession(answer: string) {
  const rules: (ProxyRules | null)[] = [];
  const session = { resolveProxy: async () => answer, setProxy: async (given: ProxyRules | null) => void rules.push(given) };
  return { rules, session: session as unknown as BrowsingSession };
}
