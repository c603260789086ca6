/*
 * Turns the elements of a diagram into plain records for automation clients. Each record joins two
 * sources by id: the element access supplies name and properties, the registry supplies bounds and
 * connections. Lane membership is added on top, and values that are missing are left out of the
 * record.
 */
import type { Element, ModdleElement, Shape } from 'bpmn-js/lib/model/Types';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import type { BpmnElement } from '../shared/elements/BpmnElement';
import type { BpmnFormField } from '../shared/elements/BpmnFormField';
import { findElement } from './findElement';

type AutomationElement = Record<string, unknown> & { id: string };

/** What the record says by itself, and what clients have no use for. */
const leftOut = new Set([
  'id',
  'type',
  'name',
  'x',
  'y',
  'width',
  'height',
  'incoming',
  'outgoing',
  '__internalModdleId',
  'documentation',
  'customProperties',
  'loopCharacteristics',
  'incomingFlows',
  'outgoingFlows',
  'attachedElements',
]);

/**
 * The first pass notes lane membership in both directions, so that each record can then be
 * completed by a simple lookup. If several lanes list the same node, the last one in the registry
 * wins.
 */
export function listElements({ bpmnComponentAdapter, elements }: BpmnDocumentModel): AutomationElement[] {
  const registry = bpmnComponentAdapter.getElementRegistry();
  const childrenByLane = new Map<string, string[]>();
  const laneByNode = new Map<string, string>();
  for (const element of registry.getAll() as Element[]) {
    const children = getLaneChildren(element);
    if (!children) continue;
    childrenByLane.set(element.id, children);
    for (const id of children) laneByNode.set(id, element.id);
  }
  return elements.getAllElements().map((element) => ({
    ...serializeAutomationElement(element, registry.get(element.id) as Element),
    ...withoutEmpty({ laneId: laneByNode.get(element.id), children: childrenByLane.get(element.id) }),
  }));
}

export function getElement(diagram: BpmnDocumentModel, elementId: string): AutomationElement {
  const element = findElement(diagram, elementId);
  // A flow node refers back to its lanes, which spares the pass through the registry that the list
  // needs.
  const [lane]: ModdleElement[] = element.businessObject.lanes ?? [];
  return {
    ...serializeAutomationElement(diagram.elements.getById(elementId)!, element),
    ...withoutEmpty({ children: getLaneChildren(element), laneId: lane?.id }),
  };
}

function serializeAutomationElement(element: BpmnElement, diagramElement: Element): AutomationElement {
  const { incoming = [], outgoing = [] } = diagramElement as Partial<Shape>;
  // A connection has waypoints instead of a box, so its four values stay undefined and are
  // dropped.
  const { x, y, width, height } = 'waypoints' in diagramElement ? {} : (diagramElement as Partial<Shape>);
  const getIds = (connections: { id: string }[]) => (connections.length > 0 ? connections.map(({ id }) => id) : undefined);
  // Form fields are taken out here because they are added again below in a shorter form.
  const fields = Object.entries(element).filter(([name]) => !leftOut.has(name) && name !== 'formFields');
  const { formFields = [] } = element as { formFields?: BpmnFormField[] };
  const properties = withoutEmpty({
    ...Object.fromEntries(fields),
    formFields: formFields.length > 0 ? formFields.map(serializeFormField) : undefined,
  });
  // An empty name becomes undefined, and so disappears like any other missing value.
  return {
    id: element.id,
    type: element.type,
    ...withoutEmpty({
      name: element.name || undefined,
      x,
      y,
      width,
      height,
      incoming: getIds(incoming),
      outgoing: getIds(outgoing),
      properties: Object.keys(properties).length > 0 ? properties : undefined,
    }),
  };
}

function serializeFormField({ id, type, label, defaultValue, parsedCustomForm, values = [] }: BpmnFormField): object {
  const { hint, validation, placeholder, multiple, entries, confirmButtonText, declineButtonText } = parsedCustomForm ?? {};
  const texts = { label, defaultValue, hint, validation, placeholder };
  // The form holds `multiple` as a text. 'true' becomes true, while 'false' becomes false and is
  // then filtered out.
  const settings = { multiple: multiple === 'true', entries, confirmButtonText, declineButtonText };
  // Stricter than withoutEmpty: empty texts and false go as well.
  const stated = Object.entries({ ...texts, ...settings }).filter(([, value]) => value);
  return { id, type, ...Object.fromEntries(stated), ...(values.length > 0 && { values }) };
}

/**
 * Undefined for all but lanes, and for a lane without a list of nodes.
 */
const getLaneChildren = ({ type, businessObject }: Element): string[] | undefined =>
  type === 'bpmn:Lane' ? businessObject.flowNodeRef?.map(({ id }: ModdleElement) => id) : undefined;

/**
 * Keeps false, 0 and empty texts.
 */
const withoutEmpty = (record: object): Record<string, unknown> =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined && value !== null));
