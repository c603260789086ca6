/*
 * Starts the application with a home directory, ends or reloads it while something is still
 * unsaved, and then checks what is back. A restart is a second `startApp` with the same `home`,
 * called only once `exit` has settled. The tests look into the page through expressions passed as
 * strings to `driver.run` and `waitFor`, while stored texts and files are read straight from disk.
 */
import { mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { buildFragmentUri } from '../../base/fragmentUris';
import { buildDiagram } from '../bpmn-editor/diagrams';
import { findBrowserProcesses } from '../driver/processes';
import { startApp } from '../driver/startApp';
import { createHome } from '../driver/startHost';

/**
 * No-break spaces become plain ones before the comparison, and the doubled backslash leaves that
 * escape for the page to resolve. Only the first drawn line is taken, so a text of several lines
 * matches by its first line alone.
 */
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
  // SIGKILL leaves a process no time to react, so the text has to be in its slot before the kill.
  // After SIGTERM there is no such wait: the application must store the text on its way out.
  if (signal === 'SIGKILL') await expect.poll(() => readStoredTexts(home)).toContain('My words, as it was');
  process.kill(await findVictim(host.pid!), signal);
  await exit;

  // Neither the file argument nor the directory is passed again, so the tab can come only from
  // what the home has kept.
  const later = startApp({ home });
  await later.waitFor(`${holds('My words, as it was')} && ${isMarked}`);
  await later.driver.run(
    `halvek.editors.getEditorDocumentModel(halvek.editors.getFocusedEditorDocument()).then((model) => model.setText('newer\\n' + 'x'.repeat(300000)))`,
  );
  await later.driver.run('void location.reload()');
  await later.waitFor(`${shownText} === 'newer'`);
  expect(readFileSync(join(directory, 'a.txt'), 'utf8')).toBe('as it was');
});

test('a script is still in its tab when the system has ended the application while its element got another name', async () => {
  const home = createHome();
  const file = join(home, 'order.bpmn');
  const script = '<scriptTask id="Script_1"><script>token.current</script></scriptTask>';
  writeFileSync(file, buildDiagram({ processContent: script }).replace('bpmnElement="Task_2"', 'bpmnElement="Script_1"'));
  const { driver, host, exit, waitFor } = startApp({ home });
  await driver.run(`halvek.commands.executeCommand('std.window.new')`); // only one of several loses the focus before it goes
  await expect.poll(() => driver.getTitles()).toHaveLength(2);
  const uri = `file://${file}`;
  // The last step goes back to the diagram, so the script has a tab of its own while its element
  // is renamed.
  for (const shown of [uri, buildFragmentUri('bpmn.script', uri, 'Script_1'), uri])
    await driver.run(`void halvek.editors.focusOrOpenEditorDocument('${shown}')`);
  await driver.click('[data-element-id=Script_1] .djs-hit');
  await driver.press('e');
  await waitFor(`document.querySelector('.djs-direct-editing-content') !== null`);
  await driver.type('Count');
  // `Count` is still in the open label field, without Enter. It reaches the diagram only if ending
  // the application completes that edit first.
  host.kill('SIGTERM');
  await exit;

  const later = startApp({ home });
  await later.waitFor(`halvek.editors.getFocusedEditorDocument()?.data.current?.includes('name="Count"')`);
  await later.driver.run('void halvek.editors.focusNextEditorDocument()');
  await later.waitFor(`document.querySelector('.view-line')?.textContent === 'token.current'`);
});

test('a reload waits for a document that needs time to write what was typed last', async () => {
  const home = createHome();
  writeFileSync(join(home, 'a.txt'), 'as it was');
  const { driver, waitFor } = startApp({ home });
  await driver.run(`void halvek.editors.focusOrOpenEditorDocument('file://${home}/a.txt')`);
  await waitFor(`${shownText} === 'as it was'`);
  await driver.run(
    `halvek.editors.getEditorDocumentModel(halvek.editors.getFocusedEditorDocument()).then((model) => {
      model.completeEdits = () => new Promise((resolve) => setTimeout(() => resolve(model.setText('newer')), 1000));
    })`,
  );
  await driver.press('ctrl+r');
  // The old page would show 'newer' too once its second has passed, so the navigation type has to
  // prove that this is the reloaded page.
  await waitFor(`performance.getEntriesByType('navigation')[0].type === 'reload' && ${shownText} === 'newer'`);
});

function readStoredTexts(home: string): string[] {
  const entries = readdirSync(home, { recursive: true, withFileTypes: true });
  const slots = entries.filter(({ name }) => /EditorArea\..+\.txt$/.test(name));
  return slots.map(({ parentPath, name }) => JSON.parse(readFileSync(join(parentPath, name), 'utf8')).data.current);
}
