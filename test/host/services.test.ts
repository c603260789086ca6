/*
 * Calls services of the host from the recording page, the way a window would, and looks at both
 * the answers and what the host reports back by itself. A local site plays the other end for
 * requests and sign-in. The driver evaluates text in the page and waits for promises, so a failure
 * in the host arrives as a rejection in the test.
 */
import { expect, test } from 'vitest';
import { startHost } from '../driver/startHost';
import { startSite } from '../shell/startSite';
import { application } from './buildHost';

test('a request through the host answers what came, or what went wrong', async () => {
  const site = await startSite(({ method, headers }, response) => {
    // Echoes the method and a header, which shows that both went out. A 404 still counts as a
    // response, with ok set to false.
    response.writeHead(404, { 'Content-Type': 'text/plain', 'X-Kind': headers['x-kind'] }).end(`${method} ä`);
  });
  const { driver } = startHost(application);
  // The address is pasted between quotes into code for the page, so it must not contain an
  // apostrophe; the options go through JSON.
  const fetch = (url: string, options = {}) => driver.run(`host.get('network').fetch('${url}', ${JSON.stringify(options)})`);
  expect(await fetch(site, { method: 'PUT', headers: { 'x-kind': 'test' }, body: 'a' })).toMatchObject({
    response: { status: 404, ok: false, body: 'PUT ä', contentType: 'text/plain', headers: { 'x-kind': 'test' }, redirected: false },
  });
  // A request that gets no response resolves with an error object and does not reject.
  expect(await fetch('http://127.0.0.1:9/')).toMatchObject({ error: { name: 'TypeError', message: 'Failed to fetch' } });
});

test('a sign-in popup reports its way, and a shown one is not opened twice', async () => {
  // Nothing has to answer at the address of the redirect: the popup only needs to report that it
  // was sent there.
  const site = await startSite((_, response) => response.writeHead(302, { location: 'http://127.0.0.1:9/back?code=1' }).end());
  const { driver, waitFor } = startHost(application);
  const popups = `host.get('popups')`;
  const id = await driver.run<number>(`${popups}.open(true)`);
  expect(await driver.run(`${popups}.open(true)`)).toBe(id);
  await driver.run(`${popups}.navigate(${id}, '${site}/login', 'http://127.0.0.1:9/back')`);
  await waitFor(`received.some(([, , url]) => url === 'http://127.0.0.1:9/back?code=1')`);
  await driver.run(`${popups}.close(${id})`);
  // Waits for the host's own report, so that the id is no longer known when the next call uses it.
  await waitFor(`received.some(([call, popup]) => call === 'popupEvents.closed' && popup === ${id})`);
  await expect(driver.run(`${popups}.run(${id}, '1')`)).rejects.toThrow(`Could not find popup window with id ${id}`);
});

test('the report about the computer has a text for everything', async () => {
  const { driver } = startHost(application);
  const information = await driver.run<object>(`host.get('system').getInformation()`);
  expect(Object.keys(information)).toEqual(['os', 'cpu', 'storage', 'memory', 'graphics', 'docker']);
  // Each text is either NA or contains a digit, so an empty one fails.
  expect(Object.values(information).every((text) => /^(NA|.*\d.*)$/.test(text))).toBe(true);
});

test('what fails in the host while nobody waits for it is told to the windows', async () => {
  const { driver, waitFor } = startHost(application);
  // Nobody awaits an answer to tell, so the error can only show up as a message to the window.
  await driver.run(`host.tell('windows').focusWindow('unknown')`);
  expect(await waitFor(`received.find(([call]) => call === 'window.showHostError')?.[1]`)).toBe(
    `Unhandled Rejection: Could not find HalvekWindow with id 'unknown'.`,
  );
  await expect(driver.run(`host.get('system').openInBrowser('file:///etc/passwd')`)).rejects.toThrow('This is no web address');
});
