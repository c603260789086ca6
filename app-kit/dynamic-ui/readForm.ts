/*
 * Reads a form in two ways: as the state that fields can start from, and as the result for the
 * engine, converted by the type of each field. Both work on form data taken beforehand. Components
 * that answer for themselves are asked last, so their answer replaces a control's entry with the
 * same id. Files are left out of the entries with a warning.
 */
import { UserTaskFormFieldType } from '../../engine-client/process-model/enumerations';
import { warn } from '../warn';
import type { DynamicUiFormField, DynamicUiFormFieldReference, DynamicUiFormState } from './DynamicUiFormField';
import type { References } from './drawField';

/** What finishing the task sends to the engine: values by field id. */
export type DynamicUiFormResult = Record<string, unknown>;

/** What the form holds but for foreign controls. */
export function readControls(form: HTMLFormElement, isForeign: (control: Element) => boolean): FormData {
  // Only enabled controls are collected, so enabling them again below does not touch those that
  // were disabled before. Fieldsets are left out because disabling one would disable all controls
  // in it.
  const foreign = [...form.querySelectorAll<HTMLInputElement>(':enabled:not(fieldset, [type="submit"])')].filter(isForeign);
  for (const control of foreign) control.disabled = true; // a disabled one is no part of the form's data
  const formData = new FormData(form);
  for (const control of foreign) control.disabled = false;
  return formData;
}

/** What the controls hold now; a box that is not ticked has no entry. */
export function readState(formData: FormData, references: References): DynamicUiFormState {
  const entries = new Map<string, unknown>();
  for (const [name, value] of formData) {
    // Values of one name add up: "a" stays a text, "b" after it makes ["a", "b"], and a third is
    // flattened into the same array. An empty text gives way to the next value.
    const entry = entries.get(name);
    if (value instanceof File)
      warn(
        'DynamicUi',
        `File objects are not supported as state. The component of the field "${name}" should offer \`getState\` returning a plain value.`,
      );
    else entries.set(name, entry === undefined || entry === '' ? value : [entry, value].flat());
  }
  const state = Object.fromEntries([...entries, ...askComponents(references, 'getState')]);
  return Object.assign(Object.create(null), state); // a field without an entry may have the id "constructor"
}

export function readResult(formData: FormData, fields: DynamicUiFormField[], references: References): DynamicUiFormResult {
  const types = new Map(fields.map(({ id, type }) => [id, type]));
  const entries = new Map<string, unknown>();
  // A box that is not ticked is missing from the form data, so false is set first and a ticked one
  // replaces it.
  for (const { id, type } of fields) if (type === UserTaskFormFieldType.boolean) entries.set(id, false);
  for (const name of new Set(formData.keys())) {
    const values = formData.getAll(name);
    if (values[0] instanceof File) {
      const files = values.map((value) => (value instanceof File ? value.name : value)).join(', ');
      warn(
        'DynamicUi',
        `File objects cannot be passed on as plain values. Use the raw form data for files. Field: "${name}", values: ${files}`,
      );
      continue;
    }
    const entry = values.length === 1 ? values[0] : values;
    // An empty text gets no entry, so the result lacks the key of a field left blank.
    if (entry !== '') entries.set(name, convert(entry, types.get(name)));
  }
  return Object.fromEntries([...entries, ...askComponents(references, 'getValue')]);
}

function convert(entry: unknown, type?: string): unknown {
  const text = String(entry);
  switch (type) {
    case UserTaskFormFieldType.boolean:
      return text === 'on';
    case UserTaskFormFieldType.confirm:
      // Expects JSON: "true" becomes the boolean, and a text that cannot be parsed throws.
      return JSON.parse(text);
    case UserTaskFormFieldType.integer: {
      const number = Math.trunc(Number.parseFloat(text)); // a default of the diagram may have a fraction
      // Whole numbers too large to be exact stay text if they would change: "9007199254740993"
      // parses to 9007199254740992 and is kept as text, while "9007199254740992" becomes a number.
      const losesDigits = /^-?\d+$/.test(text) && !Number.isSafeInteger(number) && String(number) !== text;
      return losesDigits ? text : number;
    }
    case UserTaskFormFieldType.number:
      return Number.parseFloat(text);
    default:
      return entry;
  }
}

function askComponents(references: References, question: keyof DynamicUiFormFieldReference): [id: string, answer: unknown][] {
  return [...references].flatMap(([id, { current }]): [string, unknown][] => {
    // Passes over components that are not mounted or do not offer this method. Answers are not
    // awaited.
    if (typeof current?.[question] !== 'function') return [];
    const answer = current[question]();
    return isPlain(answer) ? [[id, answer]] : [];
  });
}

function isPlain(value: unknown): boolean {
  // Undefined counts as plain, so such an answer still replaces the control's entry. A Date, a Map
  // or a promise is dropped without a warning; what lies inside arrays and objects is not checked.
  if (typeof value !== 'object') return ['boolean', 'number', 'string', 'undefined'].includes(typeof value);
  return value === null || Array.isArray(value) || [Object.prototype, null].includes(Object.getPrototypeOf(value));
}
