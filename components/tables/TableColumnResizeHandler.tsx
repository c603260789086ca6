import { type PointerEvent, type RefObject, useRef } from 'react';

interface Props {
  columnName: string;
  /** The column's header cell. */
  columnRef: RefObject<HTMLElement | null>;
  tableHeight: number;
  onResizeStarted(columnName: string): void;
  onResize(columnName: string, width: number): void;
  /** Without a width when the pointer has not moved yet. */
  onResizeFinished(columnName: string, width?: number): void;
}

const smallestWidth = 50;

/** The handle at the edge of a column. The press goes on to the header cell: who sorts on clicks leaves out the one that ends a resize. */
export function TableColumnResizeHandler({ columnName, columnRef, tableHeight, ...callbacks }: Props) {
  const width = useRef<number>(undefined);
  const resize = ({ currentTarget, pointerId, clientX }: PointerEvent<HTMLElement>) => {
    if (!columnRef.current || !currentTarget.hasPointerCapture(pointerId)) return;
    const position = Math.min(Math.max(clientX, 0), innerWidth);
    width.current = Math.max(position - columnRef.current.getBoundingClientRect().left, smallestWidth);
    callbacks.onResize(columnName, width.current);
  };
  return (
    <div
      className="resize-handle"
      style={{ height: tableHeight }}
      onPointerDown={({ currentTarget, pointerId }) => {
        currentTarget.setPointerCapture(pointerId);
        width.current = undefined; // a click alone resizes nothing
        callbacks.onResizeStarted(columnName);
      }}
      onPointerMove={resize}
      onLostPointerCapture={() => callbacks.onResizeFinished(columnName, width.current)}
    >
      <div className="resize-handle__line" />
    </div>
  );
}
