import { TextFileModel } from '../../workbench/editors/TextFileModel';
import type { LastingView } from './LastingView';

/** The text of a file that is edited in a view with steps of its own. */
export abstract class LastingViewModel extends TextFileModel {
  /** None until the document is shown. */
  view: LastingView | null = null;

  override canUndo(): boolean {
    return this.view?.can('undo') ?? false;
  }

  override canRedo(): boolean {
    return this.view?.can('redo') ?? false;
  }

  override undo(): void {
    this.view?.take('undo');
  }

  override redo(): void {
    this.view?.take('redo');
  }

  override onEditorDocumentWillClose(): void {
    this.view?.dispose();
    super.onEditorDocumentWillClose();
  }
}
