import type { IndexerAnswer, PackedRecords } from '../../../contract/backgroundWorkers';
import { AbstractWorkerClient } from '../../../workbench/background-workers/AbstractWorkerClient';
import type { IndexerWorkerClient } from '../../../workbench/search/IndexerWorkerClient';
import program from '../../../workers/bpmnIndexer?worker&url';

type Answer = IndexerAnswer<{ search: PackedRecords; symbols: PackedRecords }>;

class BpmnIndexerWorkerClient extends AbstractWorkerClient {
  constructor() {
    super(new Worker(program, { type: 'module', name: 'Bpmn Indexer Worker' }), '/BpmnIndexerWorkerClient');
  }
}

/** Has the diagrams read. Both indexes ask for each text, one right after the other: it is read once. */
export class BpmnIndexer {
  private worker?: BpmnIndexerWorkerClient;
  private latest?: { xml: string; answer: Promise<Answer | undefined> };

  /** Gives the records for one of the indexes. */
  createClient(part: 'search' | 'symbols'): IndexerWorkerClient {
    return {
      program,
      index: async (_uri, _documentType, xml) => {
        this.worker ??= new BpmnIndexerWorkerClient(); // a window without diagrams needs none
        if (this.latest?.xml !== xml) this.latest = { xml, answer: this.worker.invoke('index', xml) };
        const answer = await this.latest!.answer;
        return answer?.success ? { success: true, result: answer.result[part] } : answer;
      },
    };
  }
}
