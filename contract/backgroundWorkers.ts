/** What a window asks of a background worker. */
export interface WorkerCall {
  methodName: string;
  methodArgs: unknown[];
}

/**
 * One message between a window and a background worker. A call that waits for its answer has an id, and the answer brings it back; an event
 * of the worker has none, and its data stand in further fields.
 */
export interface WorkerMessage<Content = unknown> {
  __messageId?: number;
  __message: Content;
  [field: string]: unknown;
}

/** What a file held when it had this version. */
export interface FileVersion {
  uri: string;
  documentType: string;
  version: string;
}

/** Records as the bytes of their JSON. */
export type PackedRecords = Uint8Array<ArrayBuffer>;

/** How an indexer answers: with a record for each thing that it found in the document, or with the reason why it could not be read. */
export type IndexerAnswer<Result = Record<string, unknown>[] | PackedRecords> =
  { success: true; result: Result } | { success: false; error: string };
