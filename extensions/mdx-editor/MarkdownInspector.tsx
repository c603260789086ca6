import { MultiLineCodeEditor } from '../../components/code-editor/MultiLineCodeEditor';
import type { PaneProps } from '../../workbench/panes/PaneProvider';

export function MarkdownInspector({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
  if (!editorDocument || !editorDocumentModel) return null;
  const text = JSON.stringify({ ...editorDocument, modelData: JSON.stringify(editorDocumentModel.getCurrentData()) }, null, 2);
  return (
    <div className="pane__content default_document_inspector">
      <div className="default_document_inspector__header">
        Markdown Editor Data
        <button type="button" className="btn btn-sm btn-secondary" onClick={() => void navigator.clipboard.writeText(text)}>
          Copy
        </button>
      </div>
      <MultiLineCodeEditor
        quarrow={quarrow}
        htmlId="document-inspector-markdown-data"
        language="json"
        fontSize={12}
        readOnly
        initialValue={text}
      />
    </div>
  );
}
