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
  onEnd(endedByKey: boolean): void;
}

/** Leaving it commits, and so does Enter; Escape gives up. An id that can't be used stays open. */
export function FieldInput({ label, property, value, takenIds, onCommit, onEnd }: Props) {
  const [text, setText] = useState(value);
  const [hasLines] = useState(value.includes('\n')); // an input would join them
  const lastKey = useRef<string>(null);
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
      const isGivenUp = lastKey.current === 'Escape';
      if (error && !isGivenUp) return;
      if (!isGivenUp) onCommit(text);
      queueMicrotask(() => {
        // a save takes the focus, so that the text is handed over, and gives it back at once
        if (document.activeElement !== currentTarget) onEnd(isGivenUp || lastKey.current === 'Enter');
      });
    },
    onKeyDown(event: KeyboardEvent<HTMLElement>) {
      lastKey.current = event.key;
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
