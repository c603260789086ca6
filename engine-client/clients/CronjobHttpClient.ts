/*
 * Queries cronjob configurations and switches single ones on and off. The query runs through the
 * inherited `queryList` with the list description below, while the switches are plain POST
 * requests whose answer is dropped.
 */
import { BaseClient, type List } from '../http/BaseClient';
import type { IdentityLike } from '../identity/IdentityAccessor';
import type { CronjobConfiguration, CronjobQuery, CronjobSortableColumns } from '../records/CronjobConfiguration';
import { mapCronjobConfiguration } from '../records/mappers';
import type { ListResult, QueryOptions } from '../records/queries';

const cronjobList: List<CronjobConfiguration> = { route: 'queryCronjobs', name: 'cronjobs', map: mapCronjobConfiguration };

/** Finds start events with a cyclic timer, and switches them on and off. */
export class CronjobHttpClient extends BaseClient {
  async query(filter: CronjobQuery, options?: QueryOptions<CronjobSortableColumns>): Promise<ListResult<'cronjobs', CronjobConfiguration>> {
    // `queryList` calls its entries `items` for every kind of list; the result gives them the name
    // that callers of this client expect.
    const { totalCount, items } = await this.queryList(cronjobList, filter, options);
    return { totalCount, cronjobs: items };
  }

  /**
   * It takes both ids to name a cronjob: the process model and the flow node within it.
   */
  async enableCronjob(processModelId: string, flowNodeId: string, identity?: IdentityLike): Promise<void> {
    await this.send('POST', 'enableCronjob', { ids: { processModelId, flowNodeId }, identity });
  }

  async disableCronjob(processModelId: string, flowNodeId: string, identity?: IdentityLike): Promise<void> {
    await this.send('POST', 'disableCronjob', { ids: { processModelId, flowNodeId }, identity });
  }
}
