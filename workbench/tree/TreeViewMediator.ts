/*
 * Puts a tree within reach of commands and of the code that draws it, by passing calls on to the
 * view, which owns entries, selection and expansion. Its own part is small: it turns mouse events
 * into selection modifiers, repeats the view's change event, supplies a class name with its
 * selector, and combines waiting or searching with selecting.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { Halvek } from '../Halvek';
import type { ViewMediator } from '../views/ViewMediatorManager';
import type { TreeEntry, TreeEntryMetadata } from './TreeEntry';
import type { TreeView, TreeViewEvents } from './TreeView';

/** By which commands and key bindings reach a tree. */
export class TreeViewMediator extends AbstractEmitter<TreeViewEvents> implements ViewMediator {
  readonly domSelector: string;

  constructor(
    private readonly halvek: Halvek,
    private readonly treeview: TreeView,
    readonly domClassName = halvek.getGuid('TreeViewMediator-'),
  ) {
    super();
    // A class name of "files" gives ".files".
    this.domSelector = `.${domClassName}`;
    // Changes made directly on the view are repeated too, not just those made through this object.
    this.treeview.on('EVENT_TREEVIEW_ENTRIES_CHANGED', () => this.emit('EVENT_TREEVIEW_ENTRIES_CHANGED'));
  }

  collapseAll(): void {
    this.treeview.collapseAll();
  }

  collapseSelected(): void {
    // Closes a single entry, the one at the last selected index, even when several are selected.
    this.treeview.collapseSelected();
  }

  expandAll(): void {
    this.treeview.expandAll();
  }

  expandSelected(): void {
    this.treeview.expandSelected();
  }

  getSelectedMetadata(): (TreeEntryMetadata | undefined)[] {
    return this.treeview.getSelectedMetaData();
  }

  onClickItem(entry: TreeEntry, event: MouseEvent): void {
    // The view selects before it runs the callback. With the range modifier, a last index of 3 and
    // a click on 6 add 3 to 6 to the selection, and 3 remains the start of the next range.
    this.treeview.onClickItem(entry, this.halvek.clickModifierKeys.getModifiersForEvent(event));
  }

  onDoubleClickItem(entry: TreeEntry, event: MouseEvent): void {
    this.treeview.onDoubleClickItem(entry, this.halvek.clickModifierKeys.getModifiersForEvent(event));
  }

  onContextMenuItem(entry: TreeEntry): void {
    this.treeview.onContextMenuItem(entry);
  }

  selectPreviousEntry(): void {
    // Leaves one entry selected and stops at the first; entries in closed parents are skipped.
    this.treeview.selectPreviousEntry();
  }

  selectNextEntry(): void {
    this.treeview.selectNextEntry();
  }

  /** For entries that are on their way, such as a file that was just created. */
  async waitForAndSelectEntriesByMetadataFilter(filter: (metadata?: TreeEntryMetadata) => boolean, expandAncestors = true): Promise<void> {
    await this.treeview.waitForEntriesByMetadataFilter(filter);
    // Reached only once a match exists; if the wait rejects, the selection is untouched.
    this.treeview.selectEntriesByMetadataFilter(filter, expandAncestors);
  }

  /** Answers false, and leaves the selection as it is, when there are none. */
  selectEntriesByMetadataFilter(filter: (metadata?: TreeEntryMetadata) => boolean): boolean {
    const isThere = this.treeview.getEntriesForMetadataFilter(filter).length > 0;
    // Without this check, a filter that matches nothing would clear the selection.
    if (isThere) this.treeview.selectEntriesByMetadataFilter(filter);
    return isThere;
  }

  setEntries(entries: TreeEntry[]): void {
    this.treeview.setEntries(entries);
  }

  movePathIds(previousId: string, newId: string): void {
    // Belongs before the call that sets the renamed entries, since those find their old state by
    // path. Moving "/a/b" to "/a/c" turns "/a/b/x" into "/a/c/x" and leaves "/a/bc" alone. No
    // event is sent.
    this.treeview.movePathIds(previousId, newId);
  }

  setOnClickItemCallbackFn(...args: Parameters<TreeView['setOnClickItemCallbackFn']>): void {
    this.treeview.setOnClickItemCallbackFn(...args);
  }

  setOnDoubleClickItemCallbackFn(...args: Parameters<TreeView['setOnDoubleClickItemCallbackFn']>): void {
    this.treeview.setOnDoubleClickItemCallbackFn(...args);
  }

  getViewData(): { entries: TreeEntry[] } {
    return this.treeview.serialize();
  }
}
