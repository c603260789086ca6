import { assertNotNull } from '../../base/assertNotNull';
import type { Halvek } from '../Halvek';
import { commitFocusedInput } from './commitFocusedInput';
import type { EditorAreaManager } from './EditorAreaManager';
import type { EditorDocument } from './EditorDocument';
import type { EditorDocumentModel } from './EditorDocumentModel';
import type { EditorDocumentModelManager } from './EditorDocumentModelManager';

export class EditorDocumentSaver {
  /** The last write of each document: a slow one must not overtake the next. */
  private readonly writes = new WeakMap<EditorDocumentModel, Promise<unknown>>();

  constructor(
    private readonly halvek: Halvek,
    private readonly area: EditorAreaManager,
    private readonly models: EditorDocumentModelManager,
  ) {}

  /** The model saves by itself, or the workbench writes the file. False: the user or the model did not want it. */
  async save(editorDocument: EditorDocument, saveAs: boolean, closing: boolean): Promise<boolean> {
    commitFocusedInput();
    const model = await this.models.getEditorDocumentModelInstance(editorDocument);
    model.onEditorDocumentWillSave(closing);
    const isSaved = (await model.saveEditorDocument()) ?? (await this.saveViaFileHandlingService(model, saveAs, closing));
    if (isSaved) model.onEditorDocumentDidSave(closing);
    return isSaved;
  }

  /** Those that need no question come first. */
  async saveUntilUserCancels(editorDocuments: EditorDocument[]): Promise<boolean> {
    commitFocusedInput();
    const unsaved = editorDocuments.filter(({ hasUnsavedChanges }) => hasUnsavedChanges);
    const hasFile = ({ uri }: EditorDocument) => this.halvek.files.canSaveImmediately(uri);
    for (const editorDocument of [...unsaved.filter(hasFile), ...unsaved.filter((other) => !hasFile(other))])
      if (!(await this.save(editorDocument, false, false))) return false;
    return true;
  }

  async saveViaFileHandlingService(model: EditorDocumentModel, saveAs: boolean, closing: boolean): Promise<boolean> {
    const { files } = this.halvek;
    const editorDocument = this.area.getEditorDocumentByUri(model.getUri());
    assertNotNull(editorDocument, 'editorDocument');
    if (!files.canSave(editorDocument.uri)) throw new Error(`Halvek: can not save URI: ${editorDocument.uri}`);
    const mustAsk = saveAs || !files.canSaveImmediately(editorDocument.uri);
    const uri = mustAsk ? await this.askForUri(editorDocument) : editorDocument.uri;
    if (uri === null) return false;
    const write = (this.writes.get(model) ?? Promise.resolve()).then(() => this.write(model, editorDocument, uri, closing));
    this.writes.set(
      model,
      write.catch(() => {}),
    );
    await write;
    return true;
  }

  /** What is typed while the file is written stays in the document and stays unsaved; a document that closes is written again. */
  private async write(model: EditorDocumentModel, { data }: EditorDocument, uri: string, closing: boolean): Promise<void> {
    let written: unknown;
    do {
      written = data.current;
      const isWritten = await this.halvek.files.save(uri, written as string).catch((cause) => {
        throw new Error(`Could not save file: ${getReason(cause)}\n${uri}`, { cause });
      });
      if (isWritten !== true) throw new Error(`Could not save file: ${uri}`);
    } while (closing && data.current !== written);
    const { current } = data;
    model.resetUriAndData(uri, written, current);
    model.updateCurrentData(current); // a text that was emptied meanwhile counts as none above
  }

  private async askForUri(editorDocument: EditorDocument): Promise<string | null> {
    const { commands, dialog, editors, files } = this.halvek;
    const { uri } = editorDocument;
    const filename = await dialog.showSaveFile(files.isLocalFilename(uri) ? { defaultPath: files.getLocalDirectory(uri) } : {});
    if (!filename) return null;
    const complete = commands.executeCommand<string>('std.editor.addFileExtensionIfMissing', [editorDocument, filename]);
    if (complete !== filename && !(await this.mayReplace(complete))) return null;
    const chosenUri = files.getUriForFilename(complete);
    const replaced = this.area.getEditorDocumentByUri(chosenUri);
    if (!replaced || replaced === editorDocument) return chosenUri;
    const isClosed = await editors.closeEditorDocument(replaced, false);
    this.area.focusEditorDocumentByUri(uri);
    return isClosed ? chosenUri : null;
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
