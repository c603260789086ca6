import type { ReactNode } from 'react';
import { type DynamicUiFormField, parseCustomForm, toText } from '../DynamicUiFormField';

interface Props {
  formField: DynamicUiFormField;
  /** One control. It lies in the label: an id may stand more than once in a page that shows two forms. */
  children: ReactNode;
}

/** The label, below it the control, below that the hint. */
export const LabeledField = ({ formField, children }: Props) => (
  <div className="app-sdk-form-field">
    {/* biome-ignore lint/a11y/noLabelWithoutControl: the control is among the children */}
    <label className="app-sdk-form-field__control">
      <span className="app-sdk-form-field__label">{toText(formField.label)}</span>
      {children}
    </label>
    <Hint formField={formField} />
  </div>
);

export function Hint({ formField }: { formField: DynamicUiFormField }) {
  const hint = readHint(formField);
  return (
    hint && (
      <p id={`${formField.id}-hint`} className="app-sdk-form-field__hint">
        {hint}
      </p>
    )
  );
}

/** What every control or group of controls carries. */
export const getFieldAttributes = (formField: DynamicUiFormField, fieldType: string) => ({
  id: formField.id,
  'data-form-field-type': fieldType,
  'aria-describedby': readHint(formField) ? `${formField.id}-hint` : undefined,
});

const readHint = ({ customForm }: DynamicUiFormField): string => toText(parseCustomForm(customForm)?.hint);
