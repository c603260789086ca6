/*
 * Queries data object instances through the inherited `queryList` and returns them with their
 * total count.
 */
import { BaseClient, type List } from '../http/BaseClient';
import type { DataObjectInstance, DataObjectInstanceQuery } from '../records/DataObjectInstance';
import { mapDataObjectInstance } from '../records/mappers';
import type { ListResult, QueryOptions } from '../records/queries';

/**
 * The route and the name differ here: the request goes to `getDataObjects`, but the list is called
 * `dataObjectInstances`. Don't derive one from the other.
 */
const dataObjectInstanceList: List<DataObjectInstance> = {
  route: 'getDataObjects',
  name: 'dataObjectInstances',
  map: mapDataObjectInstance,
};

/** Reads the values of data objects. */
export class DataObjectInstanceHttpClient extends BaseClient {
  async query(filter: DataObjectInstanceQuery, options?: QueryOptions): Promise<ListResult<'dataObjectInstances', DataObjectInstance>> {
    const { totalCount, items } = await this.queryList(dataObjectInstanceList, filter, options);
    return { totalCount, dataObjectInstances: items };
  }
}
