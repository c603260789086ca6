/*
 * Turns the form data among a task's extension elements into plain records; a form without fields
 * gives an empty list, which differs from having no form.
 */
import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import { type BpmnFormField, FormFieldType } from './BpmnFormField';
import { findExtension } from './businessObjects';

/** Undefined for a task without a form. */
export function readFormFields(task: ModdleElement): BpmnFormField[] | undefined {
  const form = findExtension(task, 'camunda:FormData');
  return form && (form.fields ?? []).map(readField);
}

function readField(field: ModdleElement): BpmnFormField {
  const { id, label, type, defaultValue, values = [] } = field;
  const customForm = field.get('customForm');
  const record = { id, label, type, defaultValue, customForm, parsedCustomForm: parseConfiguration(customForm) };
  // Only an enum gets the key "values" at all; each entry's id becomes the key and its name the
  // value.
  return type === FormFieldType.Enum
    ? { ...record, values: values.map(({ id, name }: ModdleElement) => ({ key: id, value: name })) }
    : record;
}

function parseConfiguration(text?: string): Record<string, unknown> | null {
  try {
    // A missing text throws here just as broken JSON does, so one catch serves both.
    return JSON.parse(text ?? '');
  } catch {
    return null;
  }
}
