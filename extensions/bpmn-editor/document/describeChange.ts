/*
 * Turns a property name and a wanted value into a command descriptor, without running it.
 * `describeChange` looks the name up in three tables: functions of their own, single texts, and
 * records with several fields; any other name is written as a plain attribute. The tables check
 * the element's kind where the property needs one, and compare with the current value, so null
 * tells the caller that there is nothing to run. New ids pass through `assertUsableId` before a
 * command is made.
 */
import type { Element, ModdleElement } from 'bpmn-js/lib/model/Types';
import { assertNotNull } from '../../../base/assertNotNull';
import { type BpmnCommandDescriptor, BpmnCommandFactory as commands } from '../shared/commands/BpmnCommandFactory';
import { assertElementKind, type ElementKindPattern } from '../shared/elements/assertElementKind';
import { type BpmnElement, BpmnTimerType } from '../shared/elements/BpmnElement';
import { BpmnElementKind as Kind } from '../shared/elements/BpmnElementKind';
import { getCustomPropertyValue } from '../shared/elements/businessObjects';
import { castElement } from '../shared/elements/castElement';
import { qualifiedName } from '../shared/qualifiedName';
import type { ElementPropertyChanges as Changes } from './ElementPropertyChanges';

/**
 * Says how an element's property becomes what is asked for: null when it is so already. Throws for an element that can't have the property,
 * before anything changes.
 */
export function describeChange(element: Element, property: string, change: unknown): BpmnCommandDescriptor | null {
  // Looked up before the element is cast, as these functions read what they need themselves and do
  // their own checks.
  if (property in others) return others[property as keyof typeof others](element, change as never);
  const current = castElement(element) as BpmnElement & Record<string, unknown>;
  if (property in texts) {
    const [kinds, field, describe] = texts[property as keyof typeof texts];
    assertElementKind(current, ...kinds);
    // Takes a plain text or the choice of an input with suggestions. Null, and a choice without a
    // value, count as the empty text.
    const text = typeof change === 'string' ? change : ((change as { value?: string } | null)?.value ?? '');
    // A property that the element doesn't have counts as empty, so an empty text for it gives no
    // command.
    return text === (current[field] ?? '') ? null : describe(element, text);
  }
  if (property in records) {
    const [kinds, fields, describe] = records[property as keyof typeof records] as RecordRow<Record<string, unknown>>;
    assertElementKind(current, ...kinds);
    const values = fillIn(current, change as Record<string, unknown>, fields);
    // The record goes along because a row may need a value that can't be changed through it, as
    // `error` does.
    return values && describe(element, values, current);
  }
  // Compared strictly and without a check of the kind: the text "5" in place of the number 5 is a
  // change.
  return element.businessObject.get(property) === change ? null : commands.updateProperties(element, { [property]: change });
}

/** An empty id changes nothing. */
export function describeDefinitionId(definitions: ModdleElement, id: string): BpmnCommandDescriptor | null {
  // Blanks alone count as empty, too.
  if (!id.trim() || id === definitions.id) return null;
  assertUsableId(definitions, id);
  return commands.updateDefinitionId(definitions, id);
}

/** A file with the same id twice, or with one that is no name in XML, can't be read again. */
function assertUsableId(owner: ModdleElement, id: string): void {
  // Must come before the pattern. Changing only the name of a process hands its present id through
  // here as well, and that would fail if the id didn't fit the pattern.
  if (id === owner.id) return; // other programs have other ids
  if (!qualifiedName.test(id)) throw new Error(`'${id}' can't be an id: it has to be a name without blanks.`);
  // The model's register of ids answers who holds one. Being held by the owner itself is no
  // conflict.
  const user = owner.$model.ids.assigned(id);
  if (user && user !== owner) throw new Error(`The id '${id}' is already used in this diagram.`);
}

/**
 * The element has to match one of `kinds`. `field` is where the cast record keeps the current
 * text, which may differ from the property's name: `textAnnotation` is compared with `text`.
 */
type TextRow = [kinds: ElementKindPattern[], field: string, describe: (element: Element, text: string) => BpmnCommandDescriptor];

const texts = {
  categoryValue: [[Kind.Group], 'categoryValue', commands.updateLabel],
  link: [['*/Link'], 'link', commands.updateOrCreateLink],
  message: [['*/Message', Kind.ReceiveTask, Kind.SendTask], 'message', commands.updateOrCreateMessage],
  script: [[Kind.ScriptTask], 'script', commands.updateOrCreateScript],
  signal: [['*/Signal'], 'signal', commands.updateOrCreateSignal],
  textAnnotation: [[Kind.TextAnnotation], 'text', (element, text) => commands.updateProperties(element, { text })],
} satisfies { [Property in keyof Changes]?: TextRow };

/**
 * `fields` has to list each value that `describe` passes on, since `fillIn` leaves out all others,
 * and a change to them would go unnoticed.
 */
type RecordRow<Values> = [
  kinds: ElementKindPattern[],
  fields: (keyof Values)[],
  describe: (element: Element, values: Values, current: BpmnElement) => BpmnCommandDescriptor,
];

/**
 * The commands take all values of a record at once, which is why the missing ones are filled in
 * from the element first. The name of an error is no part of the change, so its row passes on the
 * current one.
 */
