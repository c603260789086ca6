import { type FocusEvent, type KeyboardEvent, useRef, useState } from 'react';
import { composeValidators } from '../../components/forms/validators';
import { createUniqueIdValidators } from '../bpmn-editor/shared/uniqueIdValidators';
import type { FieldProperty } from './FormFields';
import { fieldTypeLabels } from './fieldTypeLabels';

interface Props {
  label: string;
  property: FieldProperty;
  value: string;
  /** By the fields of the form, this one included. */
  takenIds: string[];
  onCommit(text: string): void;
  /** The user goes on so many cells further, or elsewhere. */
  onEnd(step: -1 | 0 | 1 | null): void;
}

/** Leaving it commits, and so does Enter; Escape gives up, and Tab leads to the next one. An id that can't be used stays open. */
export function FieldInput({ label, property, value, takenIds, onCommit, onEnd }: Props) {
  const [text, setText] = useState(value);
  const [hasLines] = useState(value.includes('\n')); // an input would join them
  const lastKey = useRef<KeyboardEvent>(null);
  const validate = composeValidators(...createUniqueIdValidators(value, () => takenIds));
  const [error = null] = property === 'id' && text !== value ? validate(text) : [];
  const shared = {
    'aria-label': label,
    'aria-invalid': error !== null,
    className: error ? 'form-control is-invalid' : 'form-control',
    value: text,
    autoFocus: true,
    onChange: ({ target }: { target: { value: string } }) => setText(target.value),
    onBlur({ currentTarget }: FocusEvent<HTMLElement>) {
      const { key = '', shiftKey, ctrlKey } = lastKey.current ?? {};
      lastKey.current = null;
      if (error && key !== 'Escape') return;
      if (key !== 'Escape') onCommit(text);
      queueMicrotask(() => {
        // a save takes the focus, so that the text is handed over, and gives it back at once
        if (document.activeElement === currentTarget) return;
        if (key === 'Tab' && !ctrlKey) onEnd(shiftKey ? -1 : 1);
        else onEnd(['Enter', 'Escape'].includes(key) ? 0 : null);
      });
    },
    onKeyDown(event: KeyboardEvent<HTMLElement>) {
      lastKey.current = event;
      if (event.key !== 'Escape' && (event.key !== 'Enter' || error)) return;
      event.preventDefault(); // Enter would press the button that takes this place
      event.currentTarget.blur();
    },
  };
  if (property !== 'type')
    return (
      <>
        {hasLines ? <textarea rows={1} {...shared} /> : <input type="text" {...shared} />}
        {error && <div className="text-input__validation-error">{error}</div>}
      </>
    );
  return (
    <select {...shared}>
      {!(value in fieldTypeLabels) && <option value={value}>{value}</option>}
      {Object.entries(fieldTypeLabels).map(([type, typeLabel]) => (
        <option key={type} value={type}>
          {typeLabel}
        </option>
      ))}
    </select>
  );
}
