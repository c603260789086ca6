import './dynamic-ui/dynamicUi.css';
import './jsonEditor.css';
import type { ComponentProps, InputEvent } from 'react';
import { joinClassNames } from './joinClassNames';

interface Props extends Omit<ComponentProps<'textarea'>, 'value' | 'defaultValue'> {
  /** Shown as JSON. In an editor that is not read-only the text then belongs to the user. */
  value: unknown;
}

/** A JSON text, indented as soon as it is complete. */
export function JsonEditor({ value, className, ...props }: Props) {
  const text = JSON.stringify(value, null, 2) ?? '';
  return (
    <textarea
      spellCheck={false}
      {...(props.readOnly ? { value: text } : { defaultValue: text })}
      {...props}
      className={joinClassNames('app-sdk-input app-sdk-json-editor', className)}
      onInput={indentCompleteText}
    />
  );
}

function indentCompleteText({ currentTarget: editor, nativeEvent }: InputEvent<HTMLTextAreaElement>): void {
  const { inputType, data } = nativeEvent;
  if (inputType !== 'insertFromPaste' && data !== '}' && data !== ']') return;
  const text = indent(editor.value);
  if (text === editor.value) return;
  const count = editor.value.slice(0, editor.selectionEnd).replace(/\s/g, '').length;
  editor.select();
  document.execCommand('insertText', false, text); // unlike a new value it can be undone
  const caret = count > 0 ? [...text.matchAll(/\S/g)][count - 1]!.index + 1 : 0;
  editor.setSelectionRange(caret, caret);
}

/** Leaves a text as it is that is no JSON, or in which more than blanks would change, such as a number with many digits. */
function indent(text: string): string {
  try {
    const indented = JSON.stringify(JSON.parse(text), null, 2);
    return indented.replace(/\s/g, '') === text.replace(/\s/g, '') ? indented : text;
  } catch {
    return text;
  }
}
