import type { Element, ModdleElement } from 'bpmn-js/lib/model/Types';
import { type BpmnCommandDescriptor, BpmnCommandFactory } from '../../shared/commands/BpmnCommandFactory';
import { generateShortId } from '../../shared/commands/generateShortId';
import { getBpmnRootElement, getEventDefinition } from '../../shared/elements/businessObjects';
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
  { create, getBusinessObjects }: Tools,
): BpmnCommandDescriptor[] {
  const reference = `${kind.toLowerCase()}Ref`;
  // send and receive tasks refer to their message themselves
  const getOwner = (businessObject: ModdleElement) => getEventDefinition(businessObject, `bpmn:${kind}EventDefinition`) ?? businessObject;
  const owner = getOwner(element.businessObject);
  const definition = owner.get(reference);
  if (definition && Object.entries(attributes).every(([name, value]) => definition.get(name) === value)) return [];

  const isShared = definition && getBusinessObjects().filter((user) => getOwner(user).get(reference) === definition).length > 1;
  const definitions = getBpmnRootElement(element.businessObject);
  if (definition && !isShared) {
    const isCleared = kind === 'Escalation' && Object.values(attributes).every((value) => !value);
    return isCleared
      ? [
          removeElementsFromList(element, definitions, 'rootElements', [definition]),
          updateBusinessObject(element, owner, { [reference]: undefined }),
        ]
      : [updateBusinessObject(element, definition, attributes)];
  }
  const newDefinition = create(`bpmn:${kind}`, definitions, { id: `${kind}_${generateShortId()}`, ...attributes });
  return [
    addElementsTolist(element, definitions, 'rootElements', [newDefinition]),
    updateBusinessObject(element, owner, { [reference]: newDefinition }),
  ];
}
