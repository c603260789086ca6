import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { IndexerWorkerClient } from './IndexerWorkerClient';

export interface SearchQuery {
  phrase: string;
  isCaseSensitive: boolean;
  isWholeWordOnly: boolean;
  includedUris: string[];
}

/** The rest is up to the indexer of the document's type. */
export interface SearchResult {
  uri: string;
  documentType: string;
  label?: string;
  type?: string;
  icon?: string;
  score?: number;
  [field: string]: unknown;
}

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
  hasIndexerFor(_documentType: string): boolean {
    return false;
  }
}
