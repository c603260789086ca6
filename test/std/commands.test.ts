/*
 * Runs the commands of the std extension in a workbench from openWorkbench, with files in memory
 * and dialog answers prepared in advance. Most tests open or edit documents, execute one command
 * by its id, and then look at the tabs, the files, the focus or the errors shown. Each test opens
 * its own workbench, so nothing carries over.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { openWorkbench } from '../editors/openWorkbench';

const uri = 'file:///w/notes.txt';

test('a file that is gone is not opened but named, unless its text is still open here', async () => {
  const { halvek, files, edit } = await openWorkbench({ '/w/notes.txt': 'one', '/w/other.txt': '' });
  const open = () => halvek.commands.executeCommand<Promise<void>>('std.editor.focusOrOpenDocument', [uri]);
  await edit(uri, 'only here');
  // Moves the focus away, so that its return below is the work of the command.
  await edit('file:///w/other.txt');
  // The text now exists only in the open document, which must still be reachable.
  await files.deleteFilesAndDirectories([uri]);
  await open();
  expect(halvek.editors.getFocusedEditorDocument()?.uri).toBe(uri);

  await halvek.editors.closeEditorDocument(halvek.editors.getFocusedEditorDocument()!, true, true);
  await expect(open()).rejects.toThrow('Cannot open file, because it was renamed or removed: /w/notes.txt');
  // The file that could not be opened is not among the recent ones either.
  expect(halvek.recentlyOpened.getRecentlyOpenedFiles().map((file) => file.uri)).toEqual(['file:///w/other.txt']);
});

test('what was closed last comes back first, unless it is open again', async () => {
  const names = ['a.txt', 'b.txt', 'c.txt'];
  const { halvek, edit, getTabs } = await openWorkbench(Object.fromEntries(names.map((name) => [`/w/${name}`, ''])));
  for (const name of names) await halvek.editors.closeEditorDocument(await edit(`file:///w/${name}`));
  // c.txt was closed last but is open again, so it must be passed over and b.txt comes first.
  await edit('file:///w/c.txt');
  // With temporary tabs an opened document may take the place of the one before it. Reopened ones
  // must not, so b.txt stays when a.txt joins it.
  halvek.settings.set('workbench.temporaryTabs', true);
  for (const tabs of [
    ['c.txt', 'b.txt'],
    ['c.txt', 'b.txt', 'a.txt'],
  ]) {
    await halvek.commands.executeCommand('std.editor.reopenRecentlyClosedDocument');
    expect(getTabs()).toEqual(tabs);
  }
});

test('what no editor can show is offered to another program', async () => {
  const { halvek, getErrors } = await openWorkbench({ '/w/archive.zip': '' });
  await halvek.commands.executeCommand('std.editor.focusOrOpenDocument', ['file:///w/archive.zip']);
  expect(getErrors()).toEqual(['Could not open document in Tolvane Quarrow: file:///w/archive.zip']);
});

test.each([
  ['closing by a copy of the document', 'std.editor.closeEditorDocument', [{ uri }], ['cancel']],
  ['closing all', 'std.editor.closeAllEditorDocuments', [], ['cancel']],
  ['the reset of the layout', 'std.workbench.reset', [], ['reset', 'cancel']],
])('%s asks before unsaved text is lost', async (_, command, args, userAnswers) => {
  const { halvek, answers, edit, getTabs } = await openWorkbench({ '/w/notes.txt': 'one' });
  await edit(uri, 'mine');
  // The reset asks twice, first whether to reset and then about the unsaved text, so it needs two
  // answers.
  answers.push(...userAnswers);
  await halvek.commands.executeCommand(command, args);
  // An empty list proves that each expected question was really asked.
  await expect.poll(() => answers).toEqual([]);
  await expect.poll(() => halvek.dialog.isActive()).toBe(false);
  // The star marks unsaved changes: the tab is still there, and so is its text.
  expect(getTabs()).toEqual(['notes.txt *']);
});

test('a part of a diagram is saved with the diagram', async () => {
  const { halvek, files, edit } = await openWorkbench({ '/w/notes.txt': 'one' });
  const { commands, editors } = halvek;
  editors.registerDocumentType('part', { uriMatch: /^fragment\+bpmn/, rendererKey: 'part', rendererConstructor: () => null, icon: '' });
  await edit(uri, 'mine');
  // The URI of the part contains that of its document in escaped form, and this is how the command
  // finds what to save.
  editors.focusOrOpenEditorDocument(`fragment+bpmn.script:${escape(uri)}#!fragmentId=1`);
  expect(await commands.executeCommand('std.editor.saveFocusedDocument')).toBe(true);
  expect(files.texts.get('/w/notes.txt')).toBe('mine');
  // Nothing is left to save, although the part is still focused.
  expect(commands.isCommandEnabled('std.editor.saveFocusedDocument')).toBe(false);
});

test.each([
  ['cutToClipboard', 'one two', [4, 7], 'one ', 'two'],
  ['cutToClipboard', 'one two', [4, 4], '', 'one two'],
  ['pasteFromClipboard', 'one two', [0, 3], 'old two', 'old'],
])('%s of "%s" with the selection %s', async (name, value, [selectionStart, selectionEnd], left, clipboard) => {
  // Stands for the clipboard, and starts with the text that pasting is to insert.
  let copied = 'old';
  const writeText = async (text: string) => {
    copied = text;
  };
  vi.stubGlobal('navigator', { clipboard: { readText: async () => copied, writeText } });
  onTestFinished(() => void vi.unstubAllGlobals());
  const { halvek } = await openWorkbench({});
  const setText = vi.fn();
  const input = { value, selectionStart, selectionEnd, setSelectionRange() {} };
  await halvek.commands.executeCommand(`std.internal.${name}`, [input, setText]);
  // Cutting without a selection takes the whole text, so [4, 4] leaves nothing behind. Pasting
  // replaces the selection: "one" at 0 to 3 becomes "old".
  expect([input.value, copied]).toEqual([left, clipboard]);
  // The caller gets the new text as well, since setting the value of an input from code raises no
  // event.
  expect(setText).toHaveBeenCalledWith(left);
});

test('an error is shown with where it arose, and a cancelled request is none', async () => {
  const { halvek, getErrors } = await openWorkbench({});
  const show = (error: unknown) => halvek.commands.executeCommand('std.notifications.showError', [error, 'deployment']);
  const cancelled = { type: 'abort' };
  // Six values give four messages. The aborted request is left out both on its own and as the
  // cause of another error, while undefined is shown with an empty text.
  for (const error of ['text', { message: 'message' }, { message: 'message', stack: 'stack' }, cancelled, { cause: cancelled }, undefined])
    show(error);
  expect(getErrors()).toEqual(['text', 'message', 'message', '']); // the stack is for "Show Error"
});

test('who splits the editor while typing goes on typing in the same document', async () => {
  const { halvek, edit } = await openWorkbench({ '/w/notes.txt': '', '/w/other.txt': '' });
  await edit(uri);
  await edit('file:///w/other.txt');
  halvek.commands.executeCommand('std.editor.splitToTheRight');
  expect(halvek.editors.getOpenEditors()).toHaveLength(2);
  // Both sides could show a different document, so the focused one is checked by its URI.
  expect(halvek.editors.getFocusedEditorDocument()?.uri).toBe('file:///w/other.txt');
});

test('focus mode leaves only the document, and comes back to what was there', async () => {
  const { halvek } = await openWorkbench({});
  const { activityBar, commands, editors, menuBar, panes } = halvek;
  // Read anew at each call, in the same order as the lists below. Toggling twice must bring back
  // all four.
  const getShown = () => [
    menuBar.isVisible(),
    activityBar.isVisible(),
    panes.getPaneAreaVisibility('left'),
    editors.getViewData().editorTabsVisible,
  ];
  commands.executeCommand('std.workbench.toggleFocusMode');
  expect(getShown()).toEqual([false, false, false, false]);
  commands.executeCommand('std.workbench.toggleFocusMode');
  expect(getShown()).toEqual([true, true, true, true]);
});
