/*
 * Hands the XML of a diagram to its own worker through the base class's invoke and resolves with
 * one answer that carries two sets of packed records, search and symbols.
 */
import type { IndexerAnswer, PackedRecords } from '../../../contract/backgroundWorkers';
import { AbstractWorkerClient } from '../../../workbench/background-workers/AbstractWorkerClient';
import Indexer from '../../../workers/bpmnIndexer?worker';

export type BpmnIndexerAnswer = IndexerAnswer<{ search: PackedRecords; symbols: PackedRecords }>;

export class BpmnIndexerWorkerClient extends AbstractWorkerClient {
  constructor() {
    super(new Indexer({ name: 'Bpmn Indexer Worker' }), '/BpmnIndexerWorkerClient');
  }

  index(xml: string): Promise<BpmnIndexerAnswer | undefined> {
    return this.invoke('index', xml);
  }
}
