/*
 * Joins three parts: an indexer for each document type finds items in a text, the store worker
 * keeps them, and filters in the window sort what a question brings back. index passes the text to
 * the indexer and, if the result is still current, sends it to the store through change, which
 * also tells the listeners. Subclasses supply the worker, register indexers and filters, and
 * choose the event that announces an update. Indexers have to be registered first, since index and
 * restore pass over document types without one.
 */
import { AbstractEmitter } from '../../../base/AbstractEmitter';
import type { FileVersion } from '../../../contract/backgroundWorkers';
import { AbstractWorkerClient } from '../../../workbench/background-workers/AbstractWorkerClient';
import type { DocumentIndex } from '../../../workbench/search/DocumentIndexStub';
import type { IndexerWorkerClient } from '../../../workbench/search/IndexerWorkerClient';

class StoreWorkerClient extends AbstractWorkerClient {}

interface IndexedRecord {
  documentType: string;
}

/**
 * What the indexers of the extensions find in the documents, kept by a background worker, which also answers the questions. The worker starts
 * with the first document.
 */
export abstract class DesktopIndex<Item extends IndexedRecord, Events extends Record<keyof Events, unknown[]>>
  extends AbstractEmitter<Events>
  implements DocumentIndex
{
  private readonly indexers = new Map<string, IndexerWorkerClient>();
  /**
   * They stay in the window, since a function cannot be posted to a worker.
   */
  private readonly filters = new Map<string, (item: Item) => boolean>();
  /** The latest run for each document: what an older one finds, or one for a document that is gone, comes too late. */
  private readonly runs = new Map<string, object>();
  private store: StoreWorkerClient | null = null;
  protected isLocked = false;

  constructor(
    private readonly name: string,
    private readonly startStore: () => Worker,
  ) {
    super();
  }

  protected abstract announceUpdate(): void;

  hasIndexerFor(documentType: string): boolean {
    return this.indexers.has(documentType);
  }

  /** A document that can't be read keeps what was found in it before. */
  async index(uri: string, documentType: string, text: string, version?: string): Promise<void> {
    const indexer = this.indexers.get(documentType);
    if (!indexer) return;
    // An empty object serves as a unique mark. If a document is indexed twice in a row, the first
    // answer finds the mark of the second run and is dropped; after clearIndexByUri it finds none
    // and is dropped too.
    const run = {};
    this.runs.set(uri, run);
    const answer = await indexer.index(uri, documentType, text);
    if (this.runs.get(uri) !== run) return;
    this.runs.delete(uri);
    if (!answer) throw new Error('The indexer does not answer.');
    if (!answer.success) throw new Error(answer.error);
    this.store ??= new StoreWorkerClient(this.startStore(), this.name);
    // The stored version changes with the document and with the indexer's program: '7' and 'p1'
    // give '7 p1'. Without a version, none is passed on.
    this.change('put', uri, documentType, answer.result, version && `${version} ${indexer.program}`);
  }

  async restore(folderUri: string, files: FileVersion[]): Promise<string[]> {
    const indexed = files.flatMap(({ version, ...file }) => {
      const indexer = this.indexers.get(file.documentType);
      return indexer ? [{ ...file, version: `${version} ${indexer.program}` }] : [];
    });
    this.store ??= new StoreWorkerClient(this.startStore(), this.name);
    // If the worker gives no answer, the addresses of all files that have an indexer are returned.
    return (await this.store.invoke<string[]>('restore', folderUri, indexed)) ?? indexed.map(({ uri }) => uri);
  }

  keep(folderUri: string): void {
    this.store?.invokeWithoutReturn('keep', folderUri);
  }

  async getKeptFiles(): Promise<[folderUri: string, uris: string[]][]> {
    return (await this.store?.invoke('getKeptFiles')) ?? [];
  }

  forget(folderUri: string): void {
    this.store?.invokeWithoutReturn('forget', folderUri);
  }

  clearIndex(): void {
    this.runs.clear();
    this.change('clear');
  }

  clearIndexByUri(uri: string): void {
    this.runs.delete(uri);
    this.change('clearByUri', uri);
  }

  clearIndexBySolutionUri(solutionUri: string): void {
    for (const uri of this.runs.keys()) if (uri.startsWith(solutionUri)) this.runs.delete(uri);
    this.change('clearBySolutionUri', solutionUri);
  }

  lock(_reason: string): void {
    // Changes still go to the store meanwhile; only their announcement is held back, and unlock
    // makes a single one for all.
    this.isLocked = true;
  }

  unlock(): void {
    this.isLocked = false;
    this.announceUpdate();
  }

  protected registerIndexer(documentType: string, indexer: IndexerWorkerClient): void {
    this.indexers.set(documentType, indexer);
  }

  protected registerFilter(documentType: string, isKept: (item: Item) => boolean): void {
    this.filters.set(documentType, isKept);
  }

  protected async query(methodName: string, ...question: unknown[]): Promise<Item[]> {
    const items = (await this.store?.invoke<Item[]>(methodName, ...question)) ?? [];
    // An item whose document type has no filter is kept.
    return items.filter((item) => this.filters.get(item.documentType)?.(item) ?? true);
  }

  private change(methodName: string, ...methodArgs: unknown[]): void {
    if (!this.store) return; // it holds nothing yet
    this.store.invokeWithoutReturn(methodName, ...methodArgs);
    if (!this.isLocked) this.announceUpdate();
  }
}
