import { BadRequestError, InternalServerError, NotFoundError } from '../errors/errors';
import type { DataObject, DataObjectReference, Lane, LaneSet, SequenceFlow } from './elements';
import { BpmnType, EventType, GatewayDirection } from './enumerations';
import { FlowGraph } from './FlowGraph';
import type {
  BoundaryEvent,
  EndEvent,
  FlowNode,
  FlowNodeOfType,
  GatewayType,
  IntermediateCatchEvent,
  StartEvent,
  SubProcess,
  UserTask,
} from './flowNodes';
import { filterByType, type Process } from './Process';

const gatewayTypes: BpmnType[] = [
  BpmnType.parallelGateway,
  BpmnType.exclusiveGateway,
  BpmnType.inclusiveGateway,
  BpmnType.eventBasedGateway,
  BpmnType.complexGateway,
];

/** Answers questions about the graph of one process. Its sub-processes count only in the deep queries. */
export class ProcessModelFacade {
  private readonly own: FlowGraph;
  private all?: FlowGraph;

  /** The parent is the facade of the enclosing process; only its data objects are asked for. */
  constructor(
    readonly processModel: Process,
    readonly parentFacade?: ProcessModelFacade,
  ) {
    if (!processModel) throw new BadRequestError('Must provide a ProcessModel in order to use the ProcessModelFacade!');
    this.own = new FlowGraph(processModel.flowNodes, processModel.sequenceFlows);
  }

  getIsExecutable(): boolean {
    return this.processModel.isExecutable;
  }

  getIsSingleton(): boolean {
    return this.processModel.isSingleton;
  }

  getFlowNodesByType<Type extends BpmnType>(type: Type, deep = false): FlowNodeOfType<Type>[] {
    return this.processModel.getFlowNodesByType(type, deep);
  }

  filterFlowNodesByType<Type extends BpmnType>(type: Type): FlowNodeOfType<Type>[] {
    return filterByType(this.processModel.flowNodes, type);
  }

  getStartEvents(deep = false): StartEvent[] {
    return this.processModel.getStartEvents(deep);
  }

  getEndEvents(deep = false): EndEvent[] {
    return this.processModel.getEndEvents(deep);
  }

  getSingleStartEvent(): StartEvent | null {
    return this.getStartEvents()[0] ?? null;
  }

  getStartEventById(id: string, deep = false): StartEvent {
    const startEvent = this.getStartEvents(deep).find((candidate) => candidate.id === id);
    if (!startEvent) throw new NotFoundError(`Start event with id \`${id}\` not found!`);
    return startEvent;
  }

  getUserTasks(deep = false): UserTask[] {
    return this.getFlowNodesByType(BpmnType.userTask, deep);
  }

  getFlowNodeById(id: string, deep = false): FlowNode | null {
    return this.getGraph(deep).findFlowNode(id);
  }

  getIncomingSequenceFlowsFor(flowNodeId: string): SequenceFlow[] {
    return [...this.own.getIncoming(flowNodeId)];
  }

  getOutgoingSequenceFlowsFor(flowNodeId: string): SequenceFlow[] {
    return [...this.own.getOutgoing(flowNodeId)];
  }

  getBoundaryEventsFor(flowNode: FlowNode, deep = false): BoundaryEvent[] {
    return this.getFlowNodesByType(BpmnType.boundaryEvent, deep).filter((event) => event.attachedToRef === flowNode.id);
  }

  getLinkCatchEventsByLinkName(linkName: string): IntermediateCatchEvent[] {
    return this.getFlowNodesByType(BpmnType.intermediateCatchEvent).filter(
      (event) => event.eventType === EventType.linkEvent && event.linkEventDefinition?.name === linkName,
    );
  }

  // Lanes

  getProcessModelHasLanes(): boolean {
    return hasLanes(this.processModel.laneSet);
  }

