/*
 * Queries flow node instances of every type, finishes waiting tasks and triggers messages and
 * signals. It sends to the same routes as the specialised clients, so a change to one of these
 * requests usually concerns both places.
 */
import { BaseClient } from '../http/BaseClient';
import type { IdentityLike } from '../identity/IdentityAccessor';
import type { FlowNodeInstance, FlowNodeInstanceQuery, FlowNodeInstanceSortableColumns } from '../records/FlowNodeInstance';
import type { ListResult, QueryOptions } from '../records/queries';
import { flowNodeInstanceList } from './flowNodeInstanceList';
import { getTriggerRequest, type TriggerOptions } from './getTriggerRequest';

/** Finds the executions of flow nodes, and lets waiting ones go on as the clients of tasks and events do. */
export class FlowNodeInstanceHttpClient extends BaseClient {
  async query(
    filter: FlowNodeInstanceQuery,
    options?: QueryOptions<FlowNodeInstanceSortableColumns>,
  ): Promise<ListResult<'flowNodeInstances', FlowNodeInstance>> {
    // The filter goes out as the caller gave it; the clients of events and manual tasks add a type
    // of their own at this point.
    const { totalCount, items } = await this.queryList(flowNodeInstanceList, filter, options);
    return { totalCount, flowNodeInstances: items };
  }

  async finishUntypedTask(flowNodeInstanceId: string, identity?: IdentityLike, useLegacyEndpoint?: boolean): Promise<void> {
    // The same id is entered under both names, so that one object serves whichever of the two
    // routes is chosen below.
    const ids = { untypedTaskInstanceId: flowNodeInstanceId, emptyActivityInstanceId: flowNodeInstanceId };
    // Only a literal true selects the older route; leaving the argument out selects
    // `finishUntypedTask`.
    await this.send('PUT', useLegacyEndpoint === true ? 'finishEmptyActivity' : 'finishUntypedTask', { ids, body: {}, identity });
  }

  async finishManualTask(flowNodeInstanceId: string, identity?: IdentityLike): Promise<void> {
    await this.send('PUT', 'finishManualTask', { ids: { manualTaskInstanceId: flowNodeInstanceId }, body: {}, identity });
  }

  async finishUserTask(flowNodeInstanceId: string, result: unknown, identity?: IdentityLike): Promise<void> {
    // The result is itself the body, not wrapped in an object; the other two kinds of task send an
    // empty object.
    await this.send('PUT', 'finishUserTask', { ids: { userTaskInstanceId: flowNodeInstanceId }, body: result, identity });
  }

  async triggerMessageEvent(messageName: string, options?: TriggerOptions): Promise<void> {
    await this.send('POST', 'triggerMessageEvent', getTriggerRequest(messageName, options));
  }

  async triggerSignalEvent(signalName: string, options?: TriggerOptions): Promise<void> {
    await this.send('POST', 'triggerSignalEvent', getTriggerRequest(signalName, options));
  }
}
