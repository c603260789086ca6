/*
 * Holds the strings by which separate programs recognise the same permission, event or topic, so
 * changing a value breaks whoever still uses the old one. The topics are put together once, when
 * the module loads, from two functions: one gives plain strings, the other gives objects that pair
 * a topic with a function for its routing key. Readers of `messagePaths` therefore have to know
 * which of the two shapes an entry has.
 */
import { snakeCase } from 'es-toolkit/string';

// What the engine and the programs around it agree upon besides its interfaces.

/** The permissions that an identity can have. */
export const claims = {
  canAccessExternalTasks: 'can_access_external_tasks',
  canDeleteProcessModel: 'can_delete_process_model',
  canManageProcessInstances: 'can_manage_process_instances',
  canRetryProcessInstance: 'can_retry_process_instance',
  canSubscribeToEvents: 'can_subscribe_to_events',
  canTerminateProcess: 'can_terminate_process',
  canTriggerMessages: 'can_trigger_messages',
  canTriggerSignals: 'can_trigger_signals',
  canWriteProcessModel: 'can_write_process_model',
  canObserveEngine: 'can_observe_engine',
} as const;

/** The kinds of events inside the engine. */
export enum EngineEventType {
  OnEventProcessed = 'OnEventProcessed',
  OnMessageTriggered = 'OnMessageTriggered',
  OnSignalTriggered = 'OnSignalTriggered',
  OnProcessDeployed = 'OnProcessDeployed',
  OnProcessUndeployed = 'OnProcessUndeployed',
  OnProcessStarting = 'OnProcessStarting',
  OnProcessStarted = 'OnProcessStarted',
  OnProcessFinished = 'OnProcessFinished',
  /**
   * Key and value begin with a small "o", unlike the other members, so code that compares the raw
   * string has to spell it this way.
   */
  onProcessError = 'onProcessError',
  OnProcessTerminated = 'OnProcessTerminated',
  OnProcessResumed = 'OnProcessResumed',
  OnFlowNodeEntered = 'OnFlowNodeEntered',
  OnFlowNodeCanceled = 'OnFlowNodeCanceled',
  OnFlowNodeExited = 'OnFlowNodeExited',
  OnFlowNodeSuspended = 'OnFlowNodeSuspended',
  OnFlowNodeResumed = 'OnFlowNodeResumed',
  OnFlowNodeError = 'OnFlowNodeError',
  OnFlowNodeTerminated = 'OnFlowNodeTerminated',
  OnFlowNodeCallActivityResponseReceived = 'OnFlowNodeCallActivityResponseReceived',
  OnFlowNodeSubProcessResponseReceived = 'OnFlowNodeSubProcessResponseReceived',
  OnFlowNodeTimerStarted = 'OnFlowNodeTimerStarted',
  OnFlowNodeTimerRemoved = 'OnFlowNodeTimerRemoved',
}

/**
 * The order of the ids counts: sender and receiver have to pass them alike to arrive at the same
 * key.
 */
type RoutingKey = (...ids: (string | undefined)[]) => string;

/** The topics of the engine's internal event bus. Those with a routing key reach only who waits for these ids. */
export const EngineEventBusSettings = {
  externalMessagePaths: { processStartRequest: 'process_start_request' },
  messagePaths: { ...getPlainTopics(), ...getRoutedTopics() },
};

/**
 * The keys are typed as plain strings, so the compiler does not catch a misspelt topic name, here
 * or where one is read.
 */
function getPlainTopics(): Record<string, string> {
  const names = `
  activityReached clusterSetupFinished engineDied activityFinished activityCanceled boundaryEventTriggered boundaryEventFinished
  boundaryEventWaiting correlationMetadataChanged cronjobCreated cronjobExecuted cronjobEnabledChanged cronjobStopped cronjobUpdated
  cronjobRemoved untypedTaskReached untypedTaskFinished endEventFinished externalTaskCreated externalTaskExpired externalTaskFinished
  externalTaskLocked externalTaskUnlocked finishExternalTask flowNodeEventRetrySending intermediateThrowEventTriggered
  intermediateCatchEventReached intermediateCatchEventFinished manualTaskReached processDeployed processUndeployed
  processInstancesDeleted processInstanceMetadataChanged processExecutableChanged startEventFinished terminateProcessInstance
  userTaskReached userTaskReserved userTaskReservationCanceled messageTriggered signalTriggered`;
  // A listed name becomes its topic in snake case: `activityReached` gives `activity_reached`. The
  // entries written out below have topics that this rule would not produce, such as
  // `lockExternalTask`, which keeps its capitals.
  return {
    ...Object.fromEntries(
      names
        .trim()
        .split(/\s+/)
        .map((name) => [name, snakeCase(name)]),
    ),
    livenessProbe: 'engine_liveness_probe',
    lockExternalTask: 'lockExternalTask',
    unlockExternalTask: 'unlockExternalTask',
    activityError: 'OnActivityError',
    processStarting: 'OnProcessStarting',
    processResumed: 'OnProcessResumed',
    processOwnerChanged: 'OnProcessOwnerChanged',
    gatewayFinished: 'OnGatewayFinished',
    gatewayReached: 'OnGatewayReached',
  };
}

/**
 * Unlike the plain topics, these keep their name unchanged as the topic, so `finishUserTask` is
 * not turned into snake case.
 */
function getRoutedTopics(): Record<string, { topic: string; routingKey: RoutingKey }> {
  const names = `
  changeCorrelationMetadata messageEventTriggeredOnPath signalEventTriggeredOnPath triggerTimerEvent tokenPayloadChange
  tokenPayloadChangeFinished finishUntypedTask finishUserTask userTaskFinished finishManualTask manualTaskFinished endEventReached
  processStarted processEnded processErrored processTerminated killProcessInstance processKilled terminateEndEventReached
  changeProcessInstanceOwner processInstanceOwnerChanged`;
  // The exceptions, whose topic differs from the name they are looked up by. A name that is
  // missing here falls back to itself.
  const otherTopics = new Map([
    ['changeCorrelationMetadata', 'change_correlation_metadata'],
    ['userTaskFinished', 'userTaskWithInstanceIdFinished'],
    ['manualTaskFinished', 'manualTaskWithInstanceIdFinished'],
  ]);
  // A missing id leaves its place empty instead of dropping out, so the others keep their
  // positions: `('a', undefined, 'b')` gives `a--b`. The texts "undefined" and "null" count as
  // missing too, which covers ids that were turned into strings too early.
  const routingKey: RoutingKey = (...ids) => ids.map((id) => (id === undefined || id === 'undefined' || id === 'null' ? '' : id)).join('-');
  const topics = names
    .trim()
    .split(/\s+/)
    .map((name) => [name, { topic: otherTopics.get(name) ?? name, routingKey }]);
  // Placed after the spread to replace the general entry for `processStarted`. `String` looks at
  // its first argument only, so `('a', 'b')` gives `a`, where the shared function would give
  // `a-b`.
  return { ...Object.fromEntries(topics), processStarted: { topic: 'processStarted', routingKey: String } };
}
