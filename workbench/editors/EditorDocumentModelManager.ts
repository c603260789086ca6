/*
 * Creates document models on demand from registered classes and ties them to open documents. A
 * request puts an entry under the document's URI at once, so requests that arrive while the model
 * loads await the same promise. Once loaded, the model is listened to and its buffered events are
 * released; they change the document's record or go out again as events of this manager. Closing
 * disposes the entry's subscriptions, which a creation still running reads as the sign that its
 * document is gone.
 */
import { AbstractEmitter, type Disposable } from '../../base/AbstractEmitter';
import { assertNotNull } from '../../base/assertNotNull';
import { DisposableStore } from '../../base/DisposableStore';
import type { FileHandlingService } from '../files/FileHandlingService';
import type { Halvek } from '../Halvek';
import { describeEditorDocument, type EditorDocument, type EditorDocumentModelManagerEvents } from './EditorDocument';
import type { EditorDocumentModel, EditorDocumentModelClass } from './EditorDocumentModel';
import { TextFileModel } from './TextFileModel';

/**
 * `never[]` lets a class with any constructor parameters match, and `abstract` admits abstract
 * ones: the type serves an `instanceof` check, and nothing is constructed through it.
 */
export type ModelType<Model extends EditorDocumentModel> = abstract new (...args: never[]) => Model;

interface Entry {
  creation: Promise<EditorDocumentModel> | null;
  model: EditorDocumentModel | null;
  subscriptions: DisposableStore;
  knowsOfClose: boolean;
}

class UnreadDocumentModel extends TextFileModel {}

/** One model for each open document, made when somebody first asks for it. What the model announces goes into the document's record. */
export class EditorDocumentModelManager extends AbstractEmitter<EditorDocumentModelManagerEvents> {
  private readonly classes = new Map<string, EditorDocumentModelClass>();
  private readonly entries = new Map<string, Entry>();

  constructor(
    private readonly files: FileHandlingService,
    private readonly halvek: Halvek,
    private readonly findOpenDocument: (uri: string) => EditorDocument | null,
  ) {
    super();
  }

  registerConstructor(modelKey: string, modelClass: EditorDocumentModelClass): void {
    if (this.classes.has(modelKey)) throw new Error(`There is already a DocumentModelConstructor registered with this id: ${modelKey}`);
    this.classes.set(modelKey, modelClass);
  }

  async getEditorDocumentModelInstance<Model extends EditorDocumentModel>(
    editorDocument: EditorDocument,
    expectedClass?: ModelType<Model>,
  ): Promise<Model> {
    const { uri, modelKey } = editorDocument;
    if (!modelKey) throw new Error(`There is no model registered for EditorDocument: ${describeEditorDocument(editorDocument)}`);
    const modelClass = this.classes.get(modelKey);
    if (!modelClass) throw new Error(`Could not find a DocumentModel with this id: ${modelKey}`);
    const openDocument = this.findOpenDocument(uri); // the given record may be from before the tab was closed and opened again
    if (!openDocument) throw new Error(`${editorDocument.label} is closed.`);
    const entry = this.entries.get(uri) ?? this.startCreation(openDocument, modelClass);
    const model = (await entry.creation)!;
    if (expectedClass && !(model instanceof expectedClass))
      throw new Error(`${uri} was supposed to be an instance of \`${expectedClass.name}\`, got \`${model.constructor.name}\`.`);
    return model as Model;
  }

  /** For a document that its own class can't read: its text can still be saved. The caller closes the model. */
  async openAsText(editorDocument: EditorDocument): Promise<EditorDocumentModel> {
    const { uri, data, metadata } = editorDocument;
    const model = await new UnreadDocumentModel(uri, this.files).open(data.current as string, metadata);
    // The model gets no entry, so lookups in the cache do not find it. Listening comes before the
    // release, or the buffered events would reach no one.
    this.listen(model, editorDocument);
    model.UNSAFE_onEditorDocumentModelManagerListens();
    return model;
  }

  getEditorDocumentModelInstanceFromCache(editorDocument: EditorDocument | null | undefined): EditorDocumentModel | null {
    assertNotNull(editorDocument, 'editorDocument');
    return this.entries.get(editorDocument.uri)?.model ?? null;
  }

  hasDocumentModel(editorDocument: EditorDocument): boolean {
    return this.entries.has(editorDocument.uri);
  }

  /** Also of a model that is still being made. */
  moveEditorDocumentModelInstance(previousUri: string, uri: string): void {
    const entry = this.entries.get(previousUri);
    this.entries.delete(previousUri);
    if (entry) this.entries.set(uri, entry);
  }

  /** Told once, however often the way of a closing document comes by here. */
  announceClose(editorDocument: EditorDocument): void {
    const entry = this.entries.get(editorDocument.uri);
    // A model still loading can't be told yet; `create` tells it if the document has closed by
    // then. The flag lives in the entry, so a reopened document starts anew.
    if (!entry?.model || entry.knowsOfClose) return;
    entry.knowsOfClose = true;
    entry.model.onEditorDocumentWillClose();
  }

