/*
 * Shows the open markdown document and its current data as formatted JSON in an inspector pane.
 */
import { InspectedText } from '../../components/panes/InspectedText';
import type { PaneProps } from '../../workbench/panes/PaneProvider';

export function MarkdownInspector({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
  if (!editorDocument || !editorDocumentModel) return null;
  // The data is stringified separately, so the markdown appears as one escaped string inside the
  // outer JSON.
  const text = JSON.stringify({ ...editorDocument, modelData: JSON.stringify(editorDocumentModel.getCurrentData()) }, null, 2);
  return (
    <div className="inspector__blocks">
      <InspectedText
        quarrow={quarrow}
        parentUri={editorDocument.uri}
        title="Markdown Editor Data"
        text={text}
        htmlId="document-inspector-markdown-data"
      />
    </div>
  );
}
