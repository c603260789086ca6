import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';

/** For a file that was read, but holds something else than its editor can show: there it can be mended. */
export const OpenAsTextButton = ({ quarrow, editorDocument }: EditorRendererProps) => (
  <button type="button" className="btn btn-secondary" onClick={() => quarrow.editors.showEditorDocumentAs(editorDocument, 'text')}>
    Open as text
  </button>
);
