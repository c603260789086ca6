import type { BpmnCustomProperty } from '../shared/elements/BpmnElement';
import type { BpmnFormField, FormFieldType } from '../shared/elements/BpmnFormField';

/** What a field's configuration holds besides what other programs wrote into it. New members are stored in this order. */
const configurationKeys = [
  'multiline',
  'multiple',
  'placeholder',
  'hint',
  'rows',
  'style',
  'displayAs',
  'step',
  'min',
  'max',
  'entries',
  'confirmButtonText',
  'declineButtonText',
  'validation',
  'customProperties',
] as const;

/** What is left out stays as it is; an empty text, zero or false removes. */
export interface FormFieldChanges {
  id?: string;
  label?: string;
  type?: FormFieldType;
  defaultValue?: string;
  /** Stored, and read again, as "true". */
  multiline?: boolean | string;
  multiple?: boolean | string;
  placeholder?: string;
  hint?: string;
  rows?: unknown;
  style?: unknown;
  displayAs?: unknown;
  step?: unknown;
  min?: unknown;
  max?: unknown;
  /** The choices of checkboxes, radio buttons and selects. */
  entries?: { key: string; value: string }[];
  confirmButtonText?: string;
  declineButtonText?: string;
  validation?: unknown;
  customProperties?: BpmnCustomProperty[];
}

/** The field's configuration as JSON; undefined when it is empty. One that can't be read stays until it is written anew. */
export function buildConfiguration({ customForm, parsedCustomForm }: BpmnFormField, changes: FormFieldChanges): string | undefined {
  const configuration: Record<string, unknown> = { ...parsedCustomForm };
  for (const key of configurationKeys) {
    const change = changes[key];
    if (change === undefined || change === null) continue;
    const value = key === 'multiline' || key === 'multiple' ? String(change) === 'true' && 'true' : change;
    if (value) configuration[key] = value;
    else delete configuration[key];
  }
  const text = JSON.stringify(configuration);
  if (text === JSON.stringify(parsedCustomForm ?? {})) return customForm;
  return text === '{}' ? undefined : text;
}
