import { mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { findBrowserProcesses } from '../driver/processes';
import { startApp } from '../driver/startApp';

const shownText = `document.querySelector('.text-editor .view-line')?.textContent.replaceAll('\\u00a0', ' ')`;
const holds = (text: string) => `halvek.editors.getFocusedEditorDocument()?.data.current === '${text}'`;
const isMarked = `!!document.querySelector('.editor-tab--edited')`;

test.each([
  ['SIGKILL', 'host', (host: number) => host],
  ['SIGKILL', 'browser', async (host: number) => (await findBrowserProcesses(host)).browser],
  ['SIGTERM', 'host', (host: number) => host],
] as const)('what was typed is back after %s to the %s, and after a reload at once', async (signal, _, findVictim) => {
  const directory = mkdtempSync(join(tmpdir(), 'quarrow-files-'));
  onTestFinished(() => rm(directory, { recursive: true, force: true }));
  writeFileSync(join(directory, 'a.txt'), 'as it was');
  const { driver, host, home, exit, waitFor } = startApp({ args: ['a.txt'], directory });
  await waitFor(`${shownText} === 'as it was'`);
  await driver.click('.text-editor');
  await driver.press('ctrl+Home');
  await driver.type('My words, ');
  if (signal === 'SIGKILL') await expect.poll(() => readStoredTexts(home)).toContain('My words, as it was');
  process.kill(await findVictim(host.pid!), signal);
  await exit;

  const later = startApp({ home });
  await later.waitFor(`${holds('My words, as it was')} && ${isMarked}`);
  await later.driver.run(
    `halvek.editors.getEditorDocumentModel(halvek.editors.getFocusedEditorDocument()).then((model) => model.setText('newer\\n' + 'x'.repeat(300000)))`,
  );
  await later.driver.run('void location.reload()');
  await later.waitFor(`${shownText} === 'newer'`);
  expect(readFileSync(join(directory, 'a.txt'), 'utf8')).toBe('as it was');
});

function readStoredTexts(home: string): string[] {
  const entries = readdirSync(home, { recursive: true, withFileTypes: true });
  const slots = entries.filter(({ name }) => /EditorArea\..+\.txt$/.test(name));
  return slots.map(({ parentPath, name }) => JSON.parse(readFileSync(join(parentPath, name), 'utf8')).data.current);
}
