import { keepFileForm, toEditorText } from '../../base/keepFileForm';
import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import { TextFileModel } from '../../workbench/editors/TextFileModel';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';

/** A text file as it lies on the disk. Editors get it without its byte-order mark and with line feeds, and the file keeps both. */
export class TextDocumentModel extends TextFileModel {
  static create(
    uri: string,
    unsavedText: string | null,
    metadata: DocumentMetadata | null,
    files: FileHandlingService,
  ): Promise<TextDocumentModel> {
    return new TextDocumentModel(uri, files).open(unsavedText, metadata);
  }

  getText(): string {
    return toEditorText(this.currentData ?? '');
  }

  setText(text: string): void {
    this.updateCurrentData(keepFileForm(text, this.currentData ?? '', this.originalData ?? ''));
  }

  override async saveEditorDocument(): Promise<null> {
    if (this.isReadOnly) throw new Error(`${this.uri} is no UTF-8 text: saving would damage it.`);
    return null;
  }

  override async restoreMetadataAfterNavigation({ scrollTop }: DocumentMetadata): Promise<void> {
    this.updateMetadata({ scrollTop });
  }
}
