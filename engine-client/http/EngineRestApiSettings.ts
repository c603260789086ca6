import { snakeCase } from 'es-toolkit/string';

/** The routes of the engine's REST interface. A word after a colon stands for an identifier of the call. */
export const EngineRestApiSettings = {
  baseRoute: 'dornel_engine/api',
  params: {
    correlationId: ':correlation_id',
    untypedTaskInstanceId: ':untyped_task_instance_id',
    emptyActivityInstanceId: ':empty_activity_instance_id',
    eventId: ':event_id',
    eventName: ':event_name',
    externalTaskId: ':external_task_id',
    flowNodeId: ':flow_node_id',
    flowNodeInstanceId: ':flow_node_instance_id',
    manualTaskInstanceId: ':manual_task_instance_id',
    processInstanceId: ':process_instance_id',
    processDefinitionId: ':process_definition_id',
    processModelId: ':process_model_id',
    sessionId: ':session_id',
    userId: ':user_id',
    userTaskInstanceId: ':user_task_instance_id',
    userMetadataKey: ':user_metadata_key',
  },
  paths: {
    getApplicationInfo: '/info',
    getAuthorityAddress: '/authority',
    getCorrelations: '/correlations',
    getCorrelationById: '/correlations/:correlation_id',
    queryCronjobs: '/cronjobs/query',
    enableCronjob: '/cronjobs/process_models/:process_model_id/flow_node/:flow_node_id/enable',
    disableCronjob: '/cronjobs/process_models/:process_model_id/flow_node/:flow_node_id/disable',
    getDataObjects: '/data_object_instances/query',
    queryFlowNodeInstances: '/flow_node_instances',
    triggerMessageEvent: '/messages/:event_name/trigger',
    triggerSignalEvent: '/signals/:event_name/trigger',
    triggerTimerEvent: '/timer/:flow_node_instance_id/trigger',
    finishEmptyActivity: '/empty_activities/:empty_activity_instance_id/finish',
    finishUntypedTask: '/untyped_tasks/:untyped_task_instance_id/finish',
    finishManualTask: '/manual_tasks/:manual_task_instance_id/finish',
    finishUserTask: '/user_tasks/:user_task_instance_id/finish',
    reserveUserTaskInstance: '/user_tasks/:user_task_instance_id/reserve',
    cancelUserTaskInstanceReservation: '/user_tasks/:user_task_instance_id/cancel-reservation',
    getAllDeployedTopics: '/external_tasks/deployed_topics',
    fetchAndLockExternalTasks: '/external_tasks/fetch_and_lock',
    extendExternalTaskLock: '/external_tasks/:external_task_id/extend_lock',
    finishExternalTaskWithError: '/external_tasks/:external_task_id/error',
    finishExternalTask: '/external_tasks/:external_task_id/finish',
    persistProcessDefinitions: '/process_definitions',
    getProcessDefinitions: '/process_definitions',
    getProcessDefinitionById: '/process_definitions/:process_definition_id',
    deleteProcessDefinition: '/process_definitions/:process_definition_id',
    getAllProcessModels: '/process_models',
    getProcessModelById: '/process_models/:process_model_id/',
    getProcessDefinitionForProcessModel: '/process_models/:process_model_id/process_definition',
    startProcessInstance: '/process_models/:process_model_id/start',
    deleteProcessDefinitionByProcessModelId: '/process_models/:process_model_id',
    enableProcessModel: '/process_models/:process_model_id/enable',
    disableProcessModel: '/process_models/:process_model_id/disable',
    queryProcessInstances: '/process_instances/query',
    getChildProcessInstanceIds: '/process_instances/:process_instance_id/find_children',
    getAncestorProcessInstanceIds: '/process_instances/:process_instance_id/find_ancestors',
    getProcessDefinitionForProcessInstance: '/process_instances/:process_instance_id/process_definition',
    getProcessModelForProcessInstance: '/process_instances/:process_instance_id/process_model',
    changeProcessInstanceOwner: '/process_instances/:process_instance_id/change_owner',
    terminateProcessInstances: '/process_instances/:process_instance_id/terminate',
    retryProcessInstance: '/process_instances/:process_instance_id/retry',
    deleteProcessInstances: '/process_instances',
    ...getLongPollingRoutes(),
  },
} as const;

/** The engine's notifications for programs without a realtime connection; this client has one and never asks here. */
function getLongPollingRoutes(): Record<`on${string}`, string> {
  const events = `
    CronjobCreated CronjobExecuted CronjobStopped CronjobUpdated CronjobRemoved CronjobEnabledChanged ProcessDeployed
    ProcessUndeployed ProcessIsExecutableChanged ProcessStarting ProcessStarted ProcessResumed ProcessEnded ProcessOwnerChanged
    ProcessTerminated ProcessError ProcessInstancesDeleted ExternalTaskCreated ExternalTaskLocked ExternalTaskUnlocked
    ExternalTaskExpired ActivityReached ActivityFinished ActivityCanceled EmptyActivityWaiting EmptyActivityFinished
    UntypedTaskWaiting UntypedTaskFinished ManualTaskWaiting ManualTaskFinished UserTaskWaiting UserTaskFinished UserTaskReserved
    UserTaskReservationCanceled BoundaryEventTriggered BoundaryEventFinished IntermediateThrowEventTriggered
    IntermediateCatchEventReached IntermediateCatchEventFinished MessageTriggered SignalTriggered EndEventFinished
    StartEventFinished ProcessInstanceMetadataChanged CorrelationMetadataChanged`;
  return Object.fromEntries(
    events
      .trim()
      .split(/\s+/)
      .map((name) => [`on${name}`, `/notifications/long_polling/${snakeCase(name)}`]),
  );
}
