import { DisposableStore } from '../../../base/DisposableStore';
import type { EngineClient } from '../../../engine-client/EngineClient';
import type { QueryOptions } from '../../../engine-client/records/queries';
import type { DocumentMetadata } from '../../../workbench/editors/EditorDocument';
import { EditorDocumentModel } from '../../../workbench/editors/EditorDocumentModel';
import type { EngineInfo } from '../../../workbench/engines/EngineInfo';
import type { FileHandlingService } from '../../../workbench/files/FileHandlingService';
import type { Halvek } from '../../../workbench/Halvek';
import { askEngineQuietly } from '../../engine-core/shared/askEngine';
import { extractEngineUrlFromDocumentUrl } from '../../engine-core/shared/documentUris';
import { EngineAnnouncements } from '../../engine-core/shared/EngineAnnouncements';
import type { LoadingState } from '../../engine-core/shared/ListLoadingIndicator';
import { ColumnSettings, type PerEngine } from './ColumnSettings';
import { type EngineList, getListKey } from './EngineList';
import { type CheckState, ListedRows, type RowGroup } from './ListedRows';
import { ListRefresh } from './ListRefresh';

export type Filters = Record<string, unknown>;
export type Bounds = Record<string, string | number>;

/** What all rows have. */
export interface EngineRow {
  processDefinitionId: string;
}

export interface LoadedRows<Row> {
  rows: Row[];
  /** How many there are in all, when the engine has counted. */
  totalCount?: number;
}

/** An engine that does not come back within this time counts as gone. */
const gracePeriod = 60_000;

/** So many new rows may come between two loads without pushing a checked one off the list. */
const pushedRows = 100;

/** A document with a table of what one engine holds: its rows, and what the user has made of them. */
export abstract class EngineListModel<Row extends EngineRow = EngineRow> extends EditorDocumentModel<null> {
  readonly engineUrl: string;
  readonly columns: ColumnSettings;
  refreshedAt: Date | null = null;
  sortBy: string;
  sortDir: 'ASC' | 'DESC';
  filters: Filters;
  loadingState: LoadingState = 'idle';
  hasFailed = false;
  /** Whether the listed rows are those that filters have left. */
  isFiltered = false;
  protected loaded: LoadedRows<Row> = { rows: [] };
  private limit: number;
  private readonly listed: ListedRows<Row>;
  private openGroupIds: string[] = [];
  private readonly refreshing: ListRefresh;
  private readonly subscriptions = new DisposableStore();
  private readonly announcements: EngineAnnouncements;
  private graceTimer?: ReturnType<typeof setTimeout>;

  static async create<Model extends EngineListModel>(
    this: new (
      uri: string,
      metadata: DocumentMetadata,
      halvek: Halvek,
    ) => Model,
    uri: string,
    _currentData: unknown,
    metadata: DocumentMetadata | null,
    _files: FileHandlingService,
    halvek: Halvek,
  ): Promise<Model> {
    const model = new this(uri, metadata ?? {}, halvek);
    model.start();
    return model;
  }

  constructor(
    readonly list: EngineList<Row>,
    uri: string,
    { currentColumnToSortBy, currentSortDirection, filterSettings }: DocumentMetadata,
    protected readonly halvek: Halvek,
    defaultSort: [column: string, direction: 'ASC' | 'DESC'],
  ) {
    super(uri);
    this.engineUrl = extractEngineUrlFromDocumentUrl(uri) ?? '';
    this.columns = new ColumnSettings(list, this.engineUrl, halvek);
    this.listed = new ListedRows(list);
    this.limit = this.defaultLimit;
    const isColumn = list.columns.some(({ key, isSortable }) => key === currentColumnToSortBy && isSortable !== false);
    this.sortBy = isColumn ? (currentColumnToSortBy as string) : defaultSort[0];
    this.sortDir = currentSortDirection === 'ASC' || currentSortDirection === 'DESC' ? currentSortDirection : defaultSort[1];
    this.filters = { ...(filterSettings as Filters | undefined) };
    this.refreshing = new ListRefresh(
      (signal) => this.load(signal),
      () => this.autoRefresh && this.isVisible(),
    );
    this.announcements = new EngineAnnouncements(halvek.engines, this.engineUrl, list.notifications, (method, message) => {
      if (method === 'onProcessUndeployed') {
        const ids = [message.processDefinitionId ?? []].flat();
        this.listed.uncheck(({ processDefinitionId }) => ids.includes(processDefinitionId));
        this.publishCheckedRows();
      }
      this.refreshing.whenDue();
    });
  }

