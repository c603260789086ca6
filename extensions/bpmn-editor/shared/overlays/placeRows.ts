import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type { Element, Shape } from 'diagram-js/lib/model/Types';
import type { Dimensions, Rect } from 'diagram-js/lib/util/Types';
import { type BpmnElementOverlayDescriptor, OverlayPosition, type PositionedOverlay } from './BpmnElementOverlayDescriptor';

/** A point of the row's upper edge, seen from the element's corner. */
export interface RowPlace {
  left: number;
  top: number;
  /** Which point, from 0 on the left to 1 on the right. In a small diagram the row grows from there, away from what is beside it. */
  anchor: number;
  /** The items stand one below the other. */
  isUpright: boolean;
  staysLarge: boolean;
}

const distance = 7;
const rowHeight = 22;
const itemWidth = 28;
const farthest = 60;

/** Finds a place below each element that has items there: they cover no other element, no name and no other row. */
export function placeRows(registry: ElementRegistry, descriptors: Map<string, BpmnElementOverlayDescriptor[]>): Map<string, RowPlace> {
  const rows = [...descriptors].flatMap(([elementId, all]) => {
    const items = all.filter((item) => item.type === 'positioned').filter(({ position }) => position === OverlayPosition.below);
    const staysLarge = items.some((item) => item.staysLarge);
    return items.length > 0 ? { elementId, items, staysLarge, element: registry.get(elementId) as Shape } : [];
  });
  if (rows.length === 0) return new Map();
  const obstacles = new Map<unknown, Rect[]>(); // a collapsed sub-process has a plane of its own
  for (const shape of registry.filter((element) => 'width' in element && !element.hidden) as Shape[]) {
    const { x, y, width, height } = shape;
    const root = getRoot(shape);
    obstacles.set(root, obstacles.get(root) ?? []);
    obstacles.get(root)!.push({ x, y, width, height }); // a copy: reading the kit's own takes long
  }
  rows.sort((one, other) => getArea(one.element) - getArea(other.element)); // what lies inside or at the edge comes first
  return new Map(
    rows.map(({ elementId, element, items, staysLarge }) => {
      const others = obstacles.get(getRoot(element)) ?? [];
      const widths = items.map(getItemWidth);
      const row = { width: widths.reduce((sum, width) => sum + width), height: rowHeight };
      const column = { width: Math.max(...widths), height: rowHeight * items.length };
      const place = findFreePlace(element, element.host ? [column, row] : [row], others); // events at an edge stand side by side
      others.push(place);
      const { x, y, width, height, anchor } = place;
      return [elementId, { left: x + anchor * width - element.x, top: y - element.y, anchor, isUpright: height > rowHeight, staysLarge }];
    }),
  );
}

/** As far as it is known before the item is drawn. */
const getItemWidth = ({ overlayProps }: PositionedOverlay): number => {
  const { text = '' } = overlayProps as { text?: string };
  return itemWidth + 7 * Math.max(0, text.length - 2);
};

/** Right below the element, in its middle or at one of its ends, or else further down. */
function findFreePlace(element: Rect, sizes: Dimensions[], shapes: Rect[]): Rect & Pick<RowPlace, 'anchor'> {
  const isCovered = (place: Rect) => (shape: Rect) => overlap(place, shape) && !contains(shape, element);
  const createPlaces = (y: number) =>
    sizes.flatMap((size) => {
      const rest = element.width - size.width;
      return [0.5, 0, 1].map((anchor) => ({ x: element.x + rest * (1 - anchor), y, ...size, anchor }));
    });
  const first = createPlaces(element.y + element.height + distance);
  let places = first;
  for (let attempt = 0; attempt < 8; attempt++) {
    const free = places.find((place) => !shapes.some(isCovered(place)));
    if (free) return free;
    const next = Math.min(...shapes.filter(isCovered(places[0]!)).map(({ y, height }) => y + height));
    if (next > element.y + element.height + farthest) break; // there it would seem to belong to the next element
    places = createPlaces(next);
  }
  return first[0]!;
}

const getRoot = (element: Element): unknown => (element.parent ? getRoot(element.parent) : element);

const getArea = ({ width, height }: Rect): number => width * height;

const contains = (outer: Rect, inner: Rect): boolean =>
  outer.x <= inner.x &&
  outer.y <= inner.y &&
  outer.x + outer.width >= inner.x + inner.width &&
  outer.y + outer.height >= inner.y + inner.height;

const overlap = (one: Rect, other: Rect): boolean =>
  one.x < other.x + other.width && other.x < one.x + one.width && one.y < other.y + other.height && other.y < one.y + one.height;
