/*
 * Queries message, signal and timer events, triggers them, and offers subscriptions to what
 * happens to events. Events are flow node instances, so the query uses the shared flow node
 * instance list and narrows it by event type. Messages and signals are triggered by name, timers
 * by the id of the waiting instance.
 */
import type { IdentityLike } from '../identity/IdentityAccessor';
import { withSubscriptions } from '../notifications/subscriptions';
import { EventType } from '../process-model/enumerations';
import type { FlowNodeInstance, FlowNodeInstanceQuery, FlowNodeInstanceSortableColumns } from '../records/FlowNodeInstance';
import type { ListResult, QueryOptions } from '../records/queries';
import { flowNodeInstanceList } from './flowNodeInstanceList';
import { getTriggerRequest, type TriggerOptions } from './getTriggerRequest';

/**
 * Only the methods named here are added to the client; a further event notification has to be
 * entered in this list.
 */
const SubscribingEventClient = withSubscriptions(
  'onBoundaryEventTriggered',
  'onBoundaryEventFinished',
  'onIntermediateThrowEventTriggered',
  'onIntermediateCatchEventReached',
  'onIntermediateCatchEventFinished',
  'onMessageTriggered',
  'onSignalTriggered',
  'onStartEventFinished',
  'onEndEventFinished',
);

/** Finds waiting events and triggers messages, signals and timers. */
export class EventHttpClient extends SubscribingEventClient {
  async query(
    filter: FlowNodeInstanceQuery,
    options?: QueryOptions<FlowNodeInstanceSortableColumns>,
  ): Promise<ListResult<'events', FlowNodeInstance>> {
    const eventType = [EventType.messageEvent, EventType.signalEvent, EventType.timerEvent];
    // `eventType` stands after the spread, so it replaces any event type in the caller's filter.
    const { totalCount, items } = await this.queryList(flowNodeInstanceList, { ...filter, eventType }, options);
    return { totalCount, events: items };
  }

  async triggerMessageEvent(messageName: string, options?: TriggerOptions): Promise<void> {
    await this.send('POST', 'triggerMessageEvent', getTriggerRequest(messageName, options));
  }

  async triggerSignalEvent(signalName: string, options?: TriggerOptions): Promise<void> {
    await this.send('POST', 'triggerSignalEvent', getTriggerRequest(signalName, options));
  }

  /**
   * Needs no `getTriggerRequest`, as there is nothing to send but the id.
   */
  async triggerTimerEvent(flowNodeInstanceId: string, { identity }: { identity?: IdentityLike } = {}): Promise<void> {
    await this.send('POST', 'triggerTimerEvent', { ids: { flowNodeInstanceId }, identity });
  }
}
