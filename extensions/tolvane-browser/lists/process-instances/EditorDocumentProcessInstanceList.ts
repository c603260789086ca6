/*
 * Queries an engine for process instances and supplies the rows of one list document. Parameters
 * in the document's URI seed the filters once, in the constructor. From then on query() turns the
 * current filters, sorting and count flag into a single request and maps the answer through
 * createEntry. buildQuery() translates filter values into the engine's fields, and hideChildren()
 * adds the restrictions on child instances. A changed default limit comes in through
 * onSettingChanged() and resets the limit when it concerns this engine.
 */
import type { EngineClient } from '../../../../engine-client/EngineClient';
import type { ProcessInstanceQuery, ProcessInstanceSortableColumns } from '../../../../engine-client/records/ProcessInstance';
import type { FilterValue, QueryOptions } from '../../../../engine-client/records/queries';
import type { DocumentMetadata } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import { getParametersFromDocumentUrl } from '../../../engine-core/shared/documentUris';
import { getListKey } from '../EngineList';
import { type Bounds, EngineListModel, type LoadedRows } from '../EngineListModel';
import { createDateBound, createSearch } from '../searchFilter';
import { createEntry, type ProcessInstanceListEntry } from './ProcessInstanceListEntry';
import { processInstanceList } from './processInstanceList';

/**
 * These filters hold text and go through createSearch, so partial matching applies to them. The
 * version is left out because its stored quotes need separate handling in buildQuery().
 */
const searchedKeys = [
  'correlationId',
  'processInstanceId',
  'processDefinitionId',
  'processModelId',
  'processModelName',
  'ownerId',
  'startEventId',
  'endEventId',
  'parentProcessInstanceId',
  'embeddedProcessModelId',
] as const;

/** The newest instances of an engine, or those that the filters leave. */
export class EditorDocumentProcessInstanceList extends EngineListModel<ProcessInstanceListEntry> {
  constructor(uri: string, metadata: DocumentMetadata, halvek: Halvek) {
    super(processInstanceList, uri, metadata, halvek, ['createdAt', 'DESC']);
    const { correlationId, state } = getParametersFromDocumentUrl(uri);
    // The URI's parameters win over filters that the base class has set, and a missing or empty
    // one changes nothing. A state becomes a one-element array, the form in which the state filter
    // is kept elsewhere: state=running gives ['running'].
    this.filters = { ...this.filters, ...(correlationId && { correlationId }), ...(state && { state: [state] }) };
  }

  override get defaultLimit(): number {
    return this.getEngineSetting('defaultLimit');
  }

  protected override onSettingChanged(key: string, changedPart: unknown): void {
    super.onSettingChanged(key, changedPart);
    if (key !== getListKey(this.list, 'defaultLimit')) return;
    // The changed part maps engine URLs to limits. A change for another engine has no entry under
    // this URL, so this list keeps its limit.
    if ((changedPart as Record<string, number> | undefined)?.[this.engineUrl]) void this.resetLimit();
  }

  protected override async query({ processInstances }: EngineClient, options: QueryOptions): Promise<LoadedRows<ProcessInstanceListEntry>> {
    // The options are spread first, so the sorting and the count flag of this list replace any
    // that the caller passes.
    const answer = await processInstances.query(this.buildQuery(), {
      ...options,
      sortSettings: { sortBy: this.sortBy as ProcessInstanceSortableColumns, sortDir: this.sortDir },
      includeCount: this.showCount,
    });
    return { rows: answer.processInstances.map(createEntry), totalCount: answer.totalCount };
  }

  private buildQuery(): ProcessInstanceQuery {
    const { filters } = this;
    const partialMatch = this.filterUsesPartialMatching;
    const duration = filters.durationInMilliseconds as Bounds | undefined;
    const { processModelVersion: version } = filters;
    const isPartOfVersion = partialMatch && typeof version === 'string';
    // Order matters in this object. hideChildren() comes after the searched keys so that its null
    // or undefined replaces a text typed for the same field. The lower duration bound drops by one
    // because the engine compares strictly: 5000 is sent as 4999, which lets an instance of
    // exactly 5000 ms through.
    return {
      ...Object.fromEntries(searchedKeys.map((key) => [key, createSearch(filters[key], partialMatch)])),
      // engines keep the version as JSON: a whole one is found with its quotes
      processModelVersion: createSearch(isPartOfVersion || !version ? version : JSON.stringify(String(version).trim()), isPartOfVersion),
      ...(['state', 'startEventType', 'endEventType', 'startedByRootAccessToken'] as const).reduce<ProcessInstanceQuery>(
        (query, key) => Object.assign(query, { [key]: filters[key] as FilterValue | undefined }),
        {},
      ),
      ...this.hideChildren(),
      createdAfter: createDateBound(filters.createdAt, 'after'),
      createdBefore: createDateBound(filters.createdAt, 'before'),
      finishedAfter: createDateBound(filters.finishedAt, 'after'),
      finishedBefore: createDateBound(filters.finishedAt, 'before'),
      durationInMillisecondsGreaterThan: duration?.greaterThan && Number(duration.greaterThan) - 1, // for the user it means "or equal"
      durationInMillisecondsLessThan: duration?.lessThan,
    };
  }

  /** Null asks for instances that have no such field. Older engines have no instances of embedded sub-processes. */
  private hideChildren(): ProcessInstanceQuery {
    const { hideChildProcessInstances, hideEmbeddedChildProcessInstances } = this.filters;
    const hasEmbedded = this.halvek.engines.engineSupportsReworkedSubProcesses(this.engineUrl);
    // The second spread must follow the first: when both apply, embeddedProcessModelId ends as
    // null and not undefined. An engine without reworked sub-processes gets that null whatever the
    // filters say.
    return {
      ...(hideChildProcessInstances === true && { parentProcessInstanceId: null, embeddedProcessModelId: undefined }),
      ...((hideEmbeddedChildProcessInstances === true || !hasEmbedded) && { embeddedProcessModelId: null }),
    };
  }
}
