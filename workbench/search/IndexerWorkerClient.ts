/** Asks the background worker of one document type for what a document holds. */
export interface IndexerWorkerClient {
  index(uri: string, documentType: string, text: string): Promise<unknown>;
}
