import type { FileHandlingService } from '../files/FileHandlingService';
import type { Halvek } from '../Halvek';
import { AbstractEmitterWithInitialBuffer } from './AbstractEmitterWithInitialBuffer';
import type { DocumentMetadata } from './EditorDocument';

export interface EditorDocumentModelEvents<Data = unknown> {
  EVENT_DATA_UPDATED: [data: { original?: Data | null; current: Data | null }];
  EVENT_METADATA_UPDATED: [partialMetadata: DocumentMetadata];
  EVENT_URI_CHANGED: [previousUri: string, uri: string];
  EVENT_LABEL_CHANGED: [label: string];
  EVENT_FRAGMENT_ID_UPDATED: [parentUri: string, previousId: string, id: string];
}

export interface EditorDocumentModelClass {
  readonly name: string;
  /** `currentData` holds what was unsaved when the window ended, else null: the model then reads the file. A "buffer:" URI has no file. */
  create(
    uri: string,
    currentData: unknown,
    metadata: DocumentMetadata | null,
    files: FileHandlingService,
    halvek: Halvek,
  ): Promise<EditorDocumentModel | null>;
}

/** Data and state of an open document. The hooks do nothing here; a document counts as unsaved while `current` differs from `original`. */
export abstract class EditorDocumentModel<Data = unknown> extends AbstractEmitterWithInitialBuffer<EditorDocumentModelEvents<Data>> {
  protected originalData: Data | null = null;
  protected currentData: Data | null = null;

  constructor(protected uri: string) {
    super();
  }

  canUndo(): boolean {
    return false;
  }

  canRedo(): boolean {
    return false;
  }

  undo(): void {}

  redo(): void {}

  getUri(): string {
    return this.uri;
  }

  /** Messages that tell the arguments of a command name the document, and hold neither its content nor the workbench. */
  toJSON(): string {
    return this.uri;
  }

  onEditorDocumentModelDidRegister(): void {}

  /** `closing`: the document or the window is about to close, so that nothing needs to be prepared for going on. */
  onEditorDocumentWillSave(_closing = false): void {}

  /** Comes a second time with `closing` false when the window was saved in order to close and then stayed. */
  onEditorDocumentDidSave(_closing = false): void {}

  onEditorDocumentWillClose(): void {}

  onEditorDocumentDidClose(): void {}

  onEditorDocumentDidFocus(): void {}

  onEditorDocumentDidBlur(): void {}

  /** Afterwards the data hold everything that was drawn and typed. */
  async completeEdits(): Promise<void> {}

  /** Null: the workbench saves the current data. True: saved here. False: refused. */
  async saveEditorDocument(): Promise<boolean | null | undefined> {
    return null;
  }

  /** Null: the workbench asks about unsaved changes. True: may close without a question. False: stays open. */
  async closeEditorDocument(): Promise<boolean | null | undefined> {
    return null;
  }

  /** The file at the URI holds these data now. What was typed meanwhile stays. */
  markAsSaved(uri: string, saved: Data): void {
    this.updateUri(uri);
    this.updateOriginalAndCurrentData(saved, this.currentData);
  }

  dropChanges(): void {
    this.updateOriginalAndCurrentData(this.originalData, this.originalData);
  }

  getCurrentData(): Data | null {
    return this.currentData;
  }

  updateUri(uri: string): void {
    if (uri === this.uri) return;
    const previousUri = this.uri;
    this.uri = uri;
    this.emit('EVENT_URI_CHANGED', [previousUri, uri]);
  }

  updateLabel(label: string): void {
    this.emit('EVENT_LABEL_CHANGED', [label]);
  }

  updateCurrentData(current: Data | null): void {
    if (current === this.currentData) return;
    this.currentData = current;
    this.emit('EVENT_DATA_UPDATED', [{ current }]);
  }

  updateOriginalAndCurrentData(original: Data | null, current: Data | null): void {
    this.originalData = original;
    this.currentData = current;
    this.emit('EVENT_DATA_UPDATED', [{ original, current }]);
  }

  updateMetadata(partialMetadata: DocumentMetadata): void {
    this.emit('EVENT_METADATA_UPDATED', [partialMetadata]);
  }

  async restoreMetadataAfterNavigation(_metadata: DocumentMetadata): Promise<void> {}

  UNSAFE_onEditorDocumentModelManagerListens(): void {
    this.releaseEventBuffer();
  }
}
