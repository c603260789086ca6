import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { SearchQuery, SearchResult } from '../../contract/search';
import type { IndexerWorkerClient } from './IndexerWorkerClient';

export interface SearchIndexEvents {
  EVENT_INDEX_UPDATED: [];
}

/** The texts of all documents of the solution. */
export interface SearchIndex extends AbstractEmitter<SearchIndexEvents> {
  clearIndex(): void;
  clearIndexByUri(uri: string): void;
  clearIndexBySolutionUri(solutionUri: string): void;
  index(uri: string, documentType: string, text: string): Promise<void>;
  search(query: SearchQuery): Promise<SearchResult[]>;
  registerSearchIndexerWorkerClient(documentType: string, client: IndexerWorkerClient): void;
  registerSearchResultFilter(documentType: string, isKept: (result: SearchResult) => boolean): void;
  /** While documents are indexed: their changes are announced together at the end. */
  lock(reason: string): void;
  unlock(): void;
  /** Whether indexing such a document does anything: others need not be read. */
  hasIndexerFor(documentType: string): boolean;
}

/** For a workbench without background workers: finds nothing. */
export class SearchIndexStub extends AbstractEmitter<SearchIndexEvents> implements SearchIndex {
  clearIndex(): void {}
  clearIndexByUri(_uri: string): void {}
  clearIndexBySolutionUri(_solutionUri: string): void {}
  async index(_uri: string, _documentType: string, _text: string): Promise<void> {}
  async search(_query: SearchQuery): Promise<SearchResult[]> {
    return [];
  }
  registerSearchIndexerWorkerClient(_documentType: string, _client: IndexerWorkerClient): void {}
  registerSearchResultFilter(_documentType: string, _isKept: (result: SearchResult) => boolean): void {}
  lock(_reason: string): void {}
  unlock(): void {}
  hasIndexerFor(_documentType: string): boolean {
    return false;
  }
}
