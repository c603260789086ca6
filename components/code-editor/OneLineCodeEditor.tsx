/*
 * Shows a script expression in the host's one-line kind, adding the caller's class to its own.
 * Line ends become line feeds in the text shown before the editor exists.
 */
import type { Ref } from 'react';
import { EditorHost } from './EditorHost';
import { type CodeEditorHandle, normalizeLineEnds, type OneLineProps } from './Widget';

/** An input field for a script expression. */
export function OneLineCodeEditor({ ref, ...props }: OneLineProps & { ref?: Ref<CodeEditorHandle> }) {
  const className = ['one-line-editor', props.className].filter(Boolean).join(' ');
  return (
    <EditorHost kind="oneLine" settings={props} className={className} text={normalizeLineEnds(props.initialValue ?? '')} handle={ref} />
  );
}
