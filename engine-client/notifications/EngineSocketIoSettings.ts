/** The engine's notifications and their names on the wire. */
export const EngineSocketIoSettings = {
  namespace: 'api',
  paths: {
    activityError: 'OnActivityError',
    activityReached: 'activity_reached',
    activityFinished: 'activity_finished',
    activityCanceled: 'activity_canceled',
    boundaryEventWaiting: 'boundary_event_waiting',
    boundaryEventTriggered: 'boundary_event_triggered',
    boundaryEventFinished: 'boundary_event_finished',
    callActivityReceivedResponse: 'OnFlowNodeCallActivityResponseReceived',
    correlationMetadataChanged: 'correlation_metadata_changed',
    cronjobCreated: 'cronjob_created',
    cronjobExecuted: 'cronjob_executed',
    cronjobEnabledChanged: 'cronjob_enabled_changed',
    cronjobRemoved: 'cronjob_removed',
    cronjobStopped: 'cronjob_stopped',
    cronjobUpdated: 'cronjob_updated',
    emptyActivityWaiting: 'empty_activity_waiting',
    emptyActivityFinished: 'empty_activity_finished',
    untypedTaskWaiting: 'untyped_task_waiting',
    untypedTaskFinished: 'untyped_task_finished',
    endEventFinished: 'end_event_finished',
    externalTaskCreated: 'external_task_created',
    externalTaskLocked: 'external_task_locked',
    externalTaskUnlocked: 'external_task_unlocked',
    externalTaskExpired: 'external_task_expired',
    flowNodeEntered: 'OnFlowNodeEntered',
    flowNodeExit: 'OnFlowNodeExited',
    flowNodeSuspended: 'OnFlowNodeSuspended',
    flowNodeResumed: 'OnFlowNodeResumed',
    flowNodeError: 'OnFlowNodeError',
    flowNodeTerminated: 'OnFlowNodeTerminated',
    flowNodeTimerStarted: 'OnFlowNodeTimerStarted',
    flowNodeTimerRemoved: 'OnFlowNodeTimerRemoved',
    gatewayReached: 'OnGatewayReached',
    gatewayFinished: 'OnGatewayFinished',
    intermediateThrowEventTriggered: 'intermediate_throw_event_triggered',
    intermediateCatchEventReached: 'intermediate_catch_event_reached',
    intermediateCatchEventFinished: 'intermediate_catch_event_finished',
    flowNodeEventRetrySending: 'flow_node_event_retry_sending',
    manualTaskWaiting: 'manual_task_waiting',
    manualTaskFinished: 'manual_task_finished',
    messageTriggered: 'message_triggered',
    processDeployed: 'process_deployed',
    processExecutableChanged: 'process_executable_changed',
    processStarting: 'OnProcessStarting',
    processStarted: 'OnProcessStarted',
    processResumed: 'OnProcessResumed',
    processEnded: 'OnProcessFinished',
    processError: 'OnProcessError',
    processTerminated: 'OnProcessTerminated',
    processInstanceOwnerChanged: 'process_instance_owner_changed',
    processInstanceMetadataChanged: 'process_instance_metadata_changed',
    processInstancesDeleted: 'OnProcessInstancesDeleted',
    processUndeployed: 'process_undeployed',
    sendTaskSendMessage: 'OnFlowNodeEventSending',
    sendTaskSendMessageRetry: 'OnFlowNodeEventRetrySending',
    sendTaskReceivedResponse: 'OnFlowNodeEventResponseReceived',
    signalTriggered: 'signal_triggered',
    startEventFinished: 'start_event_finished',
    userTaskWaiting: 'user_task_waiting',
    userTaskFinished: 'user_task_finished',
    userTaskReserved: 'user_task_reserved',
    userTaskReservationCanceled: 'user_task_reservation_canceled',
  },
} as const;

/** What the engine sends with a notification; each event carries the ids that it concerns. */
export interface EngineNotificationMessage {
  /**
   * One id or a list of ids, so a reader has to tell the two apart before comparing. With a list,
   * === against one id is false. With a single string, includes looks for a part of the text:
   * 'order-10' includes 'order-1', though the ids differ.
   */
  processDefinitionId?: string | string[];
  /**
   * Optional like its neighbours, and the type is a promise to the compiler only: SocketConnection
   * hands on the arguments of an event as they arrive, without checking or completing them.
   */
  processModelId?: string;
  /**
   * Subscriptions are kept by event name alone, so a callback interested in one instance has to
   * compare this id itself.
   */
  processInstanceId?: string;
  /**
   * Check that it is there before comparing two messages by it: if both lack it, undefined equals
   * undefined and they seem to belong together.
   */
  correlationId?: string;
  /**
   * A filter on processInstanceId doesn't cover this field. A message with processInstanceId 'b'
   * and parent 'a' is passed over by a callback that looks for 'a' in processInstanceId only.
   */
  parentProcessInstanceId?: string;
  /**
   * A field beside processModelId, not a variant of it: a message may have both, either or
   * neither.
   */
  embeddedProcessModelId?: string;
  /**
   * Nothing maps names between the socket and the callback, so renaming a field here would leave
   * its readers with undefined.
   */
  flowNodeInstanceId?: string;
}
