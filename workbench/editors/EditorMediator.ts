/*
 * Joins the area of open tabs, the models behind them, the histories and the stored layout, and
 * passes most of the work on to one helper for each concern. Changes travel as events: a model
 * reports new data, metadata or a new address, `followModels` carries it into the area, and
 * `followArea` carries focus changes and closed tabs back to the models and the histories. Both
 * also start the delayed storing of the layout, which reads the area's state at the moment it
 * writes. Document types have to be registered before a document of that type is made or its
 * inspector is looked up, and `restoreFromLastSession` fills the area from what was stored.
 */
import type { ComponentType } from 'react';
import { AbstractEmitter } from '../../base/AbstractEmitter';
import { assertNotNull } from '../../base/assertNotNull';
import { findParentUri, isFragmentUri } from '../../base/fragmentUris';
import { isWithin } from '../files/getPathWithin';
import { straightenFileUri } from '../files/straightenFileUri';
import type { Halvek } from '../Halvek';
import type { PaneProps } from '../panes/PaneProvider';
import type { RecentlyOpenedItem } from '../recent-items/RecentlyOpenedManager';
import { type LocalStorageItem, StorageScope } from '../storage/LocalStorageItem';
import { commitFocusedInput } from './commitFocusedInput';
import { EditorAreaManager } from './EditorAreaManager';
import {
  type ColumnNode,
  type DocumentMetadata,
  type DocumentTypeDefinition,
  describeEditorDocument,
  type EditorAreaViewData,
  type EditorDocument,
  type EditorEvents,
  type EditorNode,
  type EditorRendererProps,
  type RegisteredDocumentType,
  type RowNode,
} from './EditorDocument';
import { EditorDocumentCloser } from './EditorDocumentCloser';
import { EditorDocumentInspectorManager } from './EditorDocumentInspectorManager';
import type { EditorDocumentModel } from './EditorDocumentModel';
import { EditorDocumentModelManager, type ModelType } from './EditorDocumentModelManager';
import { EditorDocumentNavigator } from './EditorDocumentNavigator';
import { EditorDocumentRendererManager } from './EditorDocumentRendererManager';
import { EditorDocumentSaver } from './EditorDocumentSaver';
import { EditorDocumentTypeManager } from './EditorDocumentTypeManager';
import { LayoutStorage } from './LayoutStorage';
import { RecentlyViewedMediator, type ViewedDocument } from './RecentlyViewedMediator';

/** Until a tab that was just focused is drawn, so that a question can refer to it. */
const drawingTime = 100;
/** After the last change of the window's size. */
const resizeDelay = 16;

/** The open documents: the only door through which they are opened, focused, saved and closed, and their types registered. */
export class EditorMediator extends AbstractEmitter<EditorEvents> {
  private readonly editorAreaManager: EditorAreaManager;
  private readonly editorDocumentModelManager: EditorDocumentModelManager;
  private readonly editorDocumentRenderer = new EditorDocumentRendererManager();
  private readonly editorDocumentInspectorManager = new EditorDocumentInspectorManager();
  private readonly editorDocumentTypeManager = new EditorDocumentTypeManager();
  /**
   * The way back and forth between documents, held by this object. The lists of recently opened
   * and recently closed items belong to `halvek` and are updated separately.
   */
  private readonly recentlyViewed = new RecentlyViewedMediator();
  private readonly layoutStorage: LayoutStorage;
  private readonly navigator: EditorDocumentNavigator;
  private readonly saver: EditorDocumentSaver;
  private readonly closer: EditorDocumentCloser;
  /**
   * The active documents as they were when `takeHiddenDocuments` or `restoreFromLastSession` last
   * looked. They are compared by identity, not by URI, so a document that gets another address
   * still counts as the same one.
   */
  private shownDocuments: EditorDocument[] = [];
  /**
   * Keeps the id of a timer that has already run; clearing such a timer has no effect, so it needs
   * no reset to null.
   */
  private emitLayoutChangedTimeout: ReturnType<typeof setTimeout> | null = null;

