import type { Element } from 'bpmn-js/lib/model/Types';
import type { CanvasViewbox } from 'diagram-js/lib/core/Canvas';
import type { Rect } from 'diagram-js/lib/util/Types';

/** Pixels on the left that the palette covers. */
const paletteWidth = 62;
/** Of the kit's scales, on a whole diagram. */
const roundingError = 5;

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

/** When the canvas has got another size: what was in the middle stays there, and a diagram that was shown whole still is. */
export function getResizedViewbox(before: CanvasViewbox, after: CanvasViewbox): Rect {
  const fitting = getFittingViewbox(before);
  const distance = Math.hypot(fitting.x - before.x, fitting.y - before.y, fitting.width - before.width);
  if (distance < roundingError) return getFittingViewbox(after);
  const [width, height] = [after.outer.width / before.scale, after.outer.height / before.scale];
  return { x: before.x + (before.width - width) / 2, y: before.y + (before.height - height) / 2, width, height };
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
