import { type KeyboardEvent, useRef, useState } from 'react';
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
  onCancel(): void;
}

/** Leaving it commits, and so does Enter; Escape gives up. An id that can't be used stays open. */
export function FieldInput({ label, property, value, takenIds, onCommit, onCancel }: Props) {
  const [text, setText] = useState(value);
  const isCancelled = useRef(false);
  const validate = composeValidators(...createUniqueIdValidators(value, () => takenIds));
  const [error = null] = property === 'id' && text !== value ? validate(text) : [];
  const shared = {
    'aria-label': label,
    'aria-invalid': error !== null,
    className: error ? 'form-control is-invalid' : 'form-control',
    value: text,
    autoFocus: true,
    onChange: ({ target }: { target: { value: string } }) => setText(target.value),
    onBlur() {
      if (isCancelled.current) onCancel();
      else if (!error) onCommit(text);
    },
    onKeyDown({ key, currentTarget }: KeyboardEvent<HTMLElement>) {
      if (key !== 'Enter' && key !== 'Escape') return;
      isCancelled.current = key === 'Escape';
      if (isCancelled.current || !error) currentTarget.blur();
    },
  };
  if (property !== 'type')
    return (
      <>
        <input type="text" {...shared} />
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
