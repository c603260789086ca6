/*
 * Checks how `TreeView` keeps selection, expansion and the position of the arrow keys while its
 * entries are clicked, replaced or renamed. The helpers build small trees whose labels also serve
 * as `pathId` and metadata, so a test can find an entry by its label and recognize it after
 * `setEntries` has brought new objects.
 */
import { expect, test, vi } from 'vitest';
import type { TreeEntry } from '../../workbench/tree/TreeEntry';
import { TreeView } from '../../workbench/tree/TreeView';

/**
 * `more` is spread last and can override the defaults, even with `pathId: undefined`.
 */
const file = (label: string, more: Partial<TreeEntry> = {}): TreeEntry => ({
  type: 'file',
  label,
  pathId: label,
  metadata: { label },
  ...more,
});
const folder = (label: string, entries: TreeEntry[], expanded = false) => file(label, { entries, expanded });
const getSelected = (tree: TreeView) => tree.getSelectedMetaData().map((metadata) => metadata?.label);
const find = (tree: TreeView, label: string) => tree.getEntriesForMetadataFilter((metadata) => metadata?.label === label)[0]!;

test('a tree that is read again keeps selection, expansion and the place of the arrow keys', () => {
  const tree = new TreeView([folder('B', [file('b1')]), file('c')]);
  tree.onClickItem(find(tree, 'B'));
  // The click has also opened B, so the next entry is its child b1 and not c.
  tree.selectNextEntry();
  expect(getSelected(tree)).toEqual(['b1']);

  // The new c claims to be selected, but for a known path the tree's own state wins. The entries
  // passed in must stay unmodified.
  const entries = [file('a'), folder('B', [file('b0'), file('b1')]), file('c', { selected: true })];
  tree.setEntries(entries);
  expect(getSelected(tree)).toEqual(['b1']);
  expect(find(tree, 'B').expanded).toBe(true);
  expect(entries[0]).toEqual(file('a'));
  tree.selectNextEntry();
  expect(getSelected(tree)).toEqual(['c']);
  tree.selectNextEntry();
  expect(getSelected(tree)).toEqual(['c']);

  // The open state of B moves to its new path before the entries arrive. `Bb` merely begins with
  // the same letter and stays closed.
  tree.movePathIds('B', 'renamed');
  tree.setEntries([folder('renamed', []), folder('Bb', [])]);
  expect(tree.serialize().entries.map(({ expanded }) => expanded)).toEqual([true, false]);
});

test('the arrow keys go on from the entry that the owner has selected', () => {
  // Without a `pathId` the owner's `selected` counts: from c the previous entry is b, whereas the
  // old position a would not lead there.
  const list = (selected: string) => ['a', 'b', 'c'].map((label) => file(label, { pathId: undefined, selected: label === selected }));
  const tree = new TreeView(list('a'));
  tree.setEntries(list('c'));
  tree.selectPreviousEntry();
  expect(getSelected(tree)).toEqual(['b']);
});

test('clicks select one, several or a range; a right click on one of several keeps them', () => {
  const tree = new TreeView([file('A'), folder('B', [file('b1'), file('b2')]), file('C'), file('D')]);
  tree.onClickItem(find(tree, 'A'));
  // The range covers the children of B although it is closed, which makes five entries.
  tree.onClickItem(find(tree, 'C'), { selectMultipleItemsByRange: true });
  expect(getSelected(tree)).toEqual(['A', 'B', 'b1', 'b2', 'C']);
  tree.onContextMenuItem(find(tree, 'C'));
  expect(getSelected(tree)).toHaveLength(5);
  tree.onContextMenuItem(find(tree, 'D'));
  expect(getSelected(tree)).toEqual(['D']);
  tree.onClickItem(find(tree, 'A'), { selectMultipleItemsIndividually: true });
  // The answer follows the order of the tree, not that of the clicks.
  expect(getSelected(tree)).toEqual(['A', 'D']);
});

test('a file that was just created is selected once it appears, whatever is closed above it', async () => {
  vi.useFakeTimers();
  const tree = new TreeView([]);
  const isNew = (metadata?: Record<string, unknown>) => metadata?.label === 'new';
  // The waiting starts on an empty tree, so it can end only through the later `setEntries`.
  const waiting = tree.waitForEntriesByMetadataFilter(isNew);
  tree.setEntries([folder('A', [folder('B', [file('new')])]), folder('C', [])]);
  await vi.advanceTimersByTimeAsync(50);
  await waiting;
  vi.useRealTimers();
  tree.selectEntriesByMetadataFilter(isNew);
  expect(getSelected(tree)).toEqual(['new']);
  expect(['A', 'B', 'C'].map((label) => find(tree, label).expanded)).toEqual([true, true, false]);
});

test('a selection leaves the branches that it does not touch as they are, so that they need not be drawn again', () => {
  const tree = new TreeView([folder('A', [file('a1')], true), folder('B', [file('b1')], true)]);
  const [before] = tree.serialize().entries;
  tree.onClickItem(find(tree, 'b1'));
  // `toBe` demands the same object; an equal copy would count as a change when drawing.
  expect(tree.serialize().entries[0]).toBe(before);
});
