/*
 * Turns the text of a BPMN document into a flat list of plain records. The diagrams are cut out of
 * the text first, with the ids they draw noted, and only the rest is parsed. One walk from the
 * definitions down makes the records, hands the ids of the surroundings inward and gathers
 * references under the id of their holder. A last pass then adds to each record its references and
 * whether it is drawn. The reader and the reference names found for each type are kept from one
 * call to the next.
 */
import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import { BpmnModdle } from 'bpmn-moddle';
import { keepForeignContent } from '../base/diagrams/keepForeignContent';

/** Where an element stands. */
interface ElementContext {
  definitionId?: string;
  processId?: string;
  processName?: string;
  /**
   * Set for what lies inside an event, flow, gateway or task, not in the record of that element
   * itself.
   */
  flowNodeId?: string;
  /**
   * The innermost sub-process around the element. The record of a sub-process names the one around
   * it, if there is one, not itself.
   */
  embeddedProcessModelId?: string;
  errorCode?: string;
  errorMessage?: string;
  escalationCode?: string;
  /** A diagram of the document shows it. */
  isSelectable?: boolean;
}

interface BpmnElementReference {
  /**
   * The id, type and name are those of the element referred to.
   */
  id?: string;
  type?: string;
  name?: string;
  /**
   * The id of the holder, which can be the parent of the element that has the property.
   */
  elementThatReferences?: string;
  propertyName: string;
  errorCode?: string;
  errorMessage?: string;
  escalationCode?: string;
  version?: string;
  categoryValue?: string;
}

/** A field without a value is undefined, and is left out when the records are packed. */
export interface BpmnElementExtract {
  type: string;
  id?: string;
  name?: string;
  documentation?: string;
  extensions?: BpmnElementExtract[];
  eventDefinitions?: BpmnElementExtract[];
  text?: string;
  value?: string;
  /**
   * The element's own attribute "type", as the field type above is taken by the BPMN type.
   */
  formFieldType?: string;
  defaultValue?: string;
  label?: string;
  condition?: string;
  variableName?: string;
  variableEvent?: string;
  timerType?: 'cycle' | 'date' | 'duration';
  timerDefinition?: string;
  calledElement?: string;
  script?: string;
  topic?: string;
  categoryValue?: string;
  metadata: ElementContext;
  references?: BpmnElementReference[];
}

/** The lists that are gone through, in this order, and whether what their elements refer to is noted. */
const lists: [name: string, hasReferences: boolean][] = [
  ['rootElements', false],
  ['flowElements', true],
  ['laneSets', false],
  ['lanes', false],
  ['participants', true],
  ['artifacts', true],
  ['eventDefinitions', true],
  ['dataOutputAssociations', false],
];

/** It does not know the extensions of an engine: their attributes keep their prefix, and their elements are plain records. */
const reader = new BpmnModdle();
keepForeignContent(reader);

/** All elements of a BPMN document in one list, each with the place where it stands. Fails when the text can't be read. */
export async function getElementsFromXml(xml: string): Promise<BpmnElementExtract[]> {
  // The drawn ids must be collected here, since the parsed document no longer has any diagrams.
  const { text, drawnIds } = takeOutDrawings(xml);
  const { rootElement: definitions } = await reader.fromXML(text);
  const extracts: BpmnElementExtract[] = [];
  // References wait here until the walk is over: a child can add one to its parent, whose record
  // was made before the child was reached.
  const references = new Map<string | undefined, BpmnElementReference[]>();
  const note = (reference: BpmnElementReference) => {
    const known = references.get(reference.elementThatReferences);
    if (known) known.push(reference);
    else references.set(reference.elementThatReferences, [reference]);
  };

  const visit = (element: ModdleElement, outerContext: ElementContext) => {
    // The element's own id enters the context only for what is inside it. A task in process P gets
    // processId P but no flowNodeId, while an event definition in event E gets flowNodeId E.
    const context = { ...outerContext, ...getInnerContext(element) };
    // The definitions are in none of the lists, so they are added here, before everything else.
    // The last pass relies on their being the first record.
    if (element === definitions) extracts.push(extract(element, context));
    for (const [list, hasReferences] of lists)
      for (const child of (element[list] ?? []) as ModdleElement[]) {
        if (hasReferences) getReferences(child).forEach(note);
        // The own metadata goes into this record alone; the visit below passes on the context
        // without it.
        extracts.push(extract(child, { ...context, ...getOwnMetadata(child) }));
        visit(child, child.$type === 'bpmn:SubProcess' ? { ...context, embeddedProcessModelId: child.id } : context);
      }
  };
  visit(definitions, {});

  return extracts.map((element) => {
    const ownReferences = element.id ? references.get(element.id) : undefined;
    // The definitions have no shape of their own and count as selectable all the same.
    const isSelectable = element === extracts[0] || (element.id !== undefined && drawnIds.has(element.id));
    return { ...element, metadata: { ...element.metadata, isSelectable }, ...(ownReferences && { references: ownReferences }) };
  });
}

function getInnerContext({ $type, id }: ModdleElement): ElementContext {
  if ($type === 'bpmn:Definitions') return { definitionId: id };
  if ($type === 'bpmn:Process') return { processId: id };
  // The end of the type decides: bpmn:UserTask and bpmn:SequenceFlow match, bpmn:SubProcess and
  // bpmn:CallActivity do not and leave the outer flowNodeId as it is.
  return /(Event|Flow|Gateway|Task)$/.test($type) ? { flowNodeId: id } : {};
}

