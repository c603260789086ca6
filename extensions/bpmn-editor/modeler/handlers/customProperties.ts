/*
 * Plans changes to the custom properties of an element as command descriptors, without running
 * any. One function treats a single property picked by its index, the other sets several by name.
 * Both update a property that stays in place, and pass the list to `storeExtensionList` when
 * properties come or go.
 */
import type { Element, ModdleElement } from 'bpmn-js/lib/model/Types';
import { type BpmnCommandDescriptor, BpmnCommandFactory, type CommandContexts } from '../../shared/commands/BpmnCommandFactory';
import { findExtension, getCustomProperties } from '../../shared/elements/businessObjects';
import type { Plan, Tools } from './createCompositeHandler';
import { storeExtensionList } from './extensionLists';

const { updateBusinessObject } = BpmnCommandFactory;

export const planCustomProperty: Plan<CommandContexts['CustomPropertyHandler']> = (context, tools) => {
  const { element } = context;
  const properties = getCustomProperties(element.businessObject);
  if (context.command === 'create') {
    // Without a container the parent is still undefined here; `storeExtensionList` sets it when it
    // creates one around the list.
    const property = tools.create('camunda:Property', findExtension(element.businessObject, 'camunda:Properties'), {
      ...context.customProperty,
    });
    return storeExtensionList(element, 'camunda:Properties', [...properties, property], tools);
  }
  const property = properties[context.index];
  if (!property) return [];
  // An update without a value falls through to the removal below if `removeOnEmptyValue` is set.
  if (context.command === 'update' && (context.customProperty.value || !context.removeOnEmptyValue)) {
    const { name, value } = context.customProperty;
    return [updateBusinessObject(element, property, { name, value })];
  }
  return storeExtensionList(
    element,
    'camunda:Properties',
    properties.filter((other) => other !== property),
    tools,
  );
};

/** The first property of each name gets the value; without a value all of that name go. */
export function planPropertyValues(element: Element, values: Record<string, string | undefined>, tools: Tools): BpmnCommandDescriptor[] {
  const properties = getCustomProperties(element.businessObject);
  const container = findExtension(element.businessObject, 'camunda:Properties');
  // From a=1, b=2, a=3 and the values a=9, b=undefined, c=4 both a remain, the first is updated to
  // 9, and c is added: a=9, a=3, c=4.
  const remaining = properties.filter(({ name }) => !Object.hasOwn(values, name) || values[name]);
  const updates: BpmnCommandDescriptor[] = [];
  const added: ModdleElement[] = [];
  for (const [name, value] of Object.entries(values)) {
    const property = remaining.find((candidate) => candidate.name === name);
    if (property) updates.push(updateBusinessObject(element, property, { value }));
    else if (value) added.push(tools.create('camunda:Property', container, { name, value }));
  }
  // The list holds the same objects that the updates change, so it is stored only if its members
  // differ.
  if (added.length === 0 && remaining.length === properties.length) return updates;
  return [...updates, ...storeExtensionList(element, 'camunda:Properties', [...remaining, ...added], tools)];
}
