import { delay } from 'es-toolkit';
import { assertNotNull } from '../../base/assertNotNull';
import type { Halvek } from '../Halvek';
import { commitFocusedInput } from './commitFocusedInput';
import type { EditorAreaManager } from './EditorAreaManager';
import { type EditorDocument, hasUnsavedData } from './EditorDocument';
import type { EditorDocumentModel } from './EditorDocumentModel';
import type { EditorDocumentModelManager } from './EditorDocumentModelManager';

/** Milliseconds that a closing document waits for its save. */
const savingLimit = 2000;

/** Closes documents and asks before anything unsaved is lost. */
export class EditorDocumentCloser {
  private readonly running = new Map<string, Promise<boolean>>();
  /** With the data that the user does not want to save. */
  private unwanted: { editorDocument: EditorDocument; data: unknown }[] = [];

  constructor(
    private readonly halvek: Halvek,
    private readonly area: EditorAreaManager,
    private readonly models: EditorDocumentModelManager,
  ) {}

  /** Whoever closes a document whose question is still open waits for the same answer. */
  close(editorDocument: EditorDocument, navigateAfter: boolean, force: boolean): Promise<boolean> {
    const { uri } = editorDocument;
    const running =
      this.running.get(uri) ?? this.startClosing(editorDocument, navigateAfter, force).finally(() => this.running.delete(uri));
    this.running.set(uri, running);
    return running;
  }

  /** Those with a question come first. */
  async closeUntilUserCancels(editorDocuments: EditorDocument[], force: boolean): Promise<boolean> {
    commitFocusedInput();
    const [unsaved, others] = [editorDocuments.filter(hasUnsavedData), editorDocuments.filter((other) => !hasUnsavedData(other))];
    let isClosed = true;
    for (const editorDocument of [...unsaved, ...others]) {
      isClosed = await this.close(editorDocument, false, force);
      if (!isClosed) break;
    }
    if (!this.area.getFocusedEditorDocument()) this.halvek.editors.navigateToNextAvailableOpenDocument();
    return isClosed;
  }

  /** Another file is about to take the place of theirs: what was saved now would be written over. */
  async mayReplace(editorDocuments: EditorDocument[]): Promise<boolean> {
    for (const editorDocument of editorDocuments) {
      if (!(await this.isUnsaved(editorDocument))) continue;
      const question = `Another file is about to take the place of "${editorDocument.label}". Its unsaved changes are lost then.`;
      const response = await this.ask(editorDocument, question, [
        { response: 'cancel', label: 'Cancel', cancel: true, default: true },
        { response: 'close', label: "Don't save and close", dangerous: true },
      ]);
      if (response !== 'close') return false;
    }
    return true;
  }

  async saveChangesBeforeClosing(model: EditorDocumentModel): Promise<boolean> {
    const editorDocument = this.area.getEditorDocumentByUri(model.getUri());
    assertNotNull(editorDocument, 'editorDocument');
    return !(await this.isUnsaved(editorDocument)) || this.confirmClosing(editorDocument);
  }

  /** What is being saved needs no question, unless its drive does not answer. */
  private async isUnsaved(editorDocument: EditorDocument): Promise<boolean> {
    if (!editorDocument.hasUnsavedChanges) return false;
    const saved = this.halvek.editors.runBetweenSaves([editorDocument], async () => {});
    await Promise.race([saved, delay(savingLimit)]);
    commitFocusedInput(); // what was typed meanwhile
    return editorDocument.hasUnsavedChanges;
  }

  private async confirmClosing(editorDocument: EditorDocument): Promise<boolean> {
    const response = await this.ask(editorDocument, getQuestion('document'), [
      { response: 'cancel', label: 'cancel', cancel: true },
      { response: 'close', label: "Don't save and close" },
      { response: 'save-and-close', label: 'Save and close', default: true },
    ]);
    return response === 'close' || (response === 'save-and-close' && (await this.trySave(editorDocument, true)));
  }

