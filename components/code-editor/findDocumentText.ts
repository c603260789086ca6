import type * as Monaco from 'monaco-editor';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import { getSharedInstance } from '../getSharedInstance';

/** The text that fills the tab of a document: a file, a script, settings, markdown that can't be formatted. Null for other documents. */
export function findDocumentText({ uri }: EditorDocument): Monaco.editor.ICodeEditor | null {
  const monaco = getSharedInstance('codeEditor') as typeof Monaco | undefined; // loaded with the first text that is shown
  if (!monaco) return null;
  const place = document.querySelector(
    `.editor[data-uri="${CSS.escape(uri)}"] :is(.editor__content > :is(.pane__textarea, .markdown-editor), .document-code-editor)`,
  );
  return monaco.editor.getEditors().find((editor) => place?.contains(editor.getDomNode())) ?? null;
}
