/** A deployed BPMN file. */
export interface DeployedProcessDefinition {
  processDefinitionId: string;
  /** Only when it was asked for. */
  xml?: string;
  /** Equal for equal versions. */
  hash: string;
  deployedAt: Date;
  deployedByUserId: string;
  processModels: ProcessModel[];
}

/** One process of a definition. */
export interface ProcessModel {
  processModelId: string;
  processModelName?: string;
  version?: string;
  isExecutable: boolean;
  /** `engine.isSingleton` is "true" for a process that runs once at a time. */
  customProperties?: Record<string, string>;
  startEvents: ProcessModelStartEvent[];
}

/** A start event by which a process can be started: a plain one has neither message, signal nor timer. */
export interface ProcessModelStartEvent {
  id: string;
  name?: string;
  messageId?: string;
  signalId?: string;
  timerType?: string;
  /** `quarrow.defaultCustomStartToken` holds a JSON text that is offered as start token. */
  customProperties?: Record<string, string>;
}

export interface StartProcessInstanceParameters {
  processModelId: string;
  startEventId?: string;
  correlationId?: string;
  initialToken?: unknown;
}

export interface StartProcessInstanceResult {
  processInstanceId: string;
}

/** When the engine answers a start request. */
export enum StartCallbackType {
  CallbackOnProcessInstanceCreated = 1,
  CallbackOnProcessInstanceFinished = 2,
  CallbackOnEndEventReached = 3,
}
