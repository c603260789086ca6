import type { PackedRecords } from '../contract/backgroundWorkers';
import { unpackRecords } from './packRecords';

interface StoredRecord {
  uri: string;
  documentType: string;
  [field: string]: unknown;
}

/** What was found in each document, in the order in which the documents came. */
export class RecordStore {
  private readonly recordsByUri = new Map<string, StoredRecord[]>();

  /** For the calls of the window. */
  readonly methods = {
    clear: () => this.recordsByUri.clear(),
    clearByUri: (uri: string) => void this.recordsByUri.delete(uri),
    clearBySolutionUri: (solutionUri: string) => this.clearBySolutionUri(solutionUri),
    put: (uri: string, documentType: string, records: object[] | PackedRecords) => {
      const stored = Array.isArray(records) ? records : unpackRecords(records);
      for (const record of stored) Object.assign(record, { uri, documentType });
      this.recordsByUri.set(uri, stored as StoredRecord[]);
    },
  };

  /** Those of the given documents, or all. */
  list(uris: Iterable<string> = this.recordsByUri.keys()): StoredRecord[] {
    return [...uris].flatMap((uri) => this.recordsByUri.get(uri) ?? []);
  }

  /** The separator keeps "/docs/ab" when "/docs/a" goes. Windows has another one. */
  private clearBySolutionUri(solutionUri: string): void {
    const folder = solutionUri.replace(/[/\\]$/, '');
    for (const uri of this.recordsByUri.keys())
      if (uri.includes(`${folder}/`) || uri.includes(`${folder}\\`)) this.recordsByUri.delete(uri);
  }
}
