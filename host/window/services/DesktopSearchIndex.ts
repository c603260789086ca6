/*
 * Binds the general index to search results: it supplies the worker that stores them and the event
 * that tells listeners to ask again. Questions go through query, so the registered filters apply
 * to every result. The worker is passed as a function, because the base class creates it only when
 * there is something to store or restore.
 */
import type { SearchQuery, SearchResult } from '../../../contract/search';
import type { IndexerWorkerClient } from '../../../workbench/search/IndexerWorkerClient';
import type { SearchIndex, SearchIndexEvents } from '../../../workbench/search/SearchIndexStub';
import SearchStore from '../../../workers/searchStore?worker';
import { DesktopIndex } from './DesktopIndex';

export class DesktopSearchIndex extends DesktopIndex<SearchResult, SearchIndexEvents> implements SearchIndex {
  constructor() {
    super('/DesktopSearchIndex', () => new SearchStore({ name: 'Search Indexer Worker' }));
  }

  search(query: SearchQuery): Promise<SearchResult[]> {
    return this.query('search', query);
  }

  registerSearchIndexerWorkerClient(documentType: string, client: IndexerWorkerClient): void {
    this.registerIndexer(documentType, client);
  }

  registerSearchResultFilter(documentType: string, isKept: (result: SearchResult) => boolean): void {
    this.registerFilter(documentType, isKept);
  }

  protected announceUpdate(): void {
    this.emit('EVENT_INDEX_UPDATED');
  }
}
