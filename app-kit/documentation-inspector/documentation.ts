/*
 * Reads an element's first documentation text; blank texts and the kinds listed here count as
 * having none, labels and sequence flows among them.
 */
import type { Element } from '../diagram-viewer/kit';

const kindsWithoutDocumentation = ['bpmn:DataInputAssociation', 'bpmn:DataOutputAssociation', 'bpmn:SequenceFlow', 'label'];

export const getDocumentation = ({ businessObject }: Element): string => businessObject?.documentation?.[0]?.text ?? '';

export const hasDocumentation = (element: Element): boolean =>
  !kindsWithoutDocumentation.includes(element.type) && getDocumentation(element).trim() !== '';
