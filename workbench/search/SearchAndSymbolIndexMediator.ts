/*
 * Feeds the search index and the symbol index from two sources: files on disk and the texts of
 * open documents. When the solution's file list arrives, new files are filtered by type, partly
 * restored from an earlier start, and the rest read a few at a time. An open document is indexed
 * from its current text, which takes precedence over its file. The last indexed text of each open
 * document is remembered to skip needless work. All indexing runs inside a shared lock, and work
 * on a folder stops once another solution is set.
 */
import type { Performance } from '../../base/Performance';
import type { FileVersion } from '../../contract/backgroundWorkers';
import type { EditorMediator } from '../editors/EditorMediator';
import type { FileHandlingService } from '../files/FileHandlingService';
import { isIncludedInSolution, type Solution } from '../solution/Solution';
import type { FileChanges, SolutionMediator } from '../solution/SolutionMediator';
import type { DocumentIndex } from './DocumentIndexStub';
import type { SearchIndex } from './SearchIndexStub';
import type { SymbolIndex } from './SymbolIndexStub';

/**
 * How many files are read and indexed side by side.
 */
const filesAtOnce = 4;
/** Milliseconds in which other windows have looked after their own folders. */
const forgettingDelay = 60_000;

/**
 * The version is known when a whole folder is indexed for the first time; files indexed after
 * later changes go without one.
 */
type IndexedFile = Omit<FileVersion, 'version'> & Partial<FileVersion>;

/** Keeps both indexes in step with the files of the solution and with the open documents. */
export class SearchAndSymbolIndexMediator {
  private solution: Solution | null = null;
  /**
   * The files seen at the last update. An empty set means that this solution's files have not been
   * listed yet.
   */
  private solutionUris: ReadonlySet<string> = new Set();
  /**
   * Guards against two indexing loops for the same document.
   */
  private readonly documentsInWork = new Set<string>();
  /** Of open documents: saving one changes nothing for the search. */
  private readonly indexedTexts = new Map<string, unknown>();
  private readonly indexes: DocumentIndex[];
  private lockCount = 0;

  constructor(
    private readonly performance: Performance,
    private readonly editors: EditorMediator,
    private readonly files: FileHandlingService,
    private readonly solutionMediator: SolutionMediator,
    searchIndex: SearchIndex,
    symbolIndex: SymbolIndex,
  ) {
    this.indexes = [searchIndex, symbolIndex];
    solutionMediator.on('EVENT_SOLUTION_CHANGED', (solution, changes) => void this.onSolutionChanged(solution, changes));
    solutionMediator.on('EVENT_SOLUTION_FILES_UPDATED', () => void this.onSolutionFilesUpdated());
    editors.on('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', ({ uri }) => void this.onDocumentChanged(uri));
    editors.on('EVENT_EDITOR_DOCUMENT_URI_UPDATED', (previousUri, uri) => {
      // A new uri is handled as one document going and another coming, as the indexes keep their
      // entries by uri.
      this.onDocumentGone(previousUri);
      void this.onDocumentChanged(uri);
    });
    editors.on('EVENT_EDITOR_AREA_DOCUMENT_CLOSED', ({ uri, data }) => {
      this.onDocumentGone(uri);
      // The indexes may hold edits that were never saved, so the file is read again. The call
      // above must come first: it drops the remembered text, without which indexFiles would take
      // the document for up to date.
      const hasDroppedEdits = data.current !== data.original;
      if (hasDroppedEdits && this.solutionUris.has(uri)) void this.indexFiles([uri]);
    });
  }

  async index(uri: string, documentType: string, text: string, version?: string): Promise<void> {
    try {
      await Promise.all(this.indexes.map((index) => index.index(uri, documentType, text, version)));
    } catch (error) {
      // The error ends here, so one failing document does not stop the others in the same run.
      console.error('Indexing document timed out.', uri, documentType, error);
    }
  }

  clearIndex(): void {
    this.indexedTexts.clear();
    for (const index of this.indexes) index.clearIndex();
  }

