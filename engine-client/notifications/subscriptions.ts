/*
 * Builds client classes whose subscribing methods come from a table instead of being written out.
 * A method name leads to an event key, the key to the name on the wire in EngineSocketIoSettings,
 * and that name goes to the subscribe method inherited from SubscribingClient. withSubscriptions
 * puts the chosen methods on the prototype of a fresh class, and the mapped type Subscriptions
 * tells the compiler about them. A new notification therefore needs a path in the settings and a
 * row in the table, but no method body.
 */
import type { IdentityLike } from '../identity/IdentityAccessor';
import { type EngineNotificationMessage, EngineSocketIoSettings } from './EngineSocketIoSettings';
import type { SocketIoSubscription } from './SocketConnection';
import { SubscribingClient } from './SubscribingClient';

/**
 * The keys of the paths, not their values on the wire, so a table row that names an unknown event
 * doesn't compile.
 */
type EventKey = keyof typeof EngineSocketIoSettings.paths;
/**
 * What it returns is not used, but a promise that rejects is caught and logged by the connection,
 * as is a thrown error.
 */
type Callback = (message: EngineNotificationMessage) => unknown;

export interface SubscriptionOptions {
  /** Deliver only the next event. */
  subscribeOnce?: boolean;
  /**
   * Connections are kept per identity: removing the subscription later takes this identity again,
   * or the lookup ends at another connection and removes nothing.
   */
  identity?: IdentityLike;
  /** For engines that still call untyped tasks empty activities. */
  useLegacyEndpoint?: boolean;
}

/** Every method that subscribes to a notification, and the event it waits for. */
export const subscriptionEvents = {
  onProcessDeployed: 'processDeployed',
  onProcessUndeployed: 'processUndeployed',
  onProcessIsExecutableChanged: 'processExecutableChanged',
  onProcessStarting: 'processStarting',
  onProcessStarted: 'processStarted',
  onProcessResumed: 'processResumed',
  onProcessEnded: 'processEnded',
  onProcessTerminated: 'processTerminated',
  onProcessError: 'processError',
  onProcessOwnerChanged: 'processInstanceOwnerChanged',
  onProcessInstancesDeleted: 'processInstancesDeleted',
  onProcessInstanceMetadataChanged: 'processInstanceMetadataChanged',
  onCorrelationMetadataChanged: 'correlationMetadataChanged',
  onCronjobCreated: 'cronjobCreated',
  onCronjobStopped: 'cronjobStopped',
  onCronjobUpdated: 'cronjobUpdated',
  onCronjobExecuted: 'cronjobExecuted',
  onCronjobRemoved: 'cronjobRemoved',
  onCronjobEnabledChanged: 'cronjobEnabledChanged',
  onActivityReached: 'activityReached',
  onActivityFinished: 'activityFinished',
  onActivityCanceled: 'activityCanceled',
  onActivityError: 'activityError',
  onUntypedTaskWaiting: 'untypedTaskWaiting',
  onUntypedTaskFinished: 'untypedTaskFinished',
  onManualTaskWaiting: 'manualTaskWaiting',
  onManualTaskFinished: 'manualTaskFinished',
  onUserTaskWaiting: 'userTaskWaiting',
  onUserTaskFinished: 'userTaskFinished',
  onUserTaskReserved: 'userTaskReserved',
  onUserTaskReservationCanceled: 'userTaskReservationCanceled',
  onBoundaryEventWaiting: 'boundaryEventWaiting',
  onBoundaryEventTriggered: 'boundaryEventTriggered',
  onBoundaryEventFinished: 'boundaryEventFinished',
  onIntermediateThrowEventTriggered: 'intermediateThrowEventTriggered',
  onIntermediateCatchEventReached: 'intermediateCatchEventReached',
  onIntermediateCatchEventFinished: 'intermediateCatchEventFinished',
  onMessageTriggered: 'messageTriggered',
  onSignalTriggered: 'signalTriggered',
  onStartEventFinished: 'startEventFinished',
  onEndEventFinished: 'endEventFinished',
  onFlowNodeEventRetrySending: 'flowNodeEventRetrySending',
  onExternalTaskCreated: 'externalTaskCreated',
  onExternalTaskLocked: 'externalTaskLocked',
  onExternalTaskUnlocked: 'externalTaskUnlocked',
  onGatewayReached: 'gatewayReached',
  onGatewayFinished: 'gatewayFinished',
} as const satisfies Record<`on${string}`, EventKey>;

/**
 * Events without an entry keep their usual name even when the legacy option is set.
 */
const legacyEvents: { [key in EventKey]?: EventKey } = {
  untypedTaskWaiting: 'emptyActivityWaiting',
  untypedTaskFinished: 'emptyActivityFinished',
};

export type SubscriptionMethod = keyof typeof subscriptionEvents;
type Subscriptions<Method extends SubscriptionMethod> = {
  [method in Method]: (callback: Callback, options?: SubscriptionOptions) => Promise<SocketIoSubscription>;
};

/** A client that has the named methods of the table. */
export function withSubscriptions<Method extends SubscriptionMethod>(...methods: Method[]) {
  // A new class for each call keeps the methods of one client off the prototypes of the others and
  // of SubscribingClient.
  class Client extends SubscribingClient {}
  for (const method of methods) {
    const event = subscriptionEvents[method];
    Object.assign(Client.prototype, {
      [method](this: Client, callback: Callback, { subscribeOnce, identity, useLegacyEndpoint }: SubscriptionOptions = {}) {
        // With the legacy option onUntypedTaskWaiting listens to 'empty_activity_waiting';
        // onUserTaskWaiting finds no legacy entry and falls back to 'user_task_waiting'.
        const key = (useLegacyEndpoint === true && legacyEvents[event]) || event;
        return this.subscribe(EngineSocketIoSettings.paths[key], callback, subscribeOnce, identity);
      },
    });
  }
  // The compiler can't see methods assigned at run time, so the cast adds them, limited to the
  // names that were passed in.
  return Client as new (
    ...args: ConstructorParameters<typeof SubscribingClient>
  ) => SubscribingClient & Subscriptions<Method>;
}
