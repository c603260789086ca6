/*
 * Queries process instances, reads their relatives, definition and model, and changes, ends,
 * retries or deletes them. Most methods are a single request; the two that delete are not, because
 * a long list of ids or a long filter may not fit into one. Both then halve their input and call
 * themselves with each half. Both also guard against a request without any condition, which would
 * delete everything.
 */
import { BadRequestError } from '../errors/errors';
import { BaseClient, type List, splitLongestList } from '../http/BaseClient';
import type { IdentityLike } from '../identity/IdentityAccessor';
import type { BpmnType } from '../process-model/enumerations';
import type { DeployedProcessDefinition, ProcessModel } from '../records/DeployedProcessDefinition';
import { mapProcessDefinition, mapProcessInstance, mapProcessModel } from '../records/mappers';
import type { ProcessInstance, ProcessInstanceQuery, ProcessInstanceSortableColumns } from '../records/ProcessInstance';
import type { ListResult, QueryOptions } from '../records/queries';

const processInstanceList: List<ProcessInstance> = { route: 'queryProcessInstances', name: 'processInstances', map: mapProcessInstance };

/** An engine answers so when a single one of many ids does not suit it, and then does nothing for the others. */
const refusals: (number | undefined)[] = [400, 404, 409, 422];

/** Finds process instances, ends them, runs them again and deletes them. */
export class ProcessInstanceHttpClient extends BaseClient {
  async query(
    filter: ProcessInstanceQuery,
    { includeXml = false, ...options }: QueryOptions<ProcessInstanceSortableColumns> & { includeXml?: boolean } = {},
  ): Promise<ListResult<'processInstances', ProcessInstance>> {
    // `includeXml` is neither filter nor paging, so it was taken out of the options and travels as
    // a parameter of its own.
    const { totalCount, items } = await this.queryList(processInstanceList, filter, options, { includeXml });
    return { totalCount, processInstances: items };
  }

  async getChildProcessInstanceIds(
    processInstanceId: string,
    {
      identity,
      signal,
      ...parameters
    }: Pick<QueryOptions, 'identity' | 'signal'> & { parentFlowNodeType?: BpmnType; includeNested?: boolean },
  ): Promise<string[]> {
    // Once identity and signal are taken out, `parameters` holds just `parentFlowNodeType` and
    // `includeNested`.
    return this.send('GET', 'getChildProcessInstanceIds', { ids: { processInstanceId }, parameters, identity, signal });
  }

  /** The root comes first. */
  async getAncestorProcessInstanceIds(
    processInstanceId: string,
    { identity, onlyForEmbeddedProcesses }: { onlyForEmbeddedProcesses?: boolean; identity?: IdentityLike },
  ): Promise<string[]> {
    return this.send('GET', 'getAncestorProcessInstanceIds', {
      ids: { processInstanceId },
      parameters: { onlyForEmbeddedProcesses },
      identity,
    });
  }

  async getProcessDefinition(
    processInstanceId: string,
    { includeXml = false, identity }: { includeXml?: boolean; identity?: IdentityLike } = {},
  ): Promise<DeployedProcessDefinition> {
    const request = { ids: { processInstanceId }, parameters: { includeXml }, identity };
    return mapProcessDefinition(await this.send('GET', 'getProcessDefinitionForProcessInstance', request));
  }

  async getProcessModel(processInstanceId: string, identity?: IdentityLike): Promise<ProcessModel> {
    return mapProcessModel(await this.send('GET', 'getProcessModelForProcessInstance', { ids: { processInstanceId }, identity }));
  }

  async transferOwnership(processInstanceId: string, newOwner: unknown, identity?: IdentityLike): Promise<void> {
    await this.send('PUT', 'changeProcessInstanceOwner', { ids: { processInstanceId }, body: { newOwner }, identity });
  }

  async terminateProcessInstance(processInstanceId: string, identity?: IdentityLike): Promise<void> {
    await this.send('PUT', 'terminateProcessInstances', { ids: { processInstanceId }, body: {}, identity });
  }