  private async onSolutionChanged(solution: Solution | null, changes?: FileChanges): Promise<void> {
    if (!solution) return;
    // The stored object is replaced only for another id. Running work compares it by identity and
    // so carries on when the same solution is announced again.
    if (solution.id !== this.solution?.id) {
      if (this.solution && this.solution.baseUri !== solution.baseUri) {
        for (const index of this.indexes) index.clearIndexBySolutionUri(this.solution.baseUri);
        this.indexedTexts.clear();
        for (const { uri } of this.editors.getOpenEditorDocuments()) void this.onDocumentChanged(uri); // some of them were in that folder
      }
      this.solution = solution;
      // Makes the next file update count as the first one, which restores and indexes the whole
      // folder.
      this.solutionUris = new Set();
    }
    // what is new or gone is known when the folder was read again
    const changedUris = [...(changes ?? [])].filter(([uri, kind]) => !kind.startsWith('unlink') && this.solutionUris.has(uri));
    await this.indexFiles(changedUris.map(([uri]) => uri));
  }

  private async onSolutionFilesUpdated(): Promise<void> {
    // The old set is held on to here, as the field is replaced below and both are compared.
    const { solution, solutionUris } = this;
    if (!solution) return;
    const uris = [...this.solutionMediator.getFileUris()];
    // A file already in the set stays while it is still listed; isIncludedInSolution decides only
    // about new ones.
    this.solutionUris = new Set(uris.filter((uri) => solutionUris.has(uri) || isIncludedInSolution(solution, uri)));
    // Open documents are passed over: they keep their entries although their file has left the
    // set.
    for (const uri of solutionUris) if (!this.solutionUris.has(uri) && !this.editors.getEditorDocumentByUri(uri)) this.onDocumentGone(uri);

    const mark = `halvek:files:index-solution ${solution.baseUri}`;
    this.performance.mark(`${mark} #start`);
    const isFirstTime = solutionUris.size === 0;
    // With a, b known and a, b, c listed now, only c is indexed; changed files come through
    // onSolutionChanged.
    await this.indexFiles(
      [...this.solutionUris].filter((uri) => !solutionUris.has(uri)),
      isFirstTime,
    );
    this.performance.mark(`${mark} #end`);
    if (!isFirstTime) return;
    this.performance.mark(`halvek:files:open-solution ${solution.baseUri} #end`);
    // Another solution may have been set during the indexing; its run would then have ended early,
    // and an incomplete folder must not be kept.
    if (this.solution === solution) for (const index of this.indexes) index.keep(solution.baseUri);
    setTimeout(() => this.indexes.forEach((index) => void this.forgetLostFiles(index)), forgettingDelay);
  }

  /** Files may go while their folder is not open: what was found in them must not stay. */
  private async forgetLostFiles(index: DocumentIndex): Promise<void> {
    for (const [folderUri, uris] of await index.getKeptFiles()) {
      if (folderUri === this.solution?.baseUri) continue;
      const [folderVersion] = await this.files.getVersions([folderUri]); // alone: its disk may not answer
      // A null version counts as gone. If the folder itself is gone, its files are not asked for;
      // otherwise one lost file is enough to forget the whole folder.
      if (folderVersion === null || (await this.files.getVersions(uris)).includes(null)) index.forget(folderUri);
    }
  }

  private async indexFiles(uris: string[], isWholeFolder = false): Promise<void> {
    const { solution } = this;
    const files = uris.flatMap((uri) => {
      const documentType = this.findIndexedType(uri);
      // Applies to open documents whose current text was indexed. A file that is not open has no
      // remembered text and is taken up each time.
      const isUpToDate = this.indexedTexts.has(uri) && this.findNewText(uri) === null;
      return documentType && !isUpToDate ? [{ uri, documentType }] : [];
    });
    if (files.length === 0) return;
    await this.whileLocked(`indexing directory: ${solution?.baseUri}`, async () => {
      // All loops draw from this one iterator, so no file is handled twice. With ten files, the
      // loops take the first four, and whichever ends first takes the fifth.
      const waiting = (isWholeFolder ? await this.restore(files) : files).values();
      const indexNext = async () => {
        for (const file of waiting) {
          if (this.solution !== solution) return; // another folder was opened
          await this.indexFile(file);
        }
      };
      await Promise.all(Array.from({ length: filesAtOnce }, indexNext));
    });
  }

