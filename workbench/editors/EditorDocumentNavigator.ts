import { assertNotNull } from '../../base/assertNotNull';
import { findParentUri, isFragmentUri } from '../../base/fragmentUris';
import type { Halvek } from '../Halvek';
import { commitFocusedInput } from './commitFocusedInput';
import type { EditorAreaManager } from './EditorAreaManager';
import type { EditorDocument, EditorNode } from './EditorDocument';
import type { RecentlyViewedMediator, ViewedDocument } from './RecentlyViewedMediator';

/** Brings documents to the user's eyes, and finds the way back to those that were there before. */
export class EditorDocumentNavigator {
  constructor(
    private readonly halvek: Halvek,
    private readonly area: EditorAreaManager,
    private readonly recentlyViewed: RecentlyViewedMediator,
  ) {}

  /** Opens the document unless it is open. One that is not remembered leaves no trace in the histories. */
  show(target: EditorDocument | string, label?: string, isRemembered = true): EditorDocument {
    commitFocusedInput();
    const uri = typeof target === 'string' ? target : target.uri; // the script of an element has another one once its new name is in
    const previous = this.area.getFocusedEditorDocument();
    let editorDocument = this.area.focusEditorDocumentByUri(uri);
    if (!editorDocument) {
      const type = this.halvek.editors.getDocumentTypeDefinitionByUri(uri);
      const check = type.canOpen?.(uri);
      if (check && !check.documentCanBeOpened) return this.refuse(check.error);
      const parentUri = type.isIndependent?.(uri) ? null : findParentUri(uri);
      if (parentUri && !this.area.getEditorDocumentByUri(parentUri)) {
        const viewed = this.recentlyViewed.getRecentlyViewedEditorDocumentItems().findLast((item) => item.uri === parentUri);
        const parent = this.show(parentUri, viewed?.label, false);
        if (parent.uri !== parentUri) return parent; // it was refused
      }
      editorDocument = this.area.openEditorDocumentByUri(uri, type, label);
      this.area.focusEditorDocumentByUri(uri);
      if (isRemembered && !isFragmentUri(uri)) this.addToRecentlyOpened(editorDocument);
    }
    if (isRemembered) this.recentlyViewed.addEditorDocument(editorDocument, previous);
    return editorDocument;
  }

  showInEditor(editor: EditorNode, uri: string, label?: string): EditorDocument {
    commitFocusedInput();
    const previous = this.area.getFocusedEditorDocument();
    const type = this.halvek.editors.getDocumentTypeDefinitionByUri(uri);
    const editorDocument = this.area.openEditorDocumentByUri(uri, type, label, editor);
    this.area.focusEditorDocumentByUri(uri);
    this.addToRecentlyOpened(editorDocument);
    this.recentlyViewed.addEditorDocument(editorDocument, previous);
    return editorDocument;
  }

  showNeighbour(step: 1 | -1): void {
    const focused = this.area.getFocusedEditorDocument();
    if (!focused) return;
    const { editorDocuments } = this.area.getEditorForEditorDocument(focused);
    const next = editorDocuments.at((editorDocuments.indexOf(focused) + step) % editorDocuments.length);
    if (next) this.show(next);
  }

  async navigateTo({ uri, label, metadata }: ViewedDocument): Promise<EditorDocument> {
    const editorDocument = this.show(uri, label, false);
    if (!editorDocument.modelKey || editorDocument.uri !== uri) return editorDocument; // another one: it was refused
    const model = await this.halvek.editors.getEditorDocumentModel(editorDocument);
    await model.restoreMetadataAfterNavigation(metadata);
    return editorDocument;
  }

  /** The document that was looked at last, of those that are open. After a restart there may be none yet, and each tab in view stays. */
  navigateToNextAvailable(): void {
    const viewed = this.recentlyViewed.getRecentlyViewedEditorDocumentItems().findLast(({ uri }) => this.area.getEditorDocumentByUri(uri));
    const next = viewed ?? this.area.getFocusedEditorDocument() ?? this.area.getOpenEditorDocuments().at(-1);
    // a document that can't be loaded says so in its tab
    if (next) this.navigateTo(next).catch((error) => console.error(error));
  }

  async navigateInHistory(move: () => ViewedDocument | null): Promise<void> {
    commitFocusedInput();
    const previous = this.area.getFocusedEditorDocument();
    if (previous) this.recentlyViewed.refreshEditorDocument(previous);
    await this.recentlyViewed.lockForNavigation(async () => {
      const item = move();
      assertNotNull(item, 'item');
      await this.navigateTo(item);
    });
    this.halvek.editors.emit('EVENT_EDITOR_AREA_FOCUS_UPDATED', [this.area.getFocusedEditorDocument(), previous]);
  }

  private refuse(error = 'Cannot open document'): EditorDocument {
    this.halvek.notifications.open({ type: 'error', content: error, source: 'Quarrow' });
    const focused = this.area.getFocusedEditorDocument();
    if (!focused) throw new Error(error);
    return focused;
  }

  private addToRecentlyOpened({ uri, icon, label }: EditorDocument): void {
    this.halvek.recentlyOpened.addRecentlyOpenedEditorDocumentItem({ uri, icon, label });
  }
}
