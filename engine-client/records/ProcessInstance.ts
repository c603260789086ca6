import type { FlowNodeInstanceReference } from './FlowNodeInstance';
import type { EngineError, Filter } from './queries';

export enum ProcessInstanceState {
  running = 'running',
  finished = 'finished',
  error = 'error',
  terminated = 'terminated',
}

export interface ProcessInstance {
  processInstanceId: string;
  processModelId: string;
  processModelName?: string;
  processModelVersion?: string;
  processDefinitionId: string;
  /** Of the deployed diagram that it runs. */
  hash?: string;
  correlationId: string;
  state: ProcessInstanceState;
  error?: EngineError;
  /** The user who started it. */
  ownerId: string;
  startedByRootAccessToken: boolean;
  terminatedByUserId?: string;
  /** The calling or enclosing instance. */
  parentProcessInstanceId?: string;
  /** Set on instances that run an embedded sub-process. */
  embeddedProcessModelId?: string;
  createdAt?: Date;
  finishedAt?: Date;
  restartedAt?: Date;
  durationInMilliseconds?: number;
  startToken?: unknown;
  endToken?: unknown;
  startEventId?: string;
  startEventType?: string;
  endEventId?: string;
  endEventType?: string;
  metadata?: Record<string, unknown>;
  correlation?: { metadata?: Record<string, unknown> };
  /** The event or task that started this instance. */
  triggeredByFlowNodeInstance?: FlowNodeInstanceReference;
  /** Only when it was asked for. */
  xml?: string;
}

export type ProcessInstanceQuery = Filter<
  | 'processInstanceId'
  | 'correlationId'
  | 'processDefinitionId'
  | 'processModelId'
  | 'processModelName'
  | 'processModelVersion'
  | 'ownerId'
  | 'state'
  | 'startedByRootAccessToken'
  | 'embeddedProcessModelId'
  | 'parentProcessInstanceId'
  | 'startEventId'
  | 'startEventType'
  | 'endEventId'
  | 'endEventType'
  | 'createdBefore'
  | 'createdAfter'
  | 'finishedBefore'
  | 'finishedAfter'
  | 'durationInMillisecondsGreaterThan'
  | 'durationInMillisecondsLessThan'
  | 'triggeredByFlowNodeInstance'
>;

export enum ProcessInstanceSortableColumns {
  correlationId = 'correlationId',
  processInstanceId = 'processInstanceId',
  processDefinitionId = 'processDefinitionId',
  processModelId = 'processModelId',
  processModelName = 'processModelName',
  processModelVersion = 'processModelVersion',
  processModelHash = 'processModelHash',
  embeddedProcessModelId = 'embeddedProcessModelId',
  ownerId = 'ownerId',
  startedByRootAccessToken = 'startedByRootAccessToken',
  state = 'state',
  error = 'error',
  parentProcessInstanceId = 'parentProcessInstanceId',
  finishedAt = 'finishedAt',
  terminatedByUserId = 'terminatedByUserId',
  createdAt = 'createdAt',
  updatedAt = 'updatedAt',
  durationInMilliseconds = 'durationInMilliseconds',
  startToken = 'startToken',
  startEventId = 'startEventId',
  startEventType = 'startEventType',
  endToken = 'endToken',
  endEventId = 'endEventId',
  endEventType = 'endEventType',
  correlationMetadata = 'correlationMetadata',
  processInstanceMetadata = 'processInstanceMetadata',
  triggeredByFlowNodeInstance = 'triggeredByFlowNodeInstance',
}
