import { type ReactNode, useState } from 'react';
import { ValidationErrors } from '../forms/ValidationErrors';
import type { ValidationErrorList } from './DialogItem';

interface Props {
  id: string;
  label?: string;
  hint?: string;
  errors: ValidationErrorList;
  /** What is wrong is shown until it changes. */
  value?: string;
  /** Draws the control; `is-invalid` marks one whose value was refused. */
  children(invalidClass: 'is-invalid' | ''): ReactNode;
}

/** Label, control, what is wrong with its value, and a hint. */
export function DialogField({ id, label, hint, errors, value, children }: Props) {
  const [refused, setRefused] = useState({ errors, value });
  const found = errors.filter(({ contentId }) => contentId === id).map(({ errorLabel }) => errorLabel);
  if (found.length > 0 && refused.errors !== errors) setRefused({ errors, value });
  const ownErrors = refused.value === value ? found : [];
  return (
    <div className="form-group">
      {label && (
        <label className="text-input__label" htmlFor={id}>
          {label}
        </label>
      )}
      {children(ownErrors.length > 0 ? 'is-invalid' : '')}
      <ValidationErrors errors={ownErrors} />
      {hint && <div className="text-input__hint">{hint}</div>}
    </div>
  );
}
