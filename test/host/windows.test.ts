import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { WindowInfo } from '../../contract/windows';
import { findBrowserProcesses } from '../driver/processes';
import { type RunningApp, type StartOptions, startHost } from '../driver/startHost';
import { application } from './buildHost';

const start = (options?: StartOptions) => startHost(application, options);
const getStateFile = (home: string) => join(home, '.tolvane/quarrow-dev/app.json');
const readWindows = (home: string): WindowInfo[] => JSON.parse(readFileSync(getStateFile(home), 'utf8')).xqj.windows;

async function startWithTwoWindows(): Promise<RunningApp> {
  const app = start({ args: ['a.txt'] });
  await app.waitFor('options');
  await app.driver.run(`host.get('windows').newWindow({ args: { _: ['/b.txt'] } })`);
  await expect.poll(() => app.driver.getTitles()).toEqual(['/b.txt', join(app.home, 'a.txt')]);
  return app;
}

test('a window comes back to its place with its own slots', async () => {
  const first = start();
  await first.driver.run('moveTo(240, 130), resizeTo(900, 600)');
  await expect.poll(() => readWindows(first.home)).toMatchObject([{ x: 240, y: 130, width: 900, height: 600 }]);
  const [stored] = readWindows(first.home);
  await first.driver.closeWindow();
  expect(await first.exit).toEqual([0, null]);

  const second = start({ home: first.home });
  expect(await second.driver.run('[options.instanceKey, screenX, screenY, outerWidth, outerHeight]')).toEqual([
    stored!.instanceKey,
    240,
    130,
    900,
    600,
  ]);
});

test('a second start opens what it was given, beside its own folder, and otherwise changes nothing', async () => {
  const { driver, home } = start();
  await driver.run('options');
  const before = readFileSync(getStateFile(home), 'utf8');
  expect(await start({ home }).exit).toEqual([0, null]);
  expect(await driver.getTitles()).toHaveLength(1);
  expect(readFileSync(getStateFile(home), 'utf8')).toBe(before);

  const directory = join(home, 'other');
  mkdirSync(directory);
  expect(await start({ home, directory, args: ['a.txt', '---', '--new', 'b.txt'] }).exit).toEqual([0, null]);
  await expect.poll(() => driver.getTitles()).toHaveLength(2);
  expect(await driver.run('options.args')).toEqual({ _: [join(directory, 'a.txt'), join(directory, 'b.txt')] });
});

test.each(['host', 'browser'])('both windows come back after the %s was killed', async (victim) => {
  const { driver, host, home, exit } = await startWithTwoWindows();
  const keys = [await driver.run('options.instanceKey', 0), await driver.run('options.instanceKey', 1)];
  process.kill(victim === 'host' ? host.pid! : findBrowserProcesses(host.pid!).browser, 'SIGKILL');
  await exit;
  const next = start({ home });
  await expect.poll(() => next.driver.getTitles()).toHaveLength(2);
  expect([await next.driver.run('options.instanceKey', 0), await next.driver.run('options.instanceKey', 1)]).toEqual(keys);
});

test('a page that refuses keeps its window, and is asked once for each wish to close it', async () => {
  const { driver, waitFor, exit } = start();
  await driver.run(`void (page.answer = new Promise((resolve) => { globalThis.refuse = () => resolve(false); }))`);
  await driver.closeWindow();
  await driver.closeWindow();
  const questions = `received.filter(([call]) => call === 'window.mayClose').length`;
  await waitFor(questions);
  await driver.run('refuse()');
  await driver.run(`host.get('windows').getWindows()`); // whoever asks before the host has the answer gets the same one
  await driver.run(`host.get('windows').quit()`); // asks as well
  await waitFor(`${questions} === 2`);
  expect(await driver.getTitles()).toHaveLength(1);

  await driver.run('page.answer = true');
  await driver.closeWindow();
  expect(await exit).toEqual([0, null]);
});

test('a window whose page has crashed comes back, and can be closed', async () => {
  const { driver, exit, host, waitFor } = start();
  await driver.run('globalThis.isOld = page.answer = false');
  for (const id of findBrowserProcesses(host.pid!).pages) process.kill(id, 'SIGKILL');
  await waitFor(`typeof isOld === 'undefined'`);
  for (const id of findBrowserProcesses(host.pid!).pages) process.kill(id, 'SIGKILL');
  await driver.closeWindow();
  expect(await exit).toEqual([0, null]);
});

test('of two windows, the one that the user closes stays closed', async () => {
  const { driver, host, home, waitFor } = await startWithTwoWindows();
  await driver.closeWindow(0);
  await expect.poll(() => readWindows(home).map(({ title }) => title)).toEqual([join(home, 'a.txt')]);
  expect(await waitFor(`received.findLast(([call]) => call === 'window.windowsChanged')?.[1].length === 1`)).toBe(true);
  host.kill('SIGKILL');
});

test('a quit that one window refuses leaves all of them, and what closes later stays closed', async () => {
  const { driver, home, exit, waitFor } = await startWithTwoWindows();
  await driver.run('page.answer = false', 1);
  await driver.run(`host.get('windows').quit()`, 0);
  await waitFor(`received.some(([call]) => call === 'window.mayClose')`, 1);
  await driver.run('page.answer = true', 1);
  expect(await driver.getTitles()).toHaveLength(2);
  await driver.closeWindow(0);
  await expect.poll(() => driver.getTitles()).toHaveLength(1);
  await driver.run(`void host.get('windows').quit()`);
  expect(await exit).toEqual([0, null]);
  expect(readWindows(home)).toHaveLength(1);
});

test('a broken state file is kept aside and reported', async () => {
  const first = start();
  await first.driver.run('options');
  first.host.kill('SIGKILL');
  await first.exit;
  writeFileSync(getStateFile(first.home), '{ "xqj": ');
  const { waitFor, home } = start({ home: first.home });
  const message = await waitFor<string>(`received.find(([call]) => call === 'window.showHostError')?.[1]`);
  expect(readFileSync(/kept as (.*)\.$/.exec(message)![1]!, 'utf8')).toBe('{ "xqj": ');
  expect(readWindows(home)).toHaveLength(1);
});

test('for an ordinary user the pages run in the sandbox of the browser', async () => {
  const nobody = 65534;
  const { driver, host } = start(process.getuid?.() === 0 ? { user: nobody } : {});
  await driver.run('options');
  for (const id of findBrowserProcesses(host.pid!).pages) expect(readFileSync(`/proc/${id}/status`, 'utf8')).toContain('Seccomp:\t2');
});
