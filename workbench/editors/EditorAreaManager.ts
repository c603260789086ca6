import { AbstractEmitter } from '../../base/AbstractEmitter';
import { assertNotNull } from '../../base/assertNotNull';
import { buildFragmentUri, findParentUri, followUri, isFragmentUri, parseFragmentUri } from '../../base/fragmentUris';
import { splitFileUri } from '../files/splitFileUri';
import type { Halvek } from '../Halvek';
import {
  type DocumentMetadata,
  describeEditorDocument,
  type EditorAreaEvents,
  type EditorAreaViewData,
  type EditorDocument,
  type EditorLayoutNode,
  type EditorNode,
  type RegisteredDocumentType,
  type RowNode,
} from './EditorDocument';
import { addBeside, findParent, getChildren, getEditors } from './layoutTree';

/** The open documents as tabs of editors that stand side by side and one above the other. Knows no models and asks no questions. */
export class EditorAreaManager extends AbstractEmitter<EditorAreaEvents> {
  private layout: RowNode = { type: 'row', columns: [] };
  private focusedEditorId: string | null = null;
  private editorTabsVisible = true;

  constructor(private readonly halvek: Pick<Halvek, 'events' | 'settings'>) {
    super();
    halvek.events.on('settingsUpdate', (key, value) => {
      if (key === 'workbench.temporaryTabs' && value === false) this.persistAllTemporaryEditorDocuments();
    });
  }

  get temporaryTabsActive(): boolean {
    return this.halvek.settings.get('workbench.temporaryTabs') === true;
  }

  /** Opens the document or moves the open one, in the given editor or else in the focused one. Does not focus it. */
  openEditorDocumentByUri(uri: string, type: RegisteredDocumentType, label?: string | null, editor?: EditorNode | null): EditorDocument {
    const target = editor ?? this.getEditorForNewDocument();
    const openDocument = this.getEditorDocumentByUri(uri);
    if (openDocument) {
      this.moveAndActivateEditorDocumentToEditor(openDocument, target);
      this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
      return openDocument;
    }
    const isFragment = isFragmentUri(uri);
    const temporaryDocument = isFragment ? null : this.getTemporaryDocumentFromEditor(target);
    if (temporaryDocument && this.getFragmentEditorDocumentsByParentUri(temporaryDocument.uri).length > 0) {
      this.persistEditorDocument(temporaryDocument); // the tabs of its fragments show parts of it
    } else if (temporaryDocument) {
      this.emit('EVENT_EDITOR_AREA_DOCUMENT_CLOSED', [temporaryDocument]);
      target.editorDocuments.splice(target.editorDocuments.indexOf(temporaryDocument), 1);
    }
    const editorDocument = this.addEditorDocumentToEditor(target, {
      ...getTypeFields(type),
      uri,
      label: label ?? getEditorDocumentLabel(uri),
      isTemporary: this.temporaryTabsActive && !isFragment,
    });
    this.setActiveEditorDocument(editorDocument);
    this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
    return editorDocument;
  }

  /** Adds and focuses a document that has no file yet. */
  createNewEditorDocument(type: RegisteredDocumentType, current: unknown = null): EditorDocument {
    const numbers = this.getOpenEditorDocuments().map(({ label }) => Number(/Untitled-(\d+)/.exec(label)?.[1] ?? 0));
    const editorDocument = this.addEditorDocumentToEditor(this.getEditorForNewDocument(), {
      ...getTypeFields(type),
      uri: `buffer:${type.modelKey ?? `noModel/${type.rendererKey}`}__${Date.now()}-${Math.random().toString(36)}`,
      label: `Untitled-${Math.max(0, ...numbers) + 1}`,
      data: { original: null, current },
      isTemporary: this.temporaryTabsActive,
    });
    this.focusEditorDocumentByUri(editorDocument.uri);
    return editorDocument;
  }

  changeEditorDocumentType(editorDocument: EditorDocument, type: RegisteredDocumentType): void {
    Object.assign(editorDocument, getTypeFields(type));
    if (!editorDocument.hasUnsavedChanges) editorDocument.data = { original: null, current: null };
    this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
  }

