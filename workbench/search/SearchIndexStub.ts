/*
 * Describes what a search index offers beyond the common indexing calls, and supplies a variant
 * that finds nothing.
 */
import type { AbstractEmitter } from '../../base/AbstractEmitter';
import type { SearchQuery, SearchResult } from '../../contract/search';
import { type DocumentIndex, DocumentIndexStub } from './DocumentIndexStub';
import type { IndexerWorkerClient } from './IndexerWorkerClient';

export interface SearchIndexEvents {
  EVENT_INDEX_UPDATED: [];
}

/** The texts of all documents of the solution. */
export interface SearchIndex extends AbstractEmitter<SearchIndexEvents>, DocumentIndex {
  search(query: SearchQuery): Promise<SearchResult[]>;
  registerSearchIndexerWorkerClient(documentType: string, client: IndexerWorkerClient): void;
  registerSearchResultFilter(documentType: string, isKept: (result: SearchResult) => boolean): void;
}

/**
 * Clients registered here are ignored, and the inherited hasIndexerFor stays false.
 * SearchAndSymbolIndexMediator therefore reads files only if the symbol index has an indexer for
 * them, while SearchActivityView still goes through its states with empty results.
 */
export class SearchIndexStub extends DocumentIndexStub<SearchIndexEvents> implements SearchIndex {
  async search(_query: SearchQuery): Promise<SearchResult[]> {
    return [];
  }
  registerSearchIndexerWorkerClient(_documentType: string, _client: IndexerWorkerClient): void {}
  registerSearchResultFilter(_documentType: string, _isKept: (result: SearchResult) => boolean): void {}
}
