/*
 * Passes a document's props to the shared host, which loads this kind at once instead of when
 * seen.
 */
import { EditorHost } from './EditorHost';
import type { DocumentProps } from './Widget';

/** A whole file in a tab. */
export function DocumentCodeEditor(props: DocumentProps) {
  return (
    <EditorHost
      kind="document"
      settings={props}
      className={`document-code-editor ${props.className ?? ''}`}
      text={props.initialValue ?? ''}
    />
  );
}
