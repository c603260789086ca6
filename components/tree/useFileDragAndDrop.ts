/*
 * Registers one element as both drag source and drop target, hands the dragged entry over as drag
 * data, and keeps two flags for the caller to draw.
 */
import { draggable, dropTargetForElements } from '@atlaskit/pragmatic-drag-and-drop/adapter/element-adapter';
import { type RefObject, useEffect, useState } from 'react';
import type { TreeEntry } from '../../workbench/tree/TreeEntry';

/** Lets the row of a file be dragged onto that of another one, when the tree's owner wants to know of it. */
export function useFileDragAndDrop(
  row: RefObject<HTMLElement | null>,
  entry: TreeEntry,
  onDrop: ((dragged: TreeEntry, target: TreeEntry) => void) | undefined,
): { isDragged: boolean; isOver: boolean } {
  const [isDragged, setDragged] = useState(false);
  const [isOver, setOver] = useState(false);
  // Another entry or callback registers both anew, so a drop never reports an outdated target; the
  // cleanup removes the old pair first.
  useEffect(() => {
    if (!onDrop || entry.type !== 'file') return;
    const element = row.current!;
    const endDrag = draggable({
      element,
      getInitialData: () => ({ type: 'tree_item', entry }),
      onDragStart: () => setDragged(true),
      onDrop: () => setDragged(false),
    });
    const endDrop = dropTargetForElements({
      element,
      // The type keeps out drags that don't come from such rows, and the comparison keeps a row
      // from accepting itself.
      canDrop: ({ source }) => source.data.type === 'tree_item' && source.element !== element,
      onDragEnter: () => setOver(true),
      onDragLeave: () => setOver(false),
      onDrop: ({ source }) => {
        setOver(false);
        onDrop(source.data.entry as TreeEntry, entry);
      },
    });
    return () => {
      endDrag();
      endDrop();
    };
  }, [row, entry, onDrop]);
  return { isDragged, isOver };
}
