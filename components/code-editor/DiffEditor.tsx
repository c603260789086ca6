import type { Ref } from 'react';
import { EditorHost } from './EditorHost';
import { getTextareaClass } from './getTextareaClass';
import type { CodeEditorHandle, DiffProps } from './Widget';

/** The text before a change on the left, the one after it on the right. Nothing is reported: the owner asks for the right one. */
export function DiffEditor({ ref, ...props }: DiffProps & { ref?: Ref<CodeEditorHandle> }) {
  return <EditorHost kind="diff" settings={props} className={getTextareaClass(props)} text={props.afterValue ?? ''} handle={ref} />;
}