  focusEditorDocumentByUri(uri: string): EditorDocument | null {
    const place = this.findEditorAndDocumentIndexByUri(uri);
    if (!place) return null;
    const previous = this.getFocusedEditorDocument();
    this.fetchEditorById(place.editorId).activeEditorDocumentIndex = place.documentIndex;
    this.focusedEditorId = place.editorId;
    this.announceFocus(previous);
    return this.getFocusedEditorDocument();
  }

  setFocusedEditorDocument(editorId: string, documentIndex: number): void {
    this.focusEditorDocumentByUri(this.getEditorDocumentByEditorIdAndIndex(editorId, documentIndex).uri);
  }

  setFocusedEditor(editorId: string): void {
    const previous = this.getFocusedEditorDocument();
    if (editorId === this.focusedEditorId || this.fetchEditorById(editorId).editorDocuments.length === 0) return;
    this.focusedEditorId = editorId;
    this.announceFocus(previous);
  }

  setActiveEditorDocument(editorDocument: EditorDocument): void {
    const editor = this.getEditorForEditorDocument(editorDocument);
    editor.activeEditorDocumentIndex = editor.editorDocuments.indexOf(editorDocument);
    this.announceFocus(null);
  }

  getFocusedEditor(): EditorNode | null {
    return this.focusedEditorId === null ? null : this.fetchEditorById(this.focusedEditorId);
  }

  getFocusedEditorId(): string | null {
    return this.focusedEditorId;
  }

  getFocusedEditorDocument(): EditorDocument | null {
    const editor = this.getFocusedEditor();
    return editor?.editorDocuments[editor.activeEditorDocumentIndex] ?? null;
  }

  moveAndActivateEditorDocumentByEditorIdAndIndex(
    fromEditorId: string,
    fromIndex: number,
    toEditorId: string,
    toIndex: number,
    closeEmpty = true,
  ): void {
    const [source, target] = [this.fetchEditorById(fromEditorId), this.fetchEditorById(toEditorId)];
    const move = `moveAndActivateEditorDocument("${fromEditorId}", ${fromIndex}, "${toEditorId}", ${toIndex}, ${closeEmpty})`;
    const editorDocument = source.editorDocuments[fromIndex];
    if (!editorDocument) throw new Error(`origIndex is out of bounds while performing ${move}`);
    if (!(toIndex >= 0 && toIndex <= target.editorDocuments.length)) throw new Error(`destIndex is out of bounds while performing ${move}`);
    const previous = this.getFocusedEditorDocument();
    if (source !== target) this.persistEditorDocument(editorDocument);
    removeDocument(source, fromIndex);
    target.editorDocuments.splice(toIndex, 0, editorDocument);
    target.activeEditorDocumentIndex = target.editorDocuments.indexOf(editorDocument);
    if (editorDocument === previous) this.focusedEditorId = toEditorId; // or the next letters went into its neighbour
    if (closeEmpty && source.editorDocuments.length === 0) this.removeEditor(source);
    this.announceFocus(previous);
  }

  moveAndActivateEditorDocumentToEditor(editorDocument: EditorDocument, editor: EditorNode): void {
    const source = this.getEditorForEditorDocument(editorDocument);
    const index = source.editorDocuments.indexOf(editorDocument);
    const toIndex = source === editor ? index : editor.editorDocuments.length;
    this.moveAndActivateEditorDocumentByEditorIdAndIndex(source.editorId, index, editor.editorId, toIndex);
  }

  canSplitEditor(editorDocument: EditorDocument | null | undefined): boolean {
    const place = editorDocument && this.findEditorAndDocumentIndexByUri(editorDocument.uri);
    return place ? this.fetchEditorById(place.editorId).editorDocuments.length > 1 : false;
  }

  splitEditorToTheRight(editorDocument: EditorDocument): EditorNode | null {
    return this.splitEditor(editorDocument, 'row');
  }

