import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import { isEqual } from 'es-toolkit';
import type { BpmnDiffingResult, ChangedElement, ElementRecord } from '../contract/diagramDifferences';

interface DrawnElement {
  element: ModdleElement;
  /** Of the canvas itself: none. It neither comes nor goes: the first pool only takes the place of its process. */
  layout?: ElementRecord;
}

interface PropertyDescriptor {
  name: string;
  default?: unknown;
  isMany?: boolean;
  isReference?: boolean;
  isVirtual?: boolean;
}

/** What lies in an element is compared on its own, and "properties" are the ends of the lines that lead data into it. */
const contents = new Set([
  'artifacts',
  'childLaneSet',
  'dataInputAssociations',
  'dataOutputAssociations',
  'flowElements',
  'lanes',
  'laneSets',
  'messageFlows',
  'participants',
  'properties',
]);

/** They are not drawn: an event that throws or catches one has changed with it. */
const definitionTypes = /^bpmn:(Error|Escalation|Message|Signal)$/;

/** Compares what the diagrams show, element by element. One that has another id now goes by the new one. */
export function findDifferences(before: ModdleElement, after: ModdleElement): BpmnDiffingResult {
  const [oldElements, newElements] = [getDrawnElements(before), getDrawnElements(after)];
  const newIds = findNewIds(oldElements, newElements);
  const [added, moved, changed]: [[string, ElementRecord][], [string, ElementRecord][], [string, ChangedElement][]] = [[], [], []];
  const removed = new Map([...oldElements].map(([id, drawn]) => [newIds.get(id) ?? id, drawn]));
  for (const [id, { element, layout }] of newElements) {
    const model = toRecord(element);
    const old = removed.get(id);
    if (!old) {
      if (layout) added.push([id, model]);
      continue;
    }
    removed.delete(id);
    if (!isEqual(old.layout, layout)) moved.push([id, model]);
    const attrs = compareAttributes(getAttributes(old.element, newIds), getAttributes(element));
    if (Object.keys(attrs).length > 0) changed.push([id, { model, attrs }]);
  }
  return {
    _added: Object.fromEntries(added),
    _removed: Object.fromEntries([...removed].filter(([, { layout }]) => layout).map(([id, { element }]) => [id, toRecord(element)])),
    _layoutChanged: Object.fromEntries(moved),
    _changed: Object.fromEntries(changed),
  };
}

/** An element gets another id with every new name. It is the one of its kind at the same place. */
function findNewIds(oldElements: Map<string, DrawnElement>, newElements: Map<string, DrawnElement>): Map<string, string> {
  const describe = ({ element, layout }: DrawnElement) => JSON.stringify([element.$type, layout?.bounds ?? layout?.waypoint]);
  const candidates = new Map([...newElements].filter(([id]) => !oldElements.has(id)).map(([id, drawn]) => [describe(drawn), id]));
  const newIds = new Map<string, string>();
  for (const [id, drawn] of oldElements) {
    const place = describe(drawn);
    const newId = newElements.has(id) ? undefined : candidates.get(place);
    if (newId === undefined) continue;
    newIds.set(id, newId);
    candidates.delete(place);
  }
  return newIds;
}

function getDrawnElements({ diagrams = [] }: ModdleElement): Map<string, DrawnElement> {
  const elements = new Map<string, DrawnElement>();
  const add = (element: ModdleElement | undefined, layout?: ElementRecord) => {
    if (element?.id && !elements.has(element.id)) elements.set(element.id, { element, layout });
  };
  for (const { plane } of diagrams) {
    for (const drawing of plane?.planeElement ?? []) {
      const { id: _, bpmnElement: __, label, ...layout } = toRecord(drawing); // programs number the drawings anew
      const isEmpty = Object.keys(label ?? {}).length < 2; // as the editor leaves it where it has changed a name
      add(drawing.bpmnElement, (isEmpty ? layout : { ...layout, label }) as ElementRecord);
    }
    add(plane?.bpmnElement);
  }
  return elements;
}

function compareAttributes(before: Map<string, unknown>, after: Map<string, unknown>): ChangedElement['attrs'] {
  const names = new Set([...after.keys(), ...before.keys()]);
  return Object.fromEntries(
    [...names]
      .map((name) => [name, { oldValue: before.get(name), newValue: after.get(name) }] as const)
      .filter(([, { oldValue, newValue }]) => !isEqual(oldValue, newValue)),
  );
}

/** A pool stands for its process, too, which has no drawing of its own then. */
function getAttributes(element: ModdleElement, newIds?: Map<string, string>): Map<string, unknown> {
  const attributes = new Map<string, unknown>();
  const add = (record: ElementRecord, prefix = '') => {
    for (const [name, value] of Object.entries(record)) {
      if (Array.isArray(value)) value.forEach((entry, index) => void attributes.set(`${prefix}${name}[${index}]`, entry));
      else attributes.set(prefix + name, value);
    }
  };
  add(toRecord(element, newIds));
  if (element.$type !== 'bpmn:Participant' || !element.processRef) return attributes;
  const { $type: _, id: __, ...process } = toRecord(element.processRef, newIds);
  add(process as ElementRecord, 'processRef.');
  return attributes;
}

/** References lead to the elements by the ids that these have now. */
function toRecord(element: ModdleElement, newIds?: Map<string, string>): ElementRecord {
  if (element.$descriptor.isGeneric) return JSON.parse(JSON.stringify(element)); // of an extension that is not known here
  const record: ElementRecord = { $type: element.$type };
  for (const { name, isMany, isReference, isVirtual, ...property } of element.$descriptor.properties as PropertyDescriptor[]) {
    const value = element[name];
    const isMissing = value === undefined || value === property.default || (isMany && value.length === 0);
    if (isMissing || isVirtual || (isMany && isReference) || contents.has(name)) continue;
    record[name] = isReference && !definitionTypes.test(value.$type) ? (newIds?.get(value.id) ?? value.id) : toPlainValue(value, newIds);
  }
  const { 'xsi:type': _, ...foreign } = element.$attrs ?? {}; // the type again, by a prefix that each program chooses
  return Object.assign(record, foreign);
}

function toPlainValue(value: unknown, newIds?: Map<string, string>): unknown {
  if (Array.isArray(value)) return value.map((entry) => toPlainValue(entry, newIds));
  return typeof value === 'object' && value !== null && '$type' in value ? toRecord(value, newIds) : value;
}
