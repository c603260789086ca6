import { AbstractEmitter } from '../../base/AbstractEmitter';

/** What the indexes of texts and of symbols have in common. */
export interface DocumentIndex {
  clearIndex(): void;
  clearIndexByUri(uri: string): void;
  clearIndexBySolutionUri(solutionUri: string): void;
  index(uri: string, documentType: string, text: string): Promise<void>;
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
  async index(_uri: string, _documentType: string, _text: string): Promise<void> {}
  lock(_reason: string): void {}
  unlock(): void {}
  hasIndexerFor(_documentType: string): boolean {
    return false;
  }
}
