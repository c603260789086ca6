import { useEffect } from 'react';
import { parseFragmentUri } from '../../../base/fragmentUris';
import { MultiLineCodeEditor } from '../../../components/code-editor/MultiLineCodeEditor';
import { EditorContent, EditorFrame, EditorToolbar, EditorToolbarLeft } from '../../../components/frame/EditorFrame';
import { EditorToolbarItem } from '../../../components/frame/editorToolbarItems';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';

/** Shows a value as it was when its tab was opened. */
export function DefaultDocumentInspectorFragmentRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const { parentUri, data } = parseFragmentUri(editorDocument.uri);
  const parent = quarrow.editors.getEditorDocumentByUri(parentUri);
  useEffect(() => {
    quarrow.editors.updateEditorDocumentLabel(editorDocument, `↳ ${data.propertyName}`);
  }, [quarrow, editorDocument, data.propertyName]);
  return (
    <EditorFrame>
      <EditorToolbar>
        <EditorToolbarLeft>
          {parent && (
            <EditorToolbarItem quarrow={quarrow} label={`${data.propertyName} of Editor Document`}>
              <button
                type="button"
                className="inspected-value__parent"
                onClick={() => quarrow.editors.focusOrOpenEditorDocument(parent.uri, parent.label)}
              >
                "{parent.label}"
              </button>
            </EditorToolbarItem>
          )}
        </EditorToolbarLeft>
      </EditorToolbar>
      <EditorContent>
        <MultiLineCodeEditor
          quarrow={quarrow}
          language="json"
          htmlId="default-document-inspector-json-data-fragment-renderer"
          autoFocus
          readOnly
          initialValue={data.value}
        />
      </EditorContent>
    </EditorFrame>
  );
}
