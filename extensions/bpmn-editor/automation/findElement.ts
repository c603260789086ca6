/*
 * Looks an element up by its id in the diagram's registry, and throws with the caller's subject if
 * there is none.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';

export function findElement({ bpmnComponentAdapter }: BpmnDocumentModel, elementId: string, subject = 'Element'): Element {
  const element = bpmnComponentAdapter.getElementRegistry().get(elementId) as Element | undefined;
  if (!element) throw new Error(`${subject} with id '${elementId}' not found`);
  return element;
}
