import type { BpmnType, EventType } from '../../../engine-client/process-model/enumerations';
import type { CronjobConfiguration } from '../../../engine-client/records/CronjobConfiguration';
import type { DataObjectInstance as ClientDataObjectInstance } from '../../../engine-client/records/DataObjectInstance';
import type {
  ProcessModel as ClientProcessModel,
  DeployedProcessDefinition,
} from '../../../engine-client/records/DeployedProcessDefinition';
import type {
  FlowNodeInstance as ClientFlowNodeInstance,
  ExternalTaskData as ClientTaskData,
  FlowNodeInstanceState,
} from '../../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance as ClientProcessInstance, ProcessInstanceState } from '../../../engine-client/records/ProcessInstance';

/**
 * A record of the client as it travels and as the engine keeps it: dates are ISO 8601 texts, errors are serialised. What the records below
 * add is either answered too or serves only the engine's own walk.
 */
type Sent<Type> = { [Key in keyof Omit<Type, 'state' | 'error'>]: SentValue<Type[Key]> } & { error?: string };
type SentValue<Type> = Type extends Date ? string : Type;

export interface ProcessModel extends ClientProcessModel {
  processDefinitionId: string;
}

export interface ProcessDefinition extends Sent<Omit<DeployedProcessDefinition, 'xml' | 'processModels'>> {
  processModels: ProcessModel[];
}

/** Names the flow node instance that sent a message or signal. */
export interface FlowNodeInstanceReference {
  processInstanceId: string;
  flowNodeInstanceId: string;
  flowNodeId: string;
  flowNodeName?: string;
  flowNodeType: BpmnType;
  eventType?: EventType;
}

export interface ProcessInstance extends Sent<Omit<ClientProcessInstance, 'xml' | 'correlation' | 'startEventId' | 'createdAt'>> {
  state: `${ProcessInstanceState}`;
  createdAt: string;
  startEventId: string;
  /** The version of the diagram that it runs, whatever is deployed later. */
  hash: string;
  /** The call activity or sub-process that waits for the end of this instance. */
  parentFlowNodeInstanceId?: string;
  triggeredByFlowNodeInstance?: FlowNodeInstanceReference;
}

export interface ExternalTaskData extends Sent<ClientTaskData> {
  state: 'pending' | 'finished' | 'error';
  createdAt: string;
}

/** `suspended` is what waits for something from outside: a person, a worker, an event, the other branches of a join. */
export interface FlowNodeInstance extends Sent<Omit<ClientFlowNodeInstance, 'externalTaskData' | 'businessRuleTaskData' | 'startedAt'>> {
  state: `${FlowNodeInstanceState}`;
  createdAt: string;
  startedAt: string;
  embeddedProcessModelId?: string;
  triggeredByFlowNodeInstance?: FlowNodeInstanceReference;
  externalTaskData?: ExternalTaskData;
  businessRuleTaskData?: ExternalTaskData;
  /** The evaluated name of the message, signal or link; of a timer its evaluated value. */
  eventName?: string;
  customCorrelationId?: string;
  triggerValue?: unknown;
  childProcessInstanceId?: string;
  targetProcessModelId?: string;
  /** Of a loop or multi-instance activity: which of its executions this is, and of how many. */
  currentLoopIndex?: number;
  totalLoopElements?: number;
  /** Of a join: the sequence flows whose tokens are here. */
  arrivedFlowIds?: string[];
  /** Of a boundary event: the activity instance, or its multi-instance group, that it watches. */
  attachedToInstanceId?: string;
  /** Of an event sub-process: the start event that fired. */
  startEventId?: string;
  /** When a timer fires, or a delayed iteration begins. */
  dueAt?: string;
}

export type DataObjectInstance = Sent<ClientDataObjectInstance>;

export type Cronjob = Sent<Required<Pick<CronjobConfiguration, 'startedProcessInstances'>> & CronjobConfiguration>;

export interface Correlation {
  correlationId: string;
  createdAt: string;
  metadata: Record<string, string>;
}
