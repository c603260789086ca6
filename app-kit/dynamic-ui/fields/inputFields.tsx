import { type ComponentProps, useLayoutEffect, useRef } from 'react';
import { type DynamicUiFormFieldComponent, getStartText, parseCustomForm, toText } from '../DynamicUiFormField';
import { checkDefaultValue } from './checkDefaultValue';
import { getFieldAttributes, LabeledField } from './LabeledField';

interface Settings {
  /** Of the attribute that tells the kind of field; by default that of the control. */
  fieldType?: string;
  /** Attributes of the control besides those that all have. */
  getAttributes?(options: Record<string, unknown>): ComponentProps<'input'>;
  /** Which of the texts that the control does not take are read as dates. */
  dates?: RegExp;
}

/** A field with one control of the platform. */
export const createInputField =
  (type: string, { fieldType = type, getAttributes, dates }: Settings = {}): DynamicUiFormFieldComponent =>
  ({ formField, state }) => {
    const options = parseCustomForm(formField.customForm) ?? {};
    const { step, ...attributes } = getAttributes?.(options) ?? {};
    const control = useRef<HTMLInputElement>(null);
    /** A default of the diagram may lie between the steps; what is typed may not. */
    const fitStep = () => {
      const { value } = control.current!;
      if (step) control.current!.step = value && value === toText(formField.defaultValue) ? 'any' : String(step);
    };
    // biome-ignore lint/correctness/useExhaustiveDependencies: the control keeps what is entered
    useLayoutEffect(() => {
      if (type === 'file') return;
      const text = getStartText({ formField, state });
      control.current!.value = text; // as an attribute it would be what steps are counted from
      if (!control.current!.value && dates?.test(text)) enterDate(control.current!, text);
      fitStep();
    }, []);
    checkDefaultValue(formField, fieldType);
    return (
      <LabeledField formField={formField}>
        <input
          ref={control}
          {...getFieldAttributes(formField, fieldType)}
          type={type}
          name={formField.id}
          className="app-sdk-input"
          placeholder={toText(options.placeholder) || undefined}
          onInput={fitStep}
          {...attributes}
        />
      </LabeledField>
    );
  };

/** Seconds, too. */
const anyStep = () => ({ step: 'any' });

const anyText = /./;
/** With a day or a time: "2026" or "5 pieces" would become a date, too. */
const fullDate = /\d-\d\d-\d|:/;

/** Expressions give dates with their zone, the controls know only that of the user. They stay empty when it is no date. */
function enterDate(control: HTMLInputElement, text: string): void {
  const date = new Date(text.replace(/^[\d-]+$/, '$&T00:00')); // a day alone would begin in Greenwich
  const localTime = date.setMilliseconds(0) - 60_000 * date.getTimezoneOffset();
  // the number of a month counts months
  if (control.type === 'month') control.valueAsDate = new Date(localTime);
  else control.valueAsNumber = localTime;
}

export const DynamicUiColorField = createInputField('color');
export const DynamicUiDateField = createInputField('date', { dates: anyText });
export const DynamicUiDateTimeLocalField = createInputField('datetime-local', { getAttributes: anyStep, dates: anyText });
export const DynamicUiEmailField = createInputField('email');
export const DynamicUiMonthField = createInputField('month', { dates: fullDate });
export const DynamicUiPasswordField = createInputField('password');
export const DynamicUiTelField = createInputField('tel');
export const DynamicUiTimeField = createInputField('time', { getAttributes: anyStep, dates: fullDate });
export const DynamicUiWeekField = createInputField('week', { dates: fullDate });
export const DynamicUiCustomField = createInputField('text', { fieldType: 'custom' });
export const DynamicUiUrlField = createInputField('url', {
  getAttributes: ({ placeholder }) => ({ placeholder: toText(placeholder ?? 'https://www.example.com') }),
});
export const DynamicUiLongField = createInputField('number', {
  fieldType: 'integer',
  getAttributes: ({ placeholder }) => ({ step: 1, placeholder: toText(placeholder ?? 0) }),
});
export const DynamicUiNumberField = createInputField('number', {
  fieldType: 'decimal',
  getAttributes: ({ placeholder, step }) => ({ step: toText(step || 0.01), placeholder: toText(placeholder) || '0.00' }),
});
export const DynamicUiFileField = createInputField('file', {
  getAttributes: ({ multiple }) => ({ multiple: Boolean(multiple) && multiple !== 'false' }),
});
