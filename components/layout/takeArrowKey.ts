import type { KeyboardEvent } from 'react';

/** How far a splitter goes with each press, in pixels. */
const step = 16;

/** The way that a press of an arrow key moves the focused splitter; 0 for any other key. */
export function takeArrowKey(event: KeyboardEvent, movesUpAndDown: boolean): number {
  const keys = movesUpAndDown ? ['ArrowUp', 'ArrowDown'] : ['ArrowLeft', 'ArrowRight'];
  const index = keys.indexOf(event.key);
  if (index < 0) return 0;
  event.preventDefault();
  event.stopPropagation();
  return index === 0 ? -step : step;
}
