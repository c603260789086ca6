import type { Disposable } from '../../base/AbstractEmitter';
import type { TextHistory } from '../../components/code-editor/Widget';
import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import { EditorDocumentModel } from '../../workbench/editors/EditorDocumentModel';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';

const byteOrderMark = '\uFEFF';

/** What another program did to the file while the document holds edits of its own. */
export type FileState = 'changed' | 'removed' | null;

/** A text file as it lies on the disk. Editors get it without its byte-order mark and with line feeds, and the file keeps both. */
export class TextDocumentModel extends EditorDocumentModel<string> {
  /** Kept by the editor; null until the document is shown. */
  history: TextHistory | null = null;
  private watch: Disposable | null = null;
  private textBeforeRemoval: string | null = null;
  private readings = 0;
  private lineEnd = '\n';
  private hasByteOrderMark = false;

  /** A file that can't be read any more does not take the unsaved text with it. */
  static async create(
    uri: string,
    unsavedText: string | null,
    _metadata: DocumentMetadata | null,
    files: FileHandlingService,
  ): Promise<TextDocumentModel> {
    if (files.isBufferProtocol(uri)) return new TextDocumentModel(uri, '', unsavedText, files);
    const text = await files.load(uri).catch((error) => {
      if (unsavedText === null) throw error;
      return null;
    });
    return new TextDocumentModel(uri, text, unsavedText, files);
  }

  constructor(
    uri: string,
    savedText: string | null,
    unsavedText: string | null,
    private readonly files: FileHandlingService,
  ) {
    super(uri);
    this.readFormat(unsavedText || savedText || '');
    this.updateOriginalAndCurrentData(savedText, unsavedText ?? savedText);
    this.announceFileState(savedText === null ? 'removed' : null);
    this.startWatching();
  }

  /** Bytes that are no UTF-8 were replaced while reading: saving would write the replacements. */
  get isReadOnly(): boolean {
    return this.originalData?.includes('\uFFFD') ?? false;
  }

  getText(): string {
    const text = this.currentData ?? '';
    const start = text.startsWith(byteOrderMark) ? 1 : 0;
    return text.slice(start).replace(/\r\n?/g, '\n');
  }

  setText(text: string): void {
    const lines = this.lineEnd === '\n' ? text : text.replaceAll('\n', this.lineEnd);
    this.updateCurrentData(this.hasByteOrderMark ? byteOrderMark + lines : lines);
  }

  override canUndo(): boolean {
    return this.history?.canUndo() ?? false;
  }

  override canRedo(): boolean {
    return this.history?.canRedo() ?? false;
  }

  override undo(): void {
    this.history?.undo();
  }

  override redo(): void {
    this.history?.redo();
  }

  override async saveEditorDocument(): Promise<null> {
    if (this.isReadOnly) throw new Error(`${this.uri} is no UTF-8 text: saving would damage it.`);
    return null;
  }

  override updateUri(uri: string): void {
    if (uri === this.uri) return;
    super.updateUri(uri);
    this.startWatching();
  }

  override resetUriAndData(uri: string, original: string | null, current?: string | null): void {
    this.readings++; // what is being read now is older than what was written
    super.resetUriAndData(uri, original, current);
    this.announceFileState(null);
  }

  override async restoreMetadataAfterNavigation({ scrollTop }: DocumentMetadata): Promise<void> {
    this.updateMetadata({ scrollTop });
  }

  override onEditorDocumentWillClose(): void {
    this.readings++;
    this.watch?.dispose();
  }

  private readFormat(text: string): void {
    this.lineEnd = /\r\n?|\n/.exec(text)?.[0] ?? '\n';
    this.hasByteOrderMark = text.startsWith(byteOrderMark);
  }

  private startWatching(): void {
    this.watch?.dispose();
    this.watch = this.files.isLocalFilename(this.uri) ? this.files.watchFile(this.uri, (kind) => void this.followFile(kind)) : null;
  }

  /** Without edits of its own the document shows what the file holds now; with edits it keeps them. */
  private async followFile(kind: string): Promise<void> {
    const reading = ++this.readings;
    const text = kind === 'unlink' ? null : await this.files.load(this.uri).catch(() => null); // removed again meanwhile
    if (reading !== this.readings || text === this.originalData) return;
    const current = this.currentData;
    const savedText = this.originalData ?? this.textBeforeRemoval;
    if (text === null) {
      this.textBeforeRemoval = savedText;
      this.updateOriginalAndCurrentData(null, current);
    } else {
      const hasEdits = current !== savedText;
      if (!hasEdits) this.readFormat(text);
      this.updateOriginalAndCurrentData(text, hasEdits ? current : text);
    }
    this.announceFileState(text === null ? 'removed' : text === this.currentData ? null : 'changed');
  }

  private announceFileState(fileState: FileState): void {
    this.updateMetadata({ fileState });
  }
}
