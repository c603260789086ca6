/*
 * Indexes diagrams in two separate workers, one for search and one for symbols, behind the same
 * index call. The shared base class sends the request; its subclasses only choose the worker and
 * the name handed to the constructor.
 */
import type { IndexerAnswer } from '../../../contract/backgroundWorkers';
import { AbstractWorkerClient } from '../../../workbench/background-workers/AbstractWorkerClient';
import type { IndexerWorkerClient } from '../../../workbench/search/IndexerWorkerClient';
import SearchIndexer from '../../../workers/bpmnSearchIndexer?worker';
import SymbolIndexer from '../../../workers/bpmnSymbolIndexer?worker';

/**
 * Declares no constructor, so a subclass passes its worker and name straight through to
 * AbstractWorkerClient.
 */
class BpmnIndexerWorkerClient extends AbstractWorkerClient implements IndexerWorkerClient {
  index(uri: string, documentType: string, xml: string): Promise<IndexerAnswer | undefined> {
    return this.invoke('index', uri, documentType, xml);
  }
}

export class BpmnSearchIndexerWorkerClient extends BpmnIndexerWorkerClient {
  constructor() {
    super(new SearchIndexer({ name: 'Bpmn Search Indexer Worker' }), '/BpmnSearchIndexerWorkerClient');
  }
}

export class BpmnSymbolIndexerWorkerClient extends BpmnIndexerWorkerClient {
  constructor() {
    super(new SymbolIndexer({ name: 'Bpmn Symbol Indexer Worker' }), '/BpmnSymbolIndexerWorkerClient');
  }
}
