/*
 * Reads process models by page, by id or by one of their instances, enables and disables them, and
 * deletes the definition behind one. Starting them is inherited from `ProcessStartingClient`.
 * Reads by page and by id return the answer as it comes.
 */
import type { IdentityLike } from '../identity/IdentityAccessor';
import type { ProcessModel } from '../records/DeployedProcessDefinition';
import { mapProcessModel } from '../records/mappers';
import type { ListResult, QueryOptions } from '../records/queries';
import { ProcessStartingClient } from './ProcessStartingClient';

/** Reads single processes, switches them on and off. */
export class ProcessModelHttpClient extends ProcessStartingClient {
  /**
   * Takes no sort settings. The total count is asked for unless the caller declines it, and the
   * remaining options form the page.
   */
  async getAll({
    includeCount = true,
    identity,
    ...page
  }: Omit<QueryOptions, 'sortSettings'> = {}): Promise<ListResult<'processModels', ProcessModel>> {
    return this.send('GET', 'getAllProcessModels', { page, parameters: { includeCount }, identity });
  }

  async getById(processModelId: string, identity?: IdentityLike): Promise<ProcessModel> {
    return this.send('GET', 'getProcessModelById', { ids: { processModelId }, identity });
  }

  async getByProcessInstanceId(processInstanceId: string, identity?: IdentityLike): Promise<ProcessModel> {
    // This answer passes through `mapProcessModel` before it is returned.
    return mapProcessModel(await this.send('GET', 'getProcessModelForProcessInstance', { ids: { processInstanceId }, identity }));
  }

  /**
   * The id is that of the process model, but what is deleted is the definition it belongs to.
   */
  async deleteDefinitionByProcessModelId(
    processModelId: string,
    { force, deleteAllRelatedData, identity }: { force?: boolean; deleteAllRelatedData?: boolean; identity?: IdentityLike } = {},
  ): Promise<void> {
    // Both flags become undefined unless they are true, so false and a missing flag make the same
    // request.
    const parameters = { force: force || undefined, delete_all_related_data: deleteAllRelatedData || undefined };
    await this.send('DELETE', 'deleteProcessDefinitionByProcessModelId', { ids: { processModelId }, parameters, identity });
  }

  async enableProcessModel(processModelId: string, identity?: IdentityLike): Promise<void> {
    await this.send('POST', 'enableProcessModel', { ids: { processModelId }, identity });
  }

  async disableProcessModel(processModelId: string, identity?: IdentityLike): Promise<void> {
    await this.send('POST', 'disableProcessModel', { ids: { processModelId }, identity });
  }
}
