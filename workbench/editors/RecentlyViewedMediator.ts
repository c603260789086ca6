/*
 * Keeps the history of editor documents under one key of the general manager, and passes other
 * types through to it. The current item stands for the document that is being left, so its view
 * has to be written back before the index moves, be it by adding the next document or by a step.
 * While a step runs, a flag makes the questions for a previous or next item answer no.
 */
import type { DocumentMetadata, EditorDocument } from './EditorDocument';
import { RecentlyViewedManager } from './RecentlyViewedManager';

export interface ViewedDocument {
  uri: string;
  label: string;
  metadata: DocumentMetadata;
}

const documentItem = 'editor_document';

/** The documents that the user looked at, each with the view in which they left it. */
export class RecentlyViewedMediator {
  private readonly recentlyViewedManager = new RecentlyViewedManager();
  private currentlyNavigating = false;

  constructor() {
    this.recentlyViewedManager.setRecentlyViewedItemsLimit(documentItem, 100);
  }

  /** Nobody can start a second step back or forward while one runs. A step that fails stays where it came to. */
  async lockForNavigation(step: () => Promise<void>): Promise<void> {
    // Only hasPreviousItem and hasNextItem read this flag, so a caller has to ask them before it
    // starts a step.
    this.currentlyNavigating = true;
    try {
      await step();
    } catch (error) {
      console.error(error);
    } finally {
      this.currentlyNavigating = false;
    }
  }

  addItem(type: string, item: unknown): void {
    this.recentlyViewedManager.addItem(type, item);
  }

  addEditorDocument(editorDocument: EditorDocument, previous: EditorDocument | null = null): void {
    // With no items yet, opening B from A first stores A, which gives A, B. This also covers a
    // history that was filtered to nothing, and keeps updateCurrentItem from failing where there
    // is no history.
    if (previous && this.getRecentlyViewedEditorDocumentItems().length === 0) this.addItem(documentItem, toItem(previous));
    else if (previous) this.recentlyViewedManager.updateCurrentItem(documentItem, toItem(previous));
    // Has to come last: it moves the index, and the view of the previous document would then
    // overwrite the new entry.
    this.addItem(documentItem, toItem(editorDocument));
  }

  /** A step through the history leaves the document: the way back leads to its present view. */
  refreshEditorDocument(editorDocument: EditorDocument): void {
    const current = this.recentlyViewedManager.getCurrentItem<ViewedDocument>(documentItem);
    // Without the comparison, a document that is not the current item would replace the entry of
    // another one.
    if (current?.uri === editorDocument.uri) this.recentlyViewedManager.updateCurrentItem(documentItem, toItem(editorDocument));
  }

  filterHistory(predicate: (item: ViewedDocument) => boolean): void {
    this.recentlyViewedManager.filterHistory(documentItem, predicate);
  }

  gotoPreviousEditorDocument(): ViewedDocument | null {
    return this.recentlyViewedManager.gotoPreviousItem(documentItem);
  }

  gotoNextEditorDocument(): ViewedDocument | null {
    return this.recentlyViewedManager.gotoNextItem(documentItem);
  }

  hasPreviousEditorDocument(): boolean {
    return this.hasPreviousItem(documentItem);
  }

  hasNextEditorDocument(): boolean {
    return this.hasNextItem(documentItem);
  }

  hasPreviousItem(type: string): boolean {
    return !this.currentlyNavigating && this.recentlyViewedManager.hasPreviousItem(type);
  }

  hasNextItem(type: string): boolean {
    return !this.currentlyNavigating && this.recentlyViewedManager.hasNextItem(type);
  }

  getRecentlyViewedItems<Item>(type: string): readonly Item[] {
    return this.recentlyViewedManager.getListByType(type);
  }

  getRecentlyViewedEditorDocumentItems(): readonly ViewedDocument[] {
    return this.getRecentlyViewedItems(documentItem);
  }
}

/**
 * The metadata take part in the manager's comparison, so the same uri with a changed view counts
 * as a new item.
 */
function toItem({ uri, label, metadata }: EditorDocument): ViewedDocument {
  return { uri, label, metadata };
}
