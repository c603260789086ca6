import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TextDocumentModel } from '../../extensions/text-editor/TextDocumentModel';
import { openWorkbench } from './openWorkbench';

const [a, b, c] = ['file:///w/a.txt', 'file:///w/b.txt', 'file:///w/c.txt'];
const files = { '/w/a.txt': 'a', '/w/b.txt': 'b', '/w/c.txt': 'c' };

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] }));
afterEach(() => void vi.useRealTimers().restoreAllMocks());

/** Lets the pause before a question pass. */
async function finish<Result>(running: Promise<Result>): Promise<Result> {
  await vi.advanceTimersByTimeAsync(1000);
  return running;
}

const getStoredTexts = (slots: Map<string, string>) =>
  [...slots].filter(([name]) => name.includes('EditorArea.')).map(([, text]) => JSON.parse(text).data.current);

test('"Save and close" that fails keeps the tab with its text and says why', async () => {
  const { editors, files: disk, answers, edit, getModel, getTabs, getErrors } = await openWorkbench(files);
  const editorDocument = await edit(a, 'my words');
  vi.spyOn(disk, 'save').mockRejectedValueOnce(new Error('Permission denied: /w/a.txt'));
  answers.push('save-and-close');
  expect(await finish(editors.closeEditorDocument(editorDocument))).toBe(false);
  expect(getTabs()).toEqual(['a.txt *']);
  expect((await getModel(a)).getText()).toBe('my words');
  expect(getErrors()).toEqual([expect.stringMatching(/Could not save "a.txt": permission denied\s+file:\/\/\/w\/a.txt/)]);
});

test('a window that stays has lost nothing: what was saved is saved, what was not to be saved is still there', async () => {
  const { editors, files: disk, answers, questions, edit, getTabs } = await openWorkbench(files);
  const untitled = editors.createNewEditorDocumentAsBuffer('text', 'new');
  await editors.getEditorDocumentModel(untitled);
  for (const uri of [a, b, c]) await edit(uri, `${uri} edited`);
  answers.push('save', '/w/new.txt', 'save', 'save-not', 'cancel');
  const mayClose = editors.warnAboutUnsavedEditorDocumentsAndAskForSaving(editors.getOpenEditorDocuments(), true);
  expect(await finish(mayClose)).toBe(false);
  expect(questions).toEqual([
    'Untitled-1: message-box',
    'Untitled-1: save-file',
    ...['a', 'b', 'c'].map((name) => `${name}.txt: message-box`),
  ]);
  expect(getTabs()).toEqual(['new.txt', 'a.txt', 'b.txt *', 'c.txt *']);
  expect(disk.texts).toEqual(new Map(Object.entries({ ...files, '/w/a.txt': `${a} edited`, '/w/new.txt': 'new' })));
});

test.each([
  ['Escape', [null], false, ['a.txt *']],
  ["Don't save", ['save-not'], true, ['a.txt']],
  ['Save', ['save'], true, ['a.txt']],
])('the question before the window closes, answered with %s', async (_, given, mayClose, tabs) => {
  const { editors, slots, answers, edit, getTabs } = await openWorkbench(files);
  await edit(a, 'edited');
  answers.push(...given);
  expect(await finish(editors.warnAboutUnsavedEditorDocumentsAndAskForSaving(editors.getOpenEditorDocuments(), true))).toBe(mayClose);
  expect(getTabs()).toEqual(given.some((answer) => answer === 'save') ? ['a.txt'] : ['a.txt *']); // another window may still refuse
  editors.dropUnwantedChanges();
  expect((await openWorkbench(files, slots)).getTabs()).toEqual(tabs);
  expect(getStoredTexts(slots)).toEqual(mayClose ? [] : ['edited']);
});

