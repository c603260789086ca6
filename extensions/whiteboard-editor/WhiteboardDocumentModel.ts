import type { ImportedDataState } from '@excalidraw/excalidraw/data/types';
import { LastingViewModel } from '../../components/lasting-view/LastingViewModel';
import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';

/** The text of a whiteboard file. The workbench writes it. */
export class WhiteboardDocumentModel extends LastingViewModel {
  /** A text on the board is open. */
  private isWriting = false;

  static create(
    uri: string,
    unsavedText: string | null,
    metadata: DocumentMetadata | null,
    files: FileHandlingService,
  ): Promise<WhiteboardDocumentModel> {
    return new WhiteboardDocumentModel(uri, files).open(unsavedText, metadata);
  }

  setWriting(isWriting: boolean): void {
    const hasEnded = this.isWriting && !isWriting;
    this.isWriting = isWriting;
    if (hasEnded) void this.followFile();
  }

  protected override isTyping(): boolean {
    return this.isWriting;
  }

  /** Fails for a file that holds something else. */
  protected override async showText(text: string): Promise<void> {
    readBoard(text);
  }
}

/** Null for an empty file. */
export function readBoard(text: string): ImportedDataState | null {
  if (text.trim() === '') return null;
  try {
    const file = JSON.parse(text.replace(/^\uFEFF/, ''));
    if (file?.type !== 'excalidraw') throw new Error('It is of another type.');
    return file;
  } catch (cause) {
    throw new Error(`The file holds no whiteboard: ${(cause as Error).message}`, { cause });
  }
}
