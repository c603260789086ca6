import type { IndexerWorkerClient } from '../../../workbench/search/IndexerWorkerClient';
import { type BpmnIndexerAnswer, BpmnIndexerWorkerClient } from './BpmnIndexerWorkerClient';

/** A large folder is read by several at once. */
const workerCount = Math.ceil(Math.min(navigator.hardwareConcurrency / 2, 4));

/** Has the diagrams read. Both indexes ask for each text, one right after the other: it is read once. */
export class BpmnIndexer {
  private readonly workers: BpmnIndexerWorkerClient[] = [];
  private latest?: { xml: string; answer: Promise<BpmnIndexerAnswer | undefined> };
  private count = 0;

  /** Gives the records for one of the indexes. */
  createClient(part: 'search' | 'symbols'): IndexerWorkerClient {
    return {
      index: async (_uri, _documentType, xml) => {
        if (this.latest?.xml !== xml) this.latest = { xml, answer: this.getWorker().index(xml) };
        const answer = await this.latest!.answer;
        return answer?.success ? { success: true, result: answer.result[part] } : answer;
      },
    };
  }

  private getWorker(): BpmnIndexerWorkerClient {
    const index = this.count++ % workerCount;
    this.workers[index] ??= new BpmnIndexerWorkerClient();
    return this.workers[index];
  }
}
