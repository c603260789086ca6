import { partition } from 'es-toolkit';
import { findParentUri } from '../../base/fragmentUris';
import type { Halvek } from '../Halvek';
import { commitFocusedInput } from './commitFocusedInput';
import type { EditorAreaManager } from './EditorAreaManager';
import { type EditorDocument, hasUnsavedData } from './EditorDocument';
import type { EditorDocumentModel } from './EditorDocumentModel';
import type { EditorDocumentModelManager } from './EditorDocumentModelManager';
import type { LayoutStorage } from './LayoutStorage';
import { TextFileModel } from './TextFileModel';

export class EditorDocumentSaver {
  /** What is done last with the file of each document: a slow write must not overtake the next, or meet the file under another name. */
  private readonly tasks = new WeakMap<EditorDocument, Promise<unknown>>();

  constructor(
    private readonly halvek: Halvek,
    private readonly area: EditorAreaManager,
    private readonly models: EditorDocumentModelManager,
    private readonly layoutStorage: LayoutStorage,
  ) {}

  /** The model saves by itself, or the workbench writes the file. False: the user or the model did not want it. */
  save(editorDocument: EditorDocument, saveAs: boolean, closing: boolean): Promise<boolean> {
    commitFocusedInput();
    return this.runInTurn([editorDocument], async () => {
      if (!this.area.getEditorDocumentByUri(editorDocument.uri)) return true; // closed meanwhile
      const model = await this.models.getEditorDocumentModelInstance(editorDocument).catch((error) => {
        if (!hasUnsavedData(editorDocument)) throw error;
        return null; // its own kind can't be read, but the text can be saved
      });
      if (model) return this.saveModel(model, saveAs, closing);
      const textModel = await this.models.openAsText(editorDocument);
      return this.saveModel(textModel, saveAs, closing).finally(() => textModel.onEditorDocumentWillClose());
    });
  }

  /** Those that need no question come first. A failure is told, and the others are saved all the same. */
  async saveUntilUserCancels(editorDocuments: EditorDocument[]): Promise<boolean> {
    commitFocusedInput();
    const unsaved = editorDocuments.filter(({ hasUnsavedChanges }) => hasUnsavedChanges);
    const [homeless, others] = partition(unsaved, this.isHomeless);
    let isSaved = true;
    for (const editorDocument of [...others, ...homeless])
      try {
        if (!(await this.save(editorDocument, false, false))) return false;
      } catch (error) {
        this.halvek.showError(error, editorDocument.label);
        isSaved = false;
      }
    return isSaved;
  }

  async saveViaFileHandlingService(model: EditorDocumentModel, saveAs: boolean): Promise<boolean> {
    const { files } = this.halvek;
    const editorDocument = this.area.getEditorDocumentByUri(model.getUri());
    if (!editorDocument) return true; // closed meanwhile
    if (!files.canSave(editorDocument.uri)) throw new Error(`Halvek: can not save URI: ${editorDocument.uri}`);
    const mustAsk = saveAs || this.isHomeless(editorDocument);
    const chosenUri = mustAsk ? await this.askForUri(editorDocument) : null;
    if (mustAsk && !chosenUri) return false;
    return this.write(model, editorDocument, chosenUri ?? editorDocument.uri);
  }

  /** Once nothing else is done with the files of the documents. */
  runInTurn<Result>(editorDocuments: EditorDocument[], task: () => Promise<Result>): Promise<Result> {
    const running = Promise.allSettled(editorDocuments.map((editorDocument) => this.tasks.get(editorDocument))).then(task);
    for (const editorDocument of editorDocuments) this.tasks.set(editorDocument, running);
    return running;
  }

