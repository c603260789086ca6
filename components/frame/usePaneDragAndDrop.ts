/*
 * Lets panes be dragged within and between the pane areas. A dragged pane carries its place as
 * data; the pane it is dropped on works out the side from the pointer, turns both into a
 * destination and asks the pane service to move it. The side is also kept as state during the
 * drag, so that the caller can mark it.
 */
import { draggable, dropTargetForElements } from '@atlaskit/pragmatic-drag-and-drop/adapter/element-adapter';
import { cloneElement, isValidElement, type ReactNode, useCallback, useState } from 'react';
import type { PaneMediator } from '../../workbench/panes/PaneMediator';
import type { PaneAreaId } from '../../workbench/panes/PaneProvider';
import { getDropSide, type Side } from './getDropSide';

/** Where a pane stands. */
export interface PanePlace {
  area: PaneAreaId;
  groupIndex: number;
  /** -1 for an area that shows none: whatever comes is the first. */
  index: number;
}

interface DraggedPane extends Record<string | symbol, unknown>, PanePlace {
  type: 'pane';
}

/** Makes a pane a place for other panes, and whatever `connectDragSource` wraps the handle to drag it by. */
export function usePaneDragAndDrop(panes: PaneMediator, { area, groupIndex, index }: PanePlace) {
  const [dropSide, setDropSide] = useState<Side | null>(null);
  // Panes of the bottom area are compared from left to right, those of the others from top to
  // bottom.
  const axis = area === 'bottom' ? 'x' : 'y';

  // The function returned by the library serves as the cleanup of the ref: when the place changes,
  // the element is registered anew and carries the new indexes.
  const dragRef = useCallback(
    (element: HTMLElement | null) =>
      element ? draggable({ element, getInitialData: () => ({ type: 'pane', area, groupIndex, index }) }) : undefined,
    [area, groupIndex, index],
  );
  const dropRef = useCallback(
    (element: HTMLElement | null) =>
      element
        ? dropTargetForElements({
            element,
            canDrop: ({ source }) => source.data.type === 'pane',
            onDrag: ({ location }) => setDropSide(getDropSide(element, location.current.input, axis)),
            onDragLeave: () => setDropSide(null),
            onDrop: ({ source, location }) => {
              setDropSide(null);
              const from = source.data as DraggedPane;
              const isSameGroup = from.area === area && from.groupIndex === groupIndex;
              // Worked out from the pointer again, as this callback doesn't see later values of
              // the dropSide state.
              const side = getDropSide(element, location.current.input, axis);
              // Counted as if the pane was already taken out: pane 0 dropped after pane 2 of its
              // own group goes to 2 + 1 - 1 = 2, one from another group to 3. An index of -1 ends
              // up at 0 on either side.
              const destination = Math.max(index + (side === 'after' ? 1 : 0) - (isSameGroup && from.index < index ? 1 : 0), 0);
              if (!isSameGroup || destination !== from.index)
                panes.movePane(from.area, from.groupIndex, from.index, area, groupIndex, destination);
            },
          })
        : undefined,
    [panes, area, groupIndex, index, axis],
  );
  // Replaces a ref that the element already has; text and other nodes that aren't elements come
  // back unchanged.
  const connectDragSource = useCallback(
    (element: ReactNode) => (isValidElement<{ ref: unknown }>(element) ? cloneElement(element, { ref: dragRef }) : element),
    [dragRef],
  );
  return { dropRef, dragRef, connectDragSource, dropSide };
}