  constructor(
    private readonly halvek: Halvek,
    editorAreaStorage: LocalStorageItem,
  ) {
    super();
    this.editorAreaManager = new EditorAreaManager(halvek);
    // The lookup is a function, so the model manager finds documents in the area as it is at the
    // time of the call, not as it was here.
    this.editorDocumentModelManager = new EditorDocumentModelManager(halvek.files, halvek, (uri) => this.getEditorDocumentByUri(uri));
    this.layoutStorage = new LayoutStorage(
      editorAreaStorage,
      (name) => halvek.getLocalStorage(name, StorageScope.Instance),
      (nameStart) => halvek.findLocalStorageNames(nameStart, StorageScope.Instance),
      () => this.getViewData(),
    );
    // The three helpers receive the managers created above, so these have to exist first. They
    // share the same area, and a document that one of them opens or closes is therefore known to
    // the others.
    this.navigator = new EditorDocumentNavigator(halvek, this.editorAreaManager, this.recentlyViewed);
    this.saver = new EditorDocumentSaver(halvek, this.editorAreaManager, this.editorDocumentModelManager, this.layoutStorage);
    this.closer = new EditorDocumentCloser(halvek, this.editorAreaManager, this.editorDocumentModelManager);
    // Comes after all helpers are made, since the handlers use the histories, the models and the
    // layout storage as soon as an event arrives.
    this.followArea();
    this.followModels();
    // Without a browser window, as in a plain Node process, there are no page events to follow,
    // and the layout is stored by its timer or by explicit calls.
    if (typeof window !== 'undefined') this.followWindow();
  }

  registerDocumentType(documentType: string, definition: DocumentTypeDefinition): void {
    // The type goes first: a key that is already taken throws here, before a renderer, model or
    // inspector of the second definition is registered. Models and inspectors are optional, a
    // renderer is not.
    this.editorDocumentTypeManager.register(documentType, definition);
    this.editorDocumentRenderer.register(definition.rendererKey, definition.rendererConstructor);
    if (definition.modelKey) this.editorDocumentModelManager.registerConstructor(definition.modelKey, definition.modelConstructor);
    if (definition.inspectorKey) this.editorDocumentInspectorManager.register(definition.inspectorKey, definition.inspectorConstructor);
  }

  getDocumentTypeDefinitionByUri(uri: string): RegisteredDocumentType {
    return this.editorDocumentTypeManager.getByUri(uri);
  }

  /**
   * Lets a caller ask beforehand, since `getDocumentTypeDefinitionByUri` throws when no pattern
   * matches.
   */
  hasDocumentTypeDefinitionForUri(uri: string): boolean {
    return this.editorDocumentTypeManager.hasTypeForUri(uri);
  }

  getEditorDocumentRenderer(rendererKey: string): ComponentType<EditorRendererProps> {
    return this.editorDocumentRenderer.getById(rendererKey);
  }

  getEditorDocumentInspector(inspectorKey: string): ComponentType<PaneProps> {
    return this.editorDocumentInspectorManager.getById(inspectorKey);
  }

  /** The inspector of the document's type, or null for a type without one. */
  findEditorDocumentInspector({ documentType }: EditorDocument): ComponentType<PaneProps> | null {
    // A document whose type was never registered throws here; null is the answer just for a known
    // type without an inspector.
    const { inspectorKey } = this.editorDocumentTypeManager.getById(documentType);
    return inspectorKey ? this.getEditorDocumentInspector(inspectorKey) : null;
  }

  /** The model of an open document, made on first use. Fails when it is not of the expected class. */
  getEditorDocumentModel<Model extends EditorDocumentModel>(
    editorDocument: EditorDocument,
    expectedClass?: ModelType<Model>,
  ): Promise<Model> {
    return this.editorDocumentModelManager.getEditorDocumentModelInstance(editorDocument, expectedClass);
  }

