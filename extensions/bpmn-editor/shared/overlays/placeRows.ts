import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type { Element, Label, Shape } from 'diagram-js/lib/model/Types';
import type { Dimensions, Rect } from 'diagram-js/lib/util/Types';
import { minBy } from 'es-toolkit';
import { type BpmnElementOverlayDescriptor, OverlayPosition, type PositionedOverlay } from './BpmnElementOverlayDescriptor';

/** A point of the row, seen from the element's corner. In a small diagram the row grows from there, away from what is beside it. */
export interface RowPlace {
  left: number;
  top: number;
  /** Which point: from 0 on the left to 1 on the right, and on the lower edge where another element is close below. */
  anchor: number;
  isRising: boolean;
  /** The items stand one below the other. */
  isUpright: boolean;
  /** In a diagram that is drawn smaller, the row keeps this size. */
  minScale: number;
}

interface Obstacle extends Rect {
  /** An element; missing for names and rows. */
  shape?: Shape;
}

type Place = Rect & Pick<RowPlace, 'anchor' | 'isRising'>;

const distance = 2; // where there is hardly room, the next element must be further away than its own
const itemWidth = 24;
const itemHeight = 22;
const gap = 2;
/** What is further away is in no row's way. */
const reach = 400;
/** Down to this one, rows that keep their size don't cover each other. */
const smallScale = 0.4;

/** Finds a place below each element that has items there: they cover no other element, no name and no other row. */
export function placeRows(registry: ElementRegistry, descriptors: Map<string, BpmnElementOverlayDescriptor[]>): Map<string, RowPlace> {
  const rows = [...descriptors].flatMap(([elementId, all]) => {
    const items = all.filter((item) => item.type === 'positioned').filter(({ position }) => position === OverlayPosition.below);
    return items.length > 0 ? { elementId, items, element: registry.get(elementId) as Shape } : [];
  });
  if (rows.length === 0) return new Map();
  const obstacles = new Map<unknown, Obstacle[]>(); // a collapsed sub-process has a plane of its own
  for (const shape of registry.filter((element) => 'width' in element && !element.hidden) as Label[]) {
    const { x, y, width, height } = shape;
    const root = getRoot(shape);
    obstacles.set(root, obstacles.get(root) ?? []);
    obstacles.get(root)!.push({ x, y, width, height, shape: shape.labelTarget ? undefined : shape }); // a copy: reading the kit's own takes long
  }
  rows.sort((one, other) => getArea(one.element) - getArea(other.element)); // what lies inside or at the edge comes first
  return new Map(
    rows.map(({ elementId, element, items }) => {
      const others = obstacles.get(getRoot(element)) ?? [];
      const widths = items.map(getItemWidth);
      const row = { width: widths.reduce((sum, width) => sum + gap + width), height: itemHeight };
      const column = { width: Math.max(...widths), height: (itemHeight + gap) * items.length - gap };
      const minScale = getMinScale(element, items);
      const growth = Math.max(1, minScale / smallScale);
      const place = findFreePlace(element, element.host ? [column, row] : [row], growth, others); // events at an edge stand side by side
      const { x, y, width, height, anchor, isRising } = place;
      others.push({ ...grow(place, growth), y, height });
      const [left, top] = [x + anchor * width - element.x, y + (isRising ? height : 0) - element.y];
      return [elementId, { left, top, anchor, isRising, isUpright: height > itemHeight, minScale }];
    }),
  );
}

/** As far as it is known before the item is drawn. */
const getItemWidth = ({ overlayProps }: PositionedOverlay): number => {
  const { icons = [], text = '' } = overlayProps as { icons?: string[]; text?: string };
  return itemWidth + 7 * Math.max(0, icons.length > 0 ? text.length : text.length - 2);
};

function getMinScale({ host }: Shape, items: PositionedOverlay[]): number {
  if (!items.some(({ staysLarge }) => staysLarge)) return 0;
  return host && host.attachers.length > 1 ? 0.7 : 1; // events at one edge stand close together
}

/** Right below the element, in its middle or at one of its ends, or else further down. */
function findFreePlace(element: Shape, sizes: Dimensions[], growth: number, obstacles: Obstacle[]): Place {
  const { x, y, width, height } = element;
  const surroundings = { x: x - reach, y: y - reach, width: width + 2 * reach, height: height + 2 * reach };
  const others = obstacles.filter((other) => overlap(surroundings, other) && !contains(other, element)); // itself included
  const findCovered = (place: Rect) => others.filter((other) => overlap(place, other));
  /** First by what the place covers in a small diagram: nothing, names and rows, or another element. Then by how much of it is below its own. */
  const rate = (place: Place) =>
    Math.max(0, ...findCovered(grow(place, growth)).map(({ shape }) => (shape ? 2 : 1))) - getShared(place, element) / place.width;
  const createPlaces = (y: number) =>
    [false, true].flatMap((isRising) =>
      sizes.flatMap((size) => [0.5, 0, 1].map((anchor) => ({ x: x + (width - size.width) * (1 - anchor), y, ...size, anchor, isRising }))),
    );
  /** Beside what it covers, where a good part of it is still below the element. */
  const stepAside = (place: Place): Place[] =>
    findCovered(place)
      .flatMap((other) => [
        { ...place, x: other.x - place.width, anchor: 1 },
        { ...place, x: other.x + other.width, anchor: 0 },
      ])
      .filter((aside) => 3 * getShared(aside, element) > aside.width);
  const first = createPlaces(y + height + distance);
  let places = first;
  while (true) {
    const free = [...places, ...places.flatMap(stepAside)].filter((place) => findCovered(place).length === 0);
    if (free.length > 0) return minBy(free, rate)!;
    const covered = findCovered(places[0]!);
    // below another element it would seem to belong to that one
    if (covered.some(({ shape }) => shape && shape.host !== element)) return first.find(({ isRising }) => isRising)!;
    places = createPlaces(Math.min(...covered.map(({ y, height }) => y + height)));
  }
}

/** As it is in a small diagram. */
function grow({ x, y, width, height, anchor, isRising }: Place, growth: number): Rect {
  const [moreWidth, moreHeight] = [(growth - 1) * width, (growth - 1) * height];
  return { x: x - anchor * moreWidth, y: isRising ? y - moreHeight : y, width: width + moreWidth, height: height + moreHeight };
}

const getRoot = (element: Element): unknown => (element.parent ? getRoot(element.parent) : element);

const getArea = ({ width, height }: Rect): number => width * height;

/** How much of their width lies one above the other. */
const getShared = (one: Rect, other: Rect): number => Math.min(one.x + one.width, other.x + other.width) - Math.max(one.x, other.x);

const contains = (outer: Rect, inner: Rect): boolean =>
  outer.x <= inner.x &&
  outer.y <= inner.y &&
  outer.x + outer.width >= inner.x + inner.width &&
  outer.y + outer.height >= inner.y + inner.height;

const overlap = (one: Rect, other: Rect): boolean =>
  one.x < other.x + other.width && other.x < one.x + one.width && one.y < other.y + other.height && other.y < one.y + one.height;
