import type { Element, ModdleElement } from 'bpmn-js/lib/model/Types';
import { type BpmnCommandDescriptor, BpmnCommandFactory, type CommandContexts } from '../../shared/commands/BpmnCommandFactory';
import { findPropertyContainer, getCustomProperties } from '../../shared/elements/businessObjects';
import type { Plan, Tools } from './createCompositeHandler';

const { updateBusinessObject } = BpmnCommandFactory;

export const planCustomProperty: Plan<CommandContexts['CustomPropertyHandler']> = (context, tools) => {
  const { element } = context;
  const properties = getCustomProperties(element.businessObject);
  if (context.command === 'create') {
    const property = tools.create('camunda:Property', findPropertyContainer(element.businessObject), { ...context.customProperty });
    return storeProperties(element, [...properties, property], tools);
  }
  const property = properties[context.index];
  if (!property) return [];
  if (context.command === 'update' && (context.customProperty.value || !context.removeOnEmptyValue)) {
    const { name, value } = context.customProperty;
    return [updateBusinessObject(element, property, { name, value })];
  }
  return storeProperties(
    element,
    properties.filter((other) => other !== property),
    tools,
  );
};

/** The first property of each name gets the value; without a value it goes. */
export function planPropertyValues(element: Element, values: Record<string, string | undefined>, tools: Tools): BpmnCommandDescriptor[] {
  const properties = getCustomProperties(element.businessObject);
  const updates: BpmnCommandDescriptor[] = [];
  const removed = new Set<ModdleElement>();
  const added: ModdleElement[] = [];
  for (const [name, value] of Object.entries(values)) {
    const property = properties.find((candidate) => candidate.name === name);
    if (property && value) updates.push(updateBusinessObject(element, property, { value }));
    else if (property) removed.add(property);
    else if (value) added.push(tools.create('camunda:Property', findPropertyContainer(element.businessObject), { name, value }));
  }
  if (removed.size === 0 && added.length === 0) return updates;
  const remaining = properties.filter((property) => !removed.has(property));
  return [...updates, ...storeProperties(element, [...remaining, ...added], tools)];
}

/** No empty container stays behind. */
function storeProperties(element: Element, properties: ModdleElement[], { create }: Tools): BpmnCommandDescriptor[] {
  const { businessObject } = element;
  const { extensionElements } = businessObject;
  const container = findPropertyContainer(businessObject);
  if (container && properties.length > 0) return [updateBusinessObject(element, container, { values: properties })];
  if (container) {
    const others = extensionElements.values.filter(({ $type }: ModdleElement) => $type !== 'camunda:Properties');
    return others.length > 0
      ? [updateBusinessObject(element, extensionElements, { values: others })]
      : [updateBusinessObject(element, businessObject, { extensionElements: undefined })];
  }
  const newContainer = create('camunda:Properties', extensionElements, { values: properties });
  if (extensionElements)
    return [updateBusinessObject(element, extensionElements, { values: [...(extensionElements.values ?? []), newContainer] })];
  const newExtensions = create('bpmn:ExtensionElements', businessObject, { values: [newContainer] });
  return [updateBusinessObject(element, businessObject, { extensionElements: newExtensions })];
}
