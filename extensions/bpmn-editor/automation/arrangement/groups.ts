/*
 * Keeps groups around their contents while these are moved. followGroups must be called before the
 * moves, since it records what each group surrounds and at what margins; the function it returns
 * must be called after them, since it reads the shapes' new places.
 */
import type Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { Element, Shape } from 'bpmn-js/lib/model/Types';
import type { Rect } from 'diagram-js/lib/util/Types';
import { getRightEdge } from '../placement';

/** Less than half of what lies between two elements. */
const largestMargin = 35;

/** A group is only a frame: what it surrounds moves without it. The function that this returns puts it around the same elements again. */
export function followGroups(elements: Element[], modeling: Modeling): () => void {
  const shapes = (elements as Shape[]).filter(({ x, type }) => x !== undefined && type !== 'label');
  // The same order holds when resizing, so an outer group measures inner ones that already have
  // their new size.
  const groups = shapes.filter(({ type }) => type === 'bpmn:Group').sort((a, b) => a.width * a.height - b.width * b.height); // inner ones first
  const frames = groups.flatMap((group) => {
    // Only what lies wholly inside counts; touching the edge is enough, as a margin of 0 passes.
    const contents = shapes.filter((shape) => shape !== group && getMargins(group, shape).every((margin) => margin >= 0));
    if (contents.length === 0) return [];
    return { group, contents, margins: getMargins(group, getExtent(contents)).map((margin) => Math.min(margin, largestMargin)) };
  });
  return () => {
    for (const { group, contents, margins } of frames) {
      const { x, y, width, height } = getExtent(contents);
      // In the order of getMargins. Contents at x 300 with width 200 and margins of 35 left and 20
      // right give a group at x 265 with width 255.
      const [left = 0, top = 0, right = 0, bottom = 0] = margins;
      modeling.resizeShape(group, { x: x - left, y: y - top, width: width + left + right, height: height + top + bottom });
    }
  };
}

const getBottomEdge = ({ y, height }: Rect): number => y + height;

const getMargins = (frame: Rect, content: Rect): number[] => [
  content.x - frame.x,
  content.y - frame.y,
  getRightEdge(frame) - getRightEdge(content),
  getBottomEdge(frame) - getBottomEdge(content),
];

/**
 * Needs at least one shape, which is why empty groups are dropped above and keep their place.
 */
function getExtent(shapes: Rect[]): Rect {
  const [x, y] = [Math.min(...shapes.map((shape) => shape.x)), Math.min(...shapes.map((shape) => shape.y))];
  return { x, y, width: Math.max(...shapes.map(getRightEdge)) - x, height: Math.max(...shapes.map(getBottomEdge)) - y };
}
