import './tree.css';
import { isEqual } from 'es-toolkit';
import { type KeyboardEvent, type MouseEvent, useEffect, useRef, useState } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import type { IconComponent } from '../../workbench/icons/IconMediator';
import type { TreeEntry, TreeEntryMetadata } from '../../workbench/tree/TreeEntry';
import { TreeView } from '../../workbench/tree/TreeView';
import { TreeViewMediator } from '../../workbench/tree/TreeViewMediator';
import { isInOpenMenu, openContextMenu } from '../menus/openMenu';
import { RowList } from '../RowList';
import { useEvent } from '../useEvent';
import { useTypeAhead } from '../useTypeAhead';
import { TreeEntryRow, type TreeRowHandlers } from './TreeEntryRow';

export interface TreeProps {
  quarrow: Halvek;
  /** Names the tree for commands; selection and expansion are kept under it while the tree is not shown. */
  viewMediatorId: string;
  /** What a screen reader calls it. */
  label: string;
  entries: TreeEntry[];
  /** This and the next are taken when the tree is shown: later ones are not seen. */
  onClick?(metadata?: TreeEntryMetadata): void;
  onDoubleClick?(metadata?: TreeEntryMetadata): void;
  onActionIconClick?(entry: TreeEntry, event: MouseEvent): void;
  /** Lets files be dragged onto each other. */
  onDragAndDropItem?(dragged: TreeEntry, target: TreeEntry): void;
  iconComponent: IconComponent;
  className?: string;
}

export function Tree(props: TreeProps) {
  return <TreeOfMediator key={props.viewMediatorId} {...props} />;
}

function TreeOfMediator(props: TreeProps) {
  const { quarrow, viewMediatorId, label, entries, iconComponent, className } = props;
  const [mediator] = useState(() => connectMediator(props));
  useEvent(mediator, 'EVENT_TREEVIEW_ENTRIES_CHANGED');
  useNewEntries(mediator, entries);

  const rows = listRows(mediator.getViewData().entries);
  const selectedIndex = rows.findIndex(({ entry }) => entry.selected);
  const findByTypeAhead = useTypeAhead();

  const handlers = useHandlers(mediator, props);
  // the arrow keys are key bindings of the workbench
  const onKeyDown = (event: KeyboardEvent<HTMLDivElement>) => {
    if (isInOpenMenu(event.target as Element) || event.target instanceof HTMLInputElement) return;
    const typedIndex = findByTypeAhead(
      event,
      rows.map(({ entry }) => entry.label),
      selectedIndex,
    );
    const targetIndex = event.key === 'Home' ? 0 : event.key === 'End' ? rows.length - 1 : typedIndex;
    const target = rows[targetIndex]?.entry;
    const isChoosing = event.key === ' ' || (event.key === 'Enter' && !quarrow.env.isMac); // there it renames
    if (target)
      mediator.onContextMenuItem(target); // selects it, and opens nothing
    else if (isChoosing && selectedIndex >= 0) mediator.onClickItem(rows[selectedIndex]!.entry, event.nativeEvent as never);
    else return;
    event.preventDefault();
  };
  // the menu key speaks of the focused element, which is the whole tree
  const onContextMenu = (event: MouseEvent<HTMLDivElement>) => {
    const row = event.currentTarget.querySelector('.treeview__entry--selected');
    if (event.button === 2 || !row) return;
    const { menuId, metadata } = rows[selectedIndex]!.entry;
    const at = {
      target: row,
      clientX: 0,
      clientY: 0,
      preventDefault: () => event.preventDefault(),
      stopPropagation: () => event.stopPropagation(),
    };
    if (menuId) openContextMenu(at, menuId, [metadata, quarrow]);
  };

  const getRowId = ({ UNSAFE_index: index }: TreeEntry) => `${mediator.domClassName}-${index}`;
  return (
    <div
      className={`kbm-treeview ${mediator.domClassName}`}
      data-view-mediator-id={viewMediatorId}
      data-test--tree={viewMediatorId}
      onKeyDown={onKeyDown}
      onContextMenu={onContextMenu}
    >
      <div
        className={className ? `treeview ${className}` : 'treeview'}
        role="tree"
        aria-label={label}
        aria-multiselectable
        aria-activedescendant={selectedIndex < 0 ? undefined : getRowId(rows[selectedIndex]!.entry)}
        tabIndex={0}
      >
        <RowList
          count={rows.length}
          rowHeight={24}
          focusedIndex={selectedIndex}
          focused={getIdentity(rows[selectedIndex]?.entry) ?? selectedIndex}
          renderRow={(index) => (
            <TreeEntryRow key={index} {...rows[index]!} id={getRowId(rows[index]!.entry)} handlers={handlers} Icon={iconComponent} />
          )}
        />
      </div>
    </div>
  );
}

