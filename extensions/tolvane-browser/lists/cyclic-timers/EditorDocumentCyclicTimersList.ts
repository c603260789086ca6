import type { EngineClient } from '../../../../engine-client/EngineClient';
import type { Identity } from '../../../../engine-client/identity/Identity';
import type { CronjobConfiguration, CronjobQuery, CronjobSortableColumns } from '../../../../engine-client/records/CronjobConfiguration';
import type { FilterValue } from '../../../../engine-client/records/queries';
import type { DocumentMetadata } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import { EngineListModel, type LoadedRows } from '../EngineListModel';
import { createDateBound, createSearch } from '../searchFilter';
import { cyclicTimersList } from './cyclicTimersList';

const limit = 100;

/** The start events that an engine triggers by the clock: the first hundred in the chosen order. */
export class EditorDocumentCyclicTimersList extends EngineListModel<CronjobConfiguration> {
  constructor(uri: string, metadata: DocumentMetadata, halvek: Halvek) {
    super(cyclicTimersList, uri, metadata, halvek, ['processModelId', 'DESC']);
  }

  protected override async query({ cronjobs }: EngineClient, identity: Identity): Promise<LoadedRows<CronjobConfiguration>> {
    const sortSettings = { sortBy: this.sortBy as CronjobSortableColumns, sortDir: this.sortDir };
    const answer = await cronjobs.query(this.buildQuery(), { identity, limit, sortSettings, includeCount: this.showCount });
    return { rows: answer.cronjobs, totalCount: answer.totalCount };
  }

  private buildQuery(): CronjobQuery {
    const { filters, filterUsesPartialMatching } = this;
    const search = (key: string) => createSearch(filters[key], filterUsesPartialMatching);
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
