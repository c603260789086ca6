/*
 * Starts the real application against a temporary home and checks the files on disk after clicks
 * and keys. Expressions given to waitFor and run are strings evaluated in the window, so values
 * from the test are written into them as text. Every step waits for a visible sign of the previous
 * one, because the window and the disk change at their own pace.
 */
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { startApp } from '../driver/startApp';
import { createHome } from '../driver/startHost';

const isStartPageShown = `document.querySelector('.start-page') !== null`;

test('a file is created, written, renamed with its folder, saved and thrown away; the start page stays away when it was sent away', async () => {
  const first = startApp();
  const { driver, home, waitFor } = first;
  const folder = `${home}/orders`;
  mkdirSync(`${folder}/old`, { recursive: true });
  writeFileSync(`${folder}/old/a.md`, '');
  await waitFor(isStartPageShown);
  // Switches off the start page; the second start at the end checks that this was remembered.
  await driver.click('.start-page__options input');
  await driver.run(`halvek.commands.executeCommand('std.solution.openDirectory', ['file://${folder}'])`);

  const row = (path: string) => `[data-path-id="file://${folder}/${path}"]`;
  // Typing before the field has the focus would go elsewhere, and Enter before the text has
  // arrived would submit the old value. The text is put between single quotes, so it must not
  // contain one.
  const answer = async (text: string) => {
    await waitFor(`document.activeElement.matches('.modal-body input')`);
    await driver.type(text);
    await waitFor(`document.activeElement.value === '${text}'`);
    await driver.press('Enter');
  };
  await driver.click(row('old'));
  await driver.click('[title="New file..."]');
  await waitFor(`document.activeElement.matches('.modal-body input')`);
  await driver.type('notes');
  // Setting the value by script fires no event, so a bubbling change event is sent by hand for the
  // form to notice it.
  await driver.run(`{
    const select = document.querySelector('.modal-body select');
    select.value = '.md';
    select.dispatchEvent(new Event('change', { bubbles: true }));
  }`);
  await driver.press('Enter');
  await waitFor(`document.querySelector('${row('old/notes.md')}.treeview__entry--selected') !== null`);
  await driver.click('.editor__document [contenteditable]');
  await driver.type('typed');
  // The rename below must meet unsaved text, so the tab has to be marked as edited first.
  await waitFor(`document.querySelector('.editor-tab--edited') !== null`);
  await driver.click(row('old'));
  await driver.press('F2');
  await answer('new');
  await waitFor(`document.querySelector('${row('new')}') !== null`);
  await driver.press('ctrl+s');
  await expect.poll(() => readFileSync(`${folder}/new/notes.md`, 'utf8').trim()).toBe('typed');
  // Saving after the rename must not create the folder old again.
  expect(readdirSync(folder)).toEqual(['new']);

  await driver.click(row('new'));
  await driver.press('Delete');
  await driver.click('.dialog-btn--primary');
  await expect.poll(() => readdirSync(folder)).toEqual([]);
  // The name in the trash is read and not assumed. The folder was moved there as a whole, with
  // notes.md still in it.
  const [trashed] = readdirSync(`${home}/.local/share/Trash/files`);
  expect(readFileSync(`${home}/.local/share/Trash/files/${trashed}/notes.md`, 'utf8').trim()).toBe('typed');

  await driver.run(`halvek.commands.executeCommand('std.editor.closeAllEditorDocuments')`);
  void driver.closeWindow().catch(() => {}); // it answers no more
  // Both starts share one home, so the first has to be over before the second reads what it left
  // behind.
  await first.exit;
  const second = startApp({ home });
  await second.waitFor(`document.querySelector('.app-layout__solution-pane').textContent.includes('orders') && halvek.isInitialized`);
  expect(await second.driver.run(isStartPageShown)).toBe(false);
});

test('files that are given at the start or dropped on the window are opened, and nothing else is', async () => {
  const home = createHome();
  // The second name has a space, a # and a letter outside ASCII. Unless it is encoded, a # in a
  // URI starts the fragment and would cut the name off.
  for (const name of ['a.txt', 'b #1 ü.txt', 'c.txt']) writeFileSync(`${home}/${name}`, '');
  const { driver, waitFor } = startApp({ home, args: ['a.txt'] });
  await waitFor(`document.querySelector('.view-lines')`); // a drop on an editor that is just appearing would miss both
  await driver.drop([`${home}/b #1 ü.txt`, `${home}/c.txt`]);
  // Waits for the third document; the exact list below then shows that no further one was opened.
  await waitFor('halvek.editors.getOpenEditorDocuments().length > 2');
  expect(await driver.run('halvek.editors.getOpenEditorDocuments().map(({ label }) => label)')).toEqual(['a.txt', 'b #1 ü.txt', 'c.txt']);
});