const records: { [Property in keyof Changes]?: RecordRow<Changes[Property]> } = {
  businessRule: [
    [Kind.BusinessRuleTask],
    ['topic', 'payload'],
    (element, { topic, payload }) => commands.updateBusinessRuleTask(element, topic, payload),
  ],
  callActivity: [
    [Kind.CallActivity],
    ['processModelId', 'startEventId', 'payload'],
    (element, { processModelId, startEventId, payload }) =>
      commands.updateOrCreateCallActivity(element, processModelId, startEventId, payload),
  ],
  conditionalEvent: [
    ['*/Conditional'],
    ['condition', 'variableName', 'variableEvent'],
    (element, { condition, variableName, variableEvent }) =>
      commands.updateConditionalEvent(element, condition, variableName, variableEvent),
  ],
  error: [
    ['*/Error'],
    ['errorCode', 'errorMessage'],
    (element, { errorCode, errorMessage }, current) =>
      commands.updateOrCreateError(element, (current as { errorName?: string }).errorName, errorCode, errorMessage),
  ],
  escalation: [
    ['*/Escalation'],
    ['name', 'escalationCode'],
    (element, { name, escalationCode }) => commands.updateEscalationEvent(element, name, escalationCode),
  ],
  externalTask: [
    [Kind.ExternalServiceTask],
    ['topic', 'payload'],
    (element, { topic, payload }) => commands.updateExternalServiceTask(element, topic, payload),
  ],
  httpTask: [
    [Kind.HttpServiceTask],
    ['method', 'url', 'body', 'contentType', 'authorization'],
    (element, { method, url, body, contentType, authorization }) =>
      commands.updateHttpServiceTask(element, method, url, body, contentType, authorization),
  ],
};

/** Null when nothing changes. */
function fillIn<Values extends object>(current: object, change: Values, fields: (keyof Values)[]): Values | null {
  const before = current as Values;
  // Only null and undefined keep the old value. With topic "a" and payload "b", the change `{
  // topic: '' }` gives an empty topic and "b".
  const values = Object.fromEntries(fields.map((field) => [field, change[field] ?? before[field]])) as Values;
  // Missing, empty and false are equal here, so `isExecutable: false` for a process that doesn't
  // state it changes nothing.
  return fields.every((field) => (values[field] || '') === (before[field] || '')) ? null : values;
}

/** Those that don't simply stand in the element's record. */
const others = {
  id(element: Element, id: string) {
    if (element.id === id) return null;
    // Checked against the business object, as this is what the register of ids knows as the
    // holder.
    assertUsableId(element.businessObject, id);
    return commands.updateProperties(element, { id });
  },
  name(element: Element, name: string) {
    if ((element.businessObject.name ?? '') === name) return null;
    // what holds all the others has no label
    return element.parent ? commands.updateLabel(element, name) : commands.updateProperties(element, { name });
  },
  /** Of several texts the first one is shown, and only this one changes. */
  documentation(element: Element, text: string) {
    const [first, ...further]: ModdleElement[] = element.businessObject.get('documentation');
    if ((first?.text ?? '') === text) return null;
    const documentation = element.businessObject.$model.create('bpmn:Documentation', { text });
    // A newly created moddle element doesn't know its owner until it is told.
    documentation.$parent = element.businessObject;
    // The list is replaced as a whole. With the texts "a" and "b", an empty text leaves "b", which
    // is then the first and is shown.
    return commands.updateProperties(element, { documentation: text ? [documentation, ...further] : further });
  },
  condition(element: Element, condition: string) {
    // Any of the three kinds of flow will do, also one that has no condition yet.
    assertElementKind(castElement(element), Kind.SequenceFlow, Kind.ConditionalFlow, Kind.DefaultFlow);
    const current = element.businessObject.conditionExpression?.body ?? '';
    return current === condition ? null : commands.updateOrCreateCondition(element, condition);
  },
  process(element: Element, change: Changes['process']) {
    const castedElement = castElement(element);
    assertElementKind(castedElement, Kind.Participant, Kind.Process);
    // A pool is only the way to its process: the values are compared with those of the process,
    // and a pool without one is refused.
    const process = castedElement.type === Kind.Participant ? castedElement.process : castedElement;
    assertNotNull(process, 'castedElement.process');
    const values = fillIn(process, change, ['id', 'name', 'version', 'isExecutable']);
    if (!values) return null;
    // The id belongs to the process, so for a pool the owner is what `processRef` points to. With
    // the pool as owner, the process's own id would seem to be taken.
    assertUsableId(element.businessObject.processRef ?? element.businessObject, values.id!);
    return commands.updateProcess(element, values.id!, values.name, values.version, values.isExecutable!);
  },
  serviceTaskType(element: Element, { newType, newSubType }: Changes['serviceTaskType']) {
    const current = castElement(element);
    assertElementKind(current, 'ServiceTask/*');
    // The subtype is stored as a custom property, so it is read from the business object and
    // compared along with the type.
    const subType = getCustomPropertyValue(element.businessObject, 'quarrow.externalTask.customType');
    if (current.serviceTaskType === newType && (subType || '') === (newSubType || '')) return null;
    return commands.updateServiceTaskType(element, newType, newSubType);
  },
  /** Only the start of a process repeats. */
  timer(element: Element, change: Changes['timer']) {
    const current = castElement(element);
    assertElementKind(current, '*/Timer');
    // A definition can be changed without naming the type again. If neither the change nor the
    // element has a type, there is nothing to write it under, and the answer is null.
    const timerType = change.timerType ?? current.timerType;
    if (!timerType) return null;
    const isCycle = timerType === BpmnTimerType.Cycle;
    // Also holds when the element is a cycle already and only its definition is to change.
    if (isCycle) assertElementKind(current, Kind.TimerStartEvent);
    // `enabled` counts for cycles only. For other timers it is left out of the comparison, so a
    // change of `enabled` alone gives null, and the command gets undefined for it.
    const values = fillIn(current, change, ['timerType', 'timerDefinition', ...(isCycle ? (['enabled'] as const) : [])]);
    return values && commands.updateOrCreateTimer(element, timerType, values.timerDefinition, values.enabled);
  },
};
