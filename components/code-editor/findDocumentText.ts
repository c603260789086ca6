import type * as Monaco from 'monaco-editor';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import { getSharedInstance } from '../getSharedInstance';

/** The text that fills the tab of a document, such as a file, a script or settings. Null for other documents. */
export function findDocumentText({ uri }: EditorDocument): Monaco.editor.ICodeEditor | null {
  const monaco = getSharedInstance('codeEditor') as typeof Monaco | undefined; // loaded with the first text that is shown
  if (!monaco) return null;
  const place = document.querySelector(
    `.editor[data-uri="${CSS.escape(uri)}"] :is(.editor__content > .pane__textarea, .document-code-editor)`,
  );
  return monaco.editor.getEditors().find((editor) => place?.contains(editor.getDomNode())) ?? null;
}
