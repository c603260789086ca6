import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import { loadSavedText, TextFileModel } from '../../workbench/editors/TextFileModel';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';

/** The data is the markdown text itself. The workbench writes the file. */
export class EditorDocumentMarkdownEditorModel extends TextFileModel {
  static async create(
    uri: string,
    currentData: string | null,
    _metadata: DocumentMetadata | null,
    files: FileHandlingService,
  ): Promise<EditorDocumentMarkdownEditorModel> {
    const text = files.isBufferProtocol(uri) ? '' : await loadSavedText('EditorDocumentMarkdownEditorModel', uri, currentData, files);
    return new EditorDocumentMarkdownEditorModel(uri, text, currentData, files);
  }

  getValue(): string {
    return this.currentData ?? '';
  }

  setValue(text: string): void {
    this.updateCurrentData(text);
  }
}
