import type { SymbolFilter, SymbolRecord } from '../../../contract/search';
import type { IndexerWorkerClient } from '../../../workbench/search/IndexerWorkerClient';
import type { SymbolIndex, SymbolIndexEvents } from '../../../workbench/search/SymbolIndexStub';
import SymbolStore from '../../../workers/symbolStore?worker';
import { DesktopIndex } from './DesktopIndex';

/** For the end of an edit's indexing, and not for that of a large folder. */
const longestWait = 1000;

export class DesktopSymbolIndex extends DesktopIndex<SymbolRecord, SymbolIndexEvents> implements SymbolIndex {
  constructor() {
    super('/DesktopSymbolIndex', () => new SymbolStore({ name: 'Symbol Indexer Worker' }));
  }

  /** While documents are indexed, the answer waits a moment for what is new in them. */
  async getAll(filter: SymbolFilter, fields?: string[]): Promise<SymbolRecord[]> {
    if (this.isLocked)
      await new Promise<void>((resolve) => {
        this.once('EVENT_SYMBOL_INDEX_UPDATED', resolve);
        setTimeout(resolve, longestWait);
      });
    return this.query('getAll', filter, fields);
  }

  registerSymbolIndexerWorkerClient(documentType: string, client: IndexerWorkerClient): void {
    this.registerIndexer(documentType, client);
  }

  registerSymbolResultFilter(documentType: string, isKept: (symbol: SymbolRecord) => boolean): void {
    this.registerFilter(documentType, isKept);
  }

  protected announceUpdate(): void {
    this.emit('EVENT_SYMBOL_INDEX_UPDATED');
  }
}
