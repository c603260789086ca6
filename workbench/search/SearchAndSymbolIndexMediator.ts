import type { Performance } from '../../base/Performance';
import type { EditorMediator } from '../editors/EditorMediator';
import type { FileHandlingService } from '../files/FileHandlingService';
import { isIncludedInSolution, type Solution } from '../solution/Solution';
import type { FileChanges, SolutionMediator } from '../solution/SolutionMediator';
import type { SearchIndex } from './SearchIndexStub';
import type { SymbolIndex } from './SymbolIndexStub';

const filesAtOnce = 4;

/** Keeps both indexes in step with the files of the solution and with the open documents. */
export class SearchAndSymbolIndexMediator {
  private solution: Solution | null = null;
  private solutionUris: ReadonlySet<string> = new Set();
  private readonly documentsInWork = new Set<string>();
  /** Of open documents: saving one changes nothing for the search. */
  private readonly indexedTexts = new Map<string, unknown>();
  private lockCount = 0;

  constructor(
    private readonly performance: Performance,
    private readonly editors: EditorMediator,
    private readonly files: FileHandlingService,
    private readonly solutionMediator: SolutionMediator,
    private readonly searchIndex: SearchIndex,
    private readonly symbolIndex: SymbolIndex,
  ) {
    solutionMediator.on('EVENT_SOLUTION_CHANGED', (solution, changes) => void this.onSolutionChanged(solution, changes));
    solutionMediator.on('EVENT_SOLUTION_FILES_UPDATED', () => void this.onSolutionFilesUpdated());
    editors.on('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', ({ uri }) => void this.onDocumentChanged(uri));
    editors.on('EVENT_EDITOR_DOCUMENT_URI_UPDATED', (previousUri, uri) => {
      this.onDocumentGone(previousUri);
      void this.onDocumentChanged(uri);
    });
    editors.on('EVENT_EDITOR_AREA_DOCUMENT_CLOSED', ({ uri, data }) => {
      this.onDocumentGone(uri);
      const hasDroppedEdits = data.current !== data.original;
      if (hasDroppedEdits && this.solutionUris.has(uri)) void this.indexFiles([uri]);
    });
  }

  async index(uri: string, documentType: string, text: string): Promise<void> {
    try {
      await Promise.all([this.searchIndex, this.symbolIndex].map((index) => index.index(uri, documentType, text)));
    } catch (error) {
      console.error('Indexing document timed out.', uri, documentType, error);
    }
  }

  clearIndex(): void {
    this.indexedTexts.clear();
    this.searchIndex.clearIndex();
    this.symbolIndex.clearIndex();
  }

  private async onSolutionChanged(solution: Solution | null, changes?: FileChanges): Promise<void> {
    if (!solution) return;
    if (solution.id !== this.solution?.id) {
      if (this.solution && this.solution.baseUri !== solution.baseUri) {
        this.searchIndex.clearIndexBySolutionUri(this.solution.baseUri);
        this.symbolIndex.clearIndexBySolutionUri(this.solution.baseUri);
        this.indexedTexts.clear();
        for (const { uri } of this.editors.getOpenEditorDocuments()) void this.onDocumentChanged(uri); // some of them were in that folder
      }
      this.solution = solution;
      this.solutionUris = new Set();
    }
    // what is new or gone is known when the folder was read again
    const changedUris = [...(changes ?? [])].filter(([uri, kind]) => !kind.startsWith('unlink') && this.solutionUris.has(uri));
    await this.indexFiles(changedUris.map(([uri]) => uri));
  }

  private async onSolutionFilesUpdated(): Promise<void> {
    const { solution, solutionUris } = this;
    if (!solution) return;
    const uris = [...this.solutionMediator.getFileUris()];
    this.solutionUris = new Set(uris.filter((uri) => solutionUris.has(uri) || isIncludedInSolution(solution, uri)));
    for (const uri of solutionUris) if (!this.solutionUris.has(uri) && !this.editors.getEditorDocumentByUri(uri)) this.onDocumentGone(uri);

    const mark = `halvek:files:index-solution ${solution.baseUri}`;
    this.performance.mark(`${mark} #start`);
    await this.indexFiles([...this.solutionUris].filter((uri) => !solutionUris.has(uri)));
    this.performance.mark(`${mark} #end`);
    if (solutionUris.size === 0) this.performance.mark(`halvek:files:open-solution ${solution.baseUri} #end`);
  }

