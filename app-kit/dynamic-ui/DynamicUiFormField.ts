import type { ComponentType } from 'react';

/** A field of a user task's form, as the engine delivers it. */
export interface DynamicUiFormField {
  /** Also the name and element id of its control. */
  id: string;
  label?: string;
  /** One of `UserTaskFormFieldType`, or that of a component that the host brings. */
  type: string;
  defaultValue?: string;
  /** The options of the type, as JSON. */
  customForm?: string;
  /** The choices of a field of the type "enum". */
  enumValues?: { id: string; name?: string }[];
}

/** What somebody has entered, by field id: a text, or the texts of all ticked boxes. */
export type DynamicUiFormState = Record<string, unknown>;

export interface DynamicUiFormFieldProps {
  formField: DynamicUiFormField;
  /** What the host has kept for the field. */
  state?: unknown;
}

/** A component that takes a reference may offer these through it, for what its controls can't tell. */
export interface DynamicUiFormFieldReference {
  getValue?(): unknown;
  getState?(): unknown;
}

/** Draws the controls of a field. Whatever carries a value has the field's id as its name. */
export type DynamicUiFormFieldComponent = ComponentType<DynamicUiFormFieldProps>;

type Options = Record<string, unknown>;

/** Null when there are no options, or none that can be read. */
export function parseCustomForm(customForm?: string | null): Options | null {
  if (!customForm?.trim()) return null;
  try {
    return JSON.parse(customForm);
  } catch {
    return null;
  }
}

/** Labels, options and defaults come out of expressions, which may give anything. */
export function toText(value: unknown): string {
  if (value === undefined || value === null) return '';
  return typeof value === 'object' ? JSON.stringify(value) : String(value);
}

/** What a field starts with. One that was emptied stays empty. */
export const getStartText = ({ formField, state }: DynamicUiFormFieldProps): string => toText(state ?? formField.defaultValue);
