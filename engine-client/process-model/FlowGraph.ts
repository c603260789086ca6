/*
 * Builds lookup maps from flat lists once, in the constructor, so that a walk through the process
 * needs no search per step. Nothing updates the maps afterwards, so a flow node added to the
 * source list later is not found.
 */
import type { SequenceFlow } from './elements';
import type { FlowNode } from './flowNodes';

/** Flow nodes and the flows between them, found by the ids of the flow nodes. */
export class FlowGraph {
  private readonly flowNodes = new Map<string, FlowNode>();
  private readonly incoming: Map<string | undefined, SequenceFlow[]>;
  private readonly outgoing: Map<string | undefined, SequenceFlow[]>;

  constructor(flowNodes: FlowNode[], sequenceFlows: SequenceFlow[]) {
    // When two flow nodes share an id, the first one stays, as a search from the front of the list
    // would give.
    for (const flowNode of flowNodes) if (!this.flowNodes.has(flowNode.id)) this.flowNodes.set(flowNode.id, flowNode);
    this.incoming = groupBy(sequenceFlows, 'targetRef');
    this.outgoing = groupBy(sequenceFlows, 'sourceRef');
  }

  findFlowNode(id: string | undefined): FlowNode | null {
    return this.flowNodes.get(id ?? '') ?? null;
  }

  getIncoming(flowNodeId: string): SequenceFlow[] {
    // This is the stored array itself; a caller that may change it needs a copy.
    return this.incoming.get(flowNodeId) ?? [];
  }

  getOutgoing(flowNodeId: string): SequenceFlow[] {
    return this.outgoing.get(flowNodeId) ?? [];
  }
}

function groupBy(flows: SequenceFlow[], end: 'sourceRef' | 'targetRef'): Map<string | undefined, SequenceFlow[]> {
  const groups = new Map<string | undefined, SequenceFlow[]>();
  for (const flow of flows) {
    // A flow without this end is grouped under undefined.
    const group = groups.get(flow[end]);
    if (group) group.push(flow);
    else groups.set(flow[end], [flow]);
  }
  return groups;
}
