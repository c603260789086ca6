import './pdfDocument.css';
import { useId } from 'react';
import { EditorContent, EditorFrame } from '../../components/frame/EditorFrame';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';

/** The browser's own display, with its pages, zoom and search. */
export function PdfDocumentRenderer({ quarrow, editorDocument: { uri, label } }: EditorRendererProps) {
  const name = useId();
  const address = quarrow.files.getAddress(uri.replace(/^file:\/\//, ''));
  const source = { name, type: 'application/pdf', src: `${address}#navpanes=0` }; // the shell tells by the name which file has the focus
  return (
    <EditorFrame>
      <EditorContent>
        <div className="pdf-viewer-container">
          <embed className="pdf-embed" aria-label={label} {...source} />
        </div>
      </EditorContent>
    </EditorFrame>
  );
}
