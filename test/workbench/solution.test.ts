/*
 * Opens folders in a test workbench and checks what its file tree shows, which addresses count as
 * part of the folder and how often the disk is read. `createWindow` builds a workbench over files
 * in memory and spies on directory reads, and `readTree` flattens the view's entries into indented
 * lines that a test can compare. Opening a folder returns before it is read, so the tests advance
 * fake time before they look at the tree.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { isIncludedInSolution } from '../../workbench/solution/Solution';
import type { TreeEntry } from '../../workbench/tree/TreeEntry';
import { createTestHalvek } from './createTestHalvek';
import { MemoryFiles } from './MemoryFiles';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * The names are chosen for their edge cases: "process 10" and "Process 2" tell sorting by number
 * and without case from plain text order, `node_modules` and `.git` hold diagrams that must stay
 * hidden, and `empty` has no diagram at all.
 */
const files = {
  '/docs/orders/process 10.bpmn': '',
  '/docs/orders/Process 2.bpmn': '',
  '/docs/orders/notes.txt': '',
  '/docs/orders/sub/a.bpmn': '',
  '/docs/orders/sub/node_modules/b.bpmn': '',
  '/docs/orders/.git/c.bpmn': '',
  '/docs/orders/empty/readme.txt': '',
  '/docs/other/d.bpmn': '',
};

function createWindow() {
  const { halvek, files: memoryFiles } = createTestHalvek({ files });
  // The spy still calls the real method, so it counts the reads without changing them.
  const readDirectory = vi.spyOn(memoryFiles, 'traverseDirectory');
  halvek.solution.registerDefaultIncludedFiles(['**/*.bpmn']);
  const readTree = () => {
    const lines: string[] = [];
    // A file has no `entries`, so the default ends the recursion there. Two spaces are added per
    // level: `a.bpmn` in `sub` in `orders` gives "    a.bpmn".
    const visit = (entries: TreeEntry[] = [], indent = '') => {
      for (const { label, styles, entries: children } of entries) {
        lines.push(`${indent}${label}${styles?.labelColor ? ' (gray)' : ''}`);
        visit(children, `${indent}  `);
      }
    };
    visit(halvek.fileExplorerView.getViewData().solution?.entries);
    return lines;
  };
  return { halvek, files: memoryFiles, readDirectory, readTree };
}

test('the tree shows the diagrams only, and with hidden files the others in gray', async () => {
  const { halvek, readDirectory, readTree } = createWindow();
  halvek.solution.openDirectoryAsSolution('file:///docs/orders');
  // Nothing has been awaited yet, so the view has to show a placeholder.
  expect(readTree()).toEqual(['loading ... (gray)']);
  await vi.advanceTimersByTimeAsync(30);
  // Folders come before files, and `empty` stays although its one file is left out. A single
  // traversal has to deliver all levels.
  expect(readTree()).toEqual(['orders', '  empty', '  sub', '    a.bpmn', '  Process 2.bpmn', '  process 10.bpmn']);
  expect(readDirectory).toHaveBeenCalledOnce();

  halvek.solution.toggleHiddenFiles();
  await vi.advanceTimersByTimeAsync(30);
  expect(readTree()).toEqual([
    'orders',
    ...['  .git (gray)', '    c.bpmn (gray)', '  empty', '    readme.txt (gray)', '  sub'],
    ...['    node_modules (gray)', '      b.bpmn (gray)', '    a.bpmn', '  notes.txt (gray)', '  Process 2.bpmn', '  process 10.bpmn'],
  ]);
  // The diagram belongs to the solution while hidden files are shown, too.
  expect(halvek.solution.containsEditorDocumentWithUri('file:///docs/orders/sub/a.bpmn')).toBe(true);
});

test.each([
  ['sub/a.bpmn', true],
  ['notes.txt', false],
  ['.env', false],
  ['sub/node_modules/b.bpmn', false],
  ['../other/d.bpmn', false],
])('%s belongs to the solution: %s', (path, belongs) => {
  const { solution } = createWindow().halvek;
  // the address of a whole disk ends with a separator
  for (const uri of ['file:///docs/orders', 'file:///docs/orders/']) {
    solution.openDirectoryAsSolution(uri);
    expect(isIncludedInSolution(solution.getSolution(), new URL(path, 'file:///docs/orders/').href)).toBe(belongs);
    expect(solution.getSolution()!.name).toContain('orders');
  }
});

test('a burst of new files is read once, and a save reads nothing', async () => {
  const { halvek, files, readDirectory, readTree } = createWindow();
  const onChanged = vi.fn();
  halvek.solution.openDirectoryAsSolution('file:///docs/orders');
  await vi.advanceTimersByTimeAsync(30);
  // Listening starts after the first reading, so that its event isn't counted.
  halvek.solution.on('EVENT_SOLUTION_CHANGED', onChanged);
  // Twenty writes within 100 ms must end in one event and one new reading, which makes two with
  // that of the opening.
  for (let number = 0; number < 10; number++) {
    for (const text of ['', 'text']) files.write(`/docs/orders/new ${number}.bpmn`, text); // most programs write to the file that they have made
    await vi.advanceTimersByTimeAsync(10);
  }
  await vi.advanceTimersByTimeAsync(400);
  expect(onChanged).toHaveBeenCalledOnce();
  expect(readDirectory).toHaveBeenCalledTimes(2);
  expect(readTree()).toContain('  new 9.bpmn');

  // The path is known already, so the change is announced but the list of files needs no reading.
  files.write('/docs/orders/new 9.bpmn', 'changed');
  await vi.advanceTimersByTimeAsync(400);
  expect(onChanged).toHaveBeenCalledTimes(2);
  expect(readDirectory).toHaveBeenCalledTimes(2);
});

test('the tree of a folder that was left meanwhile is dropped', async () => {
  const { halvek, files, readTree } = createWindow();
  // Taken from the prototype, because `files.traverseDirectory` is replaced below and would call
  // itself.
  const traverse = MemoryFiles.prototype.traverseDirectory.bind(files);
  const slowly = async (...args: Parameters<typeof traverse>) => {
    if (args[0].endsWith('orders')) await new Promise((resolve) => setTimeout(resolve, 500));
    return traverse(...args);
  };
  vi.spyOn(files, 'traverseDirectory').mockImplementation(slowly as typeof traverse);
  halvek.solution.openDirectoryAsSolution('file:///docs/orders');
  // After 100 ms `orders` still waits for its 500 ms, so its result arrives when `other` has long
  // been opened.
  await vi.advanceTimersByTimeAsync(100);
  halvek.solution.openDirectoryAsSolution('file:///docs/other');
  await vi.advanceTimersByTimeAsync(1000);
  expect(readTree()).toEqual(['other', '  d.bpmn']);
  expect(halvek.solution.containsEditorDocumentWithUri('file:///docs/orders/sub/a.bpmn')).toBe(false);
});
