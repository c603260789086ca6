/*
 * Runs the commands of the folder view without drawing anything and checks files, tabs and
 * messages afterwards. The usual path is ask, one or more calls of answer, then the awaited
 * result; awaiting the result before a valid answer would block, since the command waits for its
 * dialog. Refused answers leave the same dialog open, so several can be tried in a row. Many cases
 * combine a command with an open or unsaved document, because tabs and files have to move or
 * vanish together.
 */
import { expect, test, vi } from 'vitest';
import { openSolution } from './openSolution';

test('a new file gets its extension, is opened, and never takes the place of another one', async () => {
  const { ask, answer, getPaths, getTabs } = await openSolution({ '/docs/orders/b/a.md': '' });
  // A file is passed and not a folder; the new file goes into the folder that contains it, b.
  const { result } = await ask('std.solution.newFile', 'file:///docs/orders/b/a.md');
  // The check includes the chosen type: "a" with ".md" becomes a.md, which exists.
  expect(await answer('submit', { filename: 'a', filetype: '.md' })).toEqual(['Filename already exists']);
  expect(await answer('submit', { filename: ' ', filetype: '.md' })).toEqual(["Filename can't be blank"]);
  // Both names would lead out of the folder b if they were joined to its path.
  for (const filename of ['../notes', '..'])
    expect(await answer('submit', { filename, filetype: '.md' })).toEqual(["Filename can't contain illegal characters"]);
  expect(await answer('submit', { filename: 'notes', filetype: '.md' })).toEqual([]);
  await result;
  expect(getPaths()).toEqual(['/docs/orders/b/a.md', '/docs/orders/b/notes.md']);
  expect(getTabs()).toEqual(['file:///docs/orders/b/notes.md']);
});

test.each(['std.solution.newFile', 'std.solution.addDirectory'])(
  '%s makes nothing beside a folder that another program has taken away, nor a new one of its name',
  async (command) => {
    const { getPaths, halvek } = await openSolution({ '/docs/a.md': '', '/docs/orders/b.md': '' });
    await halvek.files.deleteFilesAndDirectories(['file:///docs/orders']);
    // The command is called directly and not through ask, since it has to fail before a question
    // appears. Without that check, writing the new entry could bring the vanished folder back.
    await expect(halvek.commands.executeCommand(command)).rejects.toThrow('"orders" was renamed or removed');
    expect(getPaths()).toEqual(['/docs/a.md']);
  },
);

test.each([
  ['file', 'file:///docs/orders/old/a.md', 'b.md', '/docs/orders/old/b.md'],
  ['folder', 'file:///docs/orders/old', 'new', '/docs/orders/new/a.md'],
])('what was typed before its %s was renamed is saved under the new name only', async (_kind, uri, name, path) => {
  const { ask, answer, edit, getPaths, getTabs, halvek, readFile } = await openSolution({ '/docs/orders/old/a.md': 'saved' });
  await edit('/docs/orders/old/a.md', 'typed');
  const { result } = await ask('std.solution.renameFileOrDirectory', uri);
  expect(await answer('submit', { name })).toEqual([]);
  await result;
  // The tab has the new address and is still marked as unsaved: renaming neither writes the typed
  // text nor drops it.
  expect(getTabs()).toEqual([`file://${path} *`]);
  await halvek.commands.executeCommand('std.editor.saveFocusedDocument');
  // A document that still remembered its old address would create the old path again on saving.
  expect(getPaths()).toEqual([path]);
  expect(readFile(path)).toBe('typed');
});

test('a file that was never shown can be given its own name', async () => {
  const { ask, answer, getTabs, halvek } = await openSolution({ '/docs/orders/a.md': '' });
  // Opens a tab without ever asking for its model, so the rename has to cope with a document whose
  // text was not loaded.
  halvek.editors.focusOrOpenEditorDocument('file:///docs/orders/a.md');
  const { result } = await ask('std.solution.renameFileOrDirectory', 'file:///docs/orders/a.md');
  // The name is taken only by the file itself, so it must not be refused as already existing.
  expect(await answer('submit', { name: 'a.md' })).toEqual([]);
  await result;
  expect(getTabs()).toEqual(['file:///docs/orders/a.md']);
});

// The path with a trailing slash provides the target folder c without a file in it.
test('a document emptied before the move stays empty, and one that was never shown moves too', async () => {
  const { edit, getTabs, halvek, ask, answer } = await openSolution({
    '/docs/orders/old/a.md': 'saved',
    '/docs/orders/old/b.md': '',
    '/docs/orders/c/': '',
  });
  // This tab has no model, while a.md below gets one whose text is empty. An empty text is easily
  // mistaken for no text; then "saved" would come back after the move.
  halvek.editors.focusOrOpenEditorDocument('file:///docs/orders/old/b.md');
  await edit('/docs/orders/old/a.md', '');
  const { result } = await ask('std.solution.moveToDirectory', ['file:///docs/orders/old']);
  expect(await answer('submit', { targetDirectory: 'file:///docs/orders/c' })).toEqual([]);
  await result;
  // Tabs keep the order in which they were opened, and only the edited one carries the mark.
  expect(getTabs()).toEqual(['file:///docs/orders/c/old/b.md', 'file:///docs/orders/c/old/a.md *']);
  expect(halvek.editors.getFocusedEditorDocument()?.data.current).toBe('');
});

