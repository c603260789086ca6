/*
 * Works through the dialogs for opening files, saving one and choosing a folder, against a small
 * tree of test files. Each test starts a dialog without awaiting it, operates the page, and then
 * awaits the promise for the chosen paths. Some tests open a second dialog to see what it keeps
 * from the first, such as the folder where it begins.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openWindow } from '../frame/openWindow';

const bpmn = [{ name: 'BPMN', extensions: ['bpmn'] }];

/**
 * Writes empty files, as only their names matter: one is hidden, one is of another kind, and c10
 * is written before c9 to show how names with numbers are sorted.
 */
async function openFolder() {
  const workbench = await openWindow();
  for (const name of ['b.bpmn', 'a.bpmn', 'notes.md', '.hidden.bpmn', 'orders/c10.bpmn', 'orders/c9.bpmn', 'orders/old/x.bpmn'])
    workbench.files.write(`/docs/${name}`, '');
  return workbench;
}

const getNames = () => [...document.querySelectorAll('.file-list__name')].map((element) => element.textContent);
const getPath = () => page.getByRole('textbox', { name: 'Path' });

test('files are found and chosen by keyboard alone, and the next dialog begins where they were', async () => {
  const { halvek } = await openFolder();
  const chosen = halvek.dialog.showOpenFile({ defaultPath: '/docs', filters: bpmn });
  await expect.poll(getNames).toEqual(['orders', 'a.bpmn', 'b.bpmn']); // folders first; neither hidden files nor other kinds
  // A letter leads to the entry that begins with it, and Enter on a folder opens it instead of
  // answering.
  await userEvent.keyboard('o{Enter}');
  await expect.poll(getNames).toEqual(['old', 'c9.bpmn', 'c10.bpmn']);
  // From c9 Shift extends the selection to c10, and Enter answers with both.
  await userEvent.keyboard('c{Shift>}{ArrowDown}{/Shift}{Enter}');
  expect(await chosen).toEqual(['/docs/orders/c9.bpmn', '/docs/orders/c10.bpmn']);

  const next = halvek.dialog.showOpenFile();
  await expect.element(getPath()).toHaveValue('/docs/orders/');
  await userEvent.keyboard('{Escape}');
  // Escape resolves the promise with null, so a caller has to expect that instead of a list.
  expect(await next).toBeNull();
});

test('a typed path is completed, leads through folders and says when it leads nowhere', async () => {
  const { halvek } = await openFolder();
  const chosen = halvek.dialog.showOpenFile({ defaultPath: '/docs' });
  await expect.poll(getNames).toContain('notes.md');
  // A slash typed without a click goes to the path field, and Tab completes "or" to the folder,
  // with a slash at the end so that typing can go on.
  await userEvent.keyboard('/docs/or{Tab}');
  await expect.element(getPath()).toHaveValue('/docs/orders/');
  await userEvent.keyboard('nothing{Enter}');
  await expect.element(page.getByRole('dialog').getByRole('status')).toHaveTextContent('There is nothing called "nothing" in this folder.');
  await userEvent.fill(getPath(), '/docs/gone/');
  await expect.element(page.getByRole('dialog').getByRole('status')).toHaveTextContent('There is no folder "/docs/gone".');
  // The two dots lead back to /docs. A name that begins with a dot brings up hidden files, and
  // since one is left, Enter takes it.
  await userEvent.fill(getPath(), '/docs/orders/../.h');
  await expect.poll(getNames).toEqual(['.hidden.bpmn']);
  await userEvent.keyboard('{Enter}');
  expect(await chosen).toEqual(['/docs/.hidden.bpmn']);
});

test('saving takes the kind of the file into its name and asks before it replaces one', async () => {
  const { halvek } = await openFolder();
  const chosen = halvek.dialog.showSaveFile({ defaultPath: '/docs/new.bpmn', filters: bpmn });
  const name = page.getByRole('textbox', { name: 'Name' });
  await expect.element(name).toHaveFocus();
  // The name becomes just "a"; the kind is added before the check, so it meets the existing
  // a.bpmn.
  await userEvent.keyboard('{Control>}a{/Control}a{Enter}');
  await expect.element(page.getByRole('alert')).toHaveTextContent('"a.bpmn" already exists');
  await userEvent.keyboard('{Enter}'); // a second Enter replaces nothing
  await expect.element(name).toHaveFocus();
  // The question left the typed "a" in place, so the 2 makes it a2.bpmn, which is free.
  await userEvent.keyboard('2{Enter}');
  expect(await chosen).toBe('/docs/a2.bpmn');

  const next = halvek.dialog.showSaveFile({ defaultPath: '/docs/a2.bpmn', filters: bpmn });
  await userEvent.dblClick(page.getByText('orders', { exact: true }));
  await expect.element(getPath()).toHaveValue('/docs/orders/');
  // Changing the folder keeps the suggested name, so Enter saves a2.bpmn under orders.
  await userEvent.keyboard('{Enter}');
  expect(await next).toBe('/docs/orders/a2.bpmn');
});

test('a folder is made and chosen; a folder that is gone leads to what is left of its path', async () => {
  const { halvek, files } = await openFolder();
  const chosen = halvek.dialog.showOpenDirectory();
  await userEvent.fill(getPath(), '/docs/');
  await userEvent.click(page.getByRole('button', { name: 'New folder' }));
  // The new folder is entered at once, so Open then answers with the folder itself.
  await userEvent.keyboard('made{Enter}');
  await expect.element(getPath()).toHaveValue('/docs/made/');
  await userEvent.click(page.getByRole('button', { name: 'Open', exact: true }));
  expect(await chosen).toEqual(['/docs/made']);

  await files.deleteFilesAndDirectories(['file:///docs/made']);
  void halvek.dialog.showOpenFile();
  // The last folder, /docs/made, no longer exists, so the dialog begins at its nearest parent that
  // does.
  await expect.element(getPath()).toHaveValue('/docs/');
});
