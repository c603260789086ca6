/*
 * Deploys process definitions as XML texts, reads them by page, by their own id or by that of a
 * process model, and deletes them. Answers of the reading methods pass through
 * `mapProcessDefinition` before they reach the caller. Starting processes is inherited from
 * `ProcessStartingClient`.
 */
import { NotImplementedError } from '../errors/errors';
import type { IdentityLike } from '../identity/IdentityAccessor';
import type { DeployedProcessDefinition } from '../records/DeployedProcessDefinition';
import { mapProcessDefinition, type Raw } from '../records/mappers';
import type { ListResult, QueryOptions } from '../records/queries';
import { ProcessStartingClient } from './ProcessStartingClient';

interface ReadOptions {
  includeXml?: boolean;
  identity?: IdentityLike;
}

/** Deploys diagrams, reads and removes them. */
export class ProcessDefinitionHttpClient extends ProcessStartingClient {
  /**
   * The XML is left out unless asked for, whereas the total count is asked for unless declined.
   * Everything not named here counts as paging.
   */
  async getAll({
    includeXml = false,
    includeCount = true,
    identity,
    signal,
    ...page
  }: Omit<QueryOptions, 'sortSettings'> & ReadOptions = {}): Promise<ListResult<'processDefinitions', DeployedProcessDefinition>> {
    const parameters = { includeXml, includeCount };
    const answer = await this.send<Raw>('GET', 'getProcessDefinitions', { page, parameters, identity, signal });
    // The answer is an object around the list, so the list is read out of it first and each entry
    // is mapped on its own.
    const processDefinitions = this.readList(answer, 'processDefinitions', page.limit).map(mapProcessDefinition);
    return { totalCount: answer.totalCount as number, processDefinitions };
  }

  async getById(processDefinitionId: string, { includeXml = false, identity }: ReadOptions = {}): Promise<DeployedProcessDefinition> {
    const request = { ids: { processDefinitionId }, parameters: { includeXml }, identity };
    return mapProcessDefinition(await this.send('GET', 'getProcessDefinitionById', request));
  }

  /**
   * Takes the id of a process model, not that of the definition that contains it; `getById` is for
   * the latter.
   */
  async getByProcessModelId(
    processModelId: string,
    { includeXml = false, identity }: ReadOptions = {},
  ): Promise<DeployedProcessDefinition> {
    const request = { ids: { processModelId }, parameters: { includeXml }, identity };
    return mapProcessDefinition(await this.send('GET', 'getProcessDefinitionForProcessModel', request));
  }

  /**
   * One text or several go into the same field, as the caller gave them.
   */
  async persistProcessDefinitions(
    xml: string | string[],
    { overwriteExisting, identity }: { overwriteExisting?: boolean; identity?: IdentityLike } = {},
  ): Promise<void> {
    await this.send('POST', 'persistProcessDefinitions', { body: { xml, overwriteExisting }, identity });
  }

  /**
   * Being async, it doesn't throw at the call but returns a promise that is rejected, without
   * sending any request.
   */
  async deployFiles(): Promise<never> {
    throw new NotImplementedError(
      'Deploying files is only supported in the server-side runtime. Pass their texts to persistProcessDefinitions.',
    );
  }

  async deleteById(processDefinitionId: string, identity?: IdentityLike, deleteAllRelatedData = false): Promise<void> {
    // False becomes undefined, so that not wanting the related data deleted is the same request as
    // not mentioning it.
    const parameters = { delete_all_related_data: deleteAllRelatedData || undefined };
    await this.send('DELETE', 'deleteProcessDefinition', { ids: { processDefinitionId }, parameters, identity });
  }
}
