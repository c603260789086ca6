/*
 * Follows unsaved text through closing, saving, renaming, failed writes and restarts, on a
 * workbench without a rendered view. A restart is a second `openWorkbench` that gets the `slots`
 * of the first, so only what was stored there can come back. `answers` feeds the questions in
 * order, and `questions` records which ones were asked. Time is faked: an operation that pauses
 * before it asks goes on only when the test moves the clock, mostly through `finish`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renameElement } from '../../extensions/std/solution/elements';
import { TextDocumentModel } from '../../extensions/text-editor/TextDocumentModel';
import { delayedWrites } from '../../workbench/editors/commitFocusedInput';
import { openWorkbench } from './openWorkbench';

const [a, b, c] = ['file:///w/a.txt', 'file:///w/b.txt', 'file:///w/c.txt'];
const files = { '/w/a.txt': 'a', '/w/b.txt': 'b', '/w/c.txt': 'c' };

// Only these three are faked. Promises settle as usual, so work that needs no timer goes on
// without moving the clock.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] }));
// Some tests put spies on `TextDocumentModel` and `console`, which outlive a single workbench and
// would reach into the next test.
afterEach(() => void vi.useRealTimers().restoreAllMocks());

/** Lets the pause before a question pass. */
async function finish<Result>(running: Promise<Result>): Promise<Result> {
  // The clock is moved before the promise is awaited. The other way round the test would hang,
  // since nothing else fires the faked timers.
  await vi.advanceTimersByTimeAsync(1000);
  return running;
}

/** As a text does that reports after a pause. */
function typeLast(model: TextDocumentModel, text: string): void {
  // The write takes itself out of the shared set, so it runs once. Until somebody runs it, the
  // model knows nothing of the text.
  const write = () => {
    delayedWrites.delete(write);
    model.setText(text);
  };
  delayedWrites.add(write);
}

/**
 * The dot matters: slots with one document's text have more after `EditorArea.`, while the name of
 * the layout slot ends before it.
 */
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
  // The tab's name and the full URI are expected around the reason, which starts with a small
  // letter and has lost its own path.
  expect(getErrors()).toEqual([expect.stringMatching(/Could not save "a.txt": permission denied\s+file:\/\/\/w\/a.txt/)]);
});

test('a document that is being saved closes without a question, unless its drive does not answer', async () => {
  const { editors, files: disk, answers, questions, edit, getTabs } = await openWorkbench(files);
  const [saved, stuck] = [await edit(a, 'edited'), await edit(b, 'edited')];
  // Not awaited, so that closing meets a save that is still under way.
  void editors.saveEditorDocument(saved);
  expect(await finish(editors.closeEditorDocument(saved))).toBe(true);
  // A promise that never settles plays the drive that does not answer.
  vi.spyOn(disk, 'save').mockReturnValueOnce(new Promise(() => {}));
  void editors.saveEditorDocument(stuck);
  answers.push('close');
  const closing = editors.closeEditorDocument(stuck);
  // With the second that `finish` adds, three seconds pass: closing waits for the save for a
  // while, then gives up and asks. The question for b.txt is the only one, so a.txt has closed
  // without any.
  await vi.advanceTimersByTimeAsync(2000);
  expect(await finish(closing)).toBe(true);
  expect([...questions, ...getTabs()]).toEqual(['b.txt: message-box']);
});

test('a save whose turn comes once its document has closed is no failure', async () => {
  const { editors, edit } = await openWorkbench(files);
  const editorDocument = await edit(a, 'edited');
  // Both saves are started before the document is closed. The later one may find it gone when its
  // turn comes, and must then resolve to true instead of rejecting.
  const saving = [editors.saveEditorDocument(editorDocument), editors.saveEditorDocument(editorDocument)];
  expect(await finish(editors.closeEditorDocument(editorDocument, true, true))).toBe(true);
  expect(await Promise.all(saving)).toEqual([true, true]);
});

test('what is typed into a closing document while it is being saved is asked about', async () => {
  const { editors, answers, questions, edit, getModel } = await openWorkbench(files);
  const editorDocument = await edit(a, 'edited');
  const model = await getModel(a);
  void editors.saveEditorDocument(editorDocument);
  const closing = editors.closeEditorDocument(editorDocument);
  // This comes after closing has begun and is only waiting in `delayedWrites`. Closing has to run
  // such writes before it decides that the save has covered everything.
  typeLast(model, 'edited, and more');
  answers.push('cancel');
  expect(await finish(closing)).toBe(false);
  expect(questions).toEqual(['a.txt: message-box']);
});

