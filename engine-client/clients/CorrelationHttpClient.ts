/*
 * Reads correlations, a page of them or a single one by its id, and returns the answers unmapped.
 */
import { BaseClient } from '../http/BaseClient';
import type { IdentityLike } from '../identity/IdentityAccessor';
import type { QueryOptions } from '../records/queries';

interface CorrelationOptions {
  includeProcessInstances?: boolean;
  identity?: IdentityLike;
}

/** Reads correlations, as the engine sends them. */
export class CorrelationHttpClient extends BaseClient {
  async getAll(options: QueryOptions & CorrelationOptions = {}): Promise<unknown> {
    // What is left after taking out the three named options is the paging, so a new option that is
    // not paging must be taken out here too.
    const { includeProcessInstances, includeCount = true, identity, ...page } = options;
    // this flag alone stands before the page
    const filter = { includeProcessInstances: includeProcessInstances || undefined };
    return this.send('GET', 'getCorrelations', { filter, page, parameters: { includeCount }, identity });
  }

  async getById(correlationId: string, { includeProcessInstances, identity }: CorrelationOptions = {}): Promise<unknown> {
    // False becomes undefined, so that false and a missing flag make the same request.
    const parameters = { includeProcessInstances: includeProcessInstances || undefined };
    return this.send('GET', 'getCorrelationById', { ids: { correlationId }, parameters, identity });
  }
}
