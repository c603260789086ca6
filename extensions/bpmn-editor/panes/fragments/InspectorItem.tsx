/*
 * Shows a single value of a BPMN diagram read-only in its own editor tab. Everything it displays
 * is decoded from the tab's URI, so it asks no model for the value. The parent document is looked
 * up just for the link in the toolbar that leads back to the diagram.
 */
import { parseFragmentUri } from '../../../../base/fragmentUris';
import { MultiLineCodeEditor } from '../../../../components/code-editor/MultiLineCodeEditor';
import { EditorContent, EditorFrame, EditorToolbar, EditorToolbarLeft } from '../../../../components/frame/EditorFrame';
import { EditorToolbarItem } from '../../../../components/frame/editorToolbarItems';
import type { EditorRendererProps } from '../../../../workbench/editors/EditorDocument';

/** A value of a diagram as it was when its tab was opened. */
export function InspectorItem({ quarrow, editorDocument }: EditorRendererProps) {
  // The value, its property name, the process ID and the language travel in the URI; a missing or
  // empty language becomes 'json'.
  const { parentUri, data } = parseFragmentUri(editorDocument.uri);
  // Without a parent document the toolbar stays empty, while the value is still shown.
  const parent = quarrow.editors.getEditorDocumentByUri(parentUri);
  return (
    <EditorFrame>
      <EditorToolbar>
        <EditorToolbarLeft>
          {parent && (
            <EditorToolbarItem quarrow={quarrow} label={`${data.propertyName} of BPMN`}>
              <span>
                "
                <button type="button" className="btn-link" onClick={() => quarrow.editors.focusOrOpenEditorDocument(parent)}>
                  {data.processId}
                </button>
                "
              </span>
            </EditorToolbarItem>
          )}
        </EditorToolbarLeft>
      </EditorToolbar>
      <EditorContent>
        <MultiLineCodeEditor quarrow={quarrow} language={data.language || 'json'} initialValue={data.value} autoFocus readOnly />
      </EditorContent>
    </EditorFrame>
  );
}
