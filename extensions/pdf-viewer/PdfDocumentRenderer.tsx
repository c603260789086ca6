import './pdfDocument.css';
import { EditorContent, EditorFrame } from '../../components/frame/EditorFrame';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';

/** The browser's own display, with its pages, zoom and search. */
export function PdfDocumentRenderer({ quarrow, editorDocument: { uri, label } }: EditorRendererProps) {
  const address = quarrow.files.getAddress(uri.replace(/^file:\/\//, ''));
  return (
    <EditorFrame>
      <EditorContent>
        <div className="pdf-viewer-container">
          <embed className="pdf-embed" type="application/pdf" aria-label={label} src={`${address}#navpanes=0`} />
        </div>
      </EditorContent>
    </EditorFrame>
  );
}