/** What only the record of the element itself tells. */
function getOwnMetadata(element: ModdleElement): ElementContext {
  const { $type, processRef } = element;
  if ($type === 'bpmn:Error') return getErrorFields(element);
  if ($type === 'bpmn:Escalation') return { escalationCode: element.escalationCode };
  // A participant lies in a collaboration and not in a process, so its process is taken from the
  // reference.
  if ($type === 'bpmn:Participant' && processRef) return { processId: processRef.id, processName: processRef.name };
  return {};
}

function extract(element: ModdleElement, metadata: ElementContext): BpmnElementExtract {
  const { $type, documentation, extensionElements, eventDefinitions, timeCycle, timeDate, timeDuration } = element;
  // Nested records share the metadata of their owner and get neither references nor isSelectable.
  // An event definition therefore appears twice: within its event, and in the list as a record of
  // its own.
  const extractAll = (elements: ModdleElement[]) => elements.map((child) => extract(child, metadata));
  // The first timer present wins, in the order duration, date, cycle. A timeCycle with the body
  // R3/PT10M gives the type cycle and that body as definition; without a timer both stay
  // undefined.
  const [timerType, timer] =
    (timeDuration && ['duration', timeDuration]) || (timeDate && ['date', timeDate]) || (timeCycle && ['cycle', timeCycle]) || [];
  // One shape serves all types, and what an element lacks stays undefined. Extensions are the
  // children of the extension elements: a container with two entries gives two records and none
  // for itself.
  return {
    type: $type,
    id: element.id,
    name: element.name,
    documentation: documentation?.map(({ text }: ModdleElement) => text ?? '').join('\n'),
    extensions:
      extensionElements && extractAll((extensionElements.values ?? []).flatMap(({ $children }: ModdleElement) => $children ?? [])),
    eventDefinitions: eventDefinitions && extractAll(eventDefinitions),
    text: element.text,
    value: element.value,
    formFieldType: element.type,
    defaultValue: element.defaultValue,
    label: element.label,
    condition: element.conditionExpression?.body ?? element.condition?.body,
    variableName: getAttribute(element, 'camunda:variableName'),
    variableEvent: getAttribute(element, 'camunda:variableEvent'),
    timerType,
    timerDefinition: timer?.body,
    calledElement: element.calledElement,
    script: element.script,
    topic: getAttribute(element, 'camunda:type') === 'external' ? getAttribute(element, 'camunda:topic') : undefined,
    categoryValue: element.categoryValue?.[0]?.value,
    metadata,
  };
}

const referenceNames = new Map<string, string[]>();

function getReferenceNames({ $type, $descriptor }: ModdleElement): string[] {
  const names: string[] =
    referenceNames.get($type) ?? $descriptor.properties.map(({ ns }: { ns: { localName: string } }) => ns.localName).filter(isReference);
  // The properties depend on the type alone, so the descriptor is searched once for each type.
  referenceNames.set($type, names);
  return names;
}

const isReference = (name: string) => name.endsWith('Ref');

function getReferences(element: ModdleElement): BpmnElementReference[] {
  return getReferenceNames(element)
    .filter((name) => element[name])
    .map((propertyName) => {
      // The reader has replaced the id in the text by the element itself, so its fields can be
      // copied.
      const target: ModdleElement = element[propertyName];
      return {
        id: target.id,
        type: target.$type,
        name: target.name,
        elementThatReferences: isOwnReference(element, propertyName) ? element.id : element.$parent?.id,
        propertyName,
        ...(propertyName === 'errorRef' && getErrorFields(target)),
        ...(propertyName === 'escalationRef' && { escalationCode: target.escalationCode }),
        ...(propertyName === 'processRef' && { version: getAttribute(target, 'camunda:versionTag') }),
        ...(propertyName === 'categoryValueRef' && { categoryValue: target.value }),
      };
    });
}

/** What the definition of an event refers to belongs to the event, and the ends of a connection to what surrounds it. */
function isOwnReference({ $type }: ModdleElement, propertyName: string): boolean {
  // Tasks can have a messageRef as well: that of a receive task stays with the task, that of a
  // message event definition goes to the event.
  if (propertyName === 'messageRef') return $type !== 'bpmn:MessageEventDefinition';
  return propertyName === 'processRef' || propertyName === 'categoryValueRef';
}

/** Of a diagram they are the larger half, and tell only what is drawn. */
function takeOutDrawings(xml: string): { text: string; drawnIds: Set<string> } {
  const drawnIds = new Set<string>();
  // The closing tag must repeat the prefix of the opening one, and the shortest match is taken, so
  // that several diagrams are cut out one by one and what stands between them remains.
  const text = xml.replace(/<([\w.-]+:)?BPMNDiagram[\s>].*?<\/\1BPMNDiagram\s*>/gs, (drawing) => {
    // Planes are not matched, so a process that is merely the canvas of a diagram does not count
    // as drawn. From bpmnElement="ns:Task_1" both ns:Task_1 and Task_1 are noted.
    for (const [, , id = ''] of drawing.matchAll(/BPMN(?:Shape|Edge)(?=\s)[^>]*?\sbpmnElement\s*=\s*(["'])(.*?)\1/g))
      drawnIds.add(id).add(id.replace(/^[^:]+:/, '')); // some programs put the prefix of the file's namespace before it
    return '';
  });
  return { text, drawnIds };
}

const getErrorFields = (error: ModdleElement) => ({
  errorCode: error.errorCode,
  errorMessage: getAttribute(error, 'camunda:errorMessage'),
});

const getAttribute = ({ $attrs }: ModdleElement, name: string): string | undefined => $attrs?.[name];