  /**
   * Null until `getEditorDocumentModel` has made the model. The focus handlers and `completeEdits`
   * use this one, so that looking at a tab or leaving the page doesn't create models.
   */
  getEditorDocumentModelIfPresent(editorDocument: EditorDocument): EditorDocumentModel | null {
    return this.editorDocumentModelManager.getEditorDocumentModelInstanceFromCache(editorDocument);
  }

  getEditorDocumentByUri(uri: string): EditorDocument | null {
    return this.editorAreaManager.getEditorDocumentByUri(uri);
  }

  getFocusedEditorDocument(): EditorDocument | null {
    return this.editorAreaManager.getFocusedEditorDocument();
  }

  getActiveEditorDocuments(): EditorDocument[] {
    return this.editorAreaManager.getActiveEditorDocuments();
  }

  getOpenEditorDocuments(): EditorDocument[] {
    return this.editorAreaManager.getOpenEditorDocuments();
  }

  getOpenEditors(): EditorNode[] {
    return this.editorAreaManager.getOpenEditors();
  }

  getEditorById(editorId: string): EditorNode | null {
    return this.editorAreaManager.getEditorById(editorId);
  }

  getEditorNextToFocusedEditor(): EditorNode | null {
    return this.editorAreaManager.getEditorNextToFocusedEditor();
  }

  canSplitEditor(editorDocument: EditorDocument | null | undefined): boolean {
    return this.editorAreaManager.canSplitEditor(editorDocument);
  }

  splitEditorDocumentToTheRight(editorDocument: EditorDocument): EditorNode | null {
    return this.editorAreaManager.splitEditorToTheRight(editorDocument);
  }

  splitEditorDocumentToTheBottom(editorDocument: EditorDocument): EditorNode | null {
    return this.editorAreaManager.splitEditorToTheBottom(editorDocument);
  }

  splitFocusedEditorToTheRight(): EditorNode {
    return this.editorAreaManager.splitFocusedEditorToTheRight();
  }

  moveAndActivateEditorDocumentByEditorIdAndIndex(
    fromEditorId: string,
    fromIndex: number,
    toEditorId: string,
    toIndex: number,
    closeEmpty = true,
  ): void {
    this.editorAreaManager.moveAndActivateEditorDocumentByEditorIdAndIndex(fromEditorId, fromIndex, toEditorId, toIndex, closeEmpty);
  }

  persistEditorDocument(editorDocument: EditorDocument): void {
    this.editorAreaManager.persistEditorDocument(editorDocument);
  }

  /** For a document whose file has got another name. One with a model in use moves when the model's URI is changed. */
  moveEditorDocument(previousUri: string, uri: string): void {
    // Both checks come before the first change: a document that is not open, or an address that an
    // open document already has, throws and leaves models, area and histories as they were. That
    // includes a move to the address the document has already.
    const editorDocument = this.fetchEditorDocument(previousUri);
    if (this.getEditorDocumentByUri(uri)) throw new Error(`Another document has this address: ${uri}`);
    this.editorDocumentModelManager.moveEditorDocumentModelInstance(previousUri, uri);
    this.editorAreaManager.updateEditorDocumentUri(editorDocument, uri);
    const { recentlyOpened } = this.halvek;
    // The list of recently opened items gets the new address in place of the old one, with the
    // document's present label. A fragment changes nothing in it.
    if (!isFragmentUri(uri)) {
      recentlyOpened.removeRecentlyOpenedEditorDocumentItem({ uri: previousUri });
      recentlyOpened.addRecentlyOpenedEditorDocumentItem({ uri, label: editorDocument.label });
    }
    // Sent last, so that listeners who look up the new address find the document there.
    this.emit('EVENT_EDITOR_DOCUMENT_URI_UPDATED', [previousUri, uri]);
  }

  /** For what has got another name: the ways back to closed documents lead there, too. Fragments follow their documents. */
  changeUris(change: (uri: string) => string): void {
    this.editorAreaManager.changeUris(change);
  }

