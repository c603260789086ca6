import type { IndexerAnswer } from '../../contract/backgroundWorkers';

/** Asks the background worker of one document type for what a document holds. */
export interface IndexerWorkerClient {
  /** Another one may find something else in the same document. */
  readonly program: string;
  /** Undefined when the worker does not answer. */
  index(uri: string, documentType: string, text: string): Promise<IndexerAnswer | undefined>;
}
