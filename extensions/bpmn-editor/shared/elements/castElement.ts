/*
 * Turns an element on the canvas into a plain record. The kind is found first, because it picks
 * the reader in readKindFields; the fields from there are spread last and win over the shared ones
 * of the same name. Flows and attached elements become references of id and type, so that a record
 * doesn't contain its neighbours whole.
 */
import type { Connection, Element, ModdleElement, Shape } from 'bpmn-js/lib/model/Types';
import { type BpmnElement, type BpmnElementReference, type BpmnFlowReference, MultiInstanceType } from './BpmnElement';
import { getCustomProperties } from './businessObjects';
import { getBpmnElementTypeWithFallback } from './getBpmnElementType';
import { readKindFields } from './readKindFields';

const linesWithoutSource = ['bpmn:Association', 'bpmn:DataInputAssociation', 'bpmn:DataOutputAssociation'];

/** The record of an element on the canvas. */
export function castElement(element: Element): BpmnElement {
  const { id, businessObject } = element;
  // Not every element has these lists, a connection has no attachers for example, so a missing one
  // counts as empty.
  const { incoming = [], outgoing = [], attachers = [] } = element as Partial<Shape>;
  const type = getBpmnElementTypeWithFallback(element);
  const customProperties = getCustomProperties(businessObject).map(({ name = '', value = '' }) => ({ name, value }));
  return {
    type,
    __internalModdleId: id,
    id,
    name: businessObject.name,
    documentation: businessObject.documentation?.[0]?.text ?? '',
    customProperties: customProperties.length > 0 ? customProperties : null,
    loopCharacteristics: getLoopType(businessObject),
    incomingFlows: (incoming as Connection[]).map(getIncomingFlow),
    outgoingFlows: (outgoing as Connection[]).map((flow) => ({ ...getReference(flow), target: getReference(flow.target as Element) })),
    attachedElements: (attachers as unknown as Element[]).map(getReference),
    ...readKindFields(type, element),
  } as BpmnElement;
}

const getReference = (element: Element): BpmnElementReference => ({ id: element.id, type: getBpmnElementTypeWithFallback(element) });

/**
 * Compares the type in the diagram, not the kind: an incoming 'bpmn:Association' gives only id and
 * type, a sequence flow its source as well.
 */
const getIncomingFlow = (flow: Connection): BpmnFlowReference =>
  linesWithoutSource.includes(flow.type) ? getReference(flow) : { ...getReference(flow), source: getReference(flow.source as Element) };

/**
 * Any loop that isn't multi-instance counts as Loop. A multi-instance one is parallel unless
 * isSequential is set.
 */
function getLoopType({ loopCharacteristics }: ModdleElement): MultiInstanceType | undefined {
  if (!loopCharacteristics) return undefined;
  if (loopCharacteristics.$type !== 'bpmn:MultiInstanceLoopCharacteristics') return MultiInstanceType.Loop;
  return loopCharacteristics.isSequential ? MultiInstanceType.Sequential : MultiInstanceType.Parallel;
}
