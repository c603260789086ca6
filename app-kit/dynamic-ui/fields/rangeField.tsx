/*
 * Draws a slider with its current value beside it. The slider holds the value that the form sends;
 * the copy in the state serves only the display.
 */
import { useState } from 'react';
import { type DynamicUiFormFieldProps, getStartText, parseCustomForm, toText } from '../DynamicUiFormField';
import { getFieldAttributes, LabeledField } from './LabeledField';

export function DynamicUiRangeField({ formField, state }: DynamicUiFormFieldProps) {
  const options = parseCustomForm(formField.customForm);
  const min = toText(options?.min || 0);
  // Fixed at the first render, so a later state does not move the slider. Without a start text the
  // browser would put it in the middle; the minimum is used instead, and the display agrees.
  const [start] = useState(() => getStartText({ formField, state }) || min);
  const [value, setValue] = useState(start);
  return (
    <LabeledField formField={formField}>
      <span className="app-sdk-range">
        <input
          {...getFieldAttributes(formField, 'range')}
          type="range"
          name={formField.id}
          min={min}
          max={toText(options?.max || 100)}
          step={toText(options?.step || 1)}
          defaultValue={start}
          onChange={(event) => setValue(event.currentTarget.value)}
        />
        <output aria-hidden>{value}</output>
      </span>
    </LabeledField>
  );
}