test('what is typed while the file is written stays unsaved, and a closing document is written again', async () => {
  const { editors, files: disk, answers, edit, getModel, getTabs } = await openWorkbench(files);
  const editorDocument = await edit(a, 'first');
  const model = await getModel(a);
  const save = disk.save.bind(disk);
  const typeWhileWriting = (text: string) =>
    vi.spyOn(disk, 'save').mockImplementationOnce(async (uri, content) => {
      model.setText(text);
      return save(uri, content);
    });
  typeWhileWriting('');
  expect(await editors.saveEditorDocument(editorDocument)).toBe(true);
  expect([disk.texts.get('/w/a.txt'), model.getText(), ...getTabs()]).toEqual(['first', '', 'a.txt *']);
  typeWhileWriting('last words');
  answers.push('save-and-close');
  expect(await finish(editors.closeEditorDocument(editorDocument))).toBe(true);
  expect(disk.texts.get('/w/a.txt')).toBe('last words');
});

test('after any end of the window the tabs are back, with unsaved texts and their markers', async () => {
  const { slots, edit } = await openWorkbench(files);
  await edit(b);
  await edit(a, 'unsaved');
  await vi.advanceTimersByTimeAsync(300);
  expect(getStoredTexts(slots)).toEqual(['unsaved']);

  const later = await openWorkbench({ '/w/a.txt': 'changed by others', '/w/b.txt': 'new b' }, slots);
  expect(later.getTabs()).toEqual(['b.txt', 'a.txt *']);
  expect([(await later.getModel(b)).getText(), (await later.getModel(a)).getText()]).toEqual(['new b', 'unsaved']);
  expect(later.getTabs()).toEqual(['b.txt', 'a.txt *']);

  const withoutFile = await openWorkbench({}, slots);
  expect((await withoutFile.getModel(a)).getText()).toBe('unsaved');
  expect(withoutFile.getTabs()).toEqual(['b.txt', 'a.txt *']);
});

test.each([
  ['cancel', 'theirs', ['a.txt *']],
  ['replace', 'mine', ['a.txt']],
])('a file that changed while the window was closed is replaced only when the user wants it: %s', async (answer, text, tabs) => {
  const { slots, edit } = await openWorkbench(files);
  await edit(a, 'mine');
  await vi.advanceTimersByTimeAsync(300);
  const later = await openWorkbench({ '/w/a.txt': 'theirs' }, slots);
  later.answers.push(answer);
  const [editorDocument] = later.editors.getOpenEditorDocuments();
  expect(await finish(later.editors.saveEditorDocument(editorDocument!))).toBe(answer === 'replace');
  expect([later.files.texts.get('/w/a.txt'), later.getTabs()]).toEqual([text, tabs]);
});

test('unsaved texts come back without the stored layout, and a text that its editor cannot read is asked about and saved', async () => {
  const { slots, edit } = await openWorkbench(files);
  await edit(a, 'mine');
  await vi.advanceTimersByTimeAsync(300);
  for (const name of slots.keys()) if (name.endsWith('EditorArea')) slots.delete(name);
  const later = await openWorkbench(files, slots);
  expect(later.getTabs()).toEqual(['a.txt *']);
  vi.spyOn(TextDocumentModel, 'create').mockRejectedValue(new Error('unreadable'));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  later.answers.push('cancel', 'save-and-close');
  const close = () => finish(later.editors.closeEditorDocument(later.editors.getEditorDocumentByUri(a)!));
  expect([await close(), later.files.texts.get('/w/a.txt')]).toEqual([false, 'a']);
  expect([await close(), later.files.texts.get('/w/a.txt')]).toEqual([true, 'mine']);
});

test('a file that its editor could not read at first is saved, and later edits outlast a change by another program', async () => {
  const { slots, edit } = await openWorkbench(files);
  await edit(a, 'mine');
  await vi.advanceTimersByTimeAsync(300);
  const later = await openWorkbench(files, slots);
  vi.spyOn(TextDocumentModel, 'create').mockRejectedValueOnce(new Error('unreadable'));
  const [editorDocument] = later.editors.getOpenEditorDocuments();
  expect(await finish(later.editors.saveEditorDocument(editorDocument!))).toBe(true);
  await later.edit(a, 'more of mine');
  later.files.write('/w/a.txt', 'theirs');
  await vi.advanceTimersByTimeAsync(1000);
  expect([editorDocument!.data.current, later.getTabs()]).toEqual(['more of mine', ['a.txt *']]);
});

