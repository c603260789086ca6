import { AbstractEmitter } from '../../base/AbstractEmitter';
import { assertNotNull } from '../../base/assertNotNull';
import { waitUntil } from '../../base/waitUntil';
import type { TreeEntry, TreeEntryMetadata } from './TreeEntry';

export interface TreeViewEvents {
  EVENT_TREEVIEW_ENTRIES_CHANGED: [];
}

interface TreeClickModifiers {
  selectMultipleItemsIndividually?: boolean;
  selectMultipleItemsByRange?: boolean;
}

type ClickCallback = (metadata?: TreeEntryMetadata) => void;
type ClickErrorCallback = (entry: TreeEntry, error: unknown) => void;
type MetadataFilter = (metadata?: TreeEntryMetadata) => boolean;

/**
 * The entries of a tree with their selection and expansion. Entries are never changed but replaced, together with those above them:
 * whoever draws them sees by the object whether a branch is still the same.
 */
export class TreeView extends AbstractEmitter<TreeViewEvents> {
  private entries: TreeEntry[] = [];
  /** Where the arrow keys move from and a range begins: a running number. */
  private lastSelectedIndex: number | null = null;

  constructor(
    entries: TreeEntry[],
    private onClickItemCallbackFn?: ClickCallback | null,
    private readonly onClickItemErrorFn?: ClickErrorCallback | null,
    private onDoubleClickItemCallbackFn?: ClickCallback | null,
    private readonly onDoubleClickItemErrorFn?: ClickErrorCallback | null,
  ) {
    super();
    this.setEntries(entries);
    this.lastSelectedIndex = this.getSelectedIndexes().at(-1) ?? 0;
  }

  collapseAll(): void {
    this.entries = replace(this.entries, (entry) => (entry.expanded === true ? { ...entry, expanded: false } : entry));
    this.emit('EVENT_TREEVIEW_ENTRIES_CHANGED');
  }

  /** Entries without the flag stay as they are. */
  expandAll(): void {
    this.entries = replace(this.entries, (entry) => (entry.expanded === false ? { ...entry, expanded: true } : entry));
    this.emit('EVENT_TREEVIEW_ENTRIES_CHANGED');
  }

  selectPreviousEntry(): void {
    this.moveSelection(-1);
  }

  selectNextEntry(): void {
    this.moveSelection(1);
  }

  selectEntriesByMetadataFilter(filter: MetadataFilter, expandAncestors = true): void {
    const selected = new Set<number>();
    const openAncestors = (entry: TreeEntry): TreeEntry => {
      if (filter(entry.metadata) === true) selected.add(readIndex(entry));
      const countBefore = selected.size;
      const entries = entry.entries?.map(openAncestors);
      return expandAncestors && selected.size > countBefore ? { ...entry, entries, expanded: true } : entry;
    };
    this.entries = this.entries.map(openAncestors);
    this.setSelection(selected, [...selected].at(-1) ?? null);
    this.emit('EVENT_TREEVIEW_ENTRIES_CHANGED');
  }

  async waitForEntriesByMetadataFilter(filter: MetadataFilter): Promise<void> {
    await waitUntil(() => this.getEntriesForMetadataFilter(filter).length > 0, 'Awaited entries did not appear in TreeView.');
  }

  getEntriesForMetadataFilter(filter: MetadataFilter): TreeEntry[] {
    return flatten(this.entries).filter(({ metadata }) => filter(metadata) === true);
  }

  collapseSelected(): void {
    this.setExpanded(false);
  }

  expandSelected(): void {
    this.setExpanded(true);
  }

  /** Those that are not hidden in a closed parent. */
  getIndexesOfAllReachableEntries(): number[] {
    return flatten(this.entries, ({ expanded }) => expanded === true).map(readIndex);
  }

  getSelectedIndexes(): number[] {
    return this.getSelected().map(readIndex);
  }

  getLastSelectedIndex(): number | null {
    return this.lastSelectedIndex;
  }

  /**
   * What was there before keeps its selection and expansion, by `pathId`, and the arrow keys go on from the same entry, or from the one that
   * the owner has selected. The given entries are not changed.
   */
  setEntries(entries: TreeEntry[]): void {
    const previous = new Map(flatten(this.entries).map((entry) => [entry.pathId, entry]));
    let count = 0;
    let lastSelectedIndex = this.lastSelectedIndex;
    const adopt = (entry: TreeEntry): TreeEntry => {
      // these fields come first: added at the end they would give each entry a shape of its own, which is ten times slower to read
      const adopted: TreeEntry = { UNSAFE_index: 0, expanded: undefined, selected: undefined, ...entry };
      adopted.UNSAFE_index = count++;
      const known = entry.pathId ? previous.get(entry.pathId) : undefined;
      if (known) {
        adopted.expanded = known.expanded;
        adopted.selected = known.selected;
        if (known.UNSAFE_index === this.lastSelectedIndex) lastSelectedIndex = adopted.UNSAFE_index;
      }
      if (entry.entries) adopted.entries = entry.entries.map(adopt);
      return adopted;
    };
    this.entries = entries.map(adopt);
    const selected = this.getSelectedIndexes();
    if (selected.length > 0 && !selected.includes(lastSelectedIndex ?? -1)) lastSelectedIndex = selected.at(-1)!;
    this.lastSelectedIndex = lastSelectedIndex;
    this.emit('EVENT_TREEVIEW_ENTRIES_CHANGED');
  }

  /** The next entries keep what these had, though another `pathId` has taken the place of the first one in theirs. */
  movePathIds(previousId: string, newId: string): void {
    this.entries = replace(this.entries, (entry) =>
      entry.pathId?.startsWith(previousId) && /^([/\\]|$)/.test(entry.pathId.slice(previousId.length))
        ? { ...entry, pathId: newId + entry.pathId.slice(previousId.length) }
        : entry,
    );
  }

