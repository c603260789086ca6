/*
 * Plans changes to the form of a user task: its fields, their order and the choices of an enum
 * field. Adding and deleting a field go through `storeExtensionList`, which creates or removes the
 * form as needed; the other commands update an object that exists. Arrays are copied, never
 * changed in place, so the plan leaves the model untouched and undo finds the old lists.
 */
import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import { BpmnCommandFactory, type CommandContexts } from '../../shared/commands/BpmnCommandFactory';
import { generateShortId } from '../../shared/commands/generateShortId';
import { FormFieldType } from '../../shared/elements/BpmnFormField';
import { findExtension } from '../../shared/elements/businessObjects';
import type { Plan, Tools } from './createCompositeHandler';
import { storeExtensionList } from './extensionLists';

const { updateBusinessObject } = BpmnCommandFactory;

export const planUserTaskForm: Plan<CommandContexts['UpdateUserTaskHandler']> = (context, tools) => {
  const { element } = context;
  const form = findExtension(element.businessObject, 'camunda:FormData');
  const fields: ModdleElement[] = form?.fields ?? [];
  if (context.command === 'addFormField') {
    const { id, type, label, defaultValue, customForm, values } = context.initialField ?? {};
    // A wanted id is kept only if no other field of the form has it. The result is put into the
    // context, where the caller can read it.
    context.newFormFieldId = id && !fields.some((other) => other.id === id) ? id : `FormField_${generateShortId()}`;
    const attributes = { id: context.newFormFieldId, type: type ?? FormFieldType.Text, label, defaultValue, customForm };
    const field = tools.create('camunda:FormField', form, attributes);
    // Set directly, without a command, because the field is not part of the diagram yet.
    if (values) field.values = values.map((value) => createEnumValue(field, value, tools));
    // The index names the field to insert after: 0 gives position 1, and without an index the
    // field goes to the end.
    const position = context.index === undefined ? fields.length : context.index + 1;
    return storeExtensionList(element, 'camunda:FormData', fields.toSpliced(position, 0, field), tools);
  }

  // An unknown id gives -1, and `fields[-1]` is undefined, which leads to the error below.
  const position = fields.findIndex(({ id }) => id === context.formFieldId);
  const field = fields[position];
  if (!field) throw new Error(`The user task '${element.id}' has no form field '${context.formFieldId}'.`);
  const update = (properties: Record<string, unknown>, object = field) => [updateBusinessObject(element, object, properties)];
  const values: ModdleElement[] = field.values ?? [];
  // Checks the choice once for all commands that carry an index; the message counts from 1.
  if ('index' in context && !values[context.index])
    throw new Error(`The form field '${context.formFieldId}' has no choice number ${context.index + 1}.`);
  switch (context.command) {
    case 'deleteFormField':
      return storeExtensionList(element, 'camunda:FormData', fields.toSpliced(position, 1), tools);
    case 'moveFormField': {
      const neighbour = fields[position + (context.direction === 'up' ? -1 : 1)];
      // Swaps the two: with a, b, c and b moving up, the first `with` gives a, a, c and the second
      // b, a, c. At either end there is no neighbour and nothing to do.
      return neighbour ? update({ fields: fields.with(position, neighbour).with(fields.indexOf(neighbour), field) }, form) : [];
    }
    case 'updateFormField':
      return update({
        id: context.newId,
        label: context.newLabel || undefined,
        type: context.newType || undefined,
        defaultValue: context.newDefaultValue || undefined,
        customForm: context.newCustomFormConfig || undefined,
        ...(context.newType !== FormFieldType.Enum && { values: undefined }),
      });
    case 'addEnumValue':
      return update({ values: [...values, createEnumValue(field, context.initialProperty, tools)] });
    case 'deleteEnumValue':
      // With the last choice the whole property goes, rather than leaving an empty list.
      return update({ values: values.length > 1 ? values.toSpliced(context.index, 1) : undefined });
    case 'updateEnumValue':
      return update({ id: context.enumValue.key || undefined, name: context.enumValue.value || undefined }, values[context.index]);
  }
};

/**
 * A choice without a key gets a random id; an empty name is not stored.
 */
const createEnumValue = (field: ModdleElement, { key, value }: { key?: string; value?: string } = {}, { create }: Tools): ModdleElement =>
  create('camunda:Value', field, { id: key || `Value_${generateShortId()}`, name: value || undefined });
