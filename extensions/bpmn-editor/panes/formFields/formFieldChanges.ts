import type { FormFieldChanges } from '../../document/FormFieldChanges';
import { type BpmnFormField, FormFieldType } from '../../shared/elements/BpmnFormField';
import type { PaneFormProps } from '../shared/PaneForm';

export interface FieldProps extends PaneFormProps {
  field: BpmnFormField;
}

/**
 * The field as it is now, which may be newer than what is drawn: leaving one control changes the field in the moment in which another one is
 * clicked. Undefined when it is gone; an editor hands over its last words only then.
 */
export function readField({ model, element, field }: FieldProps): BpmnFormField | undefined {
  const task = model.elements.getById(element.id) as { formFields?: BpmnFormField[] } | null;
  return task?.formFields?.find(({ id }) => id === field.id);
}

export function changeField(props: FieldProps, changes: FormFieldChanges): void {
  if (readField(props)) props.model.elements.setUserTaskFormFieldProperty(props.element.id, props.field.id, changes);
}

/** A text of several lines becomes one line where there is room for one only. */
export function changeType(props: FieldProps, type: string): void {
  const field = readField(props);
  if (!field || type === field.type) return;
  const defaultValue = field.type === FormFieldType.Textarea ? field.defaultValue?.replace(/[\r\n]/g, ' ') : undefined;
  changeField(props, { type: type as FormFieldType, defaultValue });
}
