import type { Shape } from 'bpmn-js/lib/model/Types';
import { getRightEdge, horizontalGap } from '../placement';
import type { ArrangementSegment } from './segments';

/** The top left corner of each node. */
export type Positions = Map<Shape, { x: number; y: number }>;

/** The least distance between the centre lines of neighbouring branches. */
export const branchSpacing = 120;
const leastHeight = 80;

/** Puts them in a row; the branches of a fork lie above and below its centre line. */
export function placeFlowSegments(segments: ArrangementSegment[], startX: number, centreLine: number): Positions {
  const positions: Positions = new Map();
  let cursor = startX;
  const place = (node: Shape) => {
    positions.set(node, { x: cursor, y: centreLine - node.height / 2 });
    cursor += node.width + horizontalGap;
  };
  for (const segment of segments) {
    if (segment.kind === 'single') {
      place(segment.node);
      continue;
    }
    place(segment.forkNode);
    const { branches, joinNode } = segment;
    const distances = getDistances(branches);
    const branchStart = cursor;
    let branchLine = centreLine - sum(distances) / 2;
    for (const [index, branch] of branches.entries()) {
      for (const [node, position] of placeFlowSegments(branch, branchStart, branchLine)) {
        positions.set(node, position);
        cursor = Math.max(cursor, getRightEdge({ ...position, width: node.width }) + horizontalGap);
      }
      branchLine += distances[index] ?? 0;
    }
    if (joinNode) place(joinNode);
  }
  return positions;
}

function segmentsHeight(segments: ArrangementSegment[]): number {
  const heights = segments.map((segment) => {
    if (segment.kind === 'single') return segment.node.height;
    const { branches } = segment;
    return sum(getDistances(branches)) + (segmentsHeight(branches[0]!) + segmentsHeight(branches.at(-1)!)) / 2;
  });
  return Math.max(leastHeight, ...heights);
}

/** Between the centre lines of each branch and the next. */
function getDistances(branches: ArrangementSegment[][]): number[] {
  const heights = branches.map(segmentsHeight);
  return heights.slice(1).map((height, index) => Math.max(branchSpacing, (heights[index]! + height) / 2));
}

const sum = (numbers: number[]): number => numbers.reduce((total, number) => total + number, 0);
