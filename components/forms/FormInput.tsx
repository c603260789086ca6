import './fields.css';
import { type ComponentProps, type FocusEvent, type KeyboardEvent, type Ref, useRef, useState } from 'react';
import { isInOpenMenu } from '../menus/openMenu';
import { isTabPressed } from './isTabPressed';
import { openTextInputMenu } from './openTextInputMenu';
import { type Suggest, useSuggestionList } from './useSuggestionList';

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
  /** What was typed: at Enter, and when the field loses the focus. A field in which nobody typed hands nothing over. */
  onCommit?(text: string): void;
  /** At Enter instead of `onCommit`. */
  onSubmit?(text: string, event: KeyboardEvent<HTMLInputElement>): void;
  /** At Escape, with the text that is given up. */
  onCancel?(text: string): void;
  /** When the field loses the focus, instead of `onCommit`. */
  onBlur?(): void;
  autoselect?: boolean;
  /** Keeps line breaks, takes them with Shift+Enter, and grows with its text. */
  isMultiline?: boolean;
  /** Texts to choose from, in a list below the field. */
  suggest?: Suggest;
  elementRef?: Ref<HTMLInputElement>;
  htmlAttributes?: ComponentProps<'input'> & Record<`data-${string}`, unknown>;
}

/** A text that is handed over when the user is done with it, and comes back with Escape. */
export function FormInput({ value = '', onChange, onKeyDown, onCommit, onSubmit, onCancel, onBlur, suggest, ...props }: FormInputProps) {
  if (onCommit && onSubmit) throw new Error('FormInput does not currently support simultaneous onCommit and onSubmit callbacks');
  // null while nobody has typed; one state with the value for which it was typed, since of two the later could take a new value's place
  const [state, setState] = useState<{ typed: string | null; ownerValue: string }>({ typed: null, ownerValue: value });
  const setTyped = (typed: string | null) => setState({ typed, ownerValue: value });
  if (value !== state.ownerValue) setTyped(null);
  const typed = value === state.ownerValue ? state.typed : null;
  const text = typed ?? value;
  /** Handed over or given up: leaving the field is no second reason to hand it over, even before the owner's new value is drawn. */
  const finishedText = useRef<string>(null);

  const commit = (newText: string | null) => {
    if (newText === null || newText === finishedText.current) return;
    const handedOver = newText.replace(/\n+$/, ''); // a copied cell of a table ends with a line break that nobody sees
    if (handedOver !== newText) setTyped(handedOver);
    finishedText.current = handedOver;
    onCommit?.(handedOver);
  };
  const change = (newText: string) => {
    finishedText.current = null;
    setTyped(newText);
    onChange?.(newText);
  };
  const list = useSuggestionList(suggest, typed, text, (chosen) => {
    change(chosen);
    commit(chosen);
  });

  const Element = (props.isMultiline ? 'textarea' : 'input') as 'input';
  return (
    <>
      <Element
        ref={props.elementRef}
        id={props.htmlId}
        {...(props.isMultiline ? { rows: 1 } : { type: props.type ?? 'text' })}
        className={props.isMultiline ? `${props.className} form-control--growing` : props.className}
        placeholder={props.placeholder}
        disabled={props.disabled}
        readOnly={props.readonly}
        autoFocus={props.autoselect}
        value={text}
        // all that stands here is stored: undo means the document, not the field
        data-is-stored={(onCommit && text === value) || undefined}
        onFocus={({ currentTarget }) => {
          if (props.isMultiline && isTabPressed()) currentTarget.select(); // the browser does so in fields of one line only
        }}
        {...list.inputProps}
        onChange={(event) => {
          change(event.currentTarget.value);
          list.open();
        }}
        onKeyDown={(event: KeyboardEvent<HTMLInputElement>) => {
          onKeyDown?.(event);
          if (event.nativeEvent.isComposing) return; // the key belongs to the choice of a character
          if (list.takeKey(event)) return;
          if (event.key === 'Escape') {
            onCancel?.(text);
            finishedText.current = text;
            setTyped(null);
            // what is no number in a number field is an empty text for React, which would leave it there
            if (event.currentTarget.validity.badInput) event.currentTarget.value = '';
            if (suggest) event.currentTarget.blur();
          } else if (event.key === 'Enter' && !(props.isMultiline && event.shiftKey)) {
            if (props.isMultiline) event.preventDefault();
            if (onSubmit) return onSubmit(text, event);
            finishedText.current = null; // asked for, also when it is the same text again
            commit(typed);
          }
        }}
        onBlur={(event: FocusEvent) => {
          if (isInOpenMenu(event.relatedTarget)) return; // the field's own menu works on its text
          list.close();
          if (onBlur) onBlur();
          else commit(typed);
        }}
        onContextMenu={(event) => openTextInputMenu(event, change)}
        {...props.htmlAttributes}
      />
      {list.element}
    </>
  );
}
