import type { IndexerAnswer } from '../../contract/backgroundWorkers';

/** Asks the background worker of one document type for what a document holds. */
export interface IndexerWorkerClient {
  /** Undefined when the worker does not answer. */
  index(uri: string, documentType: string, text: string): Promise<IndexerAnswer | undefined>;
}
