import type { BpmnType, EventType } from '../process-model/enumerations';
import type { EngineError, Filter } from './queries';

export enum FlowNodeInstanceState {
  running = 'running',
  suspended = 'suspended',
  finished = 'finished',
  terminated = 'terminated',
  error = 'error',
  canceled = 'canceled',
}

/** One execution of a flow node. */
export interface FlowNodeInstance {
  flowNodeInstanceId: string;
  flowNodeId: string;
  flowNodeName?: string;
  flowNodeLane?: string;
  flowNodeType: BpmnType;
  eventType?: EventType;
  /** The evaluated name of a message, signal or link; of a timer its evaluated value. */
  eventName?: string;
  state: FlowNodeInstanceState;
  /** The execution that led here, or several joined with ";". */
  previousFlowNodeInstanceId?: string;
  processInstanceId: string;
  processModelId: string;
  processDefinitionId: string;
  correlationId: string;
  parentProcessInstanceId?: string;
  ownerId: string;
  startedAt?: Date;
  finishedAt?: Date;
  startToken?: unknown;
  endToken?: unknown;
  error?: EngineError;
  /** The sender, for caught events and receive tasks. */
  triggeredByFlowNodeInstance?: FlowNodeInstanceReference;
  triggerValue?: unknown;
  customCorrelationId?: string;
  /** What a call activity or sub-process has started. */
  childProcessInstanceId?: string;
  targetProcessModelId?: string;
  /** Groups the executions of one multi-instance or loop activity. */
  multiInstanceMetadataId?: string;
  multiInstanceStartToken?: unknown;
  multiInstanceEndToken?: unknown;
  externalTaskData?: ExternalTaskData;
  businessRuleTaskData?: ExternalTaskData;
  httpServiceTaskData?: HttpServiceTaskData;
  userTaskConfig?: UserTaskConfig;
  /** The user who reserved a user task. */
  actualOwnerId?: string;
}

export interface FlowNodeInstanceReference {
  processInstanceId: string;
  flowNodeInstanceId: string;
  flowNodeId?: string;
  flowNodeName?: string;
  flowNodeType?: BpmnType;
  eventType?: EventType;
}

/** What an external worker has to do with a service or business rule task. */
export interface ExternalTaskData {
  externalTaskId: string;
  /** Absent while no worker holds the task. */
  workerId?: string;
  topic: string;
  payload?: unknown;
  lockExpirationTime?: Date;
  state: string;
  finishedAt?: Date;
  error?: EngineError;
  result?: unknown;
  isSingleTry?: boolean;
}

/** The request of an HTTP task, its expressions evaluated. */
export interface HttpServiceTaskData {
  url: string;
  body?: string;
  headers?: Record<string, string>;
}

export interface UserTaskConfig {
  /** The form's fields as the diagram defines them, their expressions evaluated. */
  formFields: Record<string, unknown>[];
  customForm?: string;
  /** Absent or empty: anybody may take the task. */
  assignedUserIds?: string[];
}

export type FlowNodeInstanceQuery = Filter<
  | 'processInstanceId'
  | 'flowNodeInstanceId'
  | 'flowNodeId'
  | 'flowNodeType'
  | 'eventType'
  | 'state'
  | 'triggeredByFlowNodeInstance'
  | 'parentProcessInstanceId'
  | 'processModelId'
  | 'processDefinitionId'
  | 'correlationId'
  | 'ownerId'
>;

export enum FlowNodeInstanceSortableColumns {
  flowNodeInstanceId = 'flowNodeInstanceId',
  flowNodeId = 'flowNodeId',
  flowNodeName = 'flowNodeName',
  flowNodeLane = 'flowNodeLane',
  flowNodeType = 'flowNodeType',
  eventType = 'eventType',
  state = 'state',
  previousFlowNodeInstanceId = 'previousFlowNodeInstanceId',
  parentProcessInstanceId = 'parentProcessInstanceId',
  processDefinitionId = 'processDefinitionId',
  processModelId = 'processModelId',
  embeddedProcessModelId = 'embeddedProcessModelId',
  processModelName = 'processModelName',
  processInstanceId = 'processInstanceId',
  correlationId = 'correlationId',
  ownerId = 'ownerId',
  createdAt = 'createdAt',
  finishedAt = 'finishedAt',
  triggeredByFlowNodeInstance = 'triggeredByFlowNodeInstance',
}