  /** The lane of a flow node inside a sub-process is that of the outermost sub-process. */
  getLaneForFlowNode(flowNodeId: string): Lane | null {
    const { laneSet } = this.processModel;
    if (!hasLanes(laneSet)) return null;
    const isOwn = this.own.findFlowNode(flowNodeId) !== null;
    const ownId = isOwn ? flowNodeId : this.findParentSubProcessNode(flowNodeId, this.processModel.getAllEmbeddedSubProcesses());
    return this.findLaneForFlowNodeIdFromLaneSet(ownId, laneSet);
  }

  findLaneForFlowNodeIdFromLaneSet(flowNodeId: string, laneSet: LaneSet): Lane | null {
    for (const lane of laneSet.lanes) {
      const ownLane = lane.flowNodeReferences.includes(flowNodeId) ? lane : null;
      const found = hasLanes(lane.childLaneSet) ? this.findLaneForFlowNodeIdFromLaneSet(flowNodeId, lane.childLaneSet) : ownLane;
      if (found) return found;
    }
    return null;
  }

  /** The id of the outermost sub-process around a flow node, or the given id when there is none. */
  findParentSubProcessNode(id: string, subProcesses: SubProcess[]): string {
    const parent = subProcesses.find(({ flowNodes }) => flowNodes.some((flowNode) => flowNode.id === id));
    if (!parent) return id;
    return this.own.findFlowNode(parent.id) ? parent.id : this.findParentSubProcessNode(parent.id, subProcesses);
  }

  // Ways through the process

  /** A flow that leaves the source through one of its boundary events counts too. */
  getSequenceFlowBetween(source: FlowNode | null | undefined, target: FlowNode | null | undefined): SequenceFlow | null {
    if (!source || !target) return null;
    const sourceIds = new Set([source, ...this.getBoundaryEventsFor(source)].map(({ id }) => id));
    return this.own.getIncoming(target.id).find(({ sourceRef }) => sourceRef && sourceIds.has(sourceRef)) ?? null;
  }

  /** Gives null, not an empty list, when no flow leads to the flow node. */
  getPreviousFlowNodesFor(flowNode: FlowNode, keepBoundaryEvents = false, deep = false): FlowNode[] | null {
    const graph = this.getGraph(deep);
    const flows = graph.getIncoming(flowNode.id);
    if (flows.length === 0) {
      if (!deep || flowNode.bpmnType !== BpmnType.startEvent) return null;
      const isParent = (subProcess: SubProcess) => subProcess.flowNodes.some(({ id }) => id === flowNode.id);
      return this.processModel.getAllEmbeddedSubProcesses().filter(isParent).slice(0, 1);
    }
    return flows.flatMap(({ sourceRef }) => {
      const source = graph.findFlowNode(sourceRef);
      const isReplaced = source?.bpmnType === BpmnType.boundaryEvent && !keepBoundaryEvents;
      return (isReplaced ? graph.findFlowNode(source.attachedToRef) : source) ?? [];
    });
  }

  /**
   * All flow nodes before the given one, the farthest first, without start events. A boundary event stands behind its activity, and
   * nothing before that activity is listed for it.
   */
  traversePreviousFlowNodesFor(flowNode: FlowNode): FlowNode[] {
    const found = new Set<FlowNode>();
    // Once is enough for each flow node: whatever a second walk from it could reach has been found, or is still being walked.
    const entered = new Set<FlowNode>();
    const walk = (target: FlowNode) => {
      entered.add(target);
      for (const { sourceRef } of this.own.getIncoming(target.id)) {
        const source = this.own.findFlowNode(sourceRef);
        if (!source || source.bpmnType === BpmnType.startEvent) continue;
        if (source.bpmnType === BpmnType.boundaryEvent) {
          const host = this.own.findFlowNode(source.attachedToRef);
          if (host) found.add(host);
          found.add(source);
        } else if (!entered.has(source)) {
          walk(source);
          found.add(source);
        }
      }
    };
    if (flowNode.bpmnType !== BpmnType.startEvent) walk(this.own.findFlowNode(flowNode.id) ?? flowNode);
    return [...found];
  }

