/*
 * Tests the quick jump list: filtering and ranking by what is typed, moving the selection, opening
 * entries, and the ready-made lists of commands and files. Most tests call show with entries, set
 * a query and read the labels back through getEntries. Fake timers control the delayed hiding and
 * the loading of a solution's files.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Halvek } from '../../workbench/Halvek';
import type { QuickJumpEntry } from '../../workbench/views/QuickJumpView';
import { createTestHalvek } from './createTestHalvek';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * The callback does nothing unless a test passes its own in more, which is spread last.
 */
const entry = (label: string, more: Partial<QuickJumpEntry> = {}) =>
  ({ type: 'callback', label, callbackFn() {}, ...more }) as QuickJumpEntry;
const getLabels = ({ quickJump }: Halvek) => quickJump.getEntries().map(({ label }) => label);

test('typed words must occur in their order; the selection goes round, and to the first match', () => {
  const { halvek } = createTestHalvek();
  const { quickJump } = halvek;
  const entries = ['BPMN: Save diagram', 'Save BPMN', 'Other'].map((label) => entry(label));
  // Five entries, so the indexes run from 0 to 4; going back from 0 leads to 4, and forward again
  // to 0.
  quickJump.show({ entries: [...entries, entry('a.bpmn', { sublabel: 'saved' }), entry('New file', { sticky: true })] });
  quickJump.selectPreviousEntry();
  expect(quickJump.getViewData().selectedIndex).toBe(4);
  quickJump.selectNextEntry();
  expect(quickJump.getViewData().selectedIndex).toBe(0);
  // Puts the selection on the last entry, so that its return to 0 after the query can be noticed.
  quickJump.selectPreviousEntry();
  // Surrounding spaces and case do not matter. 'Save BPMN' drops out because its words are in the
  // wrong order, 'a.bpmn' matches with the help of its sublabel, and the sticky entry stays
  // although it does not match.
  quickJump.setQuery(' bpmn  SAVE ');
  expect(quickJump.getViewData().selectedIndex).toBe(0);
  expect(getLabels(halvek)).toEqual(['BPMN: Save diagram', 'a.bpmn', 'New file']);
  const name = 'Editor: Zoom to element'; // "to" is in the first word, too
  quickJump.show({ entries: [entry(name)] });
  quickJump.setQuery(name);
  expect(getLabels(halvek)).toEqual([name]);
  // Both entries match, since "34" also occurs in the sublabel '_f342', but a match in the label
  // ranks higher.
  quickJump.show({ entries: [entry('Task 6', { sublabel: '_f342' }), entry('Task 34', { sublabel: '_a1' })] });
  quickJump.setQuery('task 34');
  expect(getLabels(halvek)).toEqual(['Task 34', 'Task 6']);
  // Both labels contain "order", so the given order is kept. Once the query equals a whole label
  // apart from case, that entry moves to the front.
  quickJump.show({ entries: [entry('reorder.bpmn'), entry('Order.bpmn')] });
  quickJump.setQuery('order');
  expect(getLabels(halvek)).toEqual(['reorder.bpmn', 'Order.bpmn']);
  quickJump.setQuery('order.bpmn');
  expect(getLabels(halvek)).toEqual(['Order.bpmn', 'reorder.bpmn']);
});

test('an entry that opens a second list leaves it open', () => {
  const { quickJump } = createTestHalvek().halvek;
  quickJump.show({
    entries: [entry('Themes', { callbackFn: () => quickJump.show({ entries: [entry('Dark')] }) } as Partial<QuickJumpEntry>)],
  });
  quickJump.hideWithDelay(); // the click takes the focus out of the input
  quickJump.openSelectedEntryAndClose();
  // The delayed hiding would strike here; it must not close the list that was opened in the
  // meantime.
  vi.runAllTimers();
  expect(quickJump.getViewData()).toMatchObject({ visible: true, filteredEntries: [{ label: 'Dark' }] });
});

test('what is typed while the entries are loaded chooses among them', async () => {
  const { quickJump } = createTestHalvek().halvek;
  const chosen: string[] = [];
  const list = ['One', 'Two'].map((label) => entry(label, { callbackFn: () => chosen.push(label) } as Partial<QuickJumpEntry>));
  // The entries arrive later, so both the query and the choice are made before there is anything
  // to choose from. The choice has to wait for the list and then apply the query.
  quickJump.show({ entries: Promise.resolve(list) });
  quickJump.setQuery('two');
  quickJump.openSelectedEntryAndClose();
  await vi.waitFor(() => expect(chosen).toEqual(['Two']));
});

test('commands that were used last come first', () => {
  const { halvek } = createTestHalvek();
  const run = vi.fn();
  for (const name of ['b', 'a', 'c']) halvek.commands.registerInCommandSearch(`std.${name}.run`, run);
  halvek.commands.registerInCommandSearch('std.off.run', run, () => false);
  halvek.quickJump.showCommands();
  // The commands are sorted by label, A, B, C, so index 2 is C. The disabled command is left out.
  halvek.quickJump.openEntryAndClose(halvek.quickJump.getEntries()[2]!);
  halvek.quickJump.showCommands();
  expect(run).toHaveBeenCalledOnce();
  // Only the first entry of each section carries the heading badge, which is why B has none.
  expect(halvek.quickJump.getEntries().map(({ label, badges }) => [label, badges])).toEqual([
    ['C: Run', [{ type: 'text', text: 'Recently used' }]],
    ['A: Run', [{ type: 'text', text: 'All commands' }]],
    ['B: Run', undefined],
  ]);
});

test('each file is listed once: the recent ones, then those of the solution with their folders', async () => {
  const { halvek } = createTestHalvek({ files: { '/docs/a.md': '', '/docs/sub/b.md': '', '/home/ann/notes/c.md': '' } });
  halvek.solution.openDirectoryAsSolution('file:///docs');
  // Gives the window time to read the folder before its files are asked for.
  await vi.advanceTimersByTimeAsync(100);
  for (const name of ['docs/a', 'home/ann/notes/c']) {
    halvek.recentlyOpened.addRecentlyOpenedEditorDocumentItem({ uri: `file:///${name}.md`, label: 'old', icon: '' });
  }
  halvek.quickJump.showRecentFiles();
  // The file opened last comes first. a.md is both recent and in the solution, but appears once,
  // among the recent ones. Labels come from the file name and not from the stored 'old'; folders
  // are relative to the solution, or to the home directory outside of it.
  expect(halvek.quickJump.getEntries().map(({ label, sublabel, badges }) => [label, sublabel, badges?.[0]])).toEqual([
    ['c.md', '~/notes', { type: 'text', text: 'Recently opened files' }],
    ['a.md', '', undefined],
    ['b.md', 'sub', { type: 'text', text: 'Files in solution' }],
  ]);
});
