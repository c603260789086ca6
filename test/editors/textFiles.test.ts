import { expect, test } from 'vitest';
import { EditorDocumentMarkdownEditorModel } from '../../extensions/mdx-editor/EditorDocumentMarkdownEditorModel';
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

test.each(['txt', 'mdx'])('a document of type "%s" follows its file, and keeps edits of its own', async (extension) => {
  const [uri, path, label] = [`file:///w/notes.${extension}`, `/w/notes.${extension}`, `notes.${extension}`];
  const { editors, files, getTabs } = await openWorkbench({ [path]: 'one' });
  editors.registerDocumentType('markdown', {
    uriMatch: /mdx$/,
    rendererKey: 'MarkdownRenderer',
    rendererConstructor: () => null,
    icon: '',
    modelKey: 'MarkdownModel',
    modelConstructor: EditorDocumentMarkdownEditorModel,
  });
  const editorDocument = editors.focusOrOpenEditorDocument(uri);
  const model = await editors.getEditorDocumentModel(editorDocument);
  files.write(path, 'two');
  await expect.poll(() => model.getCurrentData()).toBe('two');
  await files.deleteFilesAndDirectories([uri]);
  await expect.poll(getTabs).toEqual([`${label} *`]);
  files.write(path, 'three'); // as programs do that write a file anew
  await expect.poll(() => [model.getCurrentData(), ...getTabs()]).toEqual(['three', label]);
  model.updateCurrentData('mine');
  files.write(path, 'four');
  await expect.poll(() => editorDocument.metadata.fileState).toBe('changed');
  expect([model.getCurrentData(), ...getTabs()]).toEqual(['mine', `${label} *`]);
  await editors.saveEditorDocument(editorDocument);
  await expect.poll(() => editorDocument.metadata.fileState).toBe(null);
  expect([files.texts.get(path), ...getTabs()]).toEqual(['mine', label]);
});

test('a file that is no UTF-8 text is not damaged', async () => {
  const { editors, files, edit } = await openWorkbench({ '/w/notes.txt': 'caf\uFFFD' });
  const editorDocument = await edit(uri);
  await expect(editors.saveEditorDocument(editorDocument)).rejects.toThrow('no UTF-8 text');
  expect(files.texts.get('/w/notes.txt')).toBe('caf\uFFFD');
});

test('the sign for unreadable bytes can be typed, and the file saved again', async () => {
  const { editors, files, edit } = await openWorkbench({ '/w/notes.txt': 'caf' });
  for (const text of ['caf\uFFFD', 'caf\uFFFD and more']) {
    await editors.saveEditorDocument(await edit(uri, text));
    expect(files.texts.get('/w/notes.txt')).toBe(text);
  }
});