  /** Gives null, not an empty list, when no flow leaves the flow node. */
  getNextFlowNodesFor(flowNode: FlowNode): FlowNode[] | null {
    const flows = this.own.getOutgoing(flowNode.id);
    if (flows.length === 0) return null;
    if (flows.length > 1 && !gatewayTypes.includes(flowNode.bpmnType)) {
      const nextFlowNodes = flows.map(({ id, targetRef }) => ({ flowNodeId: targetRef, connectingSequenceFlowId: id }));
      const error = new InternalServerError(`Non-Gateway FlowNode \`${flowNode.id}\` has more than one outgoing SequenceFlow!`);
      throw Object.assign(error, { additionalInformation: { nextFlowNodes } });
    }
    return flows.flatMap(({ targetRef }) => this.own.findFlowNode(targetRef) ?? []);
  }

  /** The first gateway at which all branches of a split meet. Branches that reach no such gateway do not count. */
  findJoinGatewayAfterSplitGateway(splitGateway: FlowNode, gatewayType: GatewayType): FlowNode | null {
    const branches = (this.getNextFlowNodesFor(splitGateway) ?? [])
      .map((flowNode) => this.getJoinGatewaysForCurrentBranchByType(flowNode, gatewayType))
      .filter((joins) => joins.length > 0);
    const [firstBranch = [], ...otherBranches] = branches;
    return firstBranch.find((join) => otherBranches.every((joins) => joins.includes(join))) ?? null;
  }

  getJoinGatewaysForCurrentBranchByType(flowNode: FlowNode, gatewayType: GatewayType): FlowNode[] {
    const visited = new Set([this.own.findFlowNode(flowNode.id) ?? flowNode]);
    // a set hands out what is added while it is walked through
    for (const current of visited) for (const next of this.getNextFlowNodesFor(current) ?? []) visited.add(next);
    return filterByType([...visited], gatewayType).filter((gateway) => gateway.gatewayDirection !== GatewayDirection.Diverging);
  }

  // Data

  getDataObjects(): DataObject[] {
    return [...this.processModel.dataObjects];
  }

  getDataObjectReferenceById(id: string): DataObjectReference | null {
    return this.processModel.dataObjectReferences.find((reference) => reference.id === id) ?? null;
  }

  getInputDataObjectReferences(): DataObjectReference[] {
    return [...this.processModel.dataObjectReferences];
  }

  /** The data objects that a flow node writes. */
  getOutputDataObjectReferencesForFlowNode(flowNodeId: string): DataObjectReference[] {
    const flowNode = this.own.findFlowNode(flowNodeId);
    if (!flowNode) throw new NotFoundError(`ProcessModel \`${this.processModel.id}\` has no FlowNode with ID \`${flowNodeId}\``);
    const associations = 'dataOutputAssociations' in flowNode ? flowNode.dataOutputAssociations : [];
    return associations.flatMap(({ targetRef = '' }) => {
      const reference = this.getDataObjectReferenceById(targetRef) ?? this.parentFacade?.getDataObjectReferenceById(targetRef);
      if (reference) return reference;
      if (this.processModel.dataStoreReferences.some(({ id }) => id === targetRef)) return [];
      throw new Error(`Invalid access at DataObject ${targetRef}.`);
    });
  }

  private getGraph(deep: boolean): FlowGraph {
    if (!deep) return this.own;
    this.all ??= new FlowGraph(this.processModel.getAllFlowNodes(), this.processModel.getAllSequenceFlows());
    return this.all;
  }
}

const hasLanes = (laneSet: LaneSet | undefined): laneSet is LaneSet => Boolean(laneSet && laneSet.lanes.length > 0);
