/*
 * Draws a text field of one or several lines within a dialog field. Its text comes from
 * `useDerivedText`, so a calculated one follows the other items of the dialog, while typing and
 * the context menu write through the same setter.
 */
import { useEffect, useRef } from 'react';
import { assertNotNull } from '../../base/assertNotNull';
import type { DialogTextInput } from '../../workbench/dialogs/DialogOptions';
import { openTextInputMenu } from '../forms/openTextInputMenu';
import { DialogField } from './DialogField';
import type { FieldProps } from './DialogItem';
import { useDerivedText } from './useDerivedText';

export function TextInputItem({ item, content, errors, noFocus }: FieldProps & { item: DialogTextInput }) {
  const { id, label, value, placeholder, readonly, focus, multiline, defaultSelection, hint } = item;
  const [text, setText] = useDerivedText(value, content);
  // The intersection type lets one ref fit both elements that `Field` can be.
  const input = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  const { startIndex, endIndex } = defaultSelection ?? {};
  useEffect(() => {
    // Compared with undefined because 0 is a valid index. The effect depends on the two numbers
    // and not on their object, so a new object with the same numbers doesn't reset what the user
    // has selected since.
    if (startIndex === undefined || endIndex === undefined) return;
    assertNotNull(input.current, 'input');
    input.current.setSelectionRange(startIndex, endIndex);
  }, [startIndex, endIndex]);

  const Field = multiline ? 'textarea' : 'input';
  return (
    <DialogField id={id} label={label} hint={hint} errors={errors} value={text}>
      {(invalidClass) => (
        <Field
          ref={input}
          id={id}
          name={id}
          className={`form-control text-input__input${multiline ? '--multiline' : ''} ${invalidClass}`}
          rows={multiline ? 6 : undefined}
          value={text}
          placeholder={placeholder}
          readOnly={readonly}
          autoFocus={focus && !noFocus}
          onChange={(event) => setText(event.currentTarget.value)}
          onContextMenu={(event) => openTextInputMenu(event, setText)}
        />
      )}
    </DialogField>
  );
}