  splitEditorToTheBottom(editorDocument: EditorDocument): EditorNode | null {
    return this.splitEditor(editorDocument, 'column');
  }

  /** Adds an empty editor, for a document that is opened in it at once. */
  splitFocusedEditorToTheRight(): EditorNode {
    const editor = this.getFocusedEditor();
    assertNotNull(editor, 'editor');
    const added = this.createEditor();
    addBeside(this.layout, editor, added, 'row');
    this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
    return added;
  }

  getEditorNextToFocusedEditor(): EditorNode | null {
    const editor = this.getFocusedEditor();
    if (!editor) return null;
    const siblings = getChildren(this.getEditorColumnOrRowForEditor(editor.editorId));
    const index = siblings.indexOf(editor);
    const neighbour = siblings[index + 1] ?? siblings[index - 1];
    return neighbour?.type === 'editor' ? neighbour : null;
  }

  /** Closes the tabs of the document's fragments first. */
  closeEditorDocument(editorDocument: EditorDocument): void {
    if (!this.findEditorAndDocumentIndexByUri(editorDocument.uri)) {
      console.warn(`The location of "${editorDocument.uri}" while closing the EditorDocument, could not be found.`);
      return;
    }
    for (const fragment of this.getFragmentEditorDocumentsByParentUri(editorDocument.uri)) this.closeEditorDocument(fragment);
    const previous = this.getFocusedEditorDocument();
    const editor = this.getEditorForEditorDocument(editorDocument);
    const [closed] = removeDocument(
      editor,
      editor.editorDocuments.findIndex(({ uri }) => uri === editorDocument.uri),
    );
    if (editor.editorDocuments.length === 0) this.removeEditor(editor);
    this.emit('EVENT_EDITOR_AREA_DOCUMENT_CLOSED', [closed ?? editorDocument]);
    this.announceFocus(previous);
  }

  closeEditor(editorId: string): void {
    const previous = this.getFocusedEditorDocument();
    this.removeEditor(this.fetchEditorById(editorId));
    this.announceFocus(previous);
  }

  closeEditorIfEmpty(editorId: string): void {
    if (this.fetchEditorById(editorId).editorDocuments.length === 0) this.closeEditor(editorId);
  }

  persistEditorDocument(editorDocument: EditorDocument): void {
    if (!editorDocument.isTemporary) return;
    editorDocument.isTemporary = false;
    this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
  }

  persistAllTemporaryEditorDocuments(): void {
    for (const editorDocument of this.getOpenEditorDocuments()) this.persistEditorDocument(editorDocument);
  }

  getTemporaryDocumentFromEditor(editor: EditorNode): EditorDocument | null {
    return editor.editorDocuments.find(({ isTemporary }) => isTemporary) ?? null;
  }

  /** The tabs of the document's fragments follow it. */
  updateEditorDocumentUri(editorDocument: EditorDocument, uri: string): void {
    const previousUri = editorDocument.uri;
    editorDocument.isTemporary = false;
    this.changeUris((other) => (other === previousUri ? uri : other));
  }

  updateEditorDocumentFragmentId(parentUri: string, previousId: string, id: string): void {
    this.changeUris((uri) => {
      if (findParentUri(uri) !== parentUri) return uri;
      const { type, fragmentId, data } = parseFragmentUri(uri);
      return fragmentId === previousId ? buildFragmentUri(type, parentUri, id, data) : uri;
    });
  }

  /** Gives open documents, and those that histories remember, the addresses that `change` answers. */
  changeUris(change: (uri: string) => string): void {
    const update = (item: { uri: string; label: string }) => {
      const uri = followUri(item.uri, change);
      if (uri === item.uri) return;
      item.uri = uri;
      if (!isFragmentUri(uri)) item.label = getEditorDocumentLabel(uri); // fragments are named after their elements
    };
    this.getOpenEditorDocuments().forEach(update);
    this.emit('EVENT_EDITOR_DOCUMENT_URIS_CHANGED', [update]);
    this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
  }

