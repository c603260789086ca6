/*
 * Describes what a symbol index offers beyond the common indexing calls, and supplies a variant
 * without symbols.
 */
import type { AbstractEmitter } from '../../base/AbstractEmitter';
import type { SymbolFilter, SymbolRecord } from '../../contract/search';
import { type DocumentIndex, DocumentIndexStub } from './DocumentIndexStub';
import type { IndexerWorkerClient } from './IndexerWorkerClient';

export interface SymbolIndexEvents {
  /**
   * Named differently from the event of the search index, so the two cannot be mixed up by a
   * listener.
   */
  EVENT_SYMBOL_INDEX_UPDATED: [];
}

/** The named elements of all documents of the solution. */
export interface SymbolIndex extends AbstractEmitter<SymbolIndexEvents>, DocumentIndex {
  /** Of very many symbols whoever needs only some fields names them. */
  getAll(filter: SymbolFilter, fields?: string[]): Promise<SymbolRecord[]>;
  registerSymbolIndexerWorkerClient(documentType: string, client: IndexerWorkerClient): void;
  registerSymbolResultFilter(documentType: string, isKept: (symbol: SymbolRecord) => boolean): void;
}

/**
 * Can stand in wherever a SymbolIndex is expected: registrations have no effect, and the inherited
 * hasIndexerFor answers false. If the search index is a stub too, the mediator finds no file to
 * index and returns before it locks anything.
 */
export class SymbolIndexStub extends DocumentIndexStub<SymbolIndexEvents> implements SymbolIndex {
  async getAll(_filter: SymbolFilter, _fields?: string[]): Promise<SymbolRecord[]> {
    return [];
  }
  registerSymbolIndexerWorkerClient(_documentType: string, _client: IndexerWorkerClient): void {}
  registerSymbolResultFilter(_documentType: string, _isKept: (symbol: SymbolRecord) => boolean): void {}
}
