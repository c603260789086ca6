/*
 * Queries user tasks and carries each through its reservation and its completion. Queries use the
 * shared flow node instance list, while every change is a single request that names the task by
 * its instance id. No state is kept here between the calls.
 */
import type { IdentityLike } from '../identity/IdentityAccessor';
import { withSubscriptions } from '../notifications/subscriptions';
import { BpmnType } from '../process-model/enumerations';
import type { FlowNodeInstance, FlowNodeInstanceQuery, FlowNodeInstanceSortableColumns } from '../records/FlowNodeInstance';
import type { ListResult, QueryOptions } from '../records/queries';
import { flowNodeInstanceList } from './flowNodeInstanceList';

/** Tasks for people: one reserves them, answers their form and so finishes them. */
export class UserTaskHttpClient extends withSubscriptions(
  'onUserTaskWaiting',
  'onUserTaskFinished',
  'onUserTaskReserved',
  'onUserTaskReservationCanceled',
) {
  async query(
    filter: FlowNodeInstanceQuery,
    options?: QueryOptions<FlowNodeInstanceSortableColumns>,
  ): Promise<ListResult<'userTasks', FlowNodeInstance>> {
    // As the last member, the fixed type wins over a `flowNodeType` in the caller's filter.
    const { totalCount, items } = await this.queryList(flowNodeInstanceList, { ...filter, flowNodeType: BpmnType.userTask }, options);
    return { totalCount, userTasks: items };
  }

  /**
   * Both ids are plain strings, so the compiler does not notice when they are swapped: the task
   * comes first, then its future owner.
   */
  async reserveUserTaskInstance(identity: IdentityLike, userTaskInstanceId: string, actualOwnerId: string): Promise<void> {
    await this.send('PUT', 'reserveUserTaskInstance', { ids: { userTaskInstanceId }, body: { actualOwnerId }, identity });
  }

  /**
   * Takes no owner id and sends no body: the task's id is all that tells which reservation ends.
   */
  async cancelUserTaskInstanceReservation(identity: IdentityLike, userTaskInstanceId: string): Promise<void> {
    await this.send('DELETE', 'cancelUserTaskInstanceReservation', { ids: { userTaskInstanceId }, identity });
  }

  /**
   * Here the identity comes last and may be left out, unlike in the two reservation methods, where
   * it is required and comes first.
   */
  async finishUserTask(userTaskInstanceId: string, result: unknown, identity?: IdentityLike): Promise<void> {
    // The result is itself the body, not a member of one: `{ approved: true }` is sent just so.
    await this.send('PUT', 'finishUserTask', { ids: { userTaskInstanceId }, body: result, identity });
  }
}