  updateEditorDocumentMetadata(editorDocument: EditorDocument, metadata: DocumentMetadata): void {
    Object.assign(editorDocument.metadata, metadata);
    this.emit('EVENT_EDITOR_DOCUMENT_METADATA_UPDATED');
  }

  updateEditorDocumentLabel(editorDocument: EditorDocument, label: string): void {
    if (editorDocument.label === label) return;
    editorDocument.label = label;
    this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
  }

  updateEditorInlineSearch(editorDocument: EditorDocument, active: boolean, query: unknown): void {
    if (active) editorDocument.metadata.searchQuery = query;
    else delete editorDocument.metadata.searchQuery;
    this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
  }

  setEditorTabsVisibility(visible: boolean): void {
    this.editorTabsVisible = visible;
    this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
  }

  findEditorAndDocumentIndexByUri(uri: string): { editorId: string; documentIndex: number } | null {
    for (const { editorId, editorDocuments } of this.getOpenEditors()) {
      const documentIndex = editorDocuments.findIndex((editorDocument) => editorDocument.uri === uri);
      if (documentIndex >= 0) return { editorId, documentIndex };
    }
    return null;
  }

  getEditorDocumentByUri(uri: string): EditorDocument | null {
    return this.getOpenEditorDocuments().find((editorDocument) => editorDocument.uri === uri) ?? null;
  }

  getActiveEditorDocuments(): EditorDocument[] {
    return this.getOpenEditors().flatMap(({ editorDocuments, activeEditorDocumentIndex: index }) => editorDocuments[index] ?? []);
  }

  getEditorById(editorId: string | null = this.focusedEditorId): EditorNode | null {
    return this.getOpenEditors().find((editor) => editor.editorId === editorId) ?? null;
  }

  fetchEditorById(editorId: string): EditorNode {
    const editor = this.getEditorById(editorId);
    if (!editor) throw new Error(`Could not find editor with id: ${editorId}`);
    return editor;
  }

  getEditorForEditorDocument(editorDocument: EditorDocument | null | undefined): EditorNode {
    assertNotNull(editorDocument, 'editorDocument');
    const place = this.findEditorAndDocumentIndexByUri(editorDocument.uri);
    if (!place) throw new Error(`Could not find editor for editorDocument: ${describeEditorDocument(editorDocument)}`);
    return this.fetchEditorById(place.editorId);
  }

  getEditorDocumentByEditorIdAndIndex(editorId: string, index: number): EditorDocument {
    const editorDocument = this.fetchEditorById(editorId).editorDocuments[index];
    if (!editorDocument) throw new Error(`index out of bounds: ${index}`);
    return editorDocument;
  }

  getEditorColumnOrRowForEditor(editorId: string): Exclude<EditorLayoutNode, EditorNode> {
    const parent = findParent(this.layout, editorId);
    if (!parent) throw new Error(`Could not find column or row for editorId: ${editorId}`);
    return parent;
  }

  getOpenEditorDocuments(): EditorDocument[] {
    return this.getOpenEditors().flatMap(({ editorDocuments }) => editorDocuments);
  }

  getOpenEditors(): EditorNode[] {
    return getEditors(this.layout);
  }

  getEditorIds(): string[] {
    return this.getOpenEditors().map(({ editorId }) => editorId);
  }

  getFragmentEditorDocuments(): EditorDocument[] {
    return this.getOpenEditorDocuments().filter(({ uri }) => isFragmentUri(uri));
  }

  getFragmentEditorDocumentsByParentUri(parentUri: string): EditorDocument[] {
    return this.getOpenEditorDocuments().filter(({ uri }) => findParentUri(uri) === parentUri);
  }

  createEditor(): EditorNode {
    const numbers = this.getEditorIds().map((editorId) => Number(/\d+$/.exec(editorId)?.[0] ?? 0));
    return { type: 'editor', editorId: `Editor${Math.max(0, ...numbers) + 1}`, editorDocuments: [], activeEditorDocumentIndex: 0 };
  }