  /** A file has one document: closes what else is open at or below these addresses, before others take them. False: the user keeps it. */
  async freeAddresses(uris: string[], moving: EditorDocument[] = []): Promise<boolean> {
    // With the address of a folder `/a`, an open `/a/b.txt` has to go as well as `/a` itself.
    // Documents in `moving` are spared, since they are the ones that take the new addresses.
    const others = this.getOpenEditorDocuments().filter((other) => uris.some((uri) => isWithin(other.uri, uri)) && !moving.includes(other));
    // Remembered because closing tabs can move the focus.
    const focused = this.getFocusedEditorDocument();
    // The question comes first, for all of them together; a refusal skips the closing altogether.
    // After consent the close is forced, so that the user isn't asked a second time about the same
    // changes.
    const isFree = (await this.closer.mayReplace(others)) && (await this.closer.closeUntilUserCancels(others, true));
    // Also runs after a refusal. If the focused document was itself among the closed ones, nothing
    // is found under its address and the result is ignored.
    if (focused) this.editorAreaManager.focusEditorDocumentByUri(focused.uri);
    return isFree;
  }

  /** For what a save must not meet, such as another name of the file: none is under way meanwhile, and the next one finds the new name. */
  runBetweenSaves<Result>(editorDocuments: EditorDocument[], task: () => Promise<Result>): Promise<Result> {
    return this.saver.runInTurn(editorDocuments, task);
  }

  updateEditorDocumentLabel(editorDocument: EditorDocument, label: string): void {
    // The label changes before the event goes out, so listeners can read the new one from the
    // document.
    this.editorAreaManager.updateEditorDocumentLabel(editorDocument, label);
    this.emit('EVENT_EDITOR_DOCUMENT_TITLE_UPDATED', [editorDocument]);
  }

  setEditorTabsVisibility(visible: boolean): void {
    this.editorAreaManager.setEditorTabsVisibility(visible);
  }

  updateEditorInlineSearch(editorDocument: EditorDocument, active: boolean, query: unknown): void {
    this.editorAreaManager.updateEditorInlineSearch(editorDocument, active, query);
  }

  getViewData(): EditorAreaViewData {
    return this.editorAreaManager.serialize();
  }

  focusOrOpenEditorDocument(target: EditorDocument | string, label?: string): EditorDocument {
    // A string is brought into the usual form of a file URI before the lookup, so that two
    // spellings of an address don't lead to two tabs. A document is passed on as it is.
    return this.navigator.show(typeof target === 'string' ? straightenFileUri(target) : target, label);
  }

  /** For a document that the editor of its own type can't show. */
  showEditorDocumentAs(editorDocument: EditorDocument, documentType: string): void {
    // The model belongs to the type that is being left. With it gone from the cache, the next
    // request makes one for the new type.
    this.editorDocumentModelManager.tryRemoveEditorDocumentModelInstance(editorDocument);
    this.editorAreaManager.changeEditorDocumentType(editorDocument, this.editorDocumentTypeManager.getById(documentType));
  }

  /** Once the file of such a document can be read by the editor of its own type, that one shows it again. */
  async showMendedEditorDocument(editorDocument: EditorDocument): Promise<void> {
    const { uri } = editorDocument;
    const type = this.editorDocumentTypeManager.getByUriOrNull(uri);
    // Nothing to do when no type matches, when the type has no model that could test the file, or
    // when the document is shown by that type already. Unsaved changes also stop it, because
    // switching the type drops the model that holds them.
    if (!type?.modelConstructor || type.documentType === editorDocument.documentType || editorDocument.hasUnsavedChanges) return;
    // A trial: if the model can be created, the file can be read. A failure becomes null and
    // leaves the document with its present editor.
    const model = await type.modelConstructor.create(uri, null, null, this.halvek.files, this.halvek).catch(() => null);
    // The trial model is never handed to the model manager, so it has to be told here that it is
    // finished. The editor gets its own model later.
    model?.onEditorDocumentWillClose();
    // Checked again, because the user may have typed while the file was being read.
    if (model && !editorDocument.hasUnsavedChanges) this.showEditorDocumentAs(editorDocument, type.documentType);
  }