function connectMediator({ quarrow, viewMediatorId, entries, onClick, onDoubleClick }: TreeProps): TreeViewMediator {
  const isShownAgain = quarrow.views.isRegistered(viewMediatorId);
  const mediator = quarrow.views.getOrRegisterById(
    viewMediatorId,
    () => new TreeViewMediator(quarrow, new TreeView(entries, onClick, null, onDoubleClick)),
  );
  if (isShownAgain) {
    mediator.setOnClickItemCallbackFn(onClick);
    if (onDoubleClick) mediator.setOnDoubleClickItemCallbackFn(onDoubleClick);
    mediator.setEntries(entries);
  }
  return mediator;
}

/** Owners often build an equal list again with every drawing: that is no change. */
function useNewEntries(mediator: TreeViewMediator, entries: TreeEntry[]): void {
  const shown = useRef(entries);
  useEffect(() => {
    if (entries === shown.current) return;
    const isChanged = !isEqual(entries, shown.current);
    shown.current = entries;
    if (isChanged) mediator.setEntries(entries);
  }, [mediator, entries]);
}

/** The rows keep these while they are not drawn again, so they look up what the owner wants now. */
function useHandlers(mediator: TreeViewMediator, props: TreeProps): TreeRowHandlers {
  const latest = useRef(props);
  useEffect(() => {
    latest.current = props;
  });
  const clicked = useRef<TreeEntry>(null);
  const [handlers] = useState<TreeRowHandlers>(() => ({
    click(entry, event) {
      clicked.current = entry;
      mediator.onClickItem(entry, event.nativeEvent);
    },
    // the first click may have moved the rows: a file that it opens makes the list above the explorer longer
    doubleClick(entry, event) {
      mediator.onDoubleClickItem(clicked.current ?? entry, event.nativeEvent);
      const { editors } = latest.current.quarrow;
      const opened = editors.getFocusedEditorDocument();
      if (!opened || opened.uri !== clicked.current?.metadata?.uri) return;
      (document.activeElement as HTMLElement).blur(); // who opens a document so goes on in it
      editors.focusOrOpenEditorDocument(opened);
    },
    contextMenu(entry, event) {
      if (!entry.menuId) return;
      mediator.onContextMenuItem(entry);
      openContextMenu(event, entry.menuId, [entry.metadata, latest.current.quarrow]);
    },
    actionIconClick: props.onActionIconClick && ((entry, event) => latest.current.onActionIconClick?.(entry, event)),
    dragAndDropItem: props.onDragAndDropItem && ((dragged, target) => latest.current.onDragAndDropItem?.(dragged, target)),
  }));
  return handlers;
}

/** An entry that is renamed gets its new `pathId` at once, but its URI with its new place, where it has to be seen. */
const getIdentity = ({ metadata, pathId }: Partial<TreeEntry> = {}) => pathId && `${pathId} ${metadata?.uri}`;

interface TreeRow {
  entry: TreeEntry;
  depth: number;
}

/** The entries that no closed parent hides. */
function listRows(entries: TreeEntry[], depth = 0, rows: TreeRow[] = []): TreeRow[] {
  for (const entry of entries) {
    rows.push({ entry, depth });
    if (entry.entries && entry.expanded) listRows(entry.entries, depth + 1, rows);
  }
  return rows;
}