  resetEditor(): EditorNode {
    this.reset();
    const editor = this.createEditor();
    this.layout.columns.push(editor);
    this.focusedEditorId = editor.editorId;
    return editor;
  }

  reset(): void {
    this.layout = { type: 'row', columns: [] };
    this.focusedEditorId = null;
    this.editorTabsVisible = true;
  }

  serialize(): EditorAreaViewData {
    return {
      layout: this.layout,
      focusedEditorId: this.focusedEditorId,
      focusedEditorDocumentUri: this.getFocusedEditorDocument()?.uri ?? null,
      editorTabsVisible: this.editorTabsVisible,
    };
  }

  deserialize(stored: Pick<EditorAreaViewData, 'focusedEditorId' | 'layout'> | null): void {
    if (!stored) return;
    this.layout = stored.layout;
    // a window whose focus names no editor could open nothing any more
    const editors = this.getOpenEditors().filter(({ editorDocuments }) => editorDocuments.length > 0);
    const focusedEditor = editors.find(({ editorId }) => editorId === stored.focusedEditorId) ?? editors[0];
    this.focusedEditorId = focusedEditor?.editorId ?? null;
  }

  private getEditorForNewDocument(): EditorNode {
    return this.getFocusedEditor() ?? this.getOpenEditors()[0] ?? this.resetEditor();
  }

  private addEditorDocumentToEditor(
    editor: EditorNode,
    fields: Omit<EditorDocument, 'data' | 'hasUnsavedChanges' | 'metadata'> & Partial<EditorDocument>,
  ): EditorDocument {
    const editorDocument = { hasUnsavedChanges: false, data: { original: null, current: null }, metadata: {}, ...fields };
    editor.editorDocuments.push(editorDocument);
    return editorDocument;
  }

  private splitEditor(editorDocument: EditorDocument, direction: 'column' | 'row'): EditorNode | null {
    if (!this.canSplitEditor(editorDocument)) return null;
    const editor = this.getEditorForEditorDocument(editorDocument);
    const added = this.createEditor();
    addBeside(this.layout, editor, added, direction);
    const index = editor.editorDocuments.findIndex(({ uri }) => uri === editorDocument.uri);
    this.moveAndActivateEditorDocumentByEditorIdAndIndex(editor.editorId, index, added.editorId, 0, false);
    this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
    return added;
  }

  private removeEditor(editor: EditorNode): void {
    const siblings = getChildren(this.getEditorColumnOrRowForEditor(editor.editorId));
    siblings.splice(siblings.indexOf(editor), 1);
    if (this.focusedEditorId === editor.editorId) this.focusedEditorId = this.getEditorIds()[0] ?? null;
  }

  private announceFocus(previous: EditorDocument | null): void {
    this.emit('EVENT_EDITOR_AREA_FOCUS_UPDATED', [this.getFocusedEditorDocument(), previous]);
    this.emit('EVENT_EDITOR_AREA_LAYOUT_UPDATED');
  }
}

/** File names for files; a fragment shows its pairs until its view has set a better label. */
function getEditorDocumentLabel(uri: string): string {
  if (isFragmentUri(uri)) return `↳ ${/[^!]*$/.exec(uri)?.[0] || uri}`;
  return (uri.startsWith('file:') ? splitFileUri(uri).name : /[^/|\\]*$/.exec(uri)?.[0]) || uri;
}

function getTypeFields({ documentType, rendererKey, modelKey, icon }: RegisteredDocumentType) {
  return { documentType, rendererKey, modelKey: modelKey ?? null, icon: icon ?? '' };
}

/** The tab that takes the place of the active one becomes active, or the last. */
function removeDocument(editor: EditorNode, index: number): EditorDocument[] {
  const removed = editor.editorDocuments.splice(index, 1);
  const { activeEditorDocumentIndex: active, editorDocuments } = editor;
  if (index < active) editor.activeEditorDocumentIndex--;
  else if (index === active) editor.activeEditorDocumentIndex = Math.max(0, Math.min(index, editorDocuments.length - 1));
  return removed;
}