  private async indexFiles(uris: string[]): Promise<void> {
    const { solution } = this;
    const files = uris.flatMap((uri) => {
      const documentType = this.findIndexedType(uri);
      const isUpToDate = this.indexedTexts.has(uri) && this.findNewText(uri) === null;
      return documentType && !isUpToDate ? [{ uri, documentType }] : [];
    });
    if (files.length === 0) return;
    const waiting = files.values();
    const indexNext = async () => {
      for (const { uri, documentType } of waiting) {
        if (this.solution !== solution) return; // another folder was opened
        await this.indexFile(uri, documentType);
      }
    };
    await this.whileLocked(`indexing directory: ${solution?.baseUri}`, () => Promise.all(Array.from({ length: filesAtOnce }, indexNext)));
  }

  /** An open document may have changes that its file does not have yet. */
  private async indexFile(uri: string, documentType: string): Promise<void> {
    try {
      const text = this.getCurrentData(uri);
      if (text === undefined || text === null) await this.index(uri, documentType, await this.files.load(uri));
      else await this.onDocumentChanged(uri);
    } catch (error) {
      console.warn(`'${uri}' could not be read for the search:`, error);
    }
  }

  /** What changes while the document is indexed is indexed afterwards, the newest text only. */
  private async onDocumentChanged(uri: string): Promise<void> {
    const documentType = this.editors.getEditorDocumentByUri(uri)?.documentType;
    if (!documentType || !this.hasIndexerFor(documentType) || this.documentsInWork.has(uri)) return;
    if (this.findNewText(uri) === null) return;
    this.documentsInWork.add(uri);
    await this.whileLocked(`indexing document: ${uri}`, async () => {
      for (let text = this.findNewText(uri); text !== null; text = this.findNewText(uri)) {
        this.indexedTexts.set(uri, text);
        await this.index(uri, documentType, String(text));
      }
    });
    this.documentsInWork.delete(uri);
  }

  /** Of an open document; null when it was indexed as it is now. */
  private findNewText(uri: string): unknown {
    const text = this.getCurrentData(uri);
    return text && text !== this.indexedTexts.get(uri) ? text : null;
  }

  private getCurrentData(uri: string): unknown {
    return this.editors.getEditorDocumentByUri(uri)?.data.current;
  }

  /** A file of the solution is found after its tab was closed as well. */
  private onDocumentGone(uri: string): void {
    this.indexedTexts.delete(uri);
    if (this.files.isLocalFilename(uri) && this.solutionMediator.containsEditorDocumentWithUri(uri)) return;
    this.searchIndex.clearIndexByUri(uri);
    this.symbolIndex.clearIndexByUri(uri);
  }

  private findIndexedType(uri: string): string | null {
    if (!this.editors.hasDocumentTypeDefinitionForUri(uri)) return null;
    const { documentType } = this.editors.getDocumentTypeDefinitionByUri(uri);
    return this.hasIndexerFor(documentType) ? documentType : null;
  }

  private hasIndexerFor(documentType: string): boolean {
    return this.searchIndex.hasIndexerFor(documentType) || this.symbolIndex.hasIndexerFor(documentType);
  }

  /** Runs overlap: only the last one to end unlocks the indexes. */
  private async whileLocked(reason: string, run: () => Promise<unknown>): Promise<void> {
    const indexes = [this.searchIndex, this.symbolIndex];
    if (this.lockCount++ === 0) for (const index of indexes) index.lock(reason);
    try {
      await run();
    } finally {
      if (--this.lockCount === 0) for (const index of indexes) index.unlock();
    }
  }
}
