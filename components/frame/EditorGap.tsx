/*
 * Draws the line between two neighbouring editors and turns dragging, arrow keys and double clicks
 * into a new list of sizes for onResize. Sizes are percentages of the box, and the box is itself
 * given in percent of the positioned ancestor, so moveTo converts pixels through both. A move
 * changes just the two sizes beside the line and keeps their sum, so the other editors stay where
 * they are.
 */
import type { KeyboardEvent } from 'react';
import { takeArrowKey } from '../layout/takeArrowKey';
import { type Gap, takePart } from './arrangeEditors';

interface Props {
  gap: Gap;
  onResize(sizes: number[]): void;
}

const smallestEditor = 120;

/** The splitter between two editors. A double click makes all editors of the row or column equal again. */
export function EditorGap({ gap: { index, box, sizes, isRow }, onResize }: Props) {
  const start = sizes.slice(0, index).reduce((sum, size) => sum + size, 0);
  const first = sizes[index]!;
  const pair = first + sizes[index + 1]!;
  const { left, top, width, height } = takePart(box, start + first, 0, isRow);

  const moveTo = (gap: HTMLElement, position: number) => {
    const area = gap.offsetParent!.getBoundingClientRect();
    const total = isRow ? (area.width * box.width) / 100 : (area.height * box.height) / 100;
    const origin = isRow ? area.left + (area.width * box.left) / 100 : area.top + (area.height * box.top) / 100;
    // In percent of the box: where that is 800 pixels wide, 120 pixels are 15. Half the pair is
    // the cap, so for two editors of 10 each the smallest is 10 and the two bounds below can't
    // cross.
    const smallest = Math.min((smallestEditor / total) * 100, pair / 2);
    // With sizes 50 and 50 in a box of 800 pixels, a pointer 600 pixels into it gives 75, and the
    // pair becomes 75 and 25.
    const size = Math.min(Math.max(((position - origin) / total) * 100 - start, smallest), pair - smallest);
    onResize(sizes.with(index, size).with(index + 1, pair - size));
  };
  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    const way = takeArrowKey(event, !isRow);
    const rect = event.currentTarget.getBoundingClientRect();
    // A key acts like a pointer that moved by this way from the middle of the line.
    if (way) moveTo(event.currentTarget, way + (isRow ? rect.x + rect.width / 2 : rect.y + rect.height / 2));
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a line cannot hold the handle
    <div
      role="separator"
      aria-label="Resize"
      aria-orientation={isRow ? 'vertical' : 'horizontal'}
      aria-valuenow={Math.round(first)}
      tabIndex={0}
      className={`editor-area__gap editor-area__gap--${isRow ? 'row' : 'column'} layout-splitter`}
      style={isRow ? { left: `${left}%`, top: `${top}%`, height: `${height}%` } : { left: `${left}%`, top: `${top}%`, width: `${width}%` }}
      onPointerDown={(event) => {
        event.preventDefault();
        // With the capture, moves still arrive here after the pointer has left the thin line. It
        // also tells a drag from mere hovering, which onPointerMove ignores.
        event.currentTarget.setPointerCapture(event.pointerId);
      }}
      onPointerMove={({ currentTarget: gap, pointerId, clientX, clientY }) =>
        gap.hasPointerCapture(pointerId) && moveTo(gap, isRow ? clientX : clientY)
      }
      onKeyDown={onKeyDown}
      onDoubleClick={() => onResize(sizes.map(() => 100 / sizes.length))}
    >
      <div className="layout-splitter__inner" />
    </div>
  );
}