  /** Moves the document there when it is open elsewhere. */
  openEditorDocumentByUriInEditor(editor: EditorNode, uri: string, label?: string): EditorDocument {
    return this.navigator.showInEditor(editor, straightenFileUri(uri), label);
  }

  createNewEditorDocumentAsBuffer(documentType: string, data: unknown = null): EditorDocument {
    // What is still being typed in a field goes to the document it belongs to before the focus
    // moves away from it.
    commitFocusedInput();
    const type = this.editorDocumentTypeManager.getById(documentType);
    // Read before the new document is created; afterwards the focused document could be the new
    // one, and the history would lack the place to go back to.
    const previous = this.getFocusedEditorDocument();
    const editorDocument = this.editorAreaManager.createNewEditorDocument(type, data);
    this.recentlyViewed.addEditorDocument(editorDocument, previous);
    return editorDocument;
  }

  async createNewEditorDocument(uri: string, data: string | Uint8Array): Promise<EditorDocument> {
    // The file is written first, so that the document finds its content when it opens. If the
    // write fails, the promise rejects and no tab appears.
    await this.halvek.files.save(uri, data);
    return this.focusOrOpenEditorDocument(uri);
  }

  focusNextEditorDocument(): void {
    // The step is a direction: 1 for the following tab, -1 for the one before.
    this.navigator.showNeighbour(1);
  }

  focusPreviousEditorDocument(): void {
    this.navigator.showNeighbour(-1);
  }

  async focusEditorDocumentAndWaitForVisible(editorDocument: EditorDocument): Promise<EditorDocument> {
    if (!this.editorAreaManager.focusEditorDocumentByUri(editorDocument.uri))
      throw new Error(`Unexpected error: Could not focus EditorDocument: ${describeEditorDocument(editorDocument, 0)}`);
    // A fixed wait of 100 ms rather than a signal from the renderer. The promise says that the
    // focus was set and that this time has passed, not that drawing has ended.
    await new Promise((resolve) => setTimeout(resolve, drawingTime));
    return editorDocument;
  }

  hasPreviousEditorDocument(): boolean {
    return this.recentlyViewed.hasPreviousEditorDocument();
  }

  hasNextEditorDocument(): boolean {
    return this.recentlyViewed.hasNextEditorDocument();
  }

  navigateToPreviousEditorDocument(): Promise<void> {
    // The step is handed over as a function, so the navigator decides when the position in the
    // history moves.
    return this.navigator.navigateInHistory(() => this.recentlyViewed.gotoPreviousEditorDocument());
  }

  navigateToNextEditorDocument(): Promise<void> {
    return this.navigator.navigateInHistory(() => this.recentlyViewed.gotoNextEditorDocument());
  }

  /** Shows the document with the view that the metadata describes; leaves no trace in the histories. */
  navigateToEditorDocument(uri: string, label: string, metadata: DocumentMetadata): Promise<EditorDocument> {
    return this.navigator.navigateTo({ uri, label, metadata });
  }

  /** After a close: the document that was looked at last. */
  navigateToNextAvailableOpenDocument(): void {
    this.navigator.navigateToNextAvailable();
  }

  filterRecentlyViewedHistory(predicate: (item: ViewedDocument) => boolean): void {
    this.recentlyViewed.filterHistory(predicate);
  }

  filterRecentlyOpenedHistory(predicate: (item: RecentlyOpenedItem) => boolean): void {
    this.halvek.recentlyOpened.filterRecentlyOpenedHistory(predicate);
  }

