import type { Connection, Shape } from 'bpmn-js/lib/model/Types';

/** The elements that are arranged, by id. */
export type Nodes = Map<string, Shape>;

/** A piece of the way through the diagram. */
export type ArrangementSegment =
  | { kind: 'single'; node: Shape }
  /** The branches meet at the join, or nowhere. */
  | { kind: 'fork'; forkNode: Shape; branches: ArrangementSegment[][]; joinNode: Shape | null };

export const flowSuccessors = ({ outgoing }: Shape, nodes: Nodes): Shape[] =>
  (outgoing as Connection[]).flatMap(({ target }) => nodes.get(target?.id ?? '') ?? []);

/** The way from a node to its end, or to where others were before. `visited` grows with it. */
export function collectFlowSegments(start: Shape, nodes: Nodes, visited: Set<string>): ArrangementSegment[] {
  const segments: ArrangementSegment[] = [];
  let node: Shape | undefined = start;
  while (node && !visited.has(node.id)) {
    visited.add(node.id);
    const candidates = getCandidates(node, nodes, visited);
    const joinNode: Shape | null = candidates.length > 1 ? findCommonJoinNode(node, nodes, visited) : null;
    if (joinNode) {
      const branches = candidates.map((candidate) => collectBranchSegments(candidate, joinNode, nodes, visited));
      segments.push({ kind: 'fork', forkNode: node, branches, joinNode });
      visited.add(joinNode.id);
      const successors = flowSuccessors(joinNode, nodes);
      if (successors.length > 1) visited.delete(joinNode.id); // it is the next fork, too
      node = successors.length > 1 ? joinNode : successors[0];
    } else if (candidates.length > 1) {
      const branches = candidates.map((candidate) => collectFlowSegments(candidate, nodes, visited));
      segments.push({ kind: 'fork', forkNode: node, branches, joinNode });
      break;
    } else {
      segments.push({ kind: 'single', node });
      node = candidates[0];
    }
  }
  return segments;
}

/** The first node to which all ways from the fork lead. */
export function findCommonJoinNode(fork: Shape, nodes: Nodes, visited: Set<string>): Shape | null {
  const successors = flowSuccessors(fork, nodes);
  if (successors.length < 2) return null;
  const [first, ...others] = successors.map(({ id }) => reachableNodeIds(id, nodes, visited));
  const common = new Set([...first!].filter((id) => others.every((ids) => ids.has(id))));
  if (common.size === 0) return null;
  const queue = new Set(successors);
  for (const node of queue) {
    if (common.has(node.id)) return node;
    for (const successor of flowSuccessors(node, nodes)) queue.add(successor);
  }
  return null;
}

function reachableNodeIds(startId: string, nodes: Nodes, stops: Set<string>): Set<string> {
  const ids = new Set(stops.has(startId) ? [] : [startId]);
  for (const id of ids) for (const successor of flowSuccessors(nodes.get(id)!, nodes)) if (!stops.has(successor.id)) ids.add(successor.id);
  return ids;
}

/** One way from a fork to the node where the others arrive, without that node. */
function collectBranchSegments(start: Shape, joinNode: Shape, nodes: Nodes, visited: Set<string>): ArrangementSegment[] {
  const segments: ArrangementSegment[] = [];
  let node: Shape | undefined = start;
  while (node && node !== joinNode && !visited.has(node.id)) {
    visited.add(node.id);
    const candidates: Shape[] = getCandidates(node, nodes, visited).filter((candidate) => candidate !== joinNode);
    const innerJoin: Shape | null = candidates.length > 1 ? findCommonJoinNode(node, nodes, visited) : null;
    if (innerJoin && innerJoin !== joinNode) {
      const branches = candidates.map((candidate) => collectBranchSegments(candidate, innerJoin, nodes, visited));
      segments.push({ kind: 'fork', forkNode: node, branches, joinNode: innerJoin });
      visited.add(innerJoin.id);
      const successors = flowSuccessors(innerJoin, nodes);
      node = successors.includes(joinNode) ? joinNode : successors[0];
    } else {
      segments.push({ kind: 'single', node });
      node = candidates.length === 1 ? candidates[0] : undefined; // the others are placed beside the rows
    }
  }
  return segments;
}

/** A node that only leads back is no next step. */
function getCandidates(node: Shape, nodes: Nodes, visited: Set<string>): Shape[] {
  return flowSuccessors(node, nodes).filter((candidate) => {
    const successors = flowSuccessors(candidate, nodes);
    return !visited.has(candidate.id) && (successors.length === 0 || successors.some(({ id }) => !visited.has(id)));
  });
}