  tryRemoveEditorDocumentModelInstance(editorDocument: EditorDocument): void {
    if (!editorDocument.modelKey) return;
    // Before the subscriptions go: what the model emits on hearing of the close still reaches the
    // record.
    this.announceClose(editorDocument);
    this.entries.get(editorDocument.uri)?.subscriptions.dispose();
    this.entries.delete(editorDocument.uri);
  }

  reset(): void {
    for (const { subscriptions } of this.entries.values()) subscriptions.dispose();
    this.entries.clear();
  }

  private startCreation(editorDocument: EditorDocument, modelClass: EditorDocumentModelClass): Entry {
    const entry: Entry = { creation: null, model: null, subscriptions: new DisposableStore(), knowsOfClose: false };
    // Entered before `create` starts, which runs synchronously up to its first await: if the class
    // throws at once, the catch block removes the entry, and setting it afterwards would bring the
    // failed one back.
    this.entries.set(editorDocument.uri, entry);
    entry.creation = this.create(editorDocument, modelClass, entry);
    return entry;
  }

  private async create(editorDocument: EditorDocument, modelClass: EditorDocumentModelClass, entry: Entry): Promise<EditorDocumentModel> {
    const { uri, data, metadata } = editorDocument;
    const markAsUnreadable = (isUnreadable: boolean) => {
      // Only a change is news: without a flag so far, a successful load compares false with false
      // and stays silent, while a failure compares true with false and is announced.
      const isNews = isUnreadable !== (metadata.isUnreadable ?? false) && !entry.subscriptions.isDisposed;
      if (isNews) this.emit('EVENT_EDITOR_DOCUMENT_METADATA_UPDATED', [editorDocument, { isUnreadable }]);
    };
    try {
      const model = await modelClass.create(uri, data.current, metadata, this.files, this.halvek);
      model?.updateUri(editorDocument.uri); // the file may have got another name meanwhile
      if (model && !entry.subscriptions.isDisposed) this.register(model, editorDocument, entry);
      else if (model) model.onEditorDocumentWillClose(); // its document was closed meanwhile: nobody will listen to it
      if (model) {
        markAsUnreadable(false);
        return model;
      }
    } catch (error) {
      // Must precede the disposal, after which `markAsUnreadable` emits nothing.
      markAsUnreadable(true);
      entry.subscriptions.dispose();
      // Found by identity, not by URI: the entry may have moved to another name, or a reopened
      // document may have its own entry under this one. With it gone, the next request creates the
      // model afresh.
      for (const [key, other] of this.entries) if (other === entry) this.entries.delete(key);
      throw error;
    }
    // remains the document's entry: the class would answer the same again
    throw new Error(`Could not get EditorDocumentModel: ${modelClass.name}.create returned null`);
  }

  private register(model: EditorDocumentModel, editorDocument: EditorDocument, entry: Entry): void {
    // Set first, so that whoever reacts to the released events finds the model in the cache. The
    // hook comes last, when its own events can be heard.
    entry.model = model;
    for (const subscription of this.listen(model, editorDocument)) entry.subscriptions.add(subscription);
    model.UNSAFE_onEditorDocumentModelManagerListens();
    model.onEditorDocumentModelDidRegister();
  }

  private listen(model: EditorDocumentModel, editorDocument: EditorDocument): Disposable[] {
    return [
      model.on('EVENT_DATA_UPDATED', (changed) => {
        // Merges into the record's own object: `updateCurrentData` sends no `original`, so the old
        // one stays. With both at "a", a change to "b" makes the document unsaved, and going back
        // to "a" clears that. Objects count as changed unless they are the same instance.
        const data = Object.assign(editorDocument.data, changed);
        editorDocument.hasUnsavedChanges = data.current !== data.original;
        this.emit('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', [editorDocument]);
      }),
      model.on('EVENT_METADATA_UPDATED', (partialMetadata) => {
        this.emit('EVENT_EDITOR_DOCUMENT_METADATA_UPDATED', [editorDocument, partialMetadata]);
      }),
      model.on('EVENT_URI_CHANGED', (previousUri, uri) => {
        // A model that `create` has just renamed reports a URI the record already has: loaded as
        // a.txt while the document became b.txt, it reports b.txt, and nothing is emitted.
        if (uri !== editorDocument.uri) this.emit('EVENT_EDITOR_DOCUMENT_URI_UPDATED', [previousUri, uri]);
      }),
      model.on('EVENT_LABEL_CHANGED', (label) => this.emit('EVENT_EDITOR_DOCUMENT_LABEL_UPDATED', [editorDocument, label])),
      model.on('EVENT_FRAGMENT_ID_UPDATED', (...args) => this.emit('EVENT_EDITOR_DOCUMENT_FRAGMENT_ID_UPDATED', args)),
    ];
  }
}