  async retryProcessInstance(
    processInstanceId: string,
    options: { flowNodeInstanceId?: string; updateProcessModel?: boolean; newStartToken?: unknown; identity?: IdentityLike } = {},
  ): Promise<void> {
    const { flowNodeInstanceId, updateProcessModel, newStartToken, identity } = options;
    // The two choices go out as parameters under their snake case names, the new token in the
    // body. An empty id and a false flag become undefined.
    const parameters = { flow_node_instance_id: flowNodeInstanceId || undefined, update_process_model: updateProcessModel || undefined };
    await this.send('PUT', 'retryProcessInstance', { ids: { processInstanceId }, parameters, body: { newStartToken }, identity });
  }

  /**
   * What is gone already is no failure. Instances that can't be deleted don't hold up the others; their errors come together, one for each.
   * Many take several requests, of which none is sent any more after the signal.
   */
  async deleteProcessInstances(
    processInstanceIds: string | string[],
    deleteAllRelatedData = false,
    identity?: IdentityLike,
    signal?: AbortSignal,
  ): Promise<void> {
    // Runs again for each half, so an abort between two requests stops the next one. The signal
    // isn't handed to the request itself: one that is under way runs to its end.
    signal?.throwIfAborted();
    const ids = [processInstanceIds].flat();
    if (ids.length === 0) return; // without an id the engine would delete all
    const parameters = { process_instance_ids: ids, delete_all_related_data: deleteAllRelatedData || undefined };
    const isSingle = ids.length === 1;
    // A single id is sent whatever its length, since it can't be halved any further.
    if (isSingle || !this.isTooLong('deleteProcessInstances', { parameters })) {
      try {
        // The await matters: without it a rejected request would leave the method past this catch.
        return await this.send('DELETE', 'deleteProcessInstances', { parameters, identity });
      } catch (error) {
        const { code } = error as { code?: number };
        // For a single id, 404 means that the instance is gone already. With several ids it
        // doesn't tell which one is missing, so they are halved until the missing one stands
        // alone.
        if (isSingle && code === 404) return;
        // Other failures, such as a 500, say nothing about single ids, so halving would only
        // repeat them.
        if (isSingle || !refusals.includes(code)) throw error;
      }
    }
    // At least two ids arrive here, because a single one has returned or thrown above. Neither
    // half is thus empty and the halving comes to an end: 5 ids become 3 and 2.
    const middle = Math.ceil(ids.length / 2);
    const errors: Error[] = [];
    // One after the other, and a failing half doesn't stop the next. If b of a, b, c is refused
    // with 409, the requests are abc, ab, a, b, c: a and c are deleted and one error remains.
    for (const half of [ids.slice(0, middle), ids.slice(middle)]) {
      await this.deleteProcessInstances(half, deleteAllRelatedData, identity, signal).catch((error: Error) => {
        // A half that was itself split brings its errors one by one. Any other error stands for
        // the whole half and is entered once for each id, so a 500 for 3 ids counts three times.
        errors.push(...(error instanceof AggregateError ? error.errors : half.map(() => error)));
      });
    }
    // Equal messages are joined into one line, while `errors` keeps every entry.
    if (errors.length > 0) throw new AggregateError(errors, [...new Set(errors.map(({ message }) => message))].join('\n'));
  }

  async delete(filter: ProcessInstanceQuery, deleteAllRelatedData = false, identity?: IdentityLike): Promise<void> {
    // An empty list counts as no condition, just like undefined, and so does a filter without any
    // fields.
    const isEmpty = Object.values(filter).every((value) => value === undefined || (Array.isArray(value) && value.length === 0));
    if (isEmpty) throw new BadRequestError('Deleting process instances needs a filter: without one the engine would delete all.');
    const parameters = { delete_all_related_data: deleteAllRelatedData || undefined };
    // Null means that the request is short enough. It also goes out in one piece when
    // `splitLongestList` has no halves to give.
    const halves = this.isTooLong('deleteProcessInstances', { filter, parameters }) ? splitLongestList(filter) : null;
    if (!halves) return this.send('DELETE', 'deleteProcessInstances', { filter, parameters, identity });
    // Each half is checked for its length again and may be split further. Unlike
    // `deleteProcessInstances`, a failure ends the loop: later halves are not sent, and what
    // earlier ones deleted stays deleted.
    for (const half of halves) await this.delete(half, deleteAllRelatedData, identity);
  }
}
