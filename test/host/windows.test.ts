/*
 * Starts the host of the built application in a temporary home and checks what becomes of its
 * windows through closing, quitting, crashes, second starts and a full disk. The tests act inside
 * the pages with driver.run: there, host reaches the services of the host, received lists the
 * calls that have arrived in the page, and page.answer is what the page replies when asked whether
 * it may close. What has to outlive a process is in app.json and the slots below the home, so a
 * test about coming back hands the home of one start to the next.
 */
import { spawnSync } from 'node:child_process';
import { cpSync, existsSync, mkdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { expect, test } from 'vitest';
import type { WindowInfo } from '../../contract/windows';
import { isBuilt, root } from '../../tools/build.mjs';
import { findBrowserProcesses } from '../driver/processes';
import { createHome, type RunningApp, type StartOptions, startHost } from '../driver/startHost';
import { application } from './buildHost';

const start = (options?: StartOptions) => startHost(application, options);
const getStateFile = (home: string) => join(home, '.tolvane/quarrow-dev/app.json');
/**
 * Reads the file afresh at each call, so it can be polled. It throws when the file is missing or
 * is not whole JSON.
 */
const readWindows = (home: string): WindowInfo[] => JSON.parse(readFileSync(getStateFile(home), 'utf8')).xqj.windows;

async function startWithTwoWindows(): Promise<RunningApp> {
  const app = start({ args: ['a.txt'] });
  // Waits until the page of the first window can run scripts, since the second window is opened
  // from there.
  await app.waitFor('options');
  await app.driver.run(`host.get('windows').newWindow({ args: { _: ['/b.txt'] } })`);
  // The newest window comes first, so index 0 is /b.txt and index 1 is a.txt in the tests that
  // pass an index to the driver. The relative name was resolved against the home.
  await expect.poll(() => app.driver.getTitles()).toEqual(['/b.txt', join(app.home, 'a.txt')]);
  return app;
}

test('a window comes back to its place with its own slots', async () => {
  const first = start();
  await first.driver.run('moveTo(240, 130), resizeTo(900, 600)');
  // The new place must be in the file before the window closes, or the second start would have an
  // older one to restore.
  await expect.poll(() => readWindows(first.home)).toMatchObject([{ x: 240, y: 130, width: 900, height: 600 }]);
  const [stored] = readWindows(first.home);
  await first.driver.closeWindow();
  expect(await first.exit).toEqual([0, null]);

  const second = start({ home: first.home });
  // The same instanceKey matters as much as the place: the names of the slots contain it, so a
  // window with a new key would not find its unsaved changes.
  expect(await second.driver.run('[options.instanceKey, screenX, screenY, outerWidth, outerHeight]')).toEqual([
    stored!.instanceKey,
    240,
    130,
    900,
    600,
  ]);
});

test('a second start opens what it was given, beside its own folder, and otherwise changes nothing', async () => {
  // The repeated name alone has 117 characters, more than the address of a Unix socket can hold,
  // so a socket placed simply below this home could not be opened.
  const home = join(createHome(), 'longer than the path of a socket may be'.repeat(3));
  mkdirSync(home);
  const { driver } = start({ home });
  await driver.run('options');
  const before = readFileSync(getStateFile(home), 'utf8');
  // The second process hands over to the running one and ends by itself with 0. The comparison of
  // the whole file shows that not even the stored state was touched.
  expect(await start({ home }).exit).toEqual([0, null]);
  expect(await driver.getTitles()).toHaveLength(1);
  expect(readFileSync(getStateFile(home), 'utf8')).toBe(before);

  const directory = join(home, 'other');
  mkdirSync(directory);
  // Started from another directory than the running application. The names must be resolved there,
  // and '---' and '--new' must not arrive as files.
  expect(await start({ home, directory, args: ['a.txt', '---', '--new', 'b.txt'] }).exit).toEqual([0, null]);
  await expect.poll(() => driver.getTitles()).toHaveLength(2);
  expect(await driver.run('options.args')).toEqual({ _: [join(directory, 'a.txt'), join(directory, 'b.txt')] });

  await driver.run(`host.get('windows').setSolutionUri('file://${directory}')`);
  // The slash at the end is the only difference from the uri set above. It must still count as the
  // same folder and open no third window.
  expect(await start({ home, directory, args: [`file://${directory}/`] }).exit).toEqual([0, null]);
  expect(await driver.run(`host.get('windows').getWindows()`)).toHaveLength(2); // the folder has its window
});

test('a start after a change leaves the running application its files', async () => {
  const { driver, home } = start();
  await driver.run('options');
  cpSync(join(root, 'tools'), join(application, 'tools'), { recursive: true }); // finds other sources there than were built
  // INIT_CWD is the folder from which npm was called. It makes a.txt mean the one in the home,
  // although the process itself starts elsewhere.
  const env = { ...process.env, HOME: home, INIT_CWD: home };
  const { status, stdout } = spawnSync(process.execPath, [join(application, 'tools/start.mjs'), 'a.txt'], { env, encoding: 'utf8' });
  // The start succeeds without building: it asks the user to quit the application and passes the
  // file on to the running one.
  expect([status, stdout]).toEqual([0, expect.stringContaining('quit it')]);
  await expect.poll(() => driver.getTitles()).toContain(join(home, 'a.txt'));
});

test('an application whose pages somebody has deleted is built again', () => {
  const folder = createHome();
  for (const name of ['dist', 'dist-host']) mkdirSync(join(folder, name));
  writeFileSync(join(folder, 'dist-host/stamp'), 'now');
  // The stamp is the same in both checks, so the second answer can only come from the missing
  // dist.
  expect(isBuilt(folder, 'now')).toBe(true);
  rmSync(join(folder, 'dist'), { recursive: true });
  expect(isBuilt(folder, 'now')).toBe(false);
});

test('a start that finds no running application takes over what the first versions kept', () => {
  const home = createHome();
  mkdirSync(join(home, '.dornel/quarrow-dev/slots'), { recursive: true });
  const { status } = spawnSync(process.execPath, [join(application, 'dist-host/handOver.mjs')], { env: { ...process.env, HOME: home } });
  // Status 1 reports that no running application took the start over. The old slots must be in
  // their new place by then, before an application reads them.
  expect([status, existsSync(join(home, '.tolvane/quarrow-dev/slots'))]).toEqual([1, true]);
});

test('who starts the application while it ends gets a window all the same', async () => {
  const first = start();
  // Blocks the page for three seconds, so the application is still ending when the second start
  // arrives. The timer lets driver.run return before the loop begins.
  await first.driver.run('void setTimeout(() => { for (const end = Date.now() + 3000; Date.now() < end; ); })'); // takes its time to store
  first.host.kill('SIGTERM');
  const second = start({ home: first.home, args: ['a.txt'] });
  expect(await first.exit).toEqual([0, null]);
  await expect.poll(() => second.driver.getTitles()).toContain(join(first.home, 'a.txt'));
});

test.each(['host', 'browser'])('both windows come back after the %s was killed', async (victim) => {
  const { driver, host, home, exit } = await startWithTwoWindows();
  // Read by index before and after, so the windows must come back with their own keys and in the
  // same order.
  const keys = [await driver.run('options.instanceKey', 0), await driver.run('options.instanceKey', 1)];
  process.kill(victim === 'host' ? host.pid! : (await findBrowserProcesses(host.pid!)).browser, 'SIGKILL');
  // Only waits for the end. How the host exits differs between the two victims, and the next start
  // must not meet a host that is still running.
  await exit;
  const next = start({ home });
  await expect.poll(() => next.driver.getTitles()).toHaveLength(2);
  expect([await next.driver.run('options.instanceKey', 0), await next.driver.run('options.instanceKey', 1)]).toEqual(keys);
});

test('a page that refuses keeps its window, and is asked once for each wish to close it', async () => {
  const { driver, waitFor, exit } = start();
  // The answer stays open until refuse is called, which leaves time for a second attempt to close.
  // void keeps driver.run from waiting for that promise.
  await driver.run(`void (page.answer = new Promise((resolve) => { globalThis.refuse = () => resolve(false); }))`);
  await driver.closeWindow();
  // Belongs to the same wish, as the first question has no answer yet. The page must not be asked
  // again.
  await driver.closeWindow();
  const questions = `received.filter(([call]) => call === 'window.mayClose').length`;
  await waitFor(questions);
  await driver.run('refuse()');
  await driver.run(`host.get('windows').getWindows()`); // whoever asks before the host has the answer gets the same one
  await driver.run(`host.get('windows').quit()`); // asks as well
  // One question for the two closings and one for quit make exactly two. If the second closing had
  // asked as well, there would be three.
  await waitFor(`${questions} === 2`);
  expect(await driver.getTitles()).toHaveLength(1);

  await driver.run('page.answer = true');
  await driver.closeWindow();
  expect(await exit).toEqual([0, null]);
});

test('a window whose page has crashed comes back, and can be closed', async () => {
  const { driver, exit, host, waitFor } = start();
  // Both values live only in the page. When isOld is gone, a new page has taken the place of the
  // crashed one.
  await driver.run('globalThis.isOld = page.answer = false');
  for (const id of (await findBrowserProcesses(host.pid!)).pages) process.kill(id, 'SIGKILL');
  await waitFor(`typeof isOld === 'undefined'`);
  // This time the window is closed right after the crash. A page that cannot answer must not keep
  // the application running.
  for (const id of (await findBrowserProcesses(host.pid!)).pages) process.kill(id, 'SIGKILL');
  await driver.closeWindow();
  expect(await exit).toEqual([0, null]);
});

test('of two windows, the one that the user closes stays closed', async () => {
  const { driver, host, home, waitFor } = await startWithTwoWindows();
  await driver.closeWindow(0);
  await expect.poll(() => readWindows(home).map(({ title }) => title)).toEqual([join(home, 'a.txt')]);
  // The remaining page must also be told: the last list it received has one window, not two.
  expect(await waitFor(`received.findLast(([call]) => call === 'window.windowsChanged')?.[1].length === 1`)).toBe(true);
  host.kill('SIGKILL');
});

test('a quit that one window refuses leaves all of them, and what closes later stays closed', async () => {
  const { driver, home, exit, waitFor } = await startWithTwoWindows();
  await driver.run('page.answer = false', 1);
  await driver.run(`host.get('windows').quit()`, 0);
  // The answer may change only after the question has arrived, otherwise the page would agree to
  // the quit that it is meant to refuse.
  await waitFor(`received.some(([call]) => call === 'window.mayClose')`, 1);
  await driver.run('page.answer = true', 1);
  expect(await driver.getTitles()).toHaveLength(2);
  expect(await driver.run(`received.some(([call]) => call === 'window.closedByUser')`, 0)).toBe(false); // what it would drop is still there
  await driver.closeWindow(0);
  await expect.poll(() => driver.getTitles()).toHaveLength(1);
  // void, because the page goes away with the quit and its promise may never be answered.
  await driver.run(`void host.get('windows').quit()`);
  expect(await exit).toEqual([0, null]);
  // A quit keeps the windows that are open at that moment for the next start, while the one closed
  // by the user before it is not among them.
  expect(readWindows(home)).toHaveLength(1);
});

test('windows open and close while nothing can be stored, and the user is asked before anything is lost', async () => {
  const { driver, home, host, exit, waitFor } = await startWithTwoWindows();
  // Belongs to window 1, the one that stays open. As a file name its slashes are encoded:
  // xqj/<key>/EditorArea.1 becomes xqj%2F<key>%2FEditorArea.1.
  const slot = `xqj/${await driver.run('options.instanceKey', 1)}/EditorArea.1`;
  const full = [`${getStateFile(home)}.tmp`, join(home, `.tolvane/quarrow-dev/slots/${encodeURIComponent(slot)}.txt.tmp`)];
  for (const path of full) {
    mkdirSync(dirname(path), { recursive: true });
    // Writing to /dev/full fails as on a full disk. The links lie where the host writes its
    // temporary files, so neither the list of windows nor the slot can be stored.
    symlinkSync('/dev/full', path);
  }
  await driver.run(`host.get('slots').set('${slot}', 'typed')`, 1);
  await driver.closeWindow(0);
  await expect.poll(() => driver.getTitles()).toHaveLength(1);
  await driver.run('page.answer = false');
  host.kill('SIGTERM');
  await waitFor(`received.some(([call]) => call === 'window.mayClose')`);
  // Exactly one message, although both the list and the slot have failed to be stored.
  expect(await driver.run(`received.filter(([call]) => call === 'window.showHostError')`)).toEqual([
    ['window.showHostError', 'Unsaved changes cannot be kept at the moment: the disk is full. Save your documents.'],
  ]);

  // Removes the links, not the device. The host must then store the list without being told to, as
  // nothing else happens before the poll.
  for (const path of full) rmSync(path);
  await expect.poll(() => readWindows(home)).toHaveLength(1);
  // page.answer is still false, yet the application ends now: with everything stored, nothing
  // would be lost.
  host.kill('SIGTERM');
  expect(await exit).toEqual([0, null]);
  expect(await start({ home }).driver.run('Object.values(slots)')).toEqual(['typed']);
});

// The changes work on the text of the file and depend on how the host formats it. replace leaves
// the text alone when it finds nothing, and the row would then test an undamaged state.
test.each<[string, (state: string) => string]>([
  ['the list of windows is damaged', (state) => state.slice(0, 100)],
  ['the list of windows is empty', (state) => state.replace(/"windows": \[.*\]/s, '"windows": []')],
  [
    'sessions are not to be restored',
    (state) => state.replace('"restoreAppFromPreviousSession": true', '"restoreAppFromPreviousSession": false'),
  ],
])('unsaved changes come back with their window, even when %s', async (_, change) => {
  const first = start();
  await first.driver.run(`host.get('slots').set('xqj/' + options.instanceKey + '/EditorArea.1', 'typed')`);
  // SIGKILL gives the host no chance to store anything at the end, so the slot must have been
  // written when set returned.
  first.host.kill('SIGKILL');
  await first.exit;
  const file = getStateFile(first.home);
  writeFileSync(file, change(readFileSync(file, 'utf8')));
  // Two starts, because the first may find the changes and still fail to keep them with a window
  // for the next.
  for (let starts = 0; starts < 2; starts++) {
    const { driver, host, exit } = start({ home: first.home });
    expect(await driver.run('Object.values(slots)')).toEqual(['typed']);
    host.kill('SIGKILL');
    await exit;
  }
});

test('windows still open after the part of the browser that opens them has crashed', async () => {
  const { driver, host } = start();
  await driver.run('options');
  // The process must have done its work for the first window before it is killed, hence the wait
  // above. A new window then needs a replacement.
  process.kill((await findBrowserProcesses(host.pid!)).companion, 'SIGKILL');
  await driver.run(`host.get('windows').newWindow()`);
  await expect.poll(() => driver.getTitles()).toHaveLength(2);
});

test('Shift+F10 opens a menu of the page, and one of the browser only for a text', async () => {
  const { driver } = start();
  // The listener sits on window, where the event arrives after passing the elements of the page.
  // defaultPrevented then tells who shows the menu: true for the page, false for the browser.
  await driver.run(`globalThis.menus = [], addEventListener('contextmenu', (event) => void menus.push(event.defaultPrevented))`);
  await driver.press('shift+f10');
  await driver.click('textarea');
  await driver.press('shift+f10');
  await expect.poll(() => driver.run('menus')).toEqual([true, false]);
});

test('a broken state file is kept aside and reported', async () => {
  const first = start();
  await first.driver.run('options');
  first.host.kill('SIGKILL');
  await first.exit;
  writeFileSync(getStateFile(first.home), '{ "xqj": ');
  const { waitFor, home } = start({ home: first.home });
  const message = await waitFor<string>(`received.find(([call]) => call === 'window.showHostError')?.[1]`);
  // The message ends in the path and a full stop, which the pattern leaves out. The file kept
  // there must have the broken text unchanged.
  expect(readFileSync(/kept as (.*)\.$/.exec(message)![1]!, 'utf8')).toBe('{ "xqj": ');
  expect(readWindows(home)).toHaveLength(1);
});

test('who starts the application from a menu is told why no window opens', async () => {
  const home = createHome();
  const [program, message] = [join(home, 'notify-send'), join(home, 'message')];
  // Takes the place of the program for desktop notifications, as the home comes first in PATH
  // below. It writes its third argument to a file that the test can read.
  writeFileSync(program, `#!/bin/sh\necho "$3" > ${message}`, { mode: 0o755 });
  const env = { PATH: `${home}:${process.env.PATH}`, QUARROW_BROWSER: '/nothing', QUARROW_HEADLESS: '' };
  expect(await start({ home, env }).exit).toEqual([1, null]);
  // Gives false until the file exists, so the poll tries again. The notification may be written
  // after the application has ended.
  await expect.poll(() => existsSync(message) && readFileSync(message, 'utf8')).toContain('There is no browser in /nothing.');
});

test('for an ordinary user the pages run in the sandbox of the browser', async () => {
  const nobody = 65534;
  // The browser refuses its sandbox to root, so a test run as root starts the application as
  // another user. getuid does not exist on every platform, hence the question mark.
  const { driver, host } = start(process.getuid?.() === 0 ? { user: nobody } : {});
  await driver.run('options');
  // The kernel reports for a process whether its system calls are filtered, and a page in the
  // sandbox must show this.
  for (const id of (await findBrowserProcesses(host.pid!)).pages)
    expect(readFileSync(`/proc/${id}/status`, 'utf8')).toContain('Seccomp:\t2');
});
