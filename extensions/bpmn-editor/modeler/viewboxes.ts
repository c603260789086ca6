import type { Element } from 'bpmn-js/lib/model/Types';
import type { CanvasViewbox } from 'diagram-js/lib/core/Canvas';
import type { Rect } from 'diagram-js/lib/util/Types';

/** Pixels on the left that the palette covers. */
const paletteWidth = 62;

/** Shows the whole diagram in the middle of what the palette leaves free, never larger than at 90 %. */
export function getFittingViewbox({ inner, outer }: CanvasViewbox): Rect {
  const scale = 0.9 * Math.min(1, (outer.width - paletteWidth) / inner.width, outer.height / inner.height);
  return {
    x: inner.x + inner.width / 2 - (outer.width + paletteWidth) / 2 / scale,
    y: inner.y + inner.height / 2 - outer.height / 2 / scale,
    width: outer.width / scale,
    height: outer.height / scale,
  };
}

/** Shows the element in the middle at 100 %. */
export function getCenteringViewbox({ outer }: CanvasViewbox, bounds: Rect): Rect {
  return {
    x: bounds.x + bounds.width / 2 - outer.width / 2,
    y: bounds.y + bounds.height / 2 - outer.height / 2,
    width: outer.width,
    height: outer.height,
  };
}

/** A connection is where it begins. */
export function getBounds(element: Element): Rect {
  const { waypoints } = element as { waypoints?: { x: number; y: number }[] };
  const { x, y, width = 0, height = 0 } = (waypoints?.[0] ?? element) as Rect;
  if (x === undefined || y === undefined) throw new Error('Could not get bounds');
  return { x, y, width, height };
}

export const hasArea = (box?: { width?: number; height?: number } | null): boolean => Boolean(box && box.width! > 0 && box.height! > 0);
