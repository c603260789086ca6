/*
 * Checks what windows store through the host and share with each other, and what remains of it
 * after the host is killed. Most tests start a second host on the same home and read the slots or
 * options its page received while loading. Calls made with get are awaited before the kill,
 * whereas tell sends a message without waiting for an answer.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startHost } from '../driver/startHost';
import { application } from './buildHost';

test('the other window has the new text before it hears of the change, and a kill right after it loses nothing', async () => {
  const { driver, host, exit, home, waitFor } = startHost(application);
  await driver.run(`host.get('windows').newWindow()`);
  await expect.poll(() => driver.getTitles()).toHaveLength(2);
  // The new window has to have run its script first, or it could miss the messages.
  await waitFor('options', 0);
  // Window 1 sends the text and the news in one go, with the text first.
  await driver.run(
    `host.tell('slots').set('xqj/Settings', '{"a": "ä"}'), host.tell('sharedState').settingsChanged('xqj', options.instanceKey, 'a', 'ä')`,
    1,
  );
  const isNews = `([call]) => call === 'slotCopy.receive' || call === 'sharedState.settingsChanged'`;
  await waitFor(`received.filter(${isNews}).length === 2`, 0);
  host.kill('SIGKILL');
  await exit;

  const next = startHost(application, { home });
  // The page fetched its slots at load, so this text comes from what the killed host had already
  // stored.
  expect(await next.driver.run('slots')).toEqual({ 'xqj/Settings': '{"a": "ä"}' });
});

test('a window finds its own slots again, and those of windows that are gone are removed', async () => {
  const { driver, host, exit, home } = startHost(application);
  await driver.run(`host.get('slots').set('xqj/' + options.instanceKey + '/EditorArea', '../own *text')`);
  // No window has the key window-gone, so the next start has to drop this slot and keep the one
  // above.
  await driver.run(`host.get('slots').set('xqj/window-gone/EditorArea', 'old')`);
  host.kill('SIGKILL');
  await exit;
  const next = startHost(application, { home });
  expect(await next.driver.run('Object.values(slots)')).toEqual(['../own *text']);
  // The old slot must be gone from the disk too, not merely from the answer.
  expect(readdirSync(join(home, '.tolvane/quarrow-dev/slots'))).toHaveLength(1);
});

test('a session that is not to be restored starts with one new window', async () => {
  const { driver, host, exit, home } = startHost(application);
  const key = await driver.run('options.instanceKey');
  await driver.run(`host.get('sharedState').settingsChanged('xqj', '', 'workbench.restoreAppFromPreviousSession', false)`);
  host.kill('SIGKILL');
  await exit;
  const next = startHost(application, { home });
  expect(await next.driver.run('options.restoreFromLastSession')).toBe(false);
  // A different key shows that the window is new and not the former one brought back.
  expect(await next.driver.run('options.instanceKey')).not.toBe(key);
});

test('what a page writes on its way out of a reload is there for the next one', async () => {
  const { driver, waitFor } = startHost(application);
  // The page is already leaving when it sends these 20 million characters, so the host has to take
  // them in before it answers the next page.
  await driver.run(`addEventListener('beforeunload', () => host.tell('slots').set('xqj/late', 'x'.repeat(20_000_000))), location.reload()`);
  // The old page read its slots before the write, so only the reloaded one can satisfy this.
  await waitFor(`slots['xqj/late']?.length === 20_000_000`);
});
