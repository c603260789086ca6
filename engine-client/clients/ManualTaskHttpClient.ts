/*
 * Queries manual tasks, finishes them and offers subscriptions to their waiting and finishing. The
 * query is the shared one for flow node instances, fixed to a single type.
 */
import type { IdentityLike } from '../identity/IdentityAccessor';
import { withSubscriptions } from '../notifications/subscriptions';
import { BpmnType } from '../process-model/enumerations';
import type { FlowNodeInstance, FlowNodeInstanceQuery, FlowNodeInstanceSortableColumns } from '../records/FlowNodeInstance';
import type { ListResult, QueryOptions } from '../records/queries';
import { flowNodeInstanceList } from './flowNodeInstanceList';

export class ManualTaskHttpClient extends withSubscriptions('onManualTaskWaiting', 'onManualTaskFinished') {
  async query(
    filter: FlowNodeInstanceQuery,
    options?: QueryOptions<FlowNodeInstanceSortableColumns>,
  ): Promise<ListResult<'manualTasks', FlowNodeInstance>> {
    // The type comes after the spread, so a `flowNodeType` in the caller's filter can't widen the
    // result to other tasks.
    const { totalCount, items } = await this.queryList(flowNodeInstanceList, { ...filter, flowNodeType: BpmnType.manualTask }, options);
    return { totalCount, manualTasks: items };
  }

  async finishManualTask(manualTaskInstanceId: string, identity?: IdentityLike): Promise<void> {
    // A manual task has no result to hand over, hence the empty body.
    await this.send('PUT', 'finishManualTask', { ids: { manualTaskInstanceId }, body: {}, identity });
  }
}
