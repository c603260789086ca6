import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import { TextFileModel } from '../../workbench/editors/TextFileModel';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';

/** Where the document is edited. It outlasts the view in the tab, and with it the steps that can be taken back. */
export interface Drawing {
  readonly element: HTMLElement;
  can(step: 'redo' | 'undo'): boolean;
  take(step: 'redo' | 'undo'): void;
  dispose(): void;
}

/** The text of a whiteboard file. The workbench writes it. */
export class WhiteboardDocumentModel extends TextFileModel {
  /** None until the document is shown. */
  drawing: Drawing | null = null;

  static create(
    uri: string,
    unsavedText: string | null,
    metadata: DocumentMetadata | null,
    files: FileHandlingService,
  ): Promise<WhiteboardDocumentModel> {
    return new WhiteboardDocumentModel(uri, files).open(unsavedText, metadata);
  }

  override canUndo(): boolean {
    return this.drawing?.can('undo') ?? false;
  }

  override canRedo(): boolean {
    return this.drawing?.can('redo') ?? false;
  }

  override undo(): void {
    this.drawing?.take('undo');
  }

  override redo(): void {
    this.drawing?.take('redo');
  }

  override onEditorDocumentWillClose(): void {
    this.drawing?.dispose();
    super.onEditorDocumentWillClose();
  }
}
