/*
 * Tests a field's default value against the format its kind expects and logs a warning when it
 * does not fit. A table gives the test for each kind; kinds without a row pass unseen. The value
 * itself is neither changed nor held back.
 */
import { warn } from '../../warn';
import type { DynamicUiFormField } from '../DynamicUiFormField';

interface Check {
  isValid(text: string): boolean;
  /** In the warning; by default the kind of field. */
  name?: string;
  isRequired?: boolean;
}

const matches = (pattern: RegExp) => (text: string) => pattern.test(text);
const isDate = (text: string) => !Number.isNaN(Date.parse(text));
const isNumber = (text: string) => !Number.isNaN(Number(text));

const checks: Record<string, Check> = {
  date: { isValid: isDate, isRequired: true },
  decimal: { isValid: isNumber, isRequired: true },
  integer: { isValid: isNumber, isRequired: true },
  color: { isValid: matches(/^#([\da-f]{3}){1,2}$/i) },
  'datetime-local': { isValid: isDate, name: 'dateteime-local' },
  month: { isValid: matches(/^\d{4}-(0[1-9]|1[0-2])$/) },
  time: { isValid: matches(/^([01]\d|2[0-3]):[0-5]\d(:[0-5]\d)?$/) },
  week: { isValid: matches(/^\d{4}-W(0[1-9]|[1-4]\d|5[0-3])$/) },
};

/** The control would stay empty without a word. */
export function checkDefaultValue({ id, defaultValue }: DynamicUiFormField, fieldType: string): void {
  const check = checks[fieldType];
  if (!check) return;
  // A missing default passes unless the kind requires one. For those kinds an empty text is
  // tested, too: Number('') is 0, so a decimal passes, but Date.parse('') is NaN, so a date gets
  // the warning.
  const isValid = defaultValue ? check.isValid(defaultValue) : !check.isRequired || (defaultValue === '' && check.isValid(''));
  if (!isValid) warn('DynamicUi', `Invalid default value for ${check.name ?? fieldType} field "${id}"`);
}