  /** Drops nothing: a window that stays, since another one refuses to close, keeps what it had. */
  async saveChangesBeforeClosingWindow(editorDocuments: EditorDocument[], closing: boolean): Promise<boolean> {
    commitFocusedInput();
    const saved: EditorDocument[] = [];
    const unwanted: EditorDocument[] = [];
    this.unwanted = [];
    for (const editorDocument of editorDocuments) {
      if (!(await this.isUnsaved(editorDocument))) continue;
      const response = await this.ask(editorDocument, getQuestion(closing ? 'window' : 'document'), [
        { response: 'cancel', label: 'cancel', cancel: true },
        { response: 'save-not', label: "Don't save" },
        { response: 'save', label: 'Save', default: true },
      ]);
      if (response === 'save-not') unwanted.push(editorDocument);
      else if (response === 'save' && (await this.trySave(editorDocument, closing))) saved.push(editorDocument);
      else {
        // they were saved as documents that close, and go on
        if (closing) for (const other of saved) this.models.getEditorDocumentModelInstanceFromCache(other)?.onEditorDocumentDidSave(false);
        return false;
      }
    }
    this.unwanted = unwanted.map((editorDocument) => ({ editorDocument, data: editorDocument.data.current }));
    return true;
  }

  /** Once the window goes for good, and only what was asked about. */
  dropUnwantedChanges(): void {
    for (const { editorDocument, data } of this.unwanted) if (editorDocument.data.current === data) this.dropChanges(editorDocument);
  }

  private async startClosing(editorDocument: EditorDocument, navigateAfter: boolean, force: boolean): Promise<boolean> {
    commitFocusedInput();
    const { editors } = this.halvek;
    if (!this.area.getEditorDocumentByUri(editorDocument.uri)) return true; // went with its parent
    if (!(await this.mayClose(editorDocument, force))) return false;
    const isFocused = this.area.getFocusedEditorDocument()?.uri === editorDocument.uri;
    const model = this.models.getEditorDocumentModelInstanceFromCache(editorDocument);
    this.models.announceClose(editorDocument);
    this.area.closeEditorDocument(editorDocument);
    model?.onEditorDocumentDidClose();
    editors.removeItemFromHistoryIfClosingUnsavedBuffer(editorDocument);
    if (isFocused && navigateAfter) editors.navigateToNextAvailableOpenDocument();
    editors.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
    return true;
  }

  private async mayClose(editorDocument: EditorDocument, force: boolean): Promise<boolean> {
    const isLoaded = this.models.getEditorDocumentModelInstanceFromCache(editorDocument) !== null;
    if (!editorDocument.modelKey || !(isLoaded || hasUnsavedData(editorDocument))) return true;
    let model: EditorDocumentModel;
    let answer: boolean | null | undefined;
    try {
      model = await this.models.getEditorDocumentModelInstance(editorDocument);
      answer = await model.closeEditorDocument();
    } catch (error) {
      console.error(error); // a broken model can't keep its tab open, but what the user typed is no part of it
      return force || !hasUnsavedData(editorDocument) || this.confirmClosing(editorDocument);
    }
    return answer ?? (force || this.saveChangesBeforeClosing(model));
  }

  private async ask(editorDocument: EditorDocument, content: string, actions: Actions): Promise<string | undefined> {
    await this.halvek.editors.focusEditorDocumentAndWaitForVisible(editorDocument);
    return (await this.halvek.dialog.open({ type: 'message-box', content, actions })).response;
  }

  /** A document that could not be saved stays open, and the user is told why. */
  private async trySave(editorDocument: EditorDocument, closing: boolean): Promise<boolean> {
    try {
      return await this.halvek.editors.saveEditorDocument(editorDocument, closing);
    } catch (error) {
      this.halvek.showError(error, editorDocument.label);
      return false;
    }
  }

  private dropChanges(editorDocument: EditorDocument): void {
    const model = this.models.getEditorDocumentModelInstanceFromCache(editorDocument);
    if (this.halvek.files.isBufferProtocol(editorDocument.uri))
      this.area.closeEditorDocument(editorDocument); // there is nothing else of it
    else if (model) model.dropChanges();
    else {
      Object.assign(editorDocument, { data: { original: null, current: null }, hasUnsavedChanges: false });
      this.area.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
    }
  }
}

type Actions = { response: string; label: string; default?: boolean; cancel?: boolean; dangerous?: boolean }[];

const getQuestion = (closing: 'document' | 'window') => `Do you want to save your changes before closing the ${closing}?`;
