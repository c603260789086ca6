/*
 * Keeps a markdown document's text as a plain string between the workbench and the editor, and
 * gathers pending input before edits count as complete.
 */
import { LastingViewModel } from '../../components/lasting-view/LastingViewModel';
import { commitFocusedInput } from '../../workbench/editors/commitFocusedInput';
import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';

/** The data is the markdown text itself. The workbench writes the file. */
export class EditorDocumentMarkdownEditorModel extends LastingViewModel {
  static create(
    uri: string,
    currentData: string | null,
    metadata: DocumentMetadata | null,
    files: FileHandlingService,
  ): Promise<EditorDocumentMarkdownEditorModel> {
    return new EditorDocumentMarkdownEditorModel(uri, files).open(currentData, metadata);
  }

  getValue(): string {
    // A document without data reads as empty text.
    return this.currentData ?? '';
  }

  setValue(text: string): void {
    this.updateCurrentData(text);
  }

  /** A table cell reports when it is left. */
  override async completeEdits(): Promise<void> {
    // The focused cell still holds unreported text; committing it first brings it into the data
    // before the base class completes.
    if (globalThis.document?.activeElement?.closest('.documentation-mdx-editor table')) commitFocusedInput();
    return super.completeEdits();
  }
}