test('typing is stored once a second, at once when the page goes, and never after the window was forgotten', async () => {
  const { editors, halvek, slots, edit, getModel } = await openWorkbench(files);
  await edit(a);
  const model = await getModel(a);
  const getSlots = () => [...slots].flatMap(([key, text]) => (key.includes('EditorArea') ? JSON.parse(text) : []));
  const getStored = () => getStoredTexts(slots)[0];
  for (let key = 1; key <= 12; key++) {
    model.setText(`${key}`);
    await vi.advanceTimersByTimeAsync(100);
  }
  expect(Number(getStored())).toBeGreaterThan(8);
  model.setText('13');
  editors.storeLayoutNow();
  expect(getStored()).toBe('13');
  model.setText('14');
  halvek.clearInstance();
  model.setText('15');
  await vi.advanceTimersByTimeAsync(2000);
  expect(getSlots()).toEqual([]);
});

test('a new document takes the name under which it is saved, and does not come back as a new one', async () => {
  const { editors, slots, answers, getTabs } = await openWorkbench(files);
  await editors.getEditorDocumentModel(editors.createNewEditorDocumentAsBuffer('text', 'one'));
  answers.push('/w/x');
  expect(await editors.saveEditorDocument(editors.getFocusedEditorDocument()!)).toBe(true);
  expect(getTabs()).toEqual(['x']);
  await editors.getEditorDocumentModel(editors.createNewEditorDocumentAsBuffer('text', 'two'));
  answers.push('save', '/w/y');
  expect(await finish(editors.warnAboutUnsavedEditorDocumentsAndAskForSaving(editors.getOpenEditorDocuments(), true))).toBe(true);
  expect((await openWorkbench(files, slots)).getTabs()).toEqual(['x', 'y']);
});

test.each([
  ['cancel', false, ['a.txt *', 'b.txt *'], 'b'],
  ['close', true, ['b.txt'], 'mine'],
])('"Save as" onto a file that is open with changes asks about these first: %s', async (answer, isSaved, tabs, text) => {
  const { editors, files: disk, answers, edit, getTabs } = await openWorkbench(files);
  const other = await edit(b, 'theirs');
  const editorDocument = await edit(a, 'mine');
  editors.moveAndActivateEditorDocumentByEditorIdAndIndex('Editor1', 1, 'Editor1', 0);
  answers.push('/w/b.txt', answer);
  expect(await finish(editors.saveEditorDocumentAs(editorDocument))).toBe(isSaved);
  expect(getTabs()).toEqual(tabs);
  expect(disk.texts.get('/w/b.txt')).toBe(text);
  expect(editors.getFocusedEditorDocument()).toBe(editorDocument);
  expect(other.data.current).toBe('theirs');
});

test.each([
  ['cancel', 'b'],
  ['replace', 'mine'],
])('a file that is meant only with its extension is not replaced without a question: %s', async (answer, text) => {
  const { editors, halvek, files: disk, answers, edit } = await openWorkbench(files);
  halvek.commands.register('std.editor.addFileExtensionIfMissing.text', (name: string) => `${name}.txt`);
  const editorDocument = await edit(a, 'mine');
  answers.push('/w/b', answer);
  expect(await finish(editors.saveEditorDocumentAs(editorDocument))).toBe(answer === 'replace');
  expect(disk.texts.get('/w/b.txt')).toBe(text);
});

test('closing many tabs that were never shown loads none of them, and asks about unsaved ones first', async () => {
  const { editors, slots, edit } = await openWorkbench(files);
  await edit(a);
  await edit(b);
  await edit(c, 'edited');
  editors.storeLayoutNow();
  const restored = await openWorkbench(files, slots);
  const load = vi.spyOn(restored.files, 'load');
  restored.answers.push('cancel', 'close');
  const closeAll = () => finish(restored.editors.closeEditorDocumentsUntilUserCancels(restored.editors.getOpenEditorDocuments()));
  expect(await closeAll()).toBe(false);
  expect(restored.getTabs()).toEqual(['a.txt', 'b.txt', 'c.txt *']);
  expect(await closeAll()).toBe(true);
  expect(load.mock.calls).toEqual([[c]]);
});
