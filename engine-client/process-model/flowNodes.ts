/*
 * Models the flow nodes of a diagram as plain records that form one union, told apart by bpmnType.
 * Fields common to a family sit in base interfaces, and each concrete record fixes bpmnType to a
 * single member, so that a check of it narrows the type. FlowNodeOfType picks from the union by
 * the same field, which is what gives the queries by type their exact results. The parsers fill
 * these records, and the process model classes read them.
 */
import type {
  BaseElement,
  DataInputAssociation,
  DataOutputAssociation,
  ErrorDefinition,
  EscalationDefinition,
  FlowElementsContainer,
  MessageDefinition,
  SignalDefinition,
} from './elements';
import type { BpmnType, EventType, GatewayDirection, LoopMarker, ServiceTaskType, TimerType } from './enumerations';

/**
 * A new kind of flow node has to join one of these groups; otherwise FlowNodeOfType gives never
 * for it and the queries by type cannot return it.
 */
export type FlowNode = Event | BoundaryEvent | Gateway | Activity;

/** The record of one kind of flow node. */
export type FlowNodeOfType<Type extends BpmnType> = Extract<FlowNode, { bpmnType: Type }>;

export interface FlowNodeBase extends BaseElement {
  bpmnType: BpmnType;
  name?: string;
  /**
   * FlowGraph works from the ends of the sequence flows and does not read these two lists, so a
   * change here alone alters no path that it reports.
   */
  incoming: string[];
  outgoing: string[];
  preScript?: string;
  postScript?: string;
}

// Events

export type Event = StartEvent | EndEvent | IntermediateThrowEvent | IntermediateCatchEvent;

export interface TimerDefinition {
  enabled: boolean;
  timerType?: TimerType;
  value?: string;
}

/** The definition that belongs to `eventType`; it is missing when the diagram refers to something that does not exist. */
export interface EventDefinitions {
  /**
   * Tells which of the definitions below to look at. Since that definition can still be missing,
   * readers need both checks, as getLinkCatchEventsByLinkName does with its optional access.
   */
  eventType?: EventType;
  errorEventDefinition?: ErrorDefinition;
  messageEventDefinition?: MessageDefinition;
  signalEventDefinition?: SignalDefinition;
  timerEventDefinition?: TimerDefinition;
  linkEventDefinition?: { name?: string };
  conditionalEventDefinition?: { condition?: string };
  escalationEventDefinition?: EscalationDefinition;
  terminateEventDefinition?: object;
}

/**
 * A boundary event builds on this directly, so it has data outputs but none of the input fields
 * that ProcessEvent adds.
 */
interface EventBase extends FlowNodeBase, EventDefinitions {
  messageChannel: string;
  signalChannel: string;
  /**
   * Events and activities have this list and gateways do not, so code that holds any flow node
   * must test for the field first.
   */
  dataOutputAssociations: DataOutputAssociation[];
  triggerValueInToken?: string;
  triggerValueInEventPayload?: string;
}

interface ProcessEvent extends EventBase {
  dataContract?: string;
  dataInputAssociations: DataInputAssociation[];
  inputValues?: string;
  customCorrelationId?: string;
}

export interface StartEvent extends ProcessEvent {
  bpmnType: BpmnType.startEvent;
  isInterrupting: boolean;
}

export interface EndEvent extends ProcessEvent {
  bpmnType: BpmnType.endEvent;
}

export interface IntermediateThrowEvent extends ProcessEvent {
  bpmnType: BpmnType.intermediateThrowEvent;
}

export interface IntermediateCatchEvent extends ProcessEvent {
  bpmnType: BpmnType.intermediateCatchEvent;
}

export interface BoundaryEvent extends EventBase {
  bpmnType: BpmnType.boundaryEvent;
  /**
   * The id of the flow node that carries the event. Unless boundary events are to be kept,
   * getPreviousFlowNodesFor puts that flow node in the place of the event, and leaves the event
   * out when the id finds nothing.
   */
  attachedToRef?: string;
  cancelActivity: boolean;
}

// Gateways

export type GatewayType =
  BpmnType.exclusiveGateway | BpmnType.eventBasedGateway | BpmnType.parallelGateway | BpmnType.inclusiveGateway | BpmnType.complexGateway;

/**
 * The type parameter keeps one literal per gateway kind. A single interface whose bpmnType were
 * the whole GatewayType union would not match a single kind in FlowNodeOfType, which would then
 * give never.
 */
interface GatewayOfType<Type extends GatewayType> extends FlowNodeBase {
  bpmnType: Type;
  defaultOutgoingSequenceFlowId?: string;
  /**
   * Decides whether the gateway may count as a join: Diverging is excluded, the other directions
   * are not.
   */
  gatewayDirection: GatewayDirection;
}