test('a window that stays has lost nothing: what was saved is saved, what was not to be saved is still there', async () => {
  const { editors, files: disk, answers, questions, edit, getTabs } = await openWorkbench(files);
  const untitled = editors.createNewEditorDocumentAsBuffer('text', 'new');
  await editors.getEditorDocumentModel(untitled);
  for (const uri of [a, b, c]) await edit(uri, `${uri} edited`);
  // Used up in this order: 'save' and a path for Untitled-1, 'save' for a.txt, 'save-not' for
  // b.txt, 'cancel' for c.txt. The last keeps the window open, so b.txt must still have its edit
  // although the user gave it up.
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

// Each row has the answers given, whether the window may close, and the tabs found after a
// restart. Null stands for a question left with Escape.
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
  // The answer "Don't save" takes effect only here, when the stored text goes. After Escape the
  // same call must leave 'edited' in its slot.
  editors.dropUnwantedChanges();
  expect((await openWorkbench(files, slots)).getTabs()).toEqual(tabs);
  expect(getStoredTexts(slots)).toEqual(mayClose ? [] : ['edited']);
});

test('what is typed while the file is written stays unsaved, and a closing document is written again', async () => {
  const { editors, files: disk, answers, edit, getModel, getTabs } = await openWorkbench(files);
  const editorDocument = await edit(a, 'first');
  const model = await getModel(a);
  const save = disk.save.bind(disk);
  // Runs `type` after `save` was given its content but before that content is written, so the new
  // text is in the model and not in the file. It holds for one save, and later ones write
  // directly.
  const whileWriting = (type: () => void) =>
    vi.spyOn(disk, 'save').mockImplementationOnce(async (uri, content) => {
      type();
      return save(uri, content);
    });
  // An empty text is an edit like any other: 'first' is written, the model stays empty and the tab
  // keeps its marker.
  whileWriting(() => model.setText(''));
  expect(await editors.saveEditorDocument(editorDocument)).toBe(true);
  expect([disk.texts.get('/w/a.txt'), model.getText(), ...getTabs()]).toEqual(['first', '', 'a.txt *']);
  // The first write still carries the empty text. Closing has to pick up 'last words' afterwards
  // and write a second time, with only one answer queued for both.
  whileWriting(() => typeLast(model, 'last words'));
  answers.push('save-and-close');
  expect(await finish(editors.closeEditorDocument(editorDocument))).toBe(true);
  expect(disk.texts.get('/w/a.txt')).toBe('last words');
});

test('after any end of the window the tabs are back, with unsaved texts and their markers', async () => {
  const { slots, edit } = await openWorkbench(files);
  await edit(b);
  await edit(a, 'unsaved');
  // Nobody asks for storing here: a short pause after the edit is enough to have the text in its
  // slot. b.txt has no edits and gets none.
  await vi.advanceTimersByTimeAsync(300);
  expect(getStoredTexts(slots)).toEqual(['unsaved']);

  const later = await openWorkbench({ '/w/a.txt': 'changed by others', '/w/b.txt': 'new b' }, slots);
  // Checked before any model is asked for, and again after loading. The marker has to come from
  // what was stored, and reading the changed file must not clear it.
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
  // The model of this restored document has not been asked for yet. Saving must find out by itself
  // that the file is no longer the one the edit was based on.
  const [editorDocument] = later.editors.getOpenEditorDocuments();
  expect(await finish(later.editors.saveEditorDocument(editorDocument!))).toBe(answer === 'replace');
  expect([later.files.texts.get('/w/a.txt'), later.getTabs()]).toEqual([text, tabs]);
});