  /** Asks the engine for the rows, with the filters and the order that it can apply. */
  protected abstract query(client: EngineClient, options: QueryOptions): Promise<LoadedRows<Row>>;

  /** The loaded rows that are shown, in their order. */
  protected arrange(rows: Row[]): Row[] {
    return rows;
  }

  /** How many rows are listed until the user wants more. */
  get defaultLimit(): number {
    return Number.POSITIVE_INFINITY;
  }

  get rows(): Row[] {
    return this.listed.rows;
  }

  get totalCount(): number | undefined {
    return this.loaded.totalCount;
  }

  /** Without a count there may be more wherever the limit is reached. */
  get mayHaveMore(): boolean {
    return this.totalCount === undefined ? this.rows.length >= this.limit : this.rows.length < this.totalCount;
  }

  async increaseLimit(count: number): Promise<void> {
    this.limit += count;
    await this.refresh();
  }

  async resetLimit(): Promise<void> {
    this.limit = this.defaultLimit;
    await this.refresh();
  }

  get groups(): RowGroup<Row>[] {
    return this.listed.groups;
  }

  get isLoading(): boolean {
    return this.refreshing.isLoading;
  }

  get engineInfo(): EngineInfo | undefined {
    return this.halvek.engines.getEngineInfoFromCache(this.engineUrl);
  }

  get engineName(): string {
    return this.halvek.engines.getEngineName(this.engineUrl);
  }

  /** By the column's key. */
  get columnVisibility(): Record<string, boolean> {
    return this.columns.visibility;
  }

  get autoRefresh(): boolean {
    return this.getSetting('autoRefresh');
  }

  get filterUsesPartialMatching(): boolean {
    return this.getSetting('filterUsesPartialMatching');
  }

  get showCount(): boolean {
    return this.list.isLimited && this.getEngineSetting<boolean>('queryCountEnabled');
  }

  /** That of this engine, or else of all. */
  protected getEngineSetting<Value>(name: string): Value {
    const values = this.getSetting<PerEngine<Value>>(name);
    const defaults = this.halvek.settings.getDefault<PerEngine<Value>>(getListKey(this.list, name));
    return values[this.engineUrl] ?? values['*'] ?? defaults['*']!;
  }

  private getSetting<Value>(name: string): Value {
    return this.halvek.settings.get(getListKey(this.list, name));
  }

  /** As the engine told them last. */
  get checkedRows(): Row[] {
    return this.rows.filter((row) => this.listed.isChecked(row));
  }

  getCheckState(group: RowGroup<Row>): CheckState {
    return this.listed.getCheckState(group);
  }

  getCheckStateOfAll(): CheckState {
    return this.listed.getCheckStateOfAll();
  }

  toggleSelectAll(isChecked: boolean): void {
    this.listed.toggleAll(isChecked);
    this.publishCheckedRows();
  }

  toggleChecked(row: Row): void {
    this.listed.toggle(row);
    this.publishCheckedRows();
  }

  setActiveRow(row: Row): void {
    this.updateMetadata({ activeRowId: this.list.getRowId(row) });
  }

  isGroupOpen(row: Row): boolean {
    return this.openGroupIds.includes(this.list.getRowId(row));
  }

  toggleGroup(row: Row): void {
    const id = this.list.getRowId(row);
    this.openGroupIds = this.isGroupOpen(row) ? this.openGroupIds.filter((other) => other !== id) : [...this.openGroupIds, id];
    this.setActiveRow(row);
  }

