/*
 * Lets the manager run real shell scripts in a temporary directory and reads from a file named
 * runs what was executed. The install script notes its arguments and writes the program, which
 * notes its own start. A small local site answers for the assistant, by default with 200 once the
 * last line of runs is a start. The tests swap the download reply or isRunning to reach the other
 * paths.
 */
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { PimselManager } from '../../host/assistant/PimselManager';
import { startSite } from '../shell/startSite';

/**
 * Writes to runs relative to the working directory, so it has to be started in the directory of
 * the installation.
 */
const program = `#!/bin/sh
echo started "$@" >> runs`;
/**
 * Expects the directory as its second argument and two flags after it. The single quotes keep "$@"
 * unexpanded until the program itself runs.
 */
const installScript = `echo installed "$3" "$4" >> "$2/runs"
echo '${program}' > "$2/pimsel"
chmod +x "$2/pimsel"`;
const url = 'https://downloads.example/pimsel/install?key=secret';
const found = { status: 200, statusText: 'OK', ok: true, redirected: false, url, headers: {}, body: installScript };
const getHash = (text: string) => createHash('sha256').update(text).digest('hex');
/**
 * In upper case, while getHash gives lower case: the comparison has to ignore case.
 */
const installer = { url, sha256: getHash(installScript).toUpperCase() };
const installed = 'installed -n --install-only';
const started = 'started --no-browser';

/** A host whose assistant answers on a port of its own as soon as it was started. */
async function startManager() {
  // The inner directory does not exist yet; the clean-up removes its parent.
  const directory = join(mkdtempSync(join(tmpdir(), 'quarrow-assistant-')), 'pimsel');
  onTestFinished(() => rmSync(join(directory, '..'), { recursive: true }));
  const read = (name: string) => (existsSync(join(directory, name)) ? readFileSync(join(directory, name), 'utf8') : '');
  // Without a runs file this gives [''], which is how the tests see that nothing was executed.
  const getRuns = () => read('runs').trim().split('\n');
  const assistant = { isRunning: () => getRuns().at(-1) === started, requests: [] as string[] };
  const address = await startSite(({ method, url }, response) => {
    assistant.requests.push(`${method} ${url}`);
    response.writeHead(assistant.isRunning() ? 200 : 503).end();
  });
  const download = { reply: found };
  const errors: string[] = [];
  const manager = new PimselManager(directory, { fetch: async () => download.reply }, (message) => errors.push(message), address);
  return { manager, directory, errors, assistant, download, getRuns, read };
}

test('the assistant is installed once, and started whenever it does not answer', async () => {
  const { manager, errors, assistant, getRuns, read } = await startManager();
  // Both calls overlap and must share one installation and one start.
  await Promise.all([manager.checkAndSetupPimsel(installer), manager.checkAndSetupPimsel(installer)]);
  expect(getRuns()).toEqual([installed, started]);
  await manager.checkAndSetupPimsel(installer);
  expect(getRuns()).toEqual([installed, started]);
  // The first probe finds nothing and later ones succeed, so the program is started again but not
  // installed again.
  const answers = [false, true];
  assistant.isRunning = () => answers.shift() ?? true; // it has ended meanwhile
  await manager.checkAndSetupPimsel(installer);
  // Polled, as the started program writes its line in its own time.
  await expect.poll(getRuns).toEqual([installed, started, started]);
  expect(errors).toEqual([]);
  expect(read('install.log')).toMatch(/^\[\d{4}-\d\d-\d\dT[\d:.]+Z\] Pimsel install log started\n/);
  expect(read('install.log')).not.toContain('secret');
});

test('an assistant that runs already is updated, and not started a second time', async () => {
  const { manager, assistant, getRuns } = await startManager();
  assistant.isRunning = () => true;
  await manager.checkAndSetupPimsel(installer);
  expect(getRuns()).toEqual([installed]);
});

/**
 * Its row in the table carries the hash of this very script, which therefore passes the check and
 * fails only when it runs.
 */
const failure = 'echo no space left; exit 1';
const notFound = { ...found, status: 404, statusText: 'Not Found', ok: false };
// Each row is a first attempt that must fail with exactly one message; a good download then
// follows on the same manager. In one row an added line break is enough to change the hash.
test.each([
  ['is not named', { url: '', sha256: '' }, found, /^Pimsel is not installed\. .*"pimsel.installerUrl"/],
  [
    'comes over an open line',
    { ...installer, url: 'http://downloads.example/install' },
    found,
    /"pimsel.installerUrl" is no HTTPS address/,
  ],
  ['is not there', installer, notFound, /^Failed to download install script: HTTP 404: Not Found$/],
  ['is another than expected', installer, { ...found, body: `${installScript}\n` }, /"pimsel.installerSha256"/],
  ['fails', { url, sha256: getHash(failure) }, { ...found, body: failure }, /^Installation failed with exit code 1$/],
])('when the install script %s, the user is told, nothing is started, and the next try can succeed', async (_, first, reply, message) => {
  const { manager, errors, download, getRuns } = await startManager();
  download.reply = reply;
  await manager.checkAndSetupPimsel(first);
  expect(errors).toEqual([expect.stringMatching(message)]);
  expect(getRuns()).toEqual(['']);
  download.reply = found;
  await manager.checkAndSetupPimsel(installer);
  expect(getRuns()).toEqual([installed, started]);
});

test('without the address of an install script, an assistant that is there is started', async () => {
  const { manager, directory, getRuns } = await startManager();
  mkdirSync(directory);
  writeFileSync(join(directory, 'pimsel'), program, { mode: 0o755 });
  await manager.checkAndSetupPimsel({ url: '', sha256: '' });
  expect(getRuns()).toEqual([started]);
});

test('the assistant is told when the application ends, and cannot hold it up', async () => {
  const { manager, assistant } = await startManager();
  await manager.shutdown();
  // Polled, so the check does not depend on the request having arrived by the time shutdown
  // resolves.
  await expect.poll(() => assistant.requests).toEqual(['POST /api/parent-closed']);
  const absent = new PimselManager('', { fetch: async () => found }, () => {}, 'http://127.0.0.1:9');
  // Passes only if shutdown resolves here too, without an error and before the test times out.
  await absent.shutdown();
});