export type ExclusiveGateway = GatewayOfType<BpmnType.exclusiveGateway>;
export type EventBasedGateway = GatewayOfType<BpmnType.eventBasedGateway>;
export type ParallelGateway = GatewayOfType<BpmnType.parallelGateway>;
export type InclusiveGateway = GatewayOfType<BpmnType.inclusiveGateway>;
export type ComplexGateway = GatewayOfType<BpmnType.complexGateway>;
export type Gateway = ExclusiveGateway | EventBasedGateway | ParallelGateway | InclusiveGateway | ComplexGateway;

// Activities

export type Activity =
  ManualTask | UntypedTask | ScriptTask | ServiceTask | SendTask | ReceiveTask | UserTask | BusinessRuleTask | CallActivity | SubProcess;

export interface ActivityBase extends FlowNodeBase {
  loopMarker?: LoopMarker;
  loopInstanceBreakCondition?: string;
  timeoutBetweenLoopIterations?: string;
  /**
   * Held as text like the settings above, so it has to be converted before it is compared with a
   * number.
   */
  maxLoopIterations?: string;
  dataInputAssociations: DataInputAssociation[];
  dataOutputAssociations: DataOutputAssociation[];
}

export interface ManualTask extends ActivityBase {
  bpmnType: BpmnType.manualTask;
  requiresConfirmation: boolean;
}

export interface UntypedTask extends ActivityBase {
  bpmnType: BpmnType.untypedTask;
  enabled: boolean;
}

export interface ScriptTask extends ActivityBase {
  bpmnType: BpmnType.scriptTask;
  script?: string;
}

/**
 * Both records share one bpmnType, so FlowNodeOfType gives the pair and only the field type tells
 * them apart.
 */
export type ServiceTask = ExternalServiceTask | InternalServiceTask;

export interface ExternalServiceTask extends ActivityBase {
  bpmnType: BpmnType.serviceTask;
  type: ServiceTaskType.external;
  topic?: string;
  payload?: string;
  dataContract?: string;
  isSingleTry: boolean;
}

export interface InternalServiceTask extends ActivityBase {
  bpmnType: BpmnType.serviceTask;
  type: ServiceTaskType.internal;
  /**
   * Present only when the diagram gives both module and method. The params are unparsed text, '[]'
   * when none are given.
   */
  invocation?: { module: string; method: string; params: string };
  customType: string;
}

export interface SendTask extends ActivityBase {
  bpmnType: BpmnType.sendTask;
  messageEventDefinition?: MessageDefinition;
  customCorrelationId?: string;
  payload?: string;
  dataContract?: string;
  messageChannel: string;
}

export interface ReceiveTask extends ActivityBase {
  bpmnType: BpmnType.receiveTask;
  eventType: EventType.messageEvent;
  /**
   * Missing when the messageRef matches no known message; a task without any messageRef is refused
   * while parsing.
   */
  messageEventDefinition?: MessageDefinition;
  triggerValueInToken?: string;
  triggerValueInEventPayload?: string;
  messageChannel: string;
}

export interface UserTask extends ActivityBase {
  bpmnType: BpmnType.userTask;
  assignee?: string;
  candidateUsers?: string;
  candidateGroups?: string;
  formFields: UserTaskFormField[];
  dueDate?: Date;
  followUpDate?: Date;
  customForm?: string;
  description?: string;
  finishedMessage?: string;
  assignedUsersConfig?: string;
}

export interface UserTaskFormField {
  id?: string;
  label?: string;
  /** One of `UserTaskFormFieldType`, unless the diagram says otherwise. */
  type?: string;
  defaultValue?: string;
  customForm?: string;
  /** What `customForm` holds as JSON; missing when it is no JSON. */
  parsedCustomForm?: unknown;
  /** The choices of a field of the type "enum". */
  enumValues?: { id?: string; name?: string }[];
}

export interface BusinessRuleTask extends ActivityBase {
  bpmnType: BpmnType.businessRuleTask;
  topic?: string;
  decisionRef?: string;
  decisionRefBinding?: string;
  decisionRefVersion?: string;
  payload?: string;
  isSingleTry: boolean;
}

export interface CallActivity extends ActivityBase {
  bpmnType: BpmnType.callActivity;
  /**
   * When this is missing, the parser leaves out the four fields below too, even if the diagram
   * sets them.
   */
  targetProcessModelId?: string;
  startEventId?: string;
  payload?: string;
  customCorrelationId?: string;
  dataContract?: string;
}

/**
 * The inner flow nodes and flows are in these lists and not in those of the enclosing process, so
 * a query that is not deep sees the sub-process as a single node.
 */
export interface SubProcess extends ActivityBase, FlowElementsContainer {
  bpmnType: BpmnType.subProcess;
  triggeredByEvent: boolean;
}
