/*
 * Provides the pane that inspects the focused document. It looks up the inspector for the document
 * at each render, so a change of focus can change the whole content.
 */
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import { createInspector } from './createInspector';
import { DefaultDocumentInspector } from './DefaultDocumentInspector';

export const paneProvider = createInspector({ title: 'Document Inspector', PaneContent: EditorDocumentInspector_PaneContent });

/** The focused document, through the inspector of its type. */
function EditorDocumentInspector_PaneContent(props: PaneProps) {
  const { quarrow, editorDocument } = props;
  if (!editorDocument) return <p className="document_inspector--empty">Open and focus an Editor Document to inspect it.</p>;
  // The inspector of a type gets all props of the pane, the default one just the two it needs.
  const Inspector = quarrow.editors.findEditorDocumentInspector(editorDocument);
  return Inspector ? <Inspector {...props} /> : <DefaultDocumentInspector quarrow={quarrow} editorDocument={editorDocument} />;
}