  removeItemFromHistoryIfClosingUnsavedBuffer({ uri }: EditorDocument): void {
    // Entries for fragments of the buffer go as well, since each entry is compared by its parent's
    // address where it has one. The pattern asks for at least one character after the colon, so a
    // bare `buffer:` changes nothing, and neither does a document with a file.
    if (/^buffer:./.test(uri)) this.recentlyViewed.filterHistory((item) => (findParentUri(item.uri) ?? item.uri) !== uri);
  }

  saveEditorDocument(editorDocument: EditorDocument, closing = false): Promise<boolean> {
    return this.doSaveEditorDocument(editorDocument, false, closing);
  }

  /** Always asks for a file name, unless the model saves by itself. */
  async saveEditorDocumentAs(editorDocument: EditorDocument): Promise<boolean> {
    const isSaved = await this.doSaveEditorDocument(editorDocument, true, false);
    // A new file name can change what the tab shows, so the title is announced again, but not
    // after a cancelled save.
    if (isSaved) this.emit('EVENT_EDITOR_DOCUMENT_TITLE_UPDATED', [editorDocument]);
    return isSaved;
  }

  saveEditorDocumentsUntilUserCancels(editorDocuments: EditorDocument[]): Promise<boolean> {
    return this.saver.saveUntilUserCancels(editorDocuments);
  }

  doSaveEditorDocument(editorDocument: EditorDocument, saveAs: boolean, closing: boolean): Promise<boolean> {
    return this.saver.save(editorDocument, saveAs, closing);
  }

  saveEditorDocumentModelViaFileHandlingService(model: EditorDocumentModel, saveAs: boolean): Promise<boolean> {
    return this.saver.saveViaFileHandlingService(model, saveAs);
  }

  /** `force` drops unsaved changes without a question. False: the document stays open. */
  closeEditorDocument(editorDocument: EditorDocument, navigateAfter = true, force = false): Promise<boolean> {
    return this.closer.close(editorDocument, navigateAfter, force);
  }

  closeEditorDocumentsUntilUserCancels(editorDocuments: EditorDocument[], force = false): Promise<boolean> {
    return this.closer.closeUntilUserCancels(editorDocuments, force);
  }

  saveChangesBeforeClosingDocument(model: EditorDocumentModel): Promise<boolean> {
    return this.closer.saveChangesBeforeClosing(model);
  }

  /** Whether the window may close. What the user does not want to save stays until `dropUnwantedChanges`. */
  async warnAboutUnsavedEditorDocumentsAndAskForSaving(editorDocuments: EditorDocument[], closing = false): Promise<boolean> {
    const mayClose = await this.closer.saveChangesBeforeClosingWindow(editorDocuments, closing);
    // Stores whatever the answer was: if the window stays open the layout is up to date, and if it
    // closes the unsaved texts are in their slots.
    this.storeLayoutNow();
    return mayClose;
  }

  dropUnwantedChanges(): void {
    // Dropping comes before storing. The layout storage clears the slots of documents without
    // unsaved data, so the unwanted texts don't return with the next session.
    this.closer.dropUnwantedChanges();
    this.storeLayoutNow();
  }

  /** Otherwise the tabs come back, and the user chooses which one is shown. */
  restoreFromLastSession(showsDocuments = true): void {
    this.editorAreaManager.deserialize(this.layoutStorage.load());
    // An index of -1 means that no tab of the editor is active. It is set before the active
    // documents are read below, so with `showsDocuments` false these tabs don't count as shown.
    if (!showsDocuments) for (const editor of this.getOpenEditors()) editor.activeEditorDocumentIndex = -1;
    // The restored tabs become the starting point for `takeHiddenDocuments`; without them in it,
    // the first one to be covered could miss its blur.
    this.shownDocuments = this.getActiveEditorDocuments();
    const focused = this.getFocusedEditorDocument();
    // Gives the history its first entry, so that there is a way back from the next document that
    // is opened.
    if (focused) this.recentlyViewed.addEditorDocument(focused);
  }

