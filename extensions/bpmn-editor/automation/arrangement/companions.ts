import type { Connection, Element, Shape } from 'bpmn-js/lib/model/Types';
import { isExpanded } from 'bpmn-js/lib/util/DiUtil';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import { getCentreLine } from '../placement';
import type { Positions } from './placeFlowSegments';
import { hasCollision } from './planPositions';
import type { Nodes } from './segments';

/** Notes and data, each with the node that it stands beside. */
export type Companions = Map<Shape, Shape>;

const companion = /^bpmn:(TextAnnotation|Data(Input|Output|(Object|Store)Reference))$/;
/** Names may stand in between. */
const gap = 40;

/** They belong to the node to which a connection leads, also to something in it, or else to the nearest one of the same pool. */
export function findCompanions(elements: Element[], nodes: Nodes): Companions {
  const companions: Companions = new Map();
  for (const shape of elements as Shape[]) {
    if (!companion.test(shape.type) || findNodeAround(shape.parent, nodes)) continue; // what lies in a subprocess moves with it
    const connections = [...shape.incoming, ...shape.outgoing] as Connection[];
    const ends = connections.flatMap(({ source, target }) => [source, target]).filter((end) => end !== shape);
    const [connected] = ends.flatMap((end) => findNodeAround(end, nodes) ?? []);
    const neighbours = [...nodes.values()].filter(({ parent }) => parent === shape.parent || isOn(shape, parent));
    const node = connected ?? neighbours.sort((a, b) => getDistance(shape, a) - getDistance(shape, b))[0];
    if (node) companions.set(shape, node);
  }
  return companions;
}

/** Above or below their nodes, as before, and as near as there is room. What lies on a subprocess stays where it is on it. */
export function placeCompanions(companions: Companions, positions: Positions): void {
  for (const [shape, node] of companions) {
    const place = positions.get(node);
    if (!place) continue; // it is in another lane or pool
    const [offsetX, offsetY] = [shape.x - node.x, shape.y - node.y];
    if (is(node, 'bpmn:SubProcess') && isExpanded(node) && isOn(shape, node)) {
      positions.set(shape, { x: place.x + offsetX, y: place.y + offsetY });
      continue;
    }
    const x = place.x + Math.min(Math.max(offsetX, 0), Math.max(node.width - shape.width, 0));
    const isFree = (y: number) =>
      ![x - gap, x, x + gap].some((side) => hasCollision(new Map([[shape, { x: side, y }]]), positions, gap - 1));
    const [above, below] = [place.y - gap - shape.height, place.y + node.height + gap];
    const isBelow = getCentreLine(shape) > getCentreLine(node);
    for (let distance = 0; !positions.has(shape); distance += gap / 2) {
      const lines = [above - distance, below + distance];
      const y = (isBelow ? lines.reverse() : lines).find(isFree);
      if (y !== undefined) positions.set(shape, { x, y });
    }
  }
}

function findNodeAround(element: Connection['source'] | Shape['parent'], nodes: Nodes): Shape | null {
  if (!element) return null;
  return nodes.get((element as Shape).host?.id ?? element.id) ?? findNodeAround(element.parent as Shape['parent'], nodes);
}

const isOn = (shape: Shape, frame: Shape['parent']): boolean =>
  frame !== undefined && 'x' in frame && getDistance(shape, frame as Shape) === 0;

/** Between their edges; 0 when they lie on each other. */
function getDistance(a: Shape, b: Shape): number {
  const x = Math.max(a.x - b.x - b.width, b.x - a.x - a.width, 0);
  const y = Math.max(a.y - b.y - b.height, b.y - a.y - a.height, 0);
  return Math.hypot(x, y);
}