test('deleting names every file as text, and a cancelled question about unsaved changes keeps them all', async () => {
  const paths = { '/docs/orders/sub/a.md': '', '/docs/orders/sub/b.md': '', '/docs/orders/__init__.md': '' };
  const { ask, answer, edit, getPaths } = await openSolution(paths);
  await edit('/docs/orders/sub/a.md', 'typed');
  // b.md lies inside sub, which is deleted too, so the question names only sub and __init__.md.
  const elements = ['file:///docs/orders/sub', 'file:///docs/orders/sub/b.md', 'file:///docs/orders/__init__.md'];
  const { options, result } = await ask('std.solution.deleteSelectedElementsInFileExplorer', elements);
  // Each line has the type text, so the underscores of __init__.md stay as they are and are not
  // read as formatting.
  expect(options).toMatchObject({
    content: ['Do you want to delete:', 'sub', '__init__.md'].map((text) => ({ type: 'text', text })),
  });
  await answer('yes');
  // The question about unsaved changes follows the first one with a delay. An attempt that fails
  // gives null and keeps the poll going; an empty list means that the answer was taken.
  await expect.poll(() => answer('cancel').catch(() => null)).toEqual([]);
  await result;
  expect(getPaths()).toEqual(Object.keys(paths).sort());

  // The same deletion again, now answered with "close", which gives up the typed text and lets the
  // files go.
  const second = await ask('std.solution.deleteSelectedElementsInFileExplorer', elements);
  await answer('yes');
  await expect.poll(() => answer('close').catch(() => null)).toEqual([]);
  await second.result;
  expect(getPaths()).toEqual([]);
});

test('a file that is deleted while it is written stays away', async () => {
  const { ask, answer, edit, getPaths, halvek } = await openSolution({ '/docs/orders/a.md': '' });
  const { editors, files } = halvek;
  await edit('/docs/orders/a.md', 'typed');
  // The real method is bound before the spy replaces it, so the delayed call can still write.
  const save = files.save.bind(files);
  let write = () => {};
  vi.spyOn(files, 'save').mockImplementationOnce(async (...given) => {
    // Holds the save until the test calls write. Until this line has run, write is an empty
    // function, and calling it would release nothing.
    await new Promise<void>((resolve) => (write = resolve));
    return save(...given);
  });
  const saving = editors.saveEditorDocument(editors.getFocusedEditorDocument()!);
  const { result } = await ask('std.solution.deleteSelectedElementsInFileExplorer', ['file:///docs/orders/a.md']);
  await answer('yes');
  // The deletion is confirmed while the save still hangs; only now may it write. The file must not
  // come back, whichever of the two finishes last.
  write();
  await Promise.all([saving, result]);
  expect(getPaths()).toEqual([]);
});

// The last case guards the comparison of paths: "ab" starts with "a" but is not inside it, so a
// check without the separating slash would refuse it. An undefined message means that the move is
// accepted.
test.each([
  ['file:///docs/orders/a', "Cannot move 'a' into itself"],
  ['file:///docs/orders/a/sub', "Cannot move 'a' into itself"],
  ['file:///docs/orders', "'a' is already in the selected folder"],
  ['file:///docs/orders/taken', "'a' already exists in the selected folder"],
  ['file:///docs/orders/ab', undefined],
])('moving the folder a to %s: %s', async (targetDirectory, message) => {
  const { ask, answer } = await openSolution({
    '/docs/orders/a/sub/x.md': '',
    '/docs/orders/ab/y.md': '',
    '/docs/orders/taken/a/z.md': '',
  });
  await ask('std.solution.moveToDirectory', ['file:///docs/orders/a']);
  expect(await answer('submit', { targetDirectory })).toEqual(message ? [message] : []);
});

test('a copy has the same bytes and another name', async () => {
  // 0xff cannot occur in UTF-8, so a copy that went through text would come out with other bytes.
  const bytes = new Uint8Array([0x25, 0x50, 0xff, 0x00]);
  const { ask, answer, halvek, readFile } = await openSolution({ '/docs/orders/plan.pdf': '' });
  await halvek.files.save('file:///docs/orders/plan.pdf', bytes);
  const { result } = await ask('std.solution.duplicateFile', 'file:///docs/orders/plan.pdf');
  expect(await answer('submit', { name: 'plan.pdf' })).toEqual(['Name already exists']);
  // With the extension taken off, nothing is left of ".pdf", so it counts as blank.
  expect(await answer('submit', { name: '.pdf' })).toEqual(["Name can't be blank"]);
  await answer('submit', { name: 'plan (2).pdf' });
  await result;
  expect(readFile('/docs/orders/plan (2).pdf')).toEqual(bytes);
});

test('what is gone leaves the recent lists, and its path is named', async () => {
  const { halvek } = await openSolution({ '/docs/orders/a.md': '' });
  const run = (command: string, uri: string) => halvek.commands.executeCommand<Promise<unknown>>(command, [uri]);
  halvek.recentlyOpened.addRecentlyOpenedSolutionItem({ uri: 'file:///gone' });
  halvek.recentlyOpened.addRecentlyOpenedEditorDocumentItem({ uri: 'file:///gone.md', label: 'gone.md' });
  await expect(run('std.solution.openDirectory', 'file:///gone')).rejects.toThrow("Directory 'file:///gone' does not exist.");
  await expect(run('std.editor.focusOrOpenDocument', 'file:///gone.md')).rejects.toThrow(
    'Cannot open file, because it was renamed or removed: /gone.md',
  );
  // Opening the folder in openSolution put it into the list. It has to stay, so only the entry
  // that failed may be removed.
  expect(halvek.recentlyOpened.getRecentlyOpenedSolutions()).toEqual([{ uri: 'file:///docs/orders' }]);
  expect(halvek.recentlyOpened.getRecentlyOpenedFiles()).toEqual([]);
});
