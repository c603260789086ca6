/*
 * Lists untyped tasks and finishes them over HTTP. A query goes through the flow node instance
 * list that other task clients share, narrowed to one flow node type, and its items come back
 * under `tasks`.
 */
import type { IdentityLike } from '../identity/IdentityAccessor';
import { withSubscriptions } from '../notifications/subscriptions';
import { BpmnType } from '../process-model/enumerations';
import type { FlowNodeInstance, FlowNodeInstanceQuery, FlowNodeInstanceSortableColumns } from '../records/FlowNodeInstance';
import type { ListResult, QueryOptions } from '../records/queries';
import { flowNodeInstanceList } from './flowNodeInstanceList';

export class UntypedTaskHttpClient extends withSubscriptions('onUntypedTaskWaiting', 'onUntypedTaskFinished') {
  async query(
    filter: FlowNodeInstanceQuery,
    options?: QueryOptions<FlowNodeInstanceSortableColumns>,
  ): Promise<ListResult<'tasks', FlowNodeInstance>> {
    // The type is spread in last, so a `flowNodeType` in the caller's filter is overwritten and
    // cannot widen the query to other flow nodes.
    const { totalCount, items } = await this.queryList(flowNodeInstanceList, { ...filter, flowNodeType: BpmnType.untypedTask }, options);
    return { totalCount, tasks: items };
  }

  /** Older engines call these tasks empty activities and know them only at the legacy endpoint. */
  async finishTask(untypedTaskInstanceId: string, identity?: IdentityLike, useLegacyEndpoint?: boolean): Promise<void> {
    // The same id goes under both names, so the choice of endpoint below leaves the ids as they
    // are.
    const ids = { untypedTaskInstanceId, emptyActivityInstanceId: untypedTaskInstanceId };
    // Only a literal `true` picks the legacy endpoint; leaving the flag out means the current one.
    await this.send('PUT', useLegacyEndpoint === true ? 'finishEmptyActivity' : 'finishUntypedTask', { ids, body: {}, identity });
  }
}
