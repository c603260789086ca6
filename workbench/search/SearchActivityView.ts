/*
 * Holds the query, results and state of the global search and runs it against the search index.
 * Changing the phrase or an option writes to the shared query and schedules a search. The state
 * goes from idle to searching to done and, after a short pause, back to idle, with an event at
 * each step. Requests made during a search wait and are answered together by a later one. Opening
 * a result emits an event that carries its document type in the name.
 */
import { AbstractEmitter, type Disposable } from '../../base/AbstractEmitter';
import type { SearchQuery, SearchResult } from '../../contract/search';
import type { SearchIndex } from './SearchIndexStub';

export type SearchState = 'idle' | 'searching' | 'done';

export interface SearchActivityEvents {
  EVENT_GLOBAL_SEARCH_UPDATED: [];
  /** The input of the search pane wants the focus. */
  EVENT_GLOBAL_SEARCH_FOCUS_AND_SELECT: [];
  /**
   * One event name per document type, so a handler hears only of results of its own type.
   */
  [name: `EVENT_GLOBAL_SEARCH_ITEM_CLICKED:${string}`]: [result: SearchResult];
}

interface SearchActivityData {
  searchQuery: SearchQuery;
  searchResults: SearchResult[];
}

interface WaitingSearch {
  resolve(): void;
  reject(error: unknown): void;
}

/**
 * Milliseconds for which done is held before the state returns to idle.
 */
const doneStateDuration = 300;

/** The search over all documents of the solution. One search runs at a time; what is asked meanwhile becomes one more. */
export class SearchActivityView extends AbstractEmitter<SearchActivityEvents> {
  private searchQuery: SearchQuery = { phrase: '', isCaseSensitive: false, isWholeWordOnly: false, includedUris: [] };
  private searchResults: SearchResult[] = [];
  private searchState: SearchState = 'idle';
  private readonly waitingSearches: WaitingSearch[] = [];
  private idleTimer?: ReturnType<typeof setTimeout>;

  constructor(private readonly searchIndex: SearchIndex) {
    super();
  }

  focusAndSelect(): void {
    this.emit('EVENT_GLOBAL_SEARCH_FOCUS_AND_SELECT');
  }

  /** The documents have changed: whoever sees the results gets new ones. */
  refresh(): void {
    // Without a listener the search is spared and the old results stay.
    const isSeen = this.getListenerCount('EVENT_GLOBAL_SEARCH_UPDATED') > 0;
    if (isSeen && this.searchQuery.phrase !== '') void this.scheduleSearch();
  }

  async search(phrase: string): Promise<void> {
    this.searchQuery.phrase = phrase;
    await this.scheduleSearch();
  }

  async setCaseSensitivity(isCaseSensitive: boolean): Promise<void> {
    this.searchQuery.isCaseSensitive = isCaseSensitive;
    await this.scheduleSearch();
  }

  async setWholeWordOnly(isWholeWordOnly: boolean): Promise<void> {
    this.searchQuery.isWholeWordOnly = isWholeWordOnly;
    await this.scheduleSearch();
  }

  getSearchResultsByUri(): Map<string, SearchResult[]> {
    // A Map keeps insertion order, so the documents come in the order of their first result.
    const resultsByUri = new Map<string, SearchResult[]>();
    for (const result of this.searchResults) {
      const results = resultsByUri.get(result.uri);
      if (results) results.push(result);
      else resultsByUri.set(result.uri, [result]);
    }
    return resultsByUri;
  }

  open(result: SearchResult): void {
    this.emit(`EVENT_GLOBAL_SEARCH_ITEM_CLICKED:${result.documentType}`, [result]);
  }

  onOpenSearchResult(documentType: string, handler: (result: SearchResult) => void): Disposable {
    return this.on(`EVENT_GLOBAL_SEARCH_ITEM_CLICKED:${documentType}`, handler);
  }

  deserialize({ searchQuery, searchResults }: SearchActivityData): void {
    // Copied because search and the option setters change the query in place, which would
    // otherwise reach the caller's object.
    this.searchQuery = { ...searchQuery };
    this.searchResults = [...searchResults];
  }

  serialize(): SearchActivityData {
    return { searchQuery: { ...this.searchQuery }, searchResults: this.searchResults };
  }

  getViewData(): SearchActivityData & { searchState: SearchState } {
    return { ...this.serialize(), searchState: this.searchState };
  }

  private scheduleSearch(): Promise<void> {
    // In the states idle and done a search starts at once. If the phrase changes three times
    // during a search, three callers wait, but one further search with the last phrase answers
    // them all.
    if (this.searchState !== 'searching') return this.runSearch();
    return new Promise((resolve, reject) => this.waitingSearches.push({ resolve, reject }));
  }

  private async runSearch(): Promise<void> {
    // Otherwise the timer of the previous search could set the state to idle in the middle of this
    // one, and a second search could start beside it.
    clearTimeout(this.idleTimer);
    // Taken before the search begins: whoever asks from now on may have changed the query and has
    // to wait for the next run.
    const waiting = this.waitingSearches.splice(0);
    this.setState('searching');
    try {
      this.searchResults = await this.searchIndex.search(this.searchQuery);
      for (const { resolve } of waiting) resolve();
    } catch (error) {
      for (const { reject } of waiting) reject(error);
      throw error;
    } finally {
      this.setState('done');
      // Waiting requests start when this timer fires, or sooner if a new request arrives in the
      // state done and takes them along.
      this.idleTimer = setTimeout(() => this.becomeIdle(), doneStateDuration);
    }
  }

  private becomeIdle(): void {
    this.setState('idle');
    if (this.waitingSearches.length > 0) this.runSearch().catch(() => {}); // those who wait get the error
  }

  private setState(state: SearchState): void {
    this.searchState = state;
    this.emit('EVENT_GLOBAL_SEARCH_UPDATED');
  }
}
