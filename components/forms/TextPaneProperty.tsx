import { type ReactNode, useId } from 'react';
import { matchesSearchPhrase, type SearchQuery } from '../panes/matchesSearchPhrase';
import { FormInput, type FormInputProps } from './FormInput';
import { useValidation } from './useValidation';
import { ValidationErrors } from './ValidationErrors';
import type { Validator } from './validators';

export interface TextPanePropertyProps
  extends Pick<FormInputProps, 'disabled' | 'elementRef' | 'htmlAttributes' | 'htmlId' | 'isMultiline' | 'placeholder'> {
  label?: ReactNode;
  value?: string;
  /** Gets the text when the user is done with it and it is valid. */
  onChange?(text: string): void;
  onValidate?: Validator | Validator[];
  /** Marks the field when its value matches. */
  searchQuery?: SearchQuery | null;
  className?: string;
}

export function TextPaneProperty(props: TextPanePropertyProps) {
  const ownId = useId();
  const { htmlId = ownId, label, value = '', onChange, onValidate, searchQuery, className = 'form-group', disabled, ...input } = props;
  const { errors, commit } = useValidation(onValidate, onChange);
  const classNames = [
    className,
    searchQuery && matchesSearchPhrase(value, searchQuery) && 'form-group--with-search-result',
    errors.length > 0 && 'form-group--with-validation-error',
  ];
  return (
    <div className={classNames.filter(Boolean).join(' ')}>
      {label && <label htmlFor={htmlId}>{label}</label>}
      <FormInput
        key={disabled ? value : undefined} // whatever was typed before, a disabled field shows the owner's value
        htmlId={htmlId}
        className="form-control"
        isMultiline={!onValidate} // ids and numbers have one line
        value={value}
        disabled={disabled}
        onCommit={commit}
        onCancel={() => commit(value)}
        {...input}
      />
      <ValidationErrors errors={errors} />
    </div>
  );
}