  /** Before the page may go: documents put what was drawn and typed last into their data, which are then stored at once. */
  async completeEdits(): Promise<void> {
    commitFocusedInput();
    // Must come before the models complete their edits: for the next 2000 ms a change is stored
    // with a delay of 0 instead of the usual 250 ms or more, so what they deliver below is written
    // in time.
    this.layoutStorage.hurry();
    const models = this.getOpenEditorDocuments().map((editorDocument) => this.getEditorDocumentModelIfPresent(editorDocument));
    // Waits for all of them, and a model whose promise rejects doesn't keep the others from
    // finishing. Documents without a model have nothing to complete and count as settled.
    await Promise.allSettled(models.map((model) => model?.completeEdits()));
  }

  /** Everything that is typed and not yet stored, before the page goes. */
  storeLayoutNow(): void {
    // The order matters: `storeNow` returns at once when no change is waiting. A change that the
    // commit brings about starts the timer through the events, and then the write includes it.
    commitFocusedInput();
    this.layoutStorage.storeNow();
  }

  clearInstance(): void {
    // Final for this object: afterwards the layout storage ignores further requests to store.
    this.layoutStorage.clear();
  }

  reset(): void {
    this.editorAreaManager.reset();
    this.editorDocumentModelManager.reset();
    this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
  }

  resizeEditors(container: ColumnNode | RowNode, sizes: number[]): void {
    // Written straight into the node, without a call to the area that could announce it. That is
    // why storing and the layout event are both started here.
    container.sizes = sizes;
    this.layoutStorage.storeSoon();
    this.onEditorSizeChanged();
  }

