import type { SubscriptionMethod } from '../../../engine-client/notifications/subscriptions';

/** What concerns a process instance as a whole. */
export const processNotifications = [
  'onProcessEnded',
  'onProcessError',
  'onProcessInstanceMetadataChanged',
  'onProcessOwnerChanged',
  'onProcessResumed',
  'onProcessStarted',
  'onProcessStarting',
  'onProcessTerminated',
] as const satisfies SubscriptionMethod[];

/** What concerns one execution of a flow node. */
export const flowNodeNotifications = [
  'onActivityError',
  'onActivityCanceled',
  'onActivityFinished',
  'onActivityReached',
  'onBoundaryEventWaiting',
  'onBoundaryEventTriggered',
  'onBoundaryEventFinished',
  'onEndEventFinished',
  'onExternalTaskCreated',
  'onExternalTaskLocked',
  'onExternalTaskUnlocked',
  'onFlowNodeEventRetrySending',
  'onGatewayReached',
  'onGatewayFinished',
  'onIntermediateCatchEventFinished',
  'onIntermediateCatchEventReached',
  'onIntermediateThrowEventTriggered',
  'onManualTaskWaiting',
  'onMessageTriggered',
  'onSignalTriggered',
  'onStartEventFinished',
  'onUntypedTaskWaiting',
  'onUserTaskWaiting',
  'onUserTaskReservationCanceled',
  'onUserTaskReserved',
] as const satisfies SubscriptionMethod[];
