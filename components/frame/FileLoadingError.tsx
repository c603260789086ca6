import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { EditorLoadingError } from './EditorLoadingError';

interface Props extends EditorRendererProps {
  /** With a cause when the file was read, but holds something else than its editor can show. */
  error: Error;
  /** What is wrong with the file, for people. */
  damage?: string | null;
}

/** Takes the place of a document whose file could not be shown. What could be read can be mended as text. */
export const FileLoadingError = ({ quarrow, editorDocument, error, damage }: Props) => (
  <EditorLoadingError {...(damage ? { subtitle: damage } : { errorMessage: error })}>
    {error.cause !== undefined && (
      <button type="button" className="btn btn-secondary" onClick={() => quarrow.editors.showEditorDocumentAs(editorDocument, 'text')}>
        Open as text
      </button>
    )}
  </EditorLoadingError>
);
