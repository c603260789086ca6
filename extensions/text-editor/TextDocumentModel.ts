import type { TextHistory } from '../../components/code-editor/Widget';
import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import { TextFileModel } from '../../workbench/editors/TextFileModel';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';

const byteOrderMark = '\uFEFF';

/** A text file as it lies on the disk. Editors get it without its byte-order mark and with line feeds, and the file keeps both. */
export class TextDocumentModel extends TextFileModel {
  /** Kept by the editor; null until the document is shown. */
  history: TextHistory | null = null;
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

  constructor(...args: ConstructorParameters<typeof TextFileModel>) {
    super(...args);
    const [, savedText, unsavedText] = args;
    this.onTextReplaced(unsavedText || savedText || '');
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

  override async restoreMetadataAfterNavigation({ scrollTop }: DocumentMetadata): Promise<void> {
    this.updateMetadata({ scrollTop });
  }

  protected override onTextReplaced(text: string): void {
    this.lineEnd = /\r\n?|\n/.exec(text)?.[0] ?? '\n';
    this.hasByteOrderMark = text.startsWith(byteOrderMark);
  }
}