  onClickItem(entry: TreeEntry, modifiers: TreeClickModifiers = {}): void {
    this.click(entry, modifiers, this.onClickItemCallbackFn, this.onClickItemErrorFn);
  }

  setOnClickItemCallbackFn(callback?: ClickCallback | null): void {
    this.onClickItemCallbackFn = callback;
  }

  onDoubleClickItem(entry: TreeEntry, modifiers: TreeClickModifiers = {}): void {
    this.click(entry, modifiers, this.onDoubleClickItemCallbackFn, this.onDoubleClickItemErrorFn);
  }

  setOnDoubleClickItemCallbackFn(callback?: ClickCallback | null): void {
    this.onDoubleClickItemCallbackFn = callback;
  }

  /** A menu for one of several selected entries is for all of them. */
  onContextMenuItem(entry: TreeEntry): void {
    if (entry.selected) return;
    this.setSelection([readIndex(entry)], readIndex(entry));
    this.emit('EVENT_TREEVIEW_ENTRIES_CHANGED');
  }

  getSelected(): TreeEntry[] {
    return flatten(this.entries).filter(({ selected }) => selected);
  }

  getSelectedMetaData(): (TreeEntryMetadata | undefined)[] {
    return this.getSelected().map(({ metadata }) => metadata);
  }

  /** The entries themselves, to be read only. */
  serialize(): { entries: TreeEntry[] } {
    return { entries: this.entries };
  }

  private click(
    entry: TreeEntry,
    modifiers: TreeClickModifiers,
    callback?: ClickCallback | null,
    onError?: ClickErrorCallback | null,
  ): void {
    this.selectByClick(readIndex(entry), modifiers);
    try {
      callback?.(entry.metadata);
    } catch (error) {
      if (!onError) throw error;
      onError(entry, error);
    } finally {
      this.emit('EVENT_TREEVIEW_ENTRIES_CHANGED');
    }
  }

  private selectByClick(index: number, modifiers: TreeClickModifiers): void {
    if (modifiers.selectMultipleItemsIndividually) {
      this.setSelection([...this.getSelectedIndexes(), index], index);
    } else if (modifiers.selectMultipleItemsByRange) {
      const range = this.lastSelectedIndex === null ? [] : getNumbersBetween(this.lastSelectedIndex, index);
      this.setSelection([...this.getSelectedIndexes(), ...range], this.lastSelectedIndex);
    } else {
      this.setSelection([index], index);
      this.replaceEntry(index, (entry) => (entry.entries ? { ...entry, expanded: !entry.expanded } : entry));
    }
  }

  /** A position that is hidden in a closed parent counts as before the first entry. */
  private moveSelection(step: 1 | -1): void {
    const reachable = this.getIndexesOfAllReachableEntries();
    const last = this.lastSelectedIndex ?? 0;
    const isGone = this.getSelected().length === 0; // its number belongs to the next entry now
    const position = isGone ? reachable.filter((index) => index < last).length - (step === 1 ? 0 : 1) : reachable.indexOf(last) + step;
    const target = reachable[Math.min(Math.max(position, 0), reachable.length - 1)] ?? null;
    this.setSelection(target === null ? [] : [target], target);
    this.emit('EVENT_TREEVIEW_ENTRIES_CHANGED');
  }

  private setExpanded(expanded: boolean): void {
    const index = this.lastSelectedIndex;
    if (index === null || !flatten(this.entries).some((entry) => entry.UNSAFE_index === index)) return;
    this.replaceEntry(index, (entry) => ({ ...entry, expanded }));
    this.emit('EVENT_TREEVIEW_ENTRIES_CHANGED');
  }

  private setSelection(indexes: Iterable<number>, lastSelectedIndex: number | null): void {
    const selected = new Set(indexes);
    this.lastSelectedIndex = lastSelectedIndex;
    this.entries = replace(this.entries, (entry) => {
      const isSelected = selected.has(readIndex(entry));
      return isSelected === Boolean(entry.selected) ? entry : { ...entry, selected: isSelected };
    });
  }

  private replaceEntry(index: number, change: (entry: TreeEntry) => TreeEntry): void {
    this.entries = replace(this.entries, (entry) => (entry.UNSAFE_index === index ? change(entry) : entry));
  }
}

function readIndex({ UNSAFE_index: itemIndex }: TreeEntry): number {
  assertNotNull(itemIndex, 'itemIndex');
  return itemIndex;
}

function getNumbersBetween(a: number, b: number): number[] {
  const first = Math.min(a, b);
  return Array.from({ length: Math.abs(a - b) + 1 }, (_, offset) => first + offset);
}

/** All entries, each before its children; the children only of those that `isOpen` accepts. */
function flatten(entries: TreeEntry[], isOpen: (entry: TreeEntry) => boolean = () => true, result: TreeEntry[] = []): TreeEntry[] {
  for (const entry of entries) {
    result.push(entry);
    if (entry.entries && isOpen(entry)) flatten(entry.entries, isOpen, result);
  }
  return result;
}

/** The same list when nothing in it changed. */
function replace(entries: TreeEntry[], change: (entry: TreeEntry) => TreeEntry): TreeEntry[] {
  let isSame = true;
  const result = entries.map((entry) => {
    const changed = change(entry);
    const children = changed.entries && replace(changed.entries, change);
    const replaced = children === changed.entries ? changed : { ...changed, entries: children };
    isSame &&= replaced === entry;
    return replaced;
  });
  return isSame ? entries : result;
}
