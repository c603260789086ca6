import type { ReactNode } from 'react';
import { ValidationErrors } from '../forms/ValidationErrors';
import type { ValidationErrorList } from './DialogItem';

interface Props {
  id: string;
  label?: string;
  hint?: string;
  errors: ValidationErrorList;
  /** Draws the control; `is-invalid` marks one whose value was refused. */
  children(invalidClass: 'is-invalid' | ''): ReactNode;
}

/** Label, control, what is wrong with its value, and a hint. */
export function DialogField({ id, label, hint, errors, children }: Props) {
  const ownErrors = errors.filter(({ contentId }) => contentId === id).map(({ errorLabel }) => errorLabel);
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
