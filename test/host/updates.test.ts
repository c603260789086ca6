/*
 * Runs the update of the application against a release feed that a local server hands out from a
 * temporary folder. Two tests start a copied build with real windows and look at notifications,
 * log and folders; the others drive an UpdateService inside the test process. startFeed comes
 * first in each of them, since copyBuild, createBuild and createService work from the home and
 * feed data it returns. A release enters the feed through publish, which runs the release tool,
 * and a test that wants a spoiled feed changes the files there afterwards.
 */
import { execFileSync } from 'node:child_process';
import { generateKeyPairSync } from 'node:crypto';
import { appendFileSync, existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { expect, test } from 'vitest';
import { productInfo } from '../../base/ProductInfo';
import type { WindowInfo } from '../../contract/windows';
import { findBrowser } from '../../host/shell/browser/findBrowser';
import { ReleaseFeed } from '../../host/updates/ReleaseFeed';
import { UpdateService } from '../../host/updates/UpdateService';
import { copyApp } from '../driver/startApp';
import { createHome, startHost } from '../driver/startHost';
import { startSite } from '../shell/startSite';

/**
 * The public half of this key goes into the feed settings of whatever is updated here, so what it
 * signs is accepted. The public half of foreignKey is handed to nobody.
 */
const ownKey = generateKeyPairSync('ed25519');
const foreignKey = generateKeyPairSync('ed25519');
const releaseChannelName = 'stable';
// Changes the object that the modules in this process share. The copied applications run in
// processes of their own and get the same channel through copyBuild.
Object.assign(productInfo, { releaseChannelName }); // no other build is released

test('an application updates itself and goes on with its windows, but takes no forged file', async () => {
  const { home, folder, publish, updateFeed } = await startFeed();
  const [present, next] = [copyBuild(home, { version: '1.0.0', updateFeed }), copyBuild(home, { version: '1.1.0', updateFeed })];
  // A marker that the present build lacks. Finding it later in the folder of the present build
  // proves that the folder was exchanged.
  writeFileSync(join(next, 'dist/next.txt'), '');
  publish(next);
  const archive = join(folder, 'quarrow-1.1.0.tar.gz');
  const published = readFileSync(archive);
  // Zeros replace the bytes from 100 to the end, so the length stays right and only the content
  // can give the file away. Buffer.from copies first, because fill works in place and the
  // untouched bytes are needed again below.
  writeFileSync(archive, Buffer.from(published).fill(0, 100));

  for (const name of ['first', 'second']) mkdirSync(join(home, name));
  const { driver, exit, waitFor } = startHost(present, { home, args: ['first'] });
  const waitForNotification = (text: string) => waitFor(`document.querySelector('.notification-host')?.innerText.includes('${text}')`);
  await waitFor('halvek.isInitialized');
  await driver.run(`halvek.commands.executeCommand('std.window.new')`);
  await expect.poll(() => driver.getTitles()).toHaveLength(2);
  // The wait above was for the page of the first window. The new window loads a page of its own,
  // which must be ready before it can open a folder.
  await waitFor('halvek.isInitialized');
  await driver.run(`halvek.solution.openDirectoryAsSolution('file://${home}/second')`);
  await driver.run(checkForUpdate);
  await waitForNotification('1.1.0 is available');
  await driver.click('.notification-btn');
  await waitForNotification('not the published one');
  // A refused archive must leave the application as it was, without a working folder beside the
  // two directories.
  expect(readdirSync(present)).toEqual(['dist', 'dist-host']);

  // The record in the feed has not changed, so with the right bytes back the same release must be
  // offered again: one failed download does not block the version.
  writeFileSync(archive, published);
  await driver.run(checkForUpdate);
  await waitForNotification('1.1.0 is available');
  await driver.click('.notification-btn');
  await waitForNotification('is downloaded');
  // This click ends the running application. The exit is a code and a signal, so [0, null] means
  // that it ended in good order, and the log in the shared home then shows the new version
  // starting.
  await driver.click('.notification-btn');
  expect(await exit).toEqual([0, null]);
  await expect.poll(() => readLog(home)).toMatch(/ 1\.1\.0 .* starts/);
  expect(existsSync(join(present, 'dist/next.txt'))).toBe(true);

  // the new version runs: it takes the file, and opens it beside the windows from before
  execFileSync(join(present, 'dist-host/quarrow'), ['order.bpmn'], { cwd: home, env: { ...process.env, HOME: home, NODE_ENV: '' } });
  const readState = () => JSON.parse(readFileSync(join(home, '.tolvane/quarrow/app.json'), 'utf8')).xqj;
  const readFolders = () => readState().windows.map(({ solutionUri = '' }: WindowInfo) => basename(solutionUri));
  // The newest window comes first: the one for order.bpmn has no folder, then come the two from
  // before the update, the later one ahead.
  await expect.poll(readFolders).toEqual(['', 'second', 'first']);
  expect(readdirSync(present)).toEqual(['dist', 'dist-host']);
});

test('the updates come through the proxy of the system when the environment names none', async () => {
  const { home, publish, updateFeed } = await startFeed();
  publish(createBuild(home, '1.1.0'));
  const browser = join(home, 'browser'); // it alone has the variable, which stands for the settings of a desktop
  // The script needs the mode 0o755 to be started as a program. exec replaces the shell, so the
  // process that the host has started becomes the browser itself.
  writeFileSync(browser, `#!/bin/sh\nhttp_proxy=${updateFeed.url} exec ${findBrowser()} "$@"\n`, { mode: 0o755 });
  // No server answers under this name, so the release can only arrive if the request goes to the
  // proxy, which is the server of the feed.
  const application = copyBuild(home, { version: '1.0.0', updateFeed: { ...updateFeed, url: 'http://updates.example/quarrow' } });
  const { driver, waitFor } = startHost(application, { home, env: { QUARROW_BROWSER: browser } });
  await waitFor('halvek.isInitialized');
  // The check must wait for this entry. Before it, the request could still go out without the
  // proxy.
  await expect.poll(() => readLog(home)).toContain(`[proxy] System-Proxy übernommen: ${updateFeed.url}`);
  await driver.run(checkForUpdate);
  await waitFor(`document.querySelector('.notification-host')?.innerText.includes('1.1.0 is available')`);
});

// A row gives the title, what happens to the fresh feed, and the events the service must then
// report in exactly this order.
test.each<[title: string, publish: (feed: Feed) => void, events: string[]]>([
  ['a release that is not newer', ({ home, publish }) => publish(createBuild(home, productInfo.version)), ['update-not-available']],
  ['the signature of somebody else', ({ home, publish }) => publish(createBuild(home, '1.1.0'), foreignKey), ['error']],
  [
    'a record without an end',
    ({ folder, home, publish }) => {
      publish(createBuild(home, '1.1.0'));
      // JSON.parse accepts spaces at the end, so a parse error is not what has to stop this
      // record.
      appendFileSync(join(folder, 'stable.json'), ' '.repeat(1e6));
    },
    ['error'],
  ],
  [
    'a release of another channel',
    ({ folder, home, publish }) => {
      // The record is signed with the right key, but for another channel. Renaming it puts it
      // where the record of the stable channel is looked up.
      publish(createBuild(home, '1.1.0', 'virodaro'));
      renameSync(join(folder, 'virodaro.json'), join(folder, 'stable.json'));
    },
    ['error'],
  ],
  [
    'a file that is too long',
    ({ folder, home, publish }) => {
      publish(createBuild(home, '1.1.0'));
      // The four additional bytes come after the record was made, so the check still finds an
      // update and only the download fails.
      appendFileSync(join(folder, 'quarrow-1.1.0.tar.gz'), 'more');
    },
    ['update-available', 'error'],
  ],
])('%s changes nothing', async (_, publish, expected) => {
  const feed = await startFeed();
  publish(feed);
  const { events, folder, service } = createService(feed);
  await service.checkForUpdates();
  // Only rows whose check found a release go on to the download. The others have to end with the
  // events of the check.
  if (events.includes('update-available')) await service.downloadUpdate(new AbortController().signal);
  expect(events).toEqual(expected);
  expect(readdirSync(folder)).toEqual(['dist', 'dist-host']);
});

test('a download whose connection breaks off says what to do', async () => {
  // Only the archive breaks off. The record still arrives whole, otherwise the check would fail
  // before there is a download.
  const feed = await startFeed({ breaksOff: /\.gz$/ });
  feed.publish(createBuild(feed.home, '1.1.0'));
  const { service } = createService(feed);
  const messages: string[] = [];
  service.on('error', (message) => void messages.push(message));
  await service.checkForUpdates();
  await service.downloadUpdate(new AbortController().signal);
  expect(messages).toEqual(['The connection broke off during the download. Check for updates to try again.']);
});

test('when one folder cannot be exchanged, the other one comes back', async () => {
  const feed = await startFeed();
  feed.publish(createBuild(feed.home, '1.1.0'));
  const { events, folder, service } = createService(feed);
  await service.checkForUpdates();
  await service.downloadUpdate(AbortSignal.abort()); // tells nothing, and leaves nothing behind for the next one
  await service.downloadUpdate(new AbortController().signal);
  // Two events after two downloads: the aborted one has reported neither success nor error.
  expect(events).toEqual(['update-available', 'update-downloaded']);
  // Takes away half of what the download has prepared, so install has a new dist but no new
  // dist-host to put in place.
  rmSync(join(folder, '.quarrow-update/dist-host'), { recursive: true });
  expect(await service.install()).toBe(false);
  // createService puts 'present' into dist, while the dist of the release is empty. Seeing it here
  // means that the old folder is back.
  expect(readdirSync(join(folder, 'dist'))).toEqual(['present']);
});

const checkForUpdate = `halvek.commands.executeCommand('std.shell.checkForQuarrowUpdate')`;

const readLog = (home: string) => readFileSync(join(home, '.tolvane/quarrow/logs/quarrow.log'), 'utf8');

type Feed = Awaited<ReturnType<typeof startFeed>>;

/** A feed on a server of its own. As a proxy, the server answers for all others. */
async function startFeed({ breaksOff }: { breaksOff?: RegExp } = {}) {
  const home = createHome();
  const folder = join(home, 'feed');
  mkdirSync(folder);
  // The folder is read anew at each request, so tests can change, rename or restore files while
  // the server runs.
  const url = await startSite((request, response) => {
    const name = basename(request.url!);
    if (breaksOff?.test(name)) {
      const content = readFileSync(join(folder, name));
      // Announces the full length but sends one byte less, then cuts the connection. For 500 bytes
      // the client gets 499 and cannot take the file for complete.
      response.writeHead(200, { 'content-length': content.length }).write(content.subarray(1), () => response.destroy());
    } else if (readdirSync(folder).includes(name)) response.end(readFileSync(join(folder, name)));
    else response.writeHead(404).end();
  });
  // Throws when the release tool fails, so a test never goes on with a half-made release. The path
  // of the tool is relative, which requires the tests to run from the root of the repository.
  const publish = (build: string, { privateKey } = ownKey) => {
    const keyFile = join(home, 'release.key');
    writeFileSync(keyFile, privateKey.export({ format: 'pem', type: 'pkcs8' }));
    execFileSync(process.execPath, ['tools/release.mjs', keyFile, folder, build]);
  };
  // Comes from ownKey whatever key publish is given later. That mismatch is what the test with
  // foreignKey relies on.
  const publicKey = ownKey.publicKey.export({ format: 'der', type: 'spki' }).toString('base64');
  return { home, folder, publish, updateFeed: { url, publicKey } };
}

/** The built application with another version. */
function copyBuild(home: string, changes: { version: string; updateFeed: Feed['updateFeed'] }): string {
  const build = join(home, changes.version);
  copyApp(build);
  const assets = join(build, 'dist-host/assets');
  // The name goes on after the hyphen with a part that is not known here, so the file is found by
  // its beginning.
  const name = readdirSync(assets).find((file) => file.startsWith('ProductInfo-'))!;
  // The added statement runs at the end of the module, after its own values are set and before
  // modules that import it run. It therefore wins over what was built in.
  appendFileSync(join(assets, name), `Object.assign(productInfo, ${JSON.stringify({ ...changes, releaseChannelName })});`);
  return build;
}

/** Folders that only look like a build. */
function createBuild(home: string, version: string, channel = releaseChannelName): string {
  const build = join(home, 'build');
  for (const name of ['dist', 'dist-host']) mkdirSync(join(build, name), { recursive: true });
  const productInfo = JSON.stringify({ version, releaseChannelName: channel, updateFeed: {} });
  // The only file in this build, so the release tool can take version and channel from nowhere
  // else.
  writeFileSync(join(build, 'dist-host/productInfo.mjs'), `export const productInfo = ${productInfo};`);
  return build;
}

function createService({ home, updateFeed }: Feed) {
  const folder = join(home, 'application');
  // Both folders must exist, as in an installed application. 'present' marks the old dist.
  mkdirSync(join(folder, 'dist/present'), { recursive: true });
  mkdirSync(join(folder, 'dist-host'));
  const service = new UpdateService(new ReleaseFeed(updateFeed), folder);
  const events: string[] = [];
  for (const name of ['update-available', 'update-not-available', 'update-downloaded', 'error'] as const)
    service.on(name, () => void events.push(name));
  return { events, folder, service };
}
