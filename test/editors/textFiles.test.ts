/*
 * Checks how open documents and their files stay in step, on a workbench without a rendered view.
 * Edits go through document models, `files.write` plays another program, and `files.texts` shows
 * what is on disk. A tab label that ends in ' *' stands for unsaved changes. Questions take their
 * answers from `answers` in the order in which they were pushed, so these must be queued before
 * the call that asks.
 */
import { expect, test, vi } from 'vitest';
import { EditorDocumentMarkdownEditorModel } from '../../extensions/mdx-editor/EditorDocumentMarkdownEditorModel';
import { renameElement } from '../../extensions/std/solution/elements';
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
  // The model works with plain line feeds and without the mark, so both have to be remembered
  // apart from the text and put back on saving.
  expect(text).not.toMatch(/[\r\uFEFF]/);
  model.setText(`${text}c`);
  // Going back to the text that was read clears the marker again: what counts is the difference
  // from the file, not that something was edited.
  model.setText(text);
  expect(getTabs()).toEqual(['notes.txt']);
  model.setText(`${text}c`);
  await editors.saveEditorDocument(editorDocument);
  expect(files.texts.get('/w/notes.txt')).toBe(after);
});

test.each(['txt', 'mdx'])('a document of type "%s" follows its file, and keeps edits of its own', async (extension) => {
  const [uri, path, label] = [`file:///w/notes.${extension}`, `/w/notes.${extension}`, `notes.${extension}`];
  const { editors, files, answers, getTabs } = await openWorkbench({ [path]: 'one' });
  editors.registerDocumentType('markdown', {
    uriMatch: /mdx$/,
    rendererKey: 'MarkdownRenderer',
    // Only the model matters here, so nothing is drawn. In the "txt" run the pattern does not
    // match and this type is not used.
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
  // The document stays open and counts as unsaved, because its text is no longer in any file.
  await expect.poll(getTabs).toEqual([`${label} *`]);
  files.write(path, 'three'); // as programs do that write a file anew
  await expect.poll(() => [model.getCurrentData(), ...getTabs()]).toEqual(['three', label]);
  model.updateCurrentData('mine');
  files.write(path, 'four');
  await expect.poll(() => editorDocument.metadata.fileChangedFromOutside).toBe(true);
  expect([model.getCurrentData(), ...getTabs()]).toEqual(['mine', `${label} *`]);
  // The first save takes 'cancel' and leaves 'four' in the file. The second takes 'compare', which
  // decides nothing yet, and then 'replace', which writes 'mine'.
  answers.push('cancel', 'compare', 'replace');
  expect(await editors.saveEditorDocument(editorDocument)).toBe(false);
  expect(files.texts.get(path)).toBe('four');
  await editors.saveEditorDocument(editorDocument);
  await expect.poll(() => editorDocument.metadata.fileChangedFromOutside).toBe(false);
  expect([files.texts.get(path), ...getTabs()]).toEqual(['mine', label]);
});

test('a file that is renamed while it is read goes on under its new name', async () => {
  const { halvek, editors, files, edit, getTabs } = await openWorkbench({ '/w/notes.txt': 'one' });
  const load = files.load.bind(files);
  // The rename happens after the text was read but before the caller gets it, so the document
  // changes its URI while its model is still being made.
  vi.spyOn(files, 'load').mockImplementationOnce(async () => {
    const text = await load(uri);
    await renameElement(halvek, uri, 'file:///w/plans.txt', 'rename file');
    return text;
  });
  const editorDocument = editors.focusOrOpenEditorDocument(uri);
  const model = await editors.getEditorDocumentModel(editorDocument);
  // Asking for the new URI must give the same document and not open a second one, and the model
  // must have followed the rename as well.
  expect([model.getUri(), await edit('file:///w/plans.txt', 'two'), ...getTabs()]).toEqual([
    editorDocument.uri,
    editorDocument,
    'plans.txt *',
  ]);
  await editors.saveEditorDocument(editorDocument);
  expect(Object.fromEntries(files.texts)).toEqual({ '/w/plans.txt': 'two' });
});

test('a file whose folder is renamed while it is saved moves along with its new text', async () => {
  const { halvek, editors, files, edit } = await openWorkbench({ '/w/old/notes.txt': 'one' });
  const editorDocument = await edit('file:///w/old/notes.txt', 'two');
  let renaming: Promise<boolean> | undefined;
  const save = files.save.bind(files);
  // The rename starts before the file is written. Its promise is kept outside, so that the test
  // can wait for it once the save is through.
  vi.spyOn(files, 'save').mockImplementationOnce((...args) => {
    renaming = renameElement(halvek, 'file:///w/old', 'file:///w/new', 'rename directory');
    return save(...args);
  });
  await editors.saveEditorDocument(editorDocument);
  await renaming;
  expect(editorDocument.uri).toBe('file:///w/new/notes.txt');
  expect(Object.fromEntries(files.texts)).toEqual({ '/w/new/notes.txt': 'two' });
});

test('what another program writes while a file is opened is shown', async () => {
  const { files, edit, getModel } = await openWorkbench({ '/w/notes.txt': 'one' });
  // The caller gets 'one' although the file already holds 'two', so the newer text has to be
  // noticed after loading.
  vi.spyOn(files, 'load').mockImplementationOnce(async () => {
    files.write('/w/notes.txt', 'two');
    return 'one';
  });
  await edit(uri);
  const model = await getModel(uri);
  await expect.poll(() => model.getText()).toBe('two');
});

test('a file that is no UTF-8 text is not damaged', async () => {
  // Decoding puts U+FFFD in the place of bytes that are no UTF-8. Writing the text back would
  // store that sign instead of the original bytes, so saving has to be refused.
  const { editors, files, edit } = await openWorkbench({ '/w/notes.txt': 'caf\uFFFD' });
  const editorDocument = await edit(uri);
  await expect(editors.saveEditorDocument(editorDocument)).rejects.toThrow('no UTF-8 text');
  expect(files.texts.get('/w/notes.txt')).toBe('caf\uFFFD');
});

test('the sign for unreadable bytes can be typed, and the file saved again', async () => {
  const { editors, files, edit } = await openWorkbench({ '/w/notes.txt': 'caf' });
  // In the second round the file itself already contains the sign, put there by the first save. It
  // must not be taken for a decoding failure then.
  for (const text of ['caf\uFFFD', 'caf\uFFFD and more']) {
    await editors.saveEditorDocument(await edit(uri, text));
    expect(files.texts.get('/w/notes.txt')).toBe(text);
  }
});

test('a document without edits that outlasted its file shows the next one, also after a restart', async () => {
  const { editors, files, slots, edit, getTabs } = await openWorkbench({ '/w/notes.txt': 'one' });
  await edit(uri);
  await files.deleteFilesAndDirectories([uri]);
  await expect.poll(getTabs).toEqual(['notes.txt *']);
  editors.storeLayoutNow();
  const later = await openWorkbench({ '/w/notes.txt': 'two' }, slots);
  // No answer is queued: the tab was marked only because its file was gone, so the save has
  // neither to ask nor to write the old 'one' over 'two'.
  await later.editors.saveEditorDocument(later.editors.getEditorDocumentByUri(uri)!);
  expect([later.files.texts.get('/w/notes.txt'), ...later.getTabs()]).toEqual(['two', 'notes.txt']);
});

test('edits that are taken back make room for what another program has written meanwhile', async () => {
  const { files, edit, getModel, getTabs } = await openWorkbench({ '/w/notes.txt': 'one' });
  const { metadata } = await edit(uri, 'mine');
  files.write('/w/notes.txt', 'two');
  await expect.poll(() => metadata.fileChangedFromOutside).toBe(true);
  const model = await getModel(uri);
  // 'one' is the text that was last read, so no edit of the user's is left that 'two' could
  // overwrite.
  model.setText('one');
  await expect.poll(() => [model.getText(), ...getTabs()]).toEqual(['two', 'notes.txt']);
});

// In the first row 'new' comes below 'b', which ends in LF, and gets LF too, while 'a' and 'c'
// keep CRLF. In the fourth, 'c' had no end and takes CRLF from 'b' once 'd' follows. The fifth
// shows that the kind of line end outlasts an empty text.
test.each([
  ['a\r\nb\nc\r\nd', ['a\nb\nnew\nc\nd'], 'a\r\nb\nnew\nc\r\nd'],
  ['a\r\nb\nc\r\nd', ['a\nd'], 'a\r\nd'],
  ['a\nb\r\n', ['a\nb\nc\n'], 'a\nb\r\nc\r\n'],
  ['a\nb\r\nc', ['new\na\nb\nc', 'new\na\nb\nc\nd'], 'new\na\nb\r\nc\r\nd'],
  ['a\r\nb\r\n', ['', 'new\n'], 'new\r\n'],
  ['a\r\nb\nc', ['all\nnew', 'a\nb\nc'], 'a\r\nb\nc'], // an undo
])('lines keep their ends, and new ones have that of the line above: %j', async (before, texts, after) => {
  const { edit, getModel } = await openWorkbench({ '/w/notes.txt': before });
  for (const text of texts) await edit(uri, text);
  expect((await getModel(uri)).getCurrentData()).toBe(after);
});
