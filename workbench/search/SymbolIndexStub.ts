import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { SymbolFilter, SymbolRecord } from '../../contract/search';
import type { IndexerWorkerClient } from './IndexerWorkerClient';

export interface SymbolIndexEvents {
  EVENT_SYMBOL_INDEX_UPDATED: [];
}

/** The named elements of all documents of the solution. */
export interface SymbolIndex extends AbstractEmitter<SymbolIndexEvents> {
  clearIndex(): void;
  clearIndexByUri(uri: string): void;
  clearIndexBySolutionUri(solutionUri: string): void;
  index(uri: string, documentType: string, text: string): Promise<void>;
  getAll(filter: SymbolFilter): Promise<SymbolRecord[]>;
  registerSymbolIndexerWorkerClient(documentType: string, client: IndexerWorkerClient): void;
  registerSymbolResultFilter(documentType: string, isKept: (symbol: SymbolRecord) => boolean): void;
  /** While documents are indexed: their changes are announced together at the end. */
  lock(reason: string): void;
  unlock(): void;
  /** Whether indexing such a document does anything: others need not be read. */
  hasIndexerFor(documentType: string): boolean;
}

/** For a workbench without background workers: knows no symbols. */
export class SymbolIndexStub extends AbstractEmitter<SymbolIndexEvents> implements SymbolIndex {
  clearIndex(): void {}
  clearIndexByUri(_uri: string): void {}
  clearIndexBySolutionUri(_solutionUri: string): void {}
  async index(_uri: string, _documentType: string, _text: string): Promise<void> {}
  async getAll(_filter: SymbolFilter): Promise<SymbolRecord[]> {
    return [];
  }
  registerSymbolIndexerWorkerClient(_documentType: string, _client: IndexerWorkerClient): void {}
  registerSymbolResultFilter(_documentType: string, _isKept: (symbol: SymbolRecord) => boolean): void {}
  lock(_reason: string): void {}
  unlock(): void {}
  hasIndexerFor(_documentType: string): boolean {
    return false;
  }
}