  /** What is typed while the file is written stays in the document and stays unsaved; a document that closes is saved again. */
  private async saveModel(model: EditorDocumentModel, saveAs: boolean, closing: boolean): Promise<boolean> {
    model.onEditorDocumentWillSave(closing);
    const isSaved = (await model.saveEditorDocument()) ?? (await this.saveViaFileHandlingService(model, saveAs));
    if (!isSaved) return false;
    if (closing) commitFocusedInput();
    if (closing && this.area.getEditorDocumentByUri(model.getUri())?.hasUnsavedChanges) return this.saveModel(model, false, closing);
    model.onEditorDocumentDidSave(closing);
    return true;
  }

  private async write(model: EditorDocumentModel, editorDocument: EditorDocument, uri: string): Promise<boolean> {
    const { data } = editorDocument;
    const file = model instanceof TextFileModel && uri === model.getUri() ? model : null; // under another name the user has chosen what is replaced
    const written = data.current;
    if (model instanceof TextFileModel) model.announceWriting(written as string);
    this.layoutStorage.storeNow(); // first: a crash right after the save must not bring back an older text
    while (!(await this.writeFile(uri, written as string, file?.getFileHash()))) {
      const focusedUri = this.area.getFocusedEditorDocument()?.uri ?? '';
      // who saves from the tab of a script goes on typing there
      if (findParentUri(focusedUri) !== uri) await this.halvek.editors.focusEditorDocumentAndWaitForVisible(editorDocument);
      if (!(await file!.askForReplacing(this.halvek))) return false;
    }
    model.markAsSaved(uri, written);
    return true;
  }

  private async writeFile(uri: string, text: string, presentHash?: string): Promise<boolean> {
    const { files } = this.halvek;
    try {
      return await files.save(uri, text, presentHash);
    } catch (cause) {
      throw new Error(`Could not save "${files.getFilename(uri)}": ${getReason(cause as Error)}\n${uri}`, { cause });
    }
  }

  private async askForUri(editorDocument: EditorDocument): Promise<string | null> {
    const { commands, dialog, editors } = this.halvek;
    const { uri } = editorDocument;
    const complete = (name: string) => commands.executeCommand<string>('std.editor.addFileExtensionIfMissing', [editorDocument, name]);
    const filename = await dialog.showSaveFile({ defaultPath: this.findPath(uri) ?? complete(editorDocument.label) });
    if (!filename) return null;
    const path = complete(filename);
    if (path !== filename && !(await this.mayReplace(path))) return null;
    const chosenUri = this.halvek.files.getUriForFilename(path);
    return (await editors.freeAddresses([chosenUri], [editorDocument])) ? chosenUri : null;
  }

  /** It has never had a file, or its folder is gone: only the user knows where it should lie. */
  private readonly isHomeless = ({ uri }: EditorDocument): boolean => {
    const { files } = this.halvek;
    return !files.canSaveImmediately(uri) || (files.isLocalFilename(uri) && !this.findPath(uri));
  };

  /** Null where there is no such folder any more. */
  private findPath(uri: string): string | null {
    const { files } = this.halvek;
    const folder = files.isLocalFilename(uri) && files.getContainingDirectory(uri);
    return folder && files.isDirectory(files.getUriForFilename(folder)) ? files.getLocalFilenameForUri(uri) : null;
  }

  /** The save dialog has asked about the name as it was typed, without its extension. */
  private async mayReplace(path: string): Promise<boolean> {
    const { dialog, files } = this.halvek;
    if (!(await files.doesFileOrDirectoryExist(path))) return true;
    const { response } = await dialog.open({
      type: 'message-box',
      content: { type: 'text', text: `"${path}" already exists. Do you want to replace it?` },
      actions: [
        { response: 'cancel', label: 'Cancel', cancel: true },
        { response: 'replace', label: 'Replace', dangerous: true },
      ],
    });
    return response === 'replace';
  }
}

/** "permission denied" of "Permission denied: /a.txt": the card of an error has room for three lines. */
const getReason = ({ message }: Error): string => message.replace(/: (\/|[A-Z]:\\).*/, '').replace(/^./, (first) => first.toLowerCase());
