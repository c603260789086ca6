/*
 * Keeps the state of one document's find box and passes its phrase on to the editors. Showing and
 * hiding emit an event, after which InlineSearch reads getViewData again; a new phrase emits none
 * here, as it is not part of that data.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { EditorMediator } from '../../workbench/editors/EditorMediator';
import type { ViewMediator } from '../../workbench/views/ViewMediatorManager';

interface InlineSearchEvents {
  EVENT_INLINE_SEARCH_UPDATED: [];
}

/** The search within one document. What it looks for lies in the document's metadata, where panes find it. */
export class InlineSearchMediator extends AbstractEmitter<InlineSearchEvents> implements ViewMediator {
  readonly domSelector: string;
  private visible = false;
  /** Counts the calls that want the input focused. */
  private focusCount = 0;

  constructor(
    private readonly editors: EditorMediator,
    private readonly uri: string,
  ) {
    super();
    // The selector matches the class and data-uri that InlineSearch draws, so both must change
    // together. Escaping keeps a quote in the uri from ending the string early.
    this.domSelector = `.kbm-editor-inline-search[data-uri="${CSS.escape(uri)}"]`;
  }

  getViewData(): { visible: boolean; focusCount: number } {
    return { visible: this.visible, focusCount: this.focusCount };
  }

  showAndFocus(): void {
    this.visible = true;
    this.focusCount++;
    this.emit('EVENT_INLINE_SEARCH_UPDATED');
  }

  hide(): void {
    this.visible = false;
    this.emit('EVENT_INLINE_SEARCH_UPDATED');
    this.updateDocument(false);
  }

  search(phrase: string): void {
    this.updateDocument(true, { phrase, isCaseSensitive: false });
  }

  private updateDocument(isActive: boolean, query?: { phrase: string; isCaseSensitive: boolean }): void {
    // Looked up at each call, as the document may be gone by then; in that case nothing happens.
    const editorDocument: EditorDocument | null = this.editors.getEditorDocumentByUri(this.uri);
    if (editorDocument) this.editors.updateEditorInlineSearch(editorDocument, isActive, query);
  }
}
