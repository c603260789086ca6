import { AbstractEmitter } from '../../../base/AbstractEmitter';
import type { LastingView } from '../../../components/lasting-view/LastingView';
import { delayedWrites } from '../../../workbench/editors/commitFocusedInput';
import type { DocumentMetadata } from '../../../workbench/editors/EditorDocument';
import { TextFileModel } from '../../../workbench/editors/TextFileModel';
import type { FileHandlingService } from '../../../workbench/files/FileHandlingService';
import type { CanvasContent, CanvasType } from './CanvasType';
import { formatDateTime } from './formatDateTime';
import { isRecord } from './readRecord';

/** After the last edit, so that a burst is one change of the text and one step to undo. */
const writeDelay = 300;
/** While edits follow each other without a pause. */
const longestWriteDelay = 500;

class ContentEmitter extends AbstractEmitter<{ EVENT_CONTENT_UPDATED: [] }> {}

/** The text of a canvas file. Views work on its content, which is written into the text some moments after an edit. */
export class CanvasDocumentModel<Content extends CanvasContent> extends TextFileModel {
  readonly contentEvents = new ContentEmitter();
  /** None until the document is shown. */
  view: LastingView | null = null;
  private shown: { text: string | null; content: Content } | null = null;
  private pendingWrite: { timer: ReturnType<typeof setTimeout>; latestTime: number } | null = null;
  private past: (string | null)[] = [];
  private future: (string | null)[] = [];

  constructor(
    private readonly canvas: CanvasType<Content>,
    ...file: ConstructorParameters<typeof TextFileModel>
  ) {
    super(...file);
  }

  /** Fails for a file that holds something else than a canvas. */
  static create<Content extends CanvasContent>(
    canvas: CanvasType<Content>,
    uri: string,
    unsavedText: string | null,
    metadata: DocumentMetadata | null,
    files: FileHandlingService,
  ): Promise<CanvasDocumentModel<Content>> {
    return new CanvasDocumentModel(canvas, uri, files).open(unsavedText || null, metadata);
  }

  getValue(): string {
    return this.currentData ?? '';
  }

  setValue(text: string): void {
    this.updateCurrentData(text);
  }

  getContent(): Content {
    const text = this.currentData;
    if (!this.shown || (!this.pendingWrite && this.shown.text !== text)) this.shown = { text, content: this.parse(text ?? '') };
    return this.shown.content;
  }

  /** `change` gets the content as it is now and gives a new one, or the same when there is nothing to change. */
  edit(change: (content: Content) => Content): void {
    const content = change(this.getContent());
    if (content === this.getContent()) return;
    this.shown = { text: this.currentData, content };
    const now = Date.now();
    const latestTime = this.pendingWrite?.latestTime ?? now + longestWriteDelay;
    clearTimeout(this.pendingWrite?.timer);
    this.pendingWrite = { timer: setTimeout(this.saveData, Math.min(writeDelay, latestTime - now)), latestTime };
    delayedWrites.add(this.saveData);
    this.contentEvents.emit('EVENT_CONTENT_UPDATED');
  }

  override canUndo(): boolean {
    return this.past.length > 0 || this.pendingWrite !== null;
  }

  override canRedo(): boolean {
    return this.future.length > 0 && this.pendingWrite === null;
  }

  override undo(): void {
    this.saveData();
    this.travel(this.past, this.future);
  }

  override redo(): void {
    this.saveData();
    this.travel(this.future, this.past);
  }

  override onEditorDocumentWillClose(): void {
    this.stopWaiting();
    this.view?.dispose();
    super.onEditorDocumentWillClose();
  }

  /** Writes the content into the text if an edit is not there yet. */
  private readonly saveData = (): void => {
    if (!this.pendingWrite) return;
    const content = { ...this.getContent(), letzteAenderung: formatDateTime(new Date()) };
    this.stopWaiting();
    const text = serialize(content);
    this.past.push(this.currentData);
    this.future = [];
    this.shown = { text, content };
    this.setValue(text);
  };

  protected override async createText(): Promise<string> {
    return serialize(this.canvas.getDefaultData());
  }

  protected override async showText(text: string): Promise<void> {
    this.shown = { text, content: this.parse(text) };
    this.past = [];
    this.future = [];
  }

  private travel(from: (string | null)[], to: (string | null)[]): void {
    const text = from.pop();
    if (text === undefined) return;
    to.push(this.currentData);
    this.updateCurrentData(text);
  }

  private parse(text: string): Content {
    if (text.trim() === '') return this.canvas.getDefaultData();
    try {
      const file: unknown = JSON.parse(text.replace(/^\uFEFF/, ''));
      if (!isRecord(file)) throw new Error('It is no JSON object.');
      return this.canvas.readFile(file);
    } catch (cause) {
      throw new Error(`The file holds no ${this.canvas.name} data: ${(cause as Error).message}`, { cause });
    }
  }

  private stopWaiting(): void {
    clearTimeout(this.pendingWrite?.timer);
    this.pendingWrite = null;
    delayedWrites.delete(this.saveData);
  }
}

const serialize = (content: CanvasContent): string => JSON.stringify(content, null, 2);
