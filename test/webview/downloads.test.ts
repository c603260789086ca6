/*
 * Follows a download from the question where to save it up to the file on disk, in the running
 * app. The site sends the first part and leaves the response open, so each test decides when the
 * file is complete. startDownload does what the tests share and returns with the question still on
 * screen and unanswered.
 */
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import type { ServerResponse } from 'node:http';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startApp } from '../driver/startApp';
import type { RunningApp } from '../driver/startHost';
import { startSite } from '../shell/startSite';

test('a download asks at once where to save it, and ends when nobody wants it', async () => {
  const { driver, response } = await startDownload();
  await driver.press('Escape');
  // The server hasn't ended the response, so it can only be closed because the app gave up the
  // connection.
  await expect.poll(() => response.closed).toBe(true);
});

test('a file whose folder is gone by the time it is complete can go elsewhere', async () => {
  const { driver, home, response, waitFor } = await startDownload();
  const folder = join(home, 'unplugged');
  mkdirSync(folder);
  await driver.press('ctrl+a');
  await driver.type(`${folder}/first.zip\n`);
  await waitFor(`!document.querySelector('[role=dialog]')`);
  // The folder has to exist while it is chosen and be gone before the response ends, so that
  // saving fails at the last step.
  rmSync(folder, { recursive: true });
  response.end(' the last');
  await waitFor(`document.querySelector('[role=dialog] input') !== null`);
  expect(await driver.run(`document.querySelector('[role=dialog]').textContent`)).toContain(
    'Choose another place: no such file or directory',
  );
  // Enter accepts the proposed place in the home folder. Both parts must be in the file, so
  // nothing received before the failure may be lost.
  await driver.press('Enter');
  await expect
    .poll(() => existsSync(join(home, 'parts.zip')) && readFileSync(join(home, 'parts.zip'), 'utf8'))
    .toBe('the first part, the last');
});

test('who quits during a download is asked, and can stay', async () => {
  const { driver, exit, home, response, waitFor } = await startDownload();
  await driver.press('Enter');
  await waitFor(`!document.querySelector('[role=dialog]')`);
  for (const command of ['close', 'quit']) {
    await driver.run(`halvek.commands.executeCommand('std.window.${command}')`);
    await waitFor(`document.querySelector('[role=dialog]')?.textContent.includes('${home}/parts.zip')`);
    // Enter picks the answer that stays, for closing the window as well as for quitting.
    await driver.press('Enter');
    await waitFor(`!document.querySelector('[role=dialog]')`);
  }
  response.end();
  await expect.poll(() => existsSync(join(home, 'parts.zip'))).toBe(true);
  // With the download complete, quitting asks nothing more and the app exits.
  await driver.run(`halvek.commands.executeCommand('std.window.quit')`);
  expect(await exit).toEqual([0, null]);
});

/** Starts to load a file, which is complete when the response ends, and waits for the question. */
async function startDownload(): Promise<RunningApp & { response: ServerResponse }> {
  const responses: ServerResponse[] = [];
  const site = await startSite((_, response) => {
    // The headers and a first part are enough for the browser to start the download, but without
    // an end it can't complete.
    response.writeHead(200, { 'Content-Type': 'application/zip' }).write('the first part,');
    responses.push(response);
  });
  const app = startApp();
  await app.waitFor('halvek.isInitialized');
  await app.driver.run(`halvek.commands.executeCommand('webview.openInWebview', ['${site}/parts.zip'])`);
  await app.waitFor(`document.querySelector('[role=dialog] input')?.value === 'parts.zip'`);
  return { ...app, response: responses[0]! };
}
