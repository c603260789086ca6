import type { Ref } from 'react';
import { EditorHost } from './EditorHost';
import { getTextareaClass } from './getTextareaClass';
import { type CodeEditorHandle, type MultiLineProps, normalizeLineEnds } from './Widget';

/** Shows or edits a script, a JSON record, the XML of a diagram or a plain text. */
export function MultiLineCodeEditor({ ref, ...props }: MultiLineProps & { ref?: Ref<CodeEditorHandle> }) {
  const text = normalizeLineEnds(props.initialValue ?? '');
  const size = props.readOnly ? getSizeFor(text, props.size) : props.size;
  return <EditorHost kind="multiLine" settings={props} className={getTextareaClass({ ...props, size })} text={text} handle={ref} />;
}

/** What is only read takes no more room than it fills. */
function getSizeFor(text: string, largest?: string): string | undefined {
  if (largest !== 'medium' && largest !== 'tall') return largest;
  const lineCount = Math.max(text.split('\n', 10).length, text.length / 40); // long lines are broken
  if (lineCount < 5) return 'small';
  return lineCount < 10 ? 'medium' : largest;
}