  saveScrollPosition(scrollPosition: object): void {
    this.updateMetadata({ scrollPosition });
  }

  /** The same column once more turns the order round. */
  async sort(column: string): Promise<void> {
    if (column === this.sortBy) this.sortDir = this.sortDir === 'ASC' ? 'DESC' : 'ASC';
    this.sortBy = column;
    this.updateMetadata({ currentColumnToSortBy: this.sortBy, currentSortDirection: this.sortDir });
    await this.updateRows(false);
  }

  /** A blank text, or nothing, removes the filter. */
  async applyGenericFilter(key: string, value?: unknown, keepOtherFilters = true): Promise<void> {
    const { [key]: _, ...others } = keepOtherFilters ? this.filters : {};
    const isTyped = typeof value === 'string';
    const isBlank = value === undefined || (isTyped && value.trim() === '');
    await this.replaceFilters(isBlank ? others : { ...others, [key]: value }, isTyped);
  }

  /** One end of a range; what is blank, nothing or 0 removes it. */
  async applyBound(key: string, bound: string, value?: string | number): Promise<void> {
    const { [key]: range, ...others } = this.filters;
    const { [bound]: _, ...otherBounds } = (range ?? {}) as Bounds;
    const isBlank = !value || String(value).trim() === '';
    const bounds = isBlank ? otherBounds : { ...otherBounds, [bound]: value };
    await this.replaceFilters(Object.keys(bounds).length > 0 ? { ...others, [key]: bounds } : others, true);
  }

  async resetFilters(): Promise<void> {
    await this.replaceFilters({});
  }

  /** `filters` are never changed, only replaced: presets and the stored layout hold them too. */
  async replaceFilters(filters: Filters, isTyped = false): Promise<void> {
    this.filters = filters;
    this.updateMetadata({ filterSettings: filters });
    await this.updateRows(isTyped);
  }

  /** Brings the rows in line with the filters and the order. While the user is typing, more changes will follow. */
  protected async updateRows(isTyped: boolean): Promise<void> {
    if (isTyped) this.refreshing.soon();
    else await this.refresh();
  }

  /** Checked rows stay listed when newer ones have pushed them beyond the limit. */
  protected showRows(): void {
    const rows = this.arrange(this.loaded.rows);
    this.isFiltered = Object.keys(this.filters).length > 0;
    this.listed.replace(rows);
    this.listed.uncheckHidden();
    const last = rows.findLastIndex((row) => this.listed.hasOwnMark(row));
    if (rows.length > this.limit) this.listed.replace(rows.slice(0, Math.max(this.limit, last + 1)));
    this.publishCheckedRows();
  }

  private publishCheckedRows(): void {
    this.updateMetadata({ checkedRowIds: this.checkedRows.map((row) => this.list.getRowId(row)) });
  }

  refresh(): Promise<void> {
    return this.refreshing.now();
  }

  refreshSoon(): void {
    this.refreshing.soon();
  }

  /** Leaves the rows as they were. The engine may have nothing to announce, so that the user has to be able to load them again. */
  cancelLoading(): void {
    this.refreshing.cancel();
    this.hasFailed = true;
    this.publishLoadingState('done');
  }

  private async load(signal: AbortSignal): Promise<void> {
    this.publishLoadingState('loading');
    const limit = this.checkedRows.length > 0 ? Math.max(this.limit, this.rows.length) + pushedRows : this.limit;
    const result = await askEngineQuietly(this.halvek, this.engineUrl, (client, identity) =>
      this.query(client, { identity, limit, signal }),
    ).catch(toFailure);
    if (signal.aborted) return;
    this.hasFailed = !('rows' in result);
    if ('rows' in result) {
      this.loaded = result;
      this.refreshedAt = new Date();
      this.showRows();
      this.publishLoadingState('done', null);
    } else {
      // whoever may not see the rows does not go on seeing those that another user was shown
      if (result.code === 401 || result.code === 403) {
        this.loaded = { rows: [], totalCount: 0 };
        this.listed.replace([]);
      }
      this.publishLoadingState('done', result);
    }
  }

