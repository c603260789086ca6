import { LastingViewModel } from '../../components/lasting-view/LastingViewModel';
import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';

/** The text of a whiteboard file. The workbench writes it. */
export class WhiteboardDocumentModel extends LastingViewModel {
  static create(
    uri: string,
    unsavedText: string | null,
    metadata: DocumentMetadata | null,
    files: FileHandlingService,
  ): Promise<WhiteboardDocumentModel> {
    return new WhiteboardDocumentModel(uri, files).open(unsavedText, metadata);
  }
}
