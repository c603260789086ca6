/*
 * Shows one engine's cronjobs as a list, with loading, check marks and refreshing left to the base
 * class. A load there calls `query`, which sends the user's filters and order along, so the rows
 * are shown in the order of the answer.
 */
import type { EngineClient } from '../../../../engine-client/EngineClient';
import type { CronjobConfiguration, CronjobQuery, CronjobSortableColumns } from '../../../../engine-client/records/CronjobConfiguration';
import type { FilterValue, QueryOptions } from '../../../../engine-client/records/queries';
import type { DocumentMetadata } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import { EngineListModel, type LoadedRows } from '../EngineListModel';
import { createDateBound, createSearch } from '../searchFilter';
import { cyclicTimersList } from './cyclicTimersList';

/** The start events that an engine triggers by the clock. */
export class EditorDocumentCyclicTimersList extends EngineListModel<CronjobConfiguration> {
  constructor(uri: string, metadata: DocumentMetadata, halvek: Halvek) {
    // The fallback for column and direction, each used on its own when the stored metadata holds
    // no valid one.
    super(cyclicTimersList, uri, metadata, halvek, ['processModelId', 'DESC']);
  }

  /**
   * The base constructor already reads this, so it can't depend on a field set in this class.
   * After `increaseLimit(50)` the limit is 150, and `resetLimit` brings back 100.
   */
  override get defaultLimit(): number {
    return 100;
  }

  protected override async query({ cronjobs }: EngineClient, options: QueryOptions): Promise<LoadedRows<CronjobConfiguration>> {
    const sortSettings = { sortBy: this.sortBy as CronjobSortableColumns, sortDir: this.sortDir };
    const answer = await cronjobs.query(this.buildQuery(), { ...options, sortSettings, includeCount: this.showCount });
    return { rows: answer.cronjobs, totalCount: answer.totalCount };
  }

  private buildQuery(): CronjobQuery {
    const { filters, filterUsesPartialMatching } = this;
    const search = (key: string) => createSearch(filters[key], filterUsesPartialMatching);
    // `applyBound` keeps both ends of a date range under one key, which is split into two fields
    // here. `enabled` is passed on as it is, so false still counts as a filter.
    return {
      processDefinitionId: search('processDefinitionId'),
      processModelId: search('processModelId'),
      startEventId: search('startEventId'),
      crontab: search('crontab'),
      enabled: filters.enabled as FilterValue | undefined,
      lastTriggerDateBefore: createDateBound(filters.lastTriggerDate, 'before'),
      lastTriggerDateAfter: createDateBound(filters.lastTriggerDate, 'after'),
      nextTriggerDateBefore: createDateBound(filters.nextTriggerDate, 'before'),
      nextTriggerDateAfter: createDateBound(filters.nextTriggerDate, 'after'),
    };
  }
}
