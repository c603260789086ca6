import type { Connection, Shape } from 'bpmn-js/lib/model/Types';
import { getRightEdge, horizontalGap } from '../placement';
import { branchSpacing, type Positions, placeFlowSegments } from './placeFlowSegments';
import { collectFlowSegments, flowSuccessors, type Nodes } from './segments';

/** Below what is in the way. */
const verticalGap = 40;

/** Finds a place for every node, as if there were no lanes: the ways from the start in one row, and beside it what they leave out. */
export function planPositions(nodes: Nodes, startX: number, centreLine: number): Positions {
  const visited = new Set<string>();
  const all = [...nodes.values()];
  const starts = all.filter((node) => getPredecessors(node, nodes).length === 0);
  const segments = (starts.length > 0 ? starts : all.slice(0, 1)).flatMap((start) => collectFlowSegments(start, nodes, visited));
  const positions = placeFlowSegments(segments, startX, centreLine);

  // what happens after a boundary event hangs below its host
  for (const host of positions.keys())
    for (const event of host.attachers as Shape[])
      for (const successor of flowSuccessors(event, nodes)) {
        const row = placeFlowSegments(collectFlowSegments(successor, nodes, visited), 0, successor.height / 2);
        placeBeside(row, host, positions);
      }

  let nextColumn = Math.max(startX, ...[...positions].map(([node, { x }]) => x + node.width + horizontalGap));
  for (const node of all) {
    if (positions.has(node)) continue;
    const [anchor] = getPredecessors(node, nodes)
      .filter((predecessor) => positions.has(predecessor))
      .sort((a, b) => positions.get(a)!.x - positions.get(b)!.x);
    if (anchor) {
      placeBeside(new Map([[node, { x: 0, y: 0 }]]), anchor, positions);
    } else {
      positions.set(node, { x: nextColumn, y: centreLine - node.height / 2 });
      nextColumn += node.width + horizontalGap;
    }
  }
  return positions;
}

/** Whether two nodes would lie on each other, or closer above each other than the gap. */
export function hasCollision(positions: Positions, others: Positions = positions, gap = 0): boolean {
  return [...positions].some(([node, { x, y }]) =>
    [...others].some(
      ([other, place]) =>
        other !== node &&
        x < place.x + other.width &&
        place.x < x + node.width &&
        y < place.y + other.height + gap &&
        place.y < y + node.height + gap,
    ),
  );
}

/** To the right of the anchor and below it, as far down as there is room. The row begins at 0, 0. */
function placeBeside(row: Positions, anchor: Shape, positions: Positions): void {
  const { x, y } = positions.get(anchor)!;
  const left = getRightEdge({ x, width: anchor.width }) + horizontalGap;
  let top = y + anchor.height + branchSpacing;
  const shift = () => new Map([...row].map(([node, place]) => [node, { x: left + place.x, y: top + place.y }]));
  while (hasCollision(shift(), positions, verticalGap)) top += verticalGap;
  for (const [node, place] of shift()) positions.set(node, place);
}

/** What follows a boundary event follows its host. */
const getPredecessors = ({ incoming }: Shape, nodes: Nodes): Shape[] =>
  (incoming as Connection[]).flatMap(({ source }) => nodes.get(source?.id ?? '') ?? nodes.get((source as Shape)?.host?.id ?? '') ?? []);
