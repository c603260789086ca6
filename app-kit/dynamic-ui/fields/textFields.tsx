/*
 * Draws text fields of one line or several. The string field chooses between the two by the custom
 * form, where only the text "true" asks for several lines.
 */
import { type DynamicUiFormFieldProps, getStartText, parseCustomForm, toText } from '../DynamicUiFormField';
import { createInputField } from './inputFields';
import { getFieldAttributes, LabeledField } from './LabeledField';

/**
 * Created once, outside the component: made anew in each render, it would be another component to
 * React, which would drop the control and what was typed.
 */
const OneLineField = createInputField('text');

export function DynamicUiStringField(props: DynamicUiFormFieldProps) {
  const isMultiline = parseCustomForm(props.formField.customForm)?.multiline === 'true';
  return isMultiline ? <DynamicUiTextareaField {...props} /> : <OneLineField {...props} />;
}

export function DynamicUiTextareaField({ formField, state }: DynamicUiFormFieldProps) {
  // Rows that are missing, 0 or not a number become 4.
  const options = parseCustomForm(formField.customForm);
  return (
    <LabeledField formField={formField}>
      <textarea
        {...getFieldAttributes(formField, 'textarea')}
        name={formField.id}
        className="app-sdk-input"
        rows={Number(options?.rows) || 4}
        defaultValue={getStartText({ formField, state })}
        placeholder={toText(options?.placeholder) || undefined}
      />
    </LabeledField>
  );
}