test('unsaved texts come back without the stored layout, and a text that its editor cannot read is asked about and saved', async () => {
  const { slots, edit } = await openWorkbench(files);
  await edit(a, 'mine');
  await vi.advanceTimersByTimeAsync(300);
  // Removes the layout and leaves the text slots, so a.txt can come back only through its own
  // text. A map allows deleting while its keys are walked.
  for (const name of slots.keys()) if (name.endsWith('EditorArea')) slots.delete(name);
  const later = await openWorkbench(files, slots);
  expect(later.getTabs()).toEqual(['a.txt *']);
  // Each attempt to make a model fails, not just the first. 'mine' can then be saved only from the
  // stored data of the document, without a model.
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
  // Only the first attempt fails. The save has to work all the same, and the model that `edit`
  // gets later must protect its text from 'theirs' like any other.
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
  // The layout slot counts too. Lists are flattened, so an empty layout adds nothing and the
  // result is empty only if no tab is remembered either.
  const getSlots = () => [...slots].flatMap(([key, text]) => (key.includes('EditorArea') ? JSON.parse(text) : []));
  const getStored = () => getStoredTexts(slots)[0];
  for (let key = 1; key <= 12; key++) {
    model.setText(`${key}`);
    await vi.advanceTimersByTimeAsync(100);
  }
  // Twelve edits, 100 ms apart, take 1200 ms. A pause that began anew with each key would not have
  // ended by now, so a number above 8 shows that storing goes on during typing.
  expect(Number(getStored())).toBeGreaterThan(8);
  model.setText('13');
  editors.storeLayoutNow();
  expect(getStored()).toBe('13');
  model.setText('14');
  // '14' is not stored yet at this point, and '15' follows afterwards. Neither may bring a slot
  // back when the timers run.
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
  // The first answer is for the question, the second is the name, as an untitled document has no
  // file. x is saved already and uses up none.
  answers.push('save', '/w/y');
  expect(await finish(editors.warnAboutUnsavedEditorDocumentsAndAskForSaving(editors.getOpenEditorDocuments(), true))).toBe(true);
  expect((await openWorkbench(files, slots)).getTabs()).toEqual(['x', 'y']);
});

test.each(['save as', 'rename', 'follow'])(
  'what takes the place of an open file asks about the changes there, and is the only one then: %s',
  async (way) => {
    const { editors, halvek, files: disk, answers, edit, getModel, getTabs } = await openWorkbench(files);
    await edit(b, 'theirs');
    const editorDocument = await edit(a, 'mine');
    // Prepares the disk for each way: a rename needs a free name, so b.txt goes from disk while
    // its tab keeps 'theirs'. For 'follow' the file has already moved, and only the document has
    // to catch up.
    if (way === 'rename') await disk.deleteFilesAndDirectories([b]);
    if (way === 'follow') await disk.renameFileOrDirectory(a, b);
    const take = async () => {
      // Put in front of the queued 'cancel' or 'close', because the dialog for the name comes
      // before the question about b.txt.
      if (way === 'save as') answers.unshift('/w/b.txt');
      if (way === 'save as') await editors.saveEditorDocumentAs(editorDocument);
      else if (way === 'rename') await renameElement(halvek, a, b, 'rename file');
      else await (await getModel(a)).renameCurrentFile('b.txt', halvek);
    };
    answers.push('cancel');
    await finish(take());
    expect(getTabs()).toEqual(['b.txt *', 'a.txt *']);
    expect((await getModel(b)).getText()).toBe('theirs');
    expect(disk.texts.get('/w/b.txt')).not.toBe('mine');
    answers.push('close');
    await finish(take());
    expect(editors.getOpenEditorDocuments()).toEqual([editorDocument]);
    expect(editors.getFocusedEditorDocument()).toBe(editorDocument);
    // `edit` finds the document by its new URI, so this writes 'more' through the one that has
    // moved, not through a leftover of the closed one.
    await editors.saveEditorDocument(await edit(b, 'more'));
    expect(disk.texts.get('/w/b.txt')).toBe('more');
  },
);

test('a document that is closed while its folder is renamed stays closed, and the others go on under the new name', async () => {
  const { halvek, editors, files: disk, edit, getTabs } = await openWorkbench(files);
  const closed = await edit(a);
  await edit(b, 'mine');
  const rename = disk.renameFileOrDirectory.bind(disk);
  // The document is closed when the rename is already under way but the folder has not moved yet.
  // A list of open documents made before that would bring its tab back.
  vi.spyOn(disk, 'renameFileOrDirectory').mockImplementationOnce(async (...args) => {
    await editors.closeEditorDocument(closed);
    return rename(...args);
  });
  await finish(renameElement(halvek, 'file:///w', 'file:///v', 'rename directory'));
  await editors.saveEditorDocument(editors.getFocusedEditorDocument()!);
  expect([getTabs(), disk.texts.get('/v/b.txt')]).toEqual([['b.txt'], 'mine']);
});

