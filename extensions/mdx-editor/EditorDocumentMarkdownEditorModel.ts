import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import { TextFileModel } from '../../workbench/editors/TextFileModel';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';

/** The data is the markdown text itself. The workbench writes the file. */
export class EditorDocumentMarkdownEditorModel extends TextFileModel {
  static async create(
    uri: string,
    currentData: string | null,
    _metadata: DocumentMetadata | null,
    files: FileHandlingService,
  ): Promise<EditorDocumentMarkdownEditorModel> {
    const text = files.isBufferProtocol(uri) ? '' : await load(uri, currentData, files);
    return new EditorDocumentMarkdownEditorModel(uri, text, currentData, files);
  }

  getValue(): string {
    return this.currentData ?? '';
  }

  setValue(text: string): void {
    this.updateCurrentData(text);
  }
}

/** Null for a file that is gone while there is unsaved text of it: that text is then all that is left. */
async function load(uri: string, unsavedText: string | null, files: FileHandlingService): Promise<string | null> {
  try {
    return await files.load(uri);
  } catch (cause) {
    if (unsavedText !== null) return null;
    throw new Error(`EditorDocumentMarkdownEditorModel.create: Error while loading: ${uri}`, { cause });
  }
}