  /** Answers the files that have to be read. */
  private async restore(files: IndexedFile[]): Promise<FileVersion[]> {
    const { solution } = this;
    const versions = await this.files.getVersions(files.map(({ uri }) => uri));
    // The solution may have changed while the versions were fetched; an empty answer ends the run.
    if (!solution || this.solution !== solution) return [];
    const present = files.map((file, index) => ({ ...file, version: versions[index] ?? '' }));
    // Open documents are left out, as their text may differ from the file; they are added again
    // below so that they are indexed in any case.
    const closed = present.filter(({ uri }) => !this.hasText(uri));
    // A file is read once if either index asks for it, and then goes to both.
    const changed = new Set((await Promise.all(this.indexes.map((index) => index.restore(solution.baseUri, closed)))).flat());
    return present.filter(({ uri }) => changed.has(uri) || this.hasText(uri));
  }

  /** An open document may have changes that its file does not have yet. */
  private async indexFile({ uri, documentType, version }: IndexedFile): Promise<void> {
    try {
      // Only text read from the file is passed with a version, since an editor's text may not
      // match it.
      if (this.hasText(uri)) await this.onDocumentChanged(uri);
      else await this.index(uri, documentType, await this.files.load(uri), version);
    } catch (error) {
      console.warn(`'${uri}' could not be read for the search:`, error);
    }
  }

  /** What changes while the document is indexed is indexed afterwards, the newest text only. */
  private async onDocumentChanged(uri: string): Promise<void> {
    const documentType = this.editors.getEditorDocumentByUri(uri)?.documentType;
    // If the document is already in work, the loop below picks up the newer text by itself.
    if (!documentType || !this.hasIndexerFor(documentType) || this.documentsInWork.has(uri)) return;
    if (this.findNewText(uri) === null) return;
    this.documentsInWork.add(uri);
    await this.whileLocked(`indexing document: ${uri}`, async () => {
      // If the text goes from a to b to c while a is being indexed, the next round finds c and b
      // is skipped.
      for (let text = this.findNewText(uri); text !== null; text = this.findNewText(uri)) {
        // Noted before the await, so that a change made during indexing differs from it and causes
        // another round.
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

  private hasText(uri: string): boolean {
    // An empty text counts as text; only a missing document or missing data does not.
    return (this.getCurrentData(uri) ?? null) !== null;
  }

  private getCurrentData(uri: string): unknown {
    return this.editors.getEditorDocumentByUri(uri)?.data.current;
  }

  /** A file of the solution is found after its tab was closed as well. */
  private onDocumentGone(uri: string): void {
    // Forgotten in either case, so that the document is indexed again when it is next opened.
    this.indexedTexts.delete(uri);
    if (this.files.isLocalFilename(uri) && this.solutionMediator.containsEditorDocumentWithUri(uri)) return;
    for (const index of this.indexes) index.clearIndexByUri(uri);
  }

  private findIndexedType(uri: string): string | null {
    // Null both for a uri without a type definition and for a type that neither index handles;
    // indexFiles leaves such files unread.
    if (!this.editors.hasDocumentTypeDefinitionForUri(uri)) return null;
    const { documentType } = this.editors.getDocumentTypeDefinitionByUri(uri);
    return this.hasIndexerFor(documentType) ? documentType : null;
  }

  private hasIndexerFor(documentType: string): boolean {
    return this.indexes.some((index) => index.hasIndexerFor(documentType));
  }

  /** Runs overlap: only the last one to end unlocks the indexes. */
  private async whileLocked(reason: string, run: () => Promise<unknown>): Promise<void> {
    // If two runs overlap, the count goes 1, 2, 1, 0: the first locks with its own reason, the
    // second adds to the count, and the indexes unlock at 0, even after an error.
    if (this.lockCount++ === 0) for (const index of this.indexes) index.lock(reason);
    try {
      await run();
    } finally {
      if (--this.lockCount === 0) for (const index of this.indexes) index.unlock();
    }
  }
}
