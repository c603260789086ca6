/*
 * Checks what becomes of an open diagram when another program rewrites, deletes or garbles its
 * file. `changeFile` plays that program, and with null it takes the file away. The two versions
 * differ in one task name, `Pack` or `Wrap`, so the name on the canvas tells which of them is
 * loaded. Where an edit or a half-typed name stands in the way, the tests look at the flags in
 * `metadata` and then finish the typing, undo or save.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

const xml = buildDiagram();
/**
 * `replace` with a string changes the first match only, so the two versions differ in a single
 * place.
 */
const otherXml = xml.replace('Pack', 'Wrap');

test('without edits the canvas follows its file, also one that is deleted and written anew', async () => {
  const { changeFile, editorDocument, find } = await openDiagram(xml);
  await changeFile(otherXml);
  expect(find('Task_1').businessObject.name).toBe('Wrap');
  // Nobody has edited anything here, but without a file the diagram counts as unsaved.
  await changeFile(null);
  expect(editorDocument).toMatchObject({ hasUnsavedChanges: true, metadata: { removedFromFileSystem: true } });
  await changeFile(xml);
  expect(find('Task_1').businessObject.name).toBe('Pack');
  expect(editorDocument).toMatchObject({ hasUnsavedChanges: false, metadata: { removedFromFileSystem: false } });
});

test.each(['changed', 'deleted and written anew'])('edits stay when the file is %s', async (way) => {
  const { changeFile, editorDocument, find, move, save, readFile } = await openDiagram(xml);
  move('Task_1');
  // One of the two ways passes through a state without a file, and both must end the same.
  if (way !== 'changed') await changeFile(null);
  await changeFile(otherXml);
  // The position is the user's edit, and `Pack` shows that the other version was not loaded over
  // it.
  expect(find('Task_1')).toMatchObject({ x: 210, businessObject: { name: 'Pack' } });
  expect(editorDocument).toMatchObject({ hasUnsavedChanges: true, metadata: { fileChangedFromOutside: true } });
  await saveAndReplace(save);
  expect(readFile()).toContain('<dc:Bounds x="210" y="80"');
  expect(editorDocument).toMatchObject({ hasUnsavedChanges: false, metadata: { fileChangedFromOutside: false } });
});

test.each(['<definitions', '<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL"/>', ''])(
  'the diagram outlasts a file that became unreadable, and saving restores it: %s',
  async (broken) => {
    const { changeFile, editorDocument, find, save, readFile } = await openDiagram(xml);
    // A readable change goes first, so that `Wrap` below proves that the last readable version was
    // kept and not the one opened at the start.
    await changeFile(otherXml);
    await changeFile(broken);
    expect(editorDocument).toMatchObject({ hasUnsavedChanges: true, metadata: { errorOnReloadingFile: true } });
    expect(find('Task_1').businessObject.name).toBe('Wrap');
    await saveAndReplace(save);
    // The whole text is compared, so saving without edits must not reformat it.
    expect(readFile()).toBe(otherXml);
  },
);

test('a merge conflict in the file is compared as text', async () => {
  const { changeFile, move, save, readFile } = await openDiagram(xml);
  move('Task_1');
  // The marker in front of the XML makes the file unreadable as a diagram.
  await changeFile(`<<<<<<< HEAD\n${xml}`);
  // Not awaited yet, as the save stays pending until the dialog is answered below.
  const isSaved = save();
  await userEvent.click(page.getByRole('button', { name: 'Show differences' }));
  await expect.element(page.getByText('The file as it is now, and your version:')).toBeVisible();
  await userEvent.click(page.getByRole('button', { name: 'Replace' }));
  expect(await isSaved).toBe(true);
  expect(readFile()).toContain('<dc:Bounds x="210" y="80"');
});

test.each(['canvas', 'pane'])('half a name on the %s is typed on while another program writes the file', async (place) => {
  const { changeFile, editorDocument, find, halvek, model, typeLabel } = await openDiagram(xml);
  if (place === 'canvas') await typeLabel('Task_1', 'Che');
  else {
    model.selection.selectElement('Task_1');
    halvek.panes.showPaneArea('right');
    await userEvent.click(page.getByRole('textbox', { name: 'Element Name' }));
    // Ctrl+A selects the old name, so `Che` replaces it instead of being added to it.
    await userEvent.keyboard('{Control>}a{/Control}Che');
  }
  await changeFile(otherXml);
  // `Che` and `ck` join to `Check` only if the file change has neither closed nor refilled the
  // field.
  await userEvent.keyboard('ck{Tab}');
  expect(find('check').businessObject.name).toBe('Check');
  expect(editorDocument.metadata.fileChangedFromOutside).toBe(true);
});

test('half a name goes with Escape, also when another program has written the file', async () => {
  const { changeFile, editorDocument, find, typeLabel } = await openDiagram(xml);
  // Task_2 has the same name in both versions, so it must come back unchanged while Task_1 turns
  // to `Wrap`.
  const { name } = find('Task_2').businessObject;
  await typeLabel('Task_2', 'Che');
  await changeFile(otherXml);
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => [find('Task_1'), find('Task_2')].map(({ businessObject }) => businessObject.name)).toEqual(['Wrap', name]);
  await expect.poll(() => editorDocument.hasUnsavedChanges).toBe(false);
});

test('a name that is only looked at stays open until the user ends it, and then the canvas follows its file', async () => {
  const { adapter, changeFile, find, typeLabel } = await openDiagram(xml);
  await typeLabel('Task_2', '');
  // Kept as a promise so that the arrow key is pressed while the change is still under way.
  const change = changeFile(otherXml);
  await userEvent.keyboard('{ArrowLeft}');
  expect(adapter.isTyping()).toBe(true);
  await userEvent.keyboard('{Escape}');
  await change;
  await expect.poll(() => find('Task_1').businessObject.name).toBe('Wrap');
});

test('who types on in a name after another program has written the file is told of it', async () => {
  const { changeFile, editorDocument, find, typeLabel } = await openDiagram(xml);
  await typeLabel('Task_2', '');
  await changeFile(otherXml);
  await userEvent.keyboard('Check{Enter}');
  // The id is made from the name, so the renamed task is found as `check`.
  await expect.poll(() => find('check')).toBeDefined();
  expect(editorDocument.metadata.fileChangedFromOutside).toBe(true);
});

test('an undo of all edits makes room for what another program has written', async () => {
  const { changeFile, editorDocument, find, model, move } = await openDiagram(xml);
  move('Task_1');
  await changeFile(otherXml);
  model.undo();
  // The undo is not followed by another file change: the version written earlier has to be taken
  // in now.
  await expect.poll(() => find('Task_1').businessObject.name).toBe('Wrap');
  await expect.poll(() => editorDocument.hasUnsavedChanges).toBe(false);
});

/** The version of the other program goes only when the user says so. */
async function saveAndReplace(save: () => Promise<boolean>): Promise<void> {
  const isSaved = save();
  await userEvent.click(page.getByRole('button', { name: 'Replace' }));
  expect(await isSaved).toBe(true);
}
