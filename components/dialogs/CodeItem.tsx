/*
 * Draws the two dialog fields that hold code: a single editor and a comparison of two texts. Both
 * take their texts from useDerivedText, which is given all items of the dialog, share one way of
 * making editor props, and sit in a DialogField that shows the errors for their id.
 */
import { type ComponentRef, useRef } from 'react';
import type { DialogContentObject } from '../../workbench/dialogs/DialogOptions';
import { DiffEditor } from '../code-editor/DiffEditor';
import { MultiLineCodeEditor } from '../code-editor/MultiLineCodeEditor';
import { useWorkbenchContext } from '../WorkbenchContextProvider';
import { DialogField } from './DialogField';
import type { FieldProps } from './DialogItem';
import { useDerivedText } from './useDerivedText';

/** Soon enough for the texts that are calculated from this one; the answer of the dialog has the newest text in any case. */
const reportDelay = 10;

type CodeObject = Extract<DialogContentObject, { type: 'json' }>;
type DiffObject = Extract<DialogContentObject, { type: 'diff' }>;

/**
 * The current text also goes to DialogField, which hides an error as soon as the text differs from
 * the refused one.
 */
export function CodeItem({ item, content, errors, noFocus }: FieldProps & { item: CodeObject }) {
  const [text, setText] = useDerivedText(item.value, content);
  const editor = useEditorProps(item, noFocus);
  return (
    <DialogField {...item} errors={errors} value={text}>
      {(invalidClass) => (
        <MultiLineCodeEditor {...editor} className={invalidClass} initialValue={text} onChange={setText} onChangeTimout={reportDelay} />
      )}
    </DialogField>
  );
}

/** The text before a change beside the one after it, which can be edited. */
export function DiffItem({ item, content, errors, noFocus }: FieldProps & { item: DiffObject }) {
  const handle = useRef<ComponentRef<typeof DiffEditor>>(null);
  const [before] = useDerivedText(item.beforeValue, content);
  // The function reads the text out of the mounted editor, and gives undefined while there is
  // none.
  const [after] = useDerivedText(item.afterValue, content, () => handle.current?.getCurrentValue());
  const editor = useEditorProps(item, noFocus);
  return (
    <DialogField {...item} errors={errors}>
      {(invalidClass) => <DiffEditor ref={handle} {...editor} className={invalidClass} beforeValue={before} afterValue={after} />}
    </DialogField>
  );
}

/**
 * An item's `focus` counts only while noFocus is false, and `readOnly` must be exactly true to
 * lock the editor.
 */
function useEditorProps({ id, size = 'medium', language = 'json', readOnly, focus }: CodeObject | DiffObject, noFocus: boolean) {
  const quarrow = useWorkbenchContext();
  return { quarrow, name: id, htmlId: id, size, language, readOnly: readOnly === true, autoFocus: Boolean(focus) && !noFocus };
}
