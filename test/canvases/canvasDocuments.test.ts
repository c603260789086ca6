/*
 * Checks how canvas files are opened, edited, saved, reloaded and undone, without drawing them.
 * Edits change the model at once, but the update event follows after a pause, so tests turn a fake
 * clock to stand just before or behind that moment. Saving, closing and changes from outside must
 * also work while such an edit is still waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Board } from '../../extensions/makigami-editor/board';
import { addLane, addStep, deleteLane, updateStep } from '../../extensions/makigami-editor/editBoard';
import { openCanvas } from './openCanvas';

// a file holds the minute of its last change
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], now: new Date(2027, 0, 1) }));
// The real clock comes back even after a failed test, so that later code does not wait on timers
// nobody turns.
afterEach(() => void vi.useRealTimers());

/** Milliseconds for what a file's watcher reports. It also turns the clock on, which `expect.poll` does not. */
const limit = 60_000;
const files = ['a.makigami', 'a.brainstorm', 'a.collab-canvas', 'a.prozess-canvas'];

test.each(files)('an empty "%s" is a new document, and whatever a file holds besides stays in it', async (name) => {
  // A file with nothing but white space counts as empty.
  const { editorDocument, model, save, getFile, writeFile } = await openCanvas(name, ' \n');
  expect([editorDocument.hasUnsavedChanges, model.getContent().version]).toEqual([false, 1]);
  model.edit((content) => ({ ...content, eigenes: { a: 1 } }));
  await save();
  const saved = getFile();
  writeFile({ ...saved, weiteres: [2] });
  await vi.waitFor(() => expect(model.getContent()).toHaveProperty('weiteres'), limit);
  // This edit changes no value, so the file must come out just as the other program left it,
  // weiteres included.
  model.edit((content) => ({ ...content }));
  await save();
  expect(getFile()).toEqual({ ...saved, weiteres: [2] });
});

test('entries that a merge has given the same id, or none, can be told apart', async () => {
  const processes = [{ id: 2, name: 'A' }, { name: 'B' }, { id: 2, name: 'C' }, { id: 1, name: 'D' }];
  const { model } = await openCanvas<{ version: number; processes: object[] }>('a.brainstorm', JSON.stringify({ version: 1, processes }));
  // The first holder of an id keeps it, and the others are numbered on from the highest: with 2 as
  // the highest, B gets 3 and C gets 4. D keeps its 1.
  expect(model.getContent().processes).toMatchObject([{ id: 2, name: 'A' }, { id: 3 }, { id: 4 }, { id: 1, name: 'D' }]);
});

test('a burst of edits is written once, and can be undone as one', async () => {
  const { editorDocument, halvek, model } = await openCanvas<Board>('a.makigami', '');
  const texts: unknown[] = [];
  halvek.editors.on('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', ({ data }) => texts.push(data.current));
  const before = model.getValue();
  for (const title of ['A', 'An', 'Ang']) {
    // The edits are 100 ms apart, and each one starts the wait of 300 ms again. The event is
    // therefore due 300 ms after the last edit.
    vi.advanceTimersByTime(100);
    model.edit((board) => updateStep(board, 1, { title }));
  }
  vi.advanceTimersByTime(299);
  expect(texts).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(texts).toEqual([model.getValue()]);
  expect(JSON.parse(model.getValue()).steps[0].title).toBe('Ang');

  model.edit((board) => deleteLane(board, 1));
  // The deletion is a step of its own, so this undo leaves the title alone. The next one takes
  // back all three titles together.
  model.undo();
  expect(model.getContent().steps[0]?.title).toBe('Ang');
  model.undo();
  expect([model.getValue(), editorDocument.hasUnsavedChanges, model.canUndo()]).toEqual([before, false, false]);
  model.redo();
  expect(model.getContent().steps[0]?.title).toBe('Ang');
});

test('an edit of this moment is saved, asked about and kept beside that of another program', async () => {
  const { editorDocument, halvek, model, save, getFile, writeFile } = await openCanvas<Board>('a.makigami', '');
  model.edit((board) => addLane(board, ' Lager '));
  await save();
  // The name is trimmed, and the new lane follows the three that a new board has.
  expect(getFile().lanes[3]).toEqual({ id: 4, name: 'Lager', color: '#ef4444' });

  writeFile({ version: 1, lanes: [], steps: [] });
  model.edit((board) => addStep(board, 4));
  // The edit made at the same moment is not overwritten: the file is marked as changed, and the
  // model keeps its own steps.
  await vi.waitFor(() => expect(editorDocument.metadata.fileChangedFromOutside).toBe(true), limit);
  expect(model.getContent().steps).toMatchObject([{ id: 1 }, { id: 2, laneId: 4, col: 2 }]);
  // The listener has to be there before saving starts. It answers in a microtask, after the dialog
  // event has been passed on.
  halvek.dialog.once('EVENT_OPEN_DIALOG', (dialog) =>
    queueMicrotask(() => dialog.responseCallbackFn({ wasCancelled: false, response: 'replace' })),
  );
  // Saving is not awaited yet, since the fake clock must move on before it can finish.
  const saved = save();
  await vi.advanceTimersByTimeAsync(200);
  await saved;

  model.edit((board) => deleteLane(board, 4));
  // Nobody answers this dialog, so closing is not awaited. That it opens shows that the lane
  // deleted just now counts as unsaved.
  void halvek.editors.closeEditorDocument(editorDocument);
  await vi.advanceTimersByTimeAsync(200);
  expect(halvek.dialog.isActive()).toBe(true);
});

test('a file that is no canvas says so, and stays as it is', async () => {
  await expect(openCanvas<Board>('a.makigami', '<<<<<<< HEAD')).rejects.toThrow('The file holds no Makigami data: Unexpected token');
  const { editorDocument, model, writeFile } = await openCanvas<Board>('a.makigami', '');
  writeFile('<<<<<<< HEAD'); // a text, but no canvas
  await vi.waitFor(() => expect(editorDocument.metadata.errorOnReloadingFile).toBe(true), limit);
  // The broken text does not replace the content: the three lanes of a new board remain.
  expect(model.getContent().lanes).toHaveLength(3);
});
