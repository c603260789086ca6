/*
 * Turns a wanted list of fields or properties into the one command that stores it within the
 * extension elements. An existing container gets the new list, or goes if the list is empty. A
 * missing one is created, along with the extension elements around it if need be.
 */
import type { Element, ModdleElement } from 'bpmn-js/lib/model/Types';
import { type BpmnCommandDescriptor, BpmnCommandFactory } from '../../shared/commands/BpmnCommandFactory';
import { findExtension } from '../../shared/elements/businessObjects';
import type { Tools } from './createCompositeHandler';

const { updateBusinessObject } = BpmnCommandFactory;

/**
 * The property in which each container type keeps its children.
 */
const listNames = { 'camunda:FormData': 'fields', 'camunda:Properties': 'values' };

/** Stores the custom properties of an element or the fields of its form. No empty container stays behind. */
export function storeExtensionList(
  element: Element,
  type: keyof typeof listNames,
  items: ModdleElement[],
  { create }: Tools,
): BpmnCommandDescriptor[] {
  const { businessObject } = element;
  const { extensionElements } = businessObject;
  const container = findExtension(businessObject, type);
  const list = { [listNames[type]]: items };
  if (container && items.length > 0) return [updateBusinessObject(element, container, list)];
  if (container) {
    const others = extensionElements.values.filter(({ $type }: ModdleElement) => $type !== type);
    return others.length > 0
      ? [updateBusinessObject(element, extensionElements, { values: others })]
      : [updateBusinessObject(element, businessObject, { extensionElements: undefined })];
  }
  // An empty list would be wrapped as well, so callers without a container must bring an item.
  const newContainer = create(type, extensionElements, list);
  if (extensionElements)
    return [updateBusinessObject(element, extensionElements, { values: [...(extensionElements.values ?? []), newContainer] })];
  // `create` also makes the new extension elements the parent of the container, which had none
  // until now.
  const newExtensions = create('bpmn:ExtensionElements', businessObject, { values: [newContainer] });
  return [updateBusinessObject(element, businessObject, { extensionElements: newExtensions })];
}
