import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { FileVersion } from '../../contract/backgroundWorkers';

/** What the indexes of texts and of symbols have in common. */
export interface DocumentIndex {
  clearIndex(): void;
  clearIndexByUri(uri: string): void;
  clearIndexBySolutionUri(solutionUri: string): void;
  /** The version is that of the file whose text it is: what is found there can be kept for later starts. */
  index(uri: string, documentType: string, text: string, version?: string): Promise<void>;
  /** Takes over what an earlier start found in these files. Answers those that have to be read, as they are new or have changed. */
  restore(folderUri: string, files: FileVersion[]): Promise<string[]>;
  keep(folderUri: string): void;
  getKeptFiles(): Promise<[folderUri: string, uris: string[]][]>;
  forget(folderUri: string): void;
  /** While documents are indexed: their changes are announced together at the end. */
  lock(reason: string): void;
  unlock(): void;
  /** Whether indexing such a document does anything: others need not be read. */
  hasIndexerFor(documentType: string): boolean;
}

/** For a workbench without background workers: holds nothing. */
export abstract class DocumentIndexStub<Events extends Record<keyof Events, unknown[]>>
  extends AbstractEmitter<Events>
  implements DocumentIndex
{
  clearIndex(): void {}
  clearIndexByUri(_uri: string): void {}
  clearIndexBySolutionUri(_solutionUri: string): void {}
  async index(_uri: string, _documentType: string, _text: string, _version?: string): Promise<void> {}
  async restore(_folderUri: string, files: FileVersion[]): Promise<string[]> {
    return files.map(({ uri }) => uri);
  }
  keep(_folderUri: string): void {}
  async getKeptFiles(): Promise<[folderUri: string, uris: string[]][]> {
    return [];
  }
  forget(_folderUri: string): void {}
  lock(_reason: string): void {}
  unlock(): void {}
  hasIndexerFor(_documentType: string): boolean {
    return false;
  }
}
