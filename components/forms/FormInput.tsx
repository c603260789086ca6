import { type ComponentProps, type KeyboardEvent, type Ref, useRef, useState } from 'react';
import { isInOpenMenu } from '../menus/openMenu';
import { openTextInputMenu } from './openTextInputMenu';

export interface FormInputProps {
  htmlId?: string;
  type?: string;
  className?: string;
  placeholder?: string;
  disabled?: boolean;
  readonly?: boolean;
  value?: string;
  /** At every edit. */
  onChange?(text: string): void;
  onKeyDown?(event: KeyboardEvent<HTMLInputElement>): void;
  /** At Enter, and when the field loses the focus. */
  onCommit?(text: string): void;
  /** At Enter instead of `onCommit`. */
  onSubmit?(text: string, event: KeyboardEvent<HTMLInputElement>): void;
  /** At Escape, with the text that is given up. */
  onCancel?(text: string): void;
  /** When the field loses the focus, instead of `onCommit`. */
  onBlur?(): void;
  autoselect?: boolean;
  elementRef?: Ref<HTMLInputElement>;
  htmlAttributes?: ComponentProps<'input'> & Record<`data-${string}`, unknown>;
}

/** A line of text that is handed over when the user is done with it, and comes back with Escape. */
export function FormInput({ value = '', onChange, onKeyDown, onCommit, onSubmit, onCancel, onBlur, ...props }: FormInputProps) {
  if (onCommit && onSubmit) throw new Error('FormInput does not currently support simultaneous onCommit and onSubmit callbacks');
  // one state: of two, the drawing could take over the owner's new value and then lose the text to an update that waited
  const [{ text, ownerValue }, setState] = useState({ text: value, ownerValue: value });
  const setText = (newText: string) => setState({ text: newText, ownerValue: value });
  if (value !== ownerValue) setText(value);
  /** A text is handed over once: with Enter and on leaving at once, it would also go to the owner as it was before. */
  const committedText = useRef<string>(null);
  const commit = () => {
    if (text === committedText.current) return;
    committedText.current = text;
    onCommit?.(text);
  };
  const change = (newText: string) => {
    committedText.current = null;
    setText(newText);
    onChange?.(newText);
  };
  return (
    <input
      ref={props.elementRef}
      id={props.htmlId}
      type={props.type ?? 'text'}
      className={props.className}
      placeholder={props.placeholder}
      disabled={props.disabled}
      readOnly={props.readonly}
      // biome-ignore lint/a11y/noAutofocus: the owner asks for it where the user goes on typing
      autoFocus={props.autoselect}
      value={text}
      onChange={(event) => change(event.currentTarget.value)}
      onKeyDown={(event) => {
        onKeyDown?.(event);
        if (event.nativeEvent.isComposing) return; // the key belongs to the choice of a character
        if (event.key === 'Escape') {
          onCancel?.(text);
          setText(value);
          // what is no number in a number field is an empty text for React, which would leave it there
          if (event.currentTarget.validity.badInput) event.currentTarget.value = '';
        } else if (event.key === 'Enter') {
          if (onSubmit) return onSubmit(text, event);
          committedText.current = null; // asked for, also when it is the same text again
          commit();
        }
      }}
      onBlur={(event) => {
        if (isInOpenMenu(event.relatedTarget)) return; // the field's own menu works on its text
        if (onBlur) onBlur();
        else commit();
      }}
      onContextMenu={(event) => openTextInputMenu(event, change)}
      {...props.htmlAttributes}
    />
  );
}
