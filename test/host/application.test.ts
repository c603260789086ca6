/*
 * Starts the whole application, steers its windows through the driver and starts it again on the
 * same home to see what was kept. Code given to the driver runs inside a window, which is chosen
 * by an index. The home directory is all that the first run and the next one share.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startApp } from '../driver/startApp';
import { createHome } from '../driver/startHost';

test('a setting reaches the other window at once, and outlives a kill right after it', async () => {
  const { driver, exit, home, host, waitFor } = startApp();
  await waitFor('halvek.isInitialized');
  await driver.run(`halvek.commands.executeCommand('std.window.new')`);
  await expect.poll(() => driver.getTitles()).toHaveLength(2);
  // Index 0 is the newer window, as the order of titles in the next test shows. The setting is
  // therefore made in the first window and read in the second.
  await waitFor('halvek.isInitialized', 0);
  await driver.run(`halvek.settings.set('workbench.theme', 'dark')`, 1);
  await waitFor(`halvek.settings.get('workbench.theme') === 'dark'`, 0);
  // the question reaches the host behind the setting
  await driver.run(`halvek.settings.set('workbench.theme', 'light'); halvek.files.doesFileOrDirectoryExist('/')`, 1);
  // SIGKILL cannot be caught, so nothing can be saved on exit: 'light' must have been stored by
  // now.
  host.kill('SIGKILL');
  await exit;
  const next = startApp({ home });
  await next.waitFor('halvek.isInitialized');
  expect(await next.driver.run(`halvek.settings.get('workbench.theme')`)).toBe('light');
});

test('of two windows that close at the same moment, one comes back with its documents', async () => {
  const home = createHome();
  for (const name of ['a.txt', 'b.txt']) writeFileSync(join(home, name), name);
  const { driver, exit } = startApp({ home, args: ['a.txt'] });
  await expect.poll(() => driver.getTitles()).toEqual(['a.txt']);
  // The second start ends with code 0 while its document opens in the application that already
  // runs on this home.
  expect(await startApp({ home, args: ['b.txt'] }).exit).toEqual([0, null]);
  await expect.poll(() => driver.getTitles()).toEqual(['b.txt', 'a.txt']);
  await Promise.all([driver.closeWindow(0), driver.closeWindow(1)]);
  expect(await exit).toEqual([0, null]);
  const next = startApp({ home });
  // Either window may be the last to close, so both names are accepted, but exactly one title.
  await expect.poll(() => next.driver.getTitles()).toEqual([expect.stringMatching(/^[ab]\.txt$/)]);
});

test('the window has the icon of the product', async () => {
  const { driver } = startApp();
  expect(await driver.run(`fetch(document.querySelector('link[rel=icon]').href).then(({ status }) => status)`)).toBe(200);
});
