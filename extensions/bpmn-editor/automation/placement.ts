import type { Element, Shape } from 'bpmn-js/lib/model/Types';

/** Between an element and the next one to its right. */
export const horizontalGap = 80;
/** From the left edge of a lane or pool to the first column: its title, and some air. */
export const laneStart = 50;

/** Of a diagram that holds nothing yet. */
const defaultRightEdge = 200;
const defaultCentreLine = 200;

const frames = ['bpmn:Participant', 'bpmn:Lane', 'bpmn:LaneSet', 'label'];

interface Point {
  x: number;
  y: number;
}

export const getCentreLine = ({ y = 0, height = 0 }: Partial<Shape>): number => y + height / 2;

export const getRightEdge = ({ x = 0, width = 0 }: Partial<Shape>): number => x + width;

/** The centre of an element that comes behind all others of the lane. */
export function placeInLane(lane: Shape, elements: Element[]): Point {
  const isInLane = (shape: Shape) => getCentreLine(shape) >= lane.y && getCentreLine(shape) <= lane.y + lane.height;
  const edges = getContents(elements).filter(isInLane).map(getRightEdge);
  return { x: Math.max(lane.x + laneStart, ...edges) + horizontalGap, y: getCentreLine(lane) };
}

export const placeAfter = (element: Element): Point => ({
  x: getRightEdge(element as Shape) + horizontalGap,
  y: getCentreLine(element as Shape),
});

/** Behind all that is drawn, on its mean height. */
export function placeAtEnd(elements: Element[]): Point {
  const contents = getContents(elements);
  const lines = contents.map(getCentreLine);
  return {
    x: Math.max(defaultRightEdge, ...contents.map(getRightEdge)) + horizontalGap,
    y: lines.length > 0 ? Math.round(lines.reduce((sum, line) => sum + line) / lines.length) : defaultCentreLine,
  };
}

const getContents = (elements: Element[]): Shape[] =>
  (elements as Shape[]).filter(({ x, width, type }) => x !== undefined && width !== undefined && !frames.includes(type));
