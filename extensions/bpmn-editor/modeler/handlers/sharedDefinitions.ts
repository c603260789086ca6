import type { Element } from 'bpmn-js/lib/model/Types';
import { type BpmnCommandDescriptor, BpmnCommandFactory } from '../../shared/commands/BpmnCommandFactory';
import { generateShortId } from '../../shared/commands/generateShortId';
import { findReferences, getBpmnRootElement, getEventDefinition } from '../../shared/elements/businessObjects';
import type { Tools } from './createCompositeHandler';

const { addElementsTolist, removeElementsFromList, updateBusinessObject } = BpmnCommandFactory;

/**
 * Gives the message, signal, error or escalation of an event other attributes. One that other elements use too stays as it is for them, and
 * this element gets its own.
 */
export function planSharedDefinition(
  element: Element,
  kind: 'Message' | 'Signal' | 'Error' | 'Escalation',
  attributes: Record<string, string | undefined>,
  { create }: Tools,
): BpmnCommandDescriptor[] {
  const reference = `${kind.toLowerCase()}Ref`;
  // send and receive tasks refer to their message themselves
  const owner = getEventDefinition(element.businessObject, `bpmn:${kind}EventDefinition`) ?? element.businessObject;
  const definition = owner.get(reference);
  const isCleared = kind === 'Escalation' && Object.values(attributes).every((value) => !value);
  if (definition ? Object.entries(attributes).every(([name, value]) => definition.get(name) === value) : isCleared) return [];

  const definitions = getBpmnRootElement(element.businessObject);
  const isShared = definition && findReferences(definitions, definition).some(([user]) => user !== owner);
  if (isCleared)
    return [
      ...(isShared ? [] : [removeElementsFromList(element, definitions, 'rootElements', [definition])]),
      updateBusinessObject(element, owner, { [reference]: undefined }),
    ];
  if (definition && !isShared) return [updateBusinessObject(element, definition, attributes)];
  const newDefinition = create(`bpmn:${kind}`, definitions, { id: `${kind}_${generateShortId()}`, ...attributes });
  return [
    addElementsTolist(element, definitions, 'rootElements', [newDefinition]),
    updateBusinessObject(element, owner, { [reference]: newDefinition }),
  ];
}
