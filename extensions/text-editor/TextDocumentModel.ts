import type { TextHistory } from '../../components/code-editor/Widget';
import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import { TextFileModel } from '../../workbench/editors/TextFileModel';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';

const byteOrderMark = '\uFEFF';
const lineEndPattern = /\r\n?|\n/g;

/** A text file as it lies on the disk. Editors get it without its byte-order mark and with line feeds, and the file keeps both. */
export class TextDocumentModel extends TextFileModel {
  /** Kept by the editor; null until the document is shown. */
  history: TextHistory | null = null;
  showSearch: (() => void) | null = null;
  /** Null for a file that mixes them. */
  private lineEnd: string | null = '\n';
  private hasByteOrderMark = false;

  static create(
    uri: string,
    unsavedText: string | null,
    metadata: DocumentMetadata | null,
    files: FileHandlingService,
  ): Promise<TextDocumentModel> {
    return new TextDocumentModel(uri, files).open(unsavedText, metadata);
  }

  getText(): string {
    const text = this.currentData ?? '';
    const start = text.startsWith(byteOrderMark) ? 1 : 0;
    return text.slice(start).replace(/\r\n?/g, '\n');
  }

  setText(text: string): void {
    const lines = this.restoreLineEnds(text);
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

  protected override async showText(text: string): Promise<void> {
    const lineEnds = new Set(text.match(lineEndPattern));
    this.lineEnd = lineEnds.size > 1 ? null : ([...lineEnds][0] ?? '\n');
    this.hasByteOrderMark = text.startsWith(byteOrderMark);
  }

  private restoreLineEnds(text: string): string {
    if (this.lineEnd === '\n') return text;
    return this.lineEnd ? text.replaceAll('\n', this.lineEnd) : this.mixLineEnds(text.split('\n'), this.getText().split('\n'));
  }

  /** Lines above and below the edit keep their ends, new ones get that of the line above them. */
  private mixLineEnds(lines: string[], before: string[]): string {
    const ends = this.currentData?.match(lineEndPattern) ?? [];
    const added = lines.length - before.length;
    let above = 0;
    while (above < lines.length && lines[above] === before[above]) above++;
    const below = lines.findLastIndex((line, index) => index < above || index - added < above || line !== before[index - added]);
    const getEnd = (index: number) => ends[index < above ? index : index > below ? index - added : Math.max(0, above - 1)];
    return lines.map((line, index) => (index < lines.length - 1 ? line + (getEnd(index) ?? '\n') : line)).join('');
  }
}