  onEditorSizeChanged(): void {
    // Each call puts the event off again. Calls at 0, 10 and 20 ms lead to a single event at 36
    // ms, since the timers due at 16 and 26 ms are cleared.
    if (this.emitLayoutChangedTimeout !== null) clearTimeout(this.emitLayoutChangedTimeout);
    this.emitLayoutChangedTimeout = setTimeout(() => this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED'), resizeDelay);
  }

  /** Those that another tab has covered since the last call: one that opens, or one of an editor that did not have the focus. */
  private takeHiddenDocuments(): EditorDocument[] {
    const before = this.shownDocuments;
    // The new list replaces the old one before the comparison. With A and B shown before and A and
    // C now, the result is B; a second call right after gives an empty list. A closed document
    // counts as hidden, too.
    this.shownDocuments = this.getActiveEditorDocuments();
    return before.filter((editorDocument) => !this.shownDocuments.includes(editorDocument));
  }

  private followArea(): void {
    const area = this.editorAreaManager;
    area.on('EVENT_EDITOR_AREA_FOCUS_UPDATED', (focused, previous) => {
      // When the focus goes from A in one editor to C, which covers B in another, both have to be
      // told: B comes from the comparison, A is the previous focus and may still be visible. The
      // set keeps a document that is both from being told twice.
      const left = new Set(this.takeHiddenDocuments());
      if (previous) left.add(previous);
      for (const editorDocument of left) this.getEditorDocumentModelIfPresent(editorDocument)?.onEditorDocumentDidBlur();
      // Comes after the blurs, so a model that takes over finds the others already finished.
      // Outside listeners hear of the change last.
      if (focused) this.getEditorDocumentModelIfPresent(focused)?.onEditorDocumentDidFocus();
      this.emit('EVENT_EDITOR_AREA_FOCUS_UPDATED', [focused, previous]);
    });
    area.on('EVENT_EDITOR_AREA_LAYOUT_UPDATED', () => this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED'));
    area.on('EVENT_EDITOR_DOCUMENT_URIS_CHANGED', (update) => {
      // The function changes the entries in place, as its result isn't used here. Histories that
      // kept old addresses would lead back to documents that can't be found.
      this.recentlyViewed.getRecentlyViewedEditorDocumentItems().forEach(update);
      this.halvek.recentlyClosed.updateItems(update);
    });
    // The model is removed before the closing is announced. For a fragment, the parent's address
    // decides whether the document was a buffer, as it lives and goes with that parent.
    area.on('EVENT_EDITOR_AREA_DOCUMENT_CLOSED', (editorDocument) => {
      const { uri, label } = editorDocument;
      this.editorDocumentModelManager.tryRemoveEditorDocumentModelInstance(editorDocument);
      // a new document went with its tab: there is nothing to open again
      if (!this.halvek.files.isBufferProtocol(findParentUri(uri) ?? uri))
        this.halvek.recentlyClosed.addItem('editor_document', { uri, label });
      this.emit('EVENT_EDITOR_AREA_DOCUMENT_CLOSED', [editorDocument]);
    });
    // These change what the layout contains. Storing is merely requested: a burst of them restarts
    // one timer and ends in one write, within the longest delay that the storage allows.
    for (const name of [
      'EVENT_EDITOR_AREA_LAYOUT_UPDATED',
      'EVENT_EDITOR_AREA_FOCUS_UPDATED',
      'EVENT_EDITOR_DOCUMENT_METADATA_UPDATED',
    ] as const)
      area.on(name, () => this.layoutStorage.storeSoon());
  }

  private followModels(): void {
    const [area, models] = [this.editorAreaManager, this.editorDocumentModelManager];
    models.on('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', (editorDocument) => {
      this.emit('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', [editorDocument]);
      // A document with unsaved changes is made to stay. The condition matters because data events
      // can also arrive when nothing is unsaved, for example after a save.
      if (editorDocument.hasUnsavedChanges) area.persistEditorDocument(editorDocument);
      // Also needed without unsaved changes: the next write then clears the slot in which the
      // saved text was kept.
      this.layoutStorage.storeSoon();
    });
    models.on('EVENT_EDITOR_DOCUMENT_METADATA_UPDATED', (editorDocument, partialMetadata) => {
      // The area takes the metadata first, so listeners of the event below see the document as it
      // is now. The area's own event of this name requests the storing.
      area.updateEditorDocumentMetadata(editorDocument, partialMetadata);
      this.emit('EVENT_EDITOR_DOCUMENT_METADATA_UPDATED', [editorDocument, partialMetadata]);
    });
    models.on('EVENT_EDITOR_DOCUMENT_FRAGMENT_ID_UPDATED', (...ids) => area.updateEditorDocumentFragmentId(...ids));
    models.on('EVENT_EDITOR_DOCUMENT_LABEL_UPDATED', (editorDocument, label) => {
      // The list of recently opened items is found by address and needs its own update; the tab
      // and the title event follow from the call below.
      this.halvek.recentlyOpened.updateRecentlyOpenedEditorDocumentLabel(editorDocument.uri, label);
      this.updateEditorDocumentLabel(editorDocument, label);
    });
    // The model changes its address first and the tab follows. The move throws if another open
    // document has the new address, so that has to be freed before, as `freeAddresses` does.
    models.on('EVENT_EDITOR_DOCUMENT_URI_UPDATED', (previousUri, uri) => this.moveEditorDocument(previousUri, uri));
  }

  private followWindow(): void {
    window.addEventListener('resize', () => this.onEditorSizeChanged());
    // The browser doesn't wait for this promise. What the models finish in time is stored at once,
    // and `pagehide` writes what is still waiting.
    window.addEventListener('beforeunload', () => void this.completeEdits());
    window.addEventListener('pagehide', () => this.storeLayoutNow());
    // A page in the background can be ended without any further event, above all on mobile
    // devices, so hiding it is treated as a possible end.
    document.addEventListener('visibilitychange', () => document.hidden && this.storeLayoutNow());
  }

  private fetchEditorDocument(uri: string): EditorDocument {
    // For callers that need an open document: the assertion fails for an unknown address instead
    // of passing null on.
    const editorDocument = this.getEditorDocumentByUri(uri);
    assertNotNull(editorDocument, 'editorDocument');
    return editorDocument;
  }
}