test('"Save All" passes over what can not be written, and over what is closed meanwhile', async () => {
  const { editors, files: disk, edit, getTabs, getErrors } = await openWorkbench(files);
  const documents = [await edit(a, 'new a'), await edit(b, 'new b'), await edit(c, 'new c')];
  // While a.txt is being written, b.txt is closed, and then the write fails. The run must skip
  // b.txt without an error and still write c.txt, but return false because of a.txt.
  vi.spyOn(disk, 'save').mockImplementationOnce(async () => {
    await editors.closeEditorDocument(documents[1]!, true, true);
    throw new Error('Permission denied: /w/a.txt');
  });
  expect(await finish(editors.saveEditorDocumentsUntilUserCancels(documents))).toBe(false);
  expect(getErrors()).toEqual([expect.stringContaining('Could not save "a.txt"')]);
  expect(getTabs()).toEqual(['a.txt *', 'c.txt']);
  expect(Object.fromEntries(disk.texts)).toEqual({ ...files, '/w/c.txt': 'new c' });
});

test('a file whose folder is gone asks for a name when it is saved', async () => {
  const { editors, files: disk, answers, questions, edit } = await openWorkbench({ ...files, '/w/sub/d.txt': 'd' });
  const editorDocument = await edit('file:///w/sub/d.txt', 'mine');
  // With the folder gone the old path can not be written, so the only question expected is the one
  // for a new name.
  await disk.deleteFilesAndDirectories(['file:///w/sub']);
  answers.push('/w/d.txt');
  expect(await finish(editors.saveEditorDocument(editorDocument))).toBe(true);
  expect([questions, disk.texts.get('/w/d.txt')]).toEqual([['d.txt: save-file'], 'mine']);
});

test('a crash right after a save brings nothing older back, and blames nobody', async () => {
  const { editors, files: disk, slots, edit, getModel } = await openWorkbench(files);
  const editorDocument = await edit(a, 'old');
  await vi.advanceTimersByTimeAsync(2000);
  (await getModel(a)).setText('new');
  let slotsOfCrash = new Map<string, string>();
  const save = disk.save.bind(disk);
  vi.spyOn(disk, 'save').mockImplementation(async (...args) => {
    const isSaved = await save(...args);
    // Copies the slots right after the file was written and before the caller of `save` hears of
    // it, as a crash at that moment would leave them. A copy is needed because the map changes
    // further. From it the restart must neither bring back 'old' nor take 'new' for the work of
    // another program.
    slotsOfCrash = new Map(slots);
    return isSaved;
  });
  await editors.saveEditorDocument(editorDocument);
  const later = await openWorkbench({ ...files, '/w/a.txt': 'new' }, slotsOfCrash);
  expect((await later.getModel(a)).getText()).toBe('new');
  expect([later.getTabs(), (await later.getModel(a)).problems.fileChangedFromOutside]).toEqual([['a.txt'], false]);
});

test('whoever still asks for a closed document changes nothing for the one that is opened again', async () => {
  const { editors, files: disk, edit, getTabs } = await openWorkbench(files);
  const closed = await edit(a);
  await finish(editors.closeEditorDocument(closed));
  // Asking with the closed object has to fail. A model made for it now would share its URI with
  // the document opened next.
  await expect(editors.getEditorDocumentModel(closed)).rejects.toThrow('a.txt is closed.');
  const editorDocument = await edit(a, 'new');
  expect(getTabs()).toEqual(['a.txt *']);
  await editors.saveEditorDocument(editorDocument);
  expect([getTabs(), disk.texts.get('/w/a.txt')]).toEqual([['a.txt'], 'new']);
});

test.each([
  ['cancel', 'b'],
  ['replace', 'mine'],
])('a file that is meant only with its extension is not replaced without a question: %s', async (answer, text) => {
  const { editors, halvek, files: disk, answers, edit } = await openWorkbench(files);
  // The user names '/w/b', which does not exist, but the command turns it into '/w/b.txt', which
  // does. The check for an existing file must therefore use the completed name, and ask before it
  // replaces.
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
  // The first run is cancelled and leaves a.txt and b.txt open although they have no edits, so the
  // question has to come before any tab is closed. The second run closes them all.
  restored.answers.push('cancel', 'close');
  const closeAll = () => finish(restored.editors.closeEditorDocumentsUntilUserCancels(restored.editors.getOpenEditorDocuments()));
  expect(await closeAll()).toBe(false);
  expect(restored.getTabs()).toEqual(['a.txt', 'b.txt', 'c.txt *']);
  expect(await closeAll()).toBe(true);
  // Counted over both runs: c.txt is loaded once because of its edit, the two others not at all.
  // The spy only records and lets the loading through.
  expect(load.mock.calls).toEqual([[c]]);
});