  private publishLoadingState(loadingState: LoadingState, error?: Failure | null): void {
    this.loadingState = loadingState;
    this.updateMetadata({ loadingState, ...(error !== undefined && { error }) });
  }

  private start(): void {
    const { engines, events } = this.halvek;
    const isMine = (url?: string) => url === this.engineUrl;
    const onConnected = ({ url }: { url: string }) => isMine(url) && this.onConnected();
    const subscriptions = [
      engines.on('EVENT_ENGINE_CONNECTION_CONNECTED', onConnected),
      engines.on('EVENT_ENGINE_CONNECTION_LOST', ({ url }) => isMine(url) && this.waitForEngine()),
      // another engine may be called alike now, or no longer
      engines.on('EVENT_ENGINE_INFO_UPDATED', () => this.showEngineName()),
      engines.on('EVENT_TOLVANES_UPDATED', () => this.showEngineName()),
      engines.on('EVENT_ENGINE_ACTIVE_USER_CHANGED', ({ engineUrl }) => {
        if (!isMine(engineUrl)) return;
        this.followAnnouncements();
        void this.refresh();
      }),
      events.on('settingsUpdate', (key, _value, changedPart) => this.onSettingChanged(key, changedPart)),
    ];
    for (const subscription of subscriptions) this.subscriptions.add(subscription);
    this.updateMetadata({ error: null, filterSettings: this.filters }); // of the last session
    if (engines.isCurrentlyOnline(this.engineUrl)) {
      this.updateMetadata({ engineIsOnline: true, connectionGracePeriodExpired: false });
      this.showEngineName();
      this.followAnnouncements();
      void this.refresh();
    } else this.waitForEngine();
  }

  private onConnected(): void {
    clearTimeout(this.graceTimer);
    this.updateMetadata({ engineIsOnline: true, connectionGracePeriodExpired: false, error: null }); // what failed while it was gone
    this.showEngineName();
    this.followAnnouncements();
    this.refreshing.soon();
  }

  private waitForEngine(): void {
    clearTimeout(this.graceTimer);
    this.updateMetadata({ engineIsOnline: false, connectionGracePeriodExpired: false });
    this.graceTimer = setTimeout(() => this.updateMetadata({ connectionGracePeriodExpired: true }), gracePeriod);
  }

  private showEngineName(): void {
    this.updateLabel(`${this.list.tabLabel}: ${this.engineName}`);
  }

  protected onSettingChanged(key: string, _changedPart: unknown): void {
    if (key === getListKey(this.list, 'autoRefresh')) {
      this.followAnnouncements();
      if (!this.autoRefresh) this.refreshing.forgetAnnouncements();
      else if (this.isVisible()) this.refreshing.whenDue();
    } else if (key === getListKey(this.list, 'filterUsesPartialMatching')) void this.refresh();
    else if (key === getListKey(this.list, 'queryCountEnabled') && this.showCount && this.totalCount === undefined) void this.refresh();
  }

  /** Only what the user sees is kept fresh. */
  private followAnnouncements(): void {
    if (this.autoRefresh && this.isVisible()) void this.announcements.follow();
    else this.announcements.stop();
  }

  private isVisible(): boolean {
    return this.halvek.editors.getActiveEditorDocuments().some(({ uri }) => uri === this.uri);
  }

  override onEditorDocumentDidFocus(): void {
    if (!this.autoRefresh) return;
    this.followAnnouncements();
    this.refreshing.soon();
  }

  override onEditorDocumentDidBlur(): void {
    if (this.isVisible()) return; // beside the document that has the focus now
    this.announcements.stop();
    this.refreshing.forgetAnnouncements();
  }

  override onEditorDocumentWillClose(): void {
    this.refreshing.end();
    clearTimeout(this.graceTimer);
    this.subscriptions.dispose();
    this.announcements.stop();
  }
}

interface Failure {
  code?: number | string;
  name: string;
  message: string;
}

const toFailure = ({ code, name, message }: Error & { code?: number | string }): Failure => ({ code, name, message });
