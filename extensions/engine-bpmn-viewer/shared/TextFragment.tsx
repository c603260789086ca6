/*
 * Shows a text in a read-only editor tab of its own. The text is carried in the URI of the tab, so
 * it can be shown without the document it was taken from. That document is looked up by the parent
 * URI only for the line above the text, where `describe` places links that lead back to it.
 */
import { type ReactNode, useEffect } from 'react';
import { parseFragmentUri } from '../../../base/fragmentUris';
import { MultiLineCodeEditor } from '../../../components/code-editor/MultiLineCodeEditor';
import { EditorContent, EditorFrame, EditorToolbar, EditorToolbarLeft } from '../../../components/frame/EditorFrame';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';

interface Props extends EditorRendererProps {
  language?: string;
  /** Of the tab. */
  label: string;
  /**
   * Passed on to the code editor, not set on the frame.
   */
  htmlId?: string;
  lineNumbers?: boolean;
  /** Says what the text is. Links lead to the document that it comes from. */
  describe(link: (text: string) => ReactNode, parentLabel: string): ReactNode;
}

/** A text of a document as it was when its tab was opened. */
export function TextFragment({ quarrow, editorDocument, language, label, htmlId, lineNumbers, describe }: Props) {
  const { parentUri, data } = parseFragmentUri(editorDocument.uri);
  // May find nothing when the parent is not open. The toolbar is then left out, because `describe`
  // needs the label of the parent.
  const parent = quarrow.editors.getEditorDocumentByUri(parentUri);
  // An effect, because it changes the document of the tab, which must not happen during rendering.
  // It runs again when the label changes.
  useEffect(() => quarrow.editors.updateEditorDocumentLabel(editorDocument, `↳ ${label}`), [quarrow, editorDocument, label]);
  // Handed to `describe`, so the caller chooses the words and their place while the target stays
  // the parent of this fragment.
  const link = (text: string) => (
    <button type="button" className="btn-link" onClick={() => quarrow.editors.focusOrOpenEditorDocument(parentUri)}>
      {text}
    </button>
  );
  return (
    <EditorFrame>
      {parent && (
        <EditorToolbar>
          <EditorToolbarLeft>
            <span className="editor-toolbar__item">{describe(link, parent.label)}</span>
          </EditorToolbarLeft>
        </EditorToolbar>
      )}
      <EditorContent>
        <MultiLineCodeEditor
          quarrow={quarrow}
          htmlId={htmlId}
          language={language || 'json'}
          lineNumbers={lineNumbers}
          autoFocus
          readOnly
          initialValue={data.value}
        />
      </EditorContent>
    </EditorFrame>
  );
}
