import { expect, test } from 'vitest';
import { openWorkbench } from './openWorkbench';

const uri = 'file:///w/notes.txt';

test.each([
  ['CRLF', 'a\r\nb\r\n', 'a\r\nb\r\nc'],
  ['a byte-order mark', '\uFEFFa\nb\n', '\uFEFFa\nb\nc'],
  ['no last line end', 'a\nb', 'a\nbc'],
])('a file with %s keeps it', async (_, before, after) => {
  const { editors, files, edit, getModel, getTabs } = await openWorkbench({ '/w/notes.txt': before });
  const editorDocument = await edit(uri);
  const model = await getModel(uri);
  const text = model.getText();
  expect(text).not.toMatch(/[\r\uFEFF]/);
  model.setText(`${text}c`);
  model.setText(text);
  expect(getTabs()).toEqual(['notes.txt']);
  model.setText(`${text}c`);
  await editors.saveEditorDocument(editorDocument);
  expect(files.texts.get('/w/notes.txt')).toBe(after);
});

test('a document follows its file, and keeps edits of its own', async () => {
  const { editors, files, edit, getModel, getTabs } = await openWorkbench({ '/w/notes.txt': 'one' });
  const editorDocument = await edit(uri);
  const model = await getModel(uri);
  files.write('/w/notes.txt', 'two');
  await expect.poll(() => model.getText()).toBe('two');
  await files.deleteFilesAndDirectories([uri]);
  await expect.poll(getTabs).toEqual(['notes.txt *']);
  files.write('/w/notes.txt', 'three'); // as programs do that write a file anew
  await expect.poll(() => [model.getText(), ...getTabs()]).toEqual(['three', 'notes.txt']);
  model.setText('mine');
  files.write('/w/notes.txt', 'four');
  await expect.poll(() => editorDocument.metadata.fileState).toBe('changed');
  expect([model.getText(), ...getTabs()]).toEqual(['mine', 'notes.txt *']);
  await editors.saveEditorDocument(editorDocument);
  await expect.poll(() => editorDocument.metadata.fileState).toBe(null);
  expect([files.texts.get('/w/notes.txt'), ...getTabs()]).toEqual(['mine', 'notes.txt']);
});

test('a file that is no UTF-8 text is not damaged', async () => {
  const { editors, files, edit } = await openWorkbench({ '/w/notes.txt': 'caf\uFFFD' });
  const editorDocument = await edit(uri);
  await expect(editors.saveEditorDocument(editorDocument)).rejects.toThrow('no UTF-8 text');
  expect(files.texts.get('/w/notes.txt')).toBe('caf\uFFFD');
});
