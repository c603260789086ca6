import type { Ref } from 'react';
import { EditorHost } from './EditorHost';
import { getTextareaClass } from './getTextareaClass';
import { type CodeEditorHandle, type MultiLineProps, normalizeLineEnds } from './Widget';

/** Shows or edits a script, a JSON record, the XML of a diagram or a plain text. */
export function MultiLineCodeEditor({ ref, ...props }: MultiLineProps & { ref?: Ref<CodeEditorHandle> }) {
  const text = normalizeLineEnds(props.initialValue ?? '');
  return <EditorHost kind="multiLine" settings={props} className={getTextareaClass(props)} text={text} handle={ref} />;
}
