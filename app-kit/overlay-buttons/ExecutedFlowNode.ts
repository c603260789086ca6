/*
 * Gathers the executions of one flow node and answers questions about them for the overlay.
 * Executions are added one by one, in order, and the getters then read from the last one added.
 * The type, taken from that execution too, decides what kind of flow node this is and which other
 * process instance it links to.
 */
import { BpmnType } from '../../engine-client/process-model/enumerations';
import type { FlowNodeInstance } from '../../engine-client/records/FlowNodeInstance';
import type { ProcessInstanceState } from '../../engine-client/records/ProcessInstance';

/**
 * The empty text is the type before any execution was added. It is in none of the lists, so all
 * the questions about the kind then give false.
 */
type Kinds = (BpmnType | '')[];

const gateways: Kinds = [
  BpmnType.complexGateway,
  BpmnType.parallelGateway,
  BpmnType.exclusiveGateway,
  BpmnType.inclusiveGateway,
  BpmnType.eventBasedGateway,
];
const catchEvents: Kinds = [BpmnType.startEvent, BpmnType.intermediateCatchEvent, BpmnType.boundaryEvent];
const throwEvents: Kinds = [BpmnType.endEvent, BpmnType.intermediateThrowEvent];

/** A flow node with all its executions, the latest of which stands for it. */
export class ExecutedFlowNode {
  readonly flowNodeInstances: FlowNodeInstance[] = [];
  type: BpmnType | '' = '';

  constructor(
    readonly id: string,
    readonly processInstanceState: ProcessInstanceState,
    readonly documentation: string,
    /** What the first execution has triggered. */
    readonly triggeredFlowNodeInstance?: FlowNodeInstance,
  ) {}

  /**
   * Has to be called in the order of execution, since the last call determines the type and what
   * the getters return.
   */
  addFlowNodeInstance(flowNodeInstance: FlowNodeInstance): void {
    this.flowNodeInstances.push(flowNodeInstance);
    this.type = flowNodeInstance.flowNodeType;
  }

  get Id() {
    return this.id;
  }
  get Name() {
    return this.latest?.flowNodeName;
  }
  get CurrentFlowNodeInstanceId() {
    return this.latest?.flowNodeInstanceId;
  }
  get CurrentStartToken() {
    return this.latest?.startToken;
  }
  get CurrentEndToken() {
    return this.latest?.endToken;
  }
  /**
   * A call activity leads to the process it started, a receiver to the process that triggered it,
   * and a sender to the process it triggered. The first two are read from the latest execution,
   * the last from what was given to the constructor. Other kinds have no link.
   */
  get LinkedProcessInstanceId() {
    if (this.IsCallActivity) return this.latest?.childProcessInstanceId;
    if (this.IsEventReceiver) return this.latest?.triggeredByFlowNodeInstance?.processInstanceId;
    return this.IsEventSender ? this.triggeredFlowNodeInstance?.processInstanceId : undefined;
  }
  get State() {
    return this.latest?.state ?? '';
  }
  get Documentation() {
    return this.documentation;
  }
  get ProcessInstanceState() {
    return this.processInstanceState;
  }
  get ProcessInstanceId() {
    return this.latest?.processInstanceId ?? '';
  }
  get ExecutionCount() {
    return this.flowNodeInstances.length;
  }
  get IsGateway() {
    return gateways.includes(this.type);
  }
  get IsEvent() {
    return [...catchEvents, ...throwEvents].includes(this.type);
  }
  /**
   * Wider than the catch events: a receive task counts here although IsEvent is false for it. The
   * same goes for send tasks among the senders.
   */
  get IsEventReceiver() {
    return [...catchEvents, BpmnType.receiveTask].includes(this.type);
  }
  get IsEventSender() {
    return [...throwEvents, BpmnType.sendTask].includes(this.type);
  }
  get IsCallActivity() {
    return this.type === BpmnType.callActivity;
  }
  get IsUserTask() {
    return this.type === BpmnType.userTask;
  }
  get IsManualTask() {
    return this.type === BpmnType.manualTask;
  }

  /**
   * Undefined as long as nothing was added, which is why the getters above read it with "?." and
   * some fall back to an empty text.
   */
  private get latest(): FlowNodeInstance | undefined {
    return this.flowNodeInstances.at(-1);
  }
}
