/*
 * Sets one property of an element from a name and a value that a program supplies. The name is
 * translated to the one that the element access uses, and the value is checked against the type
 * model of the diagram before it is written. Form data takes a path of its own, which replaces all
 * fields of the form in one step.
 */
import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import type { FormFieldChanges } from '../document/FormFieldChanges';
import { FormFieldType } from '../shared/elements/BpmnFormField';
import { qualifiedName } from '../shared/qualifiedName';
import { findElement } from './findElement';

/** Texts that belong to a record of the element. */
const recordNames: Record<string, string | undefined> = {
  topic: 'externalTask',
  payload: 'externalTask',
  method: 'httpTask',
  url: 'httpTask',
  body: 'httpTask',
  contentType: 'httpTask',
  authorization: 'httpTask',
};

/**
 * From the name that callers use to the one that is set.
 */
const otherNames: Record<string, string | undefined> = { serviceTaskType: 'camunda:type', conditionExpression: 'condition' };

/** What the element access knows by other names than those of attributes. */
const texts = /^(categoryValue|condition|definition|documentation|id|link|message|name|script|signal|textAnnotation)$/;
/**
 * Names that take an object. `message` and `signal` are in both lists and accept either form.
 */
const records = /^(businessRule|callActivity|conditionalEvent|error|escalation|externalTask|httpTask|message|process|signal|timer)$/;

/** Of attributes that are no texts: any text would count as true. */
const valueTypes: Record<string, string | undefined> = { Boolean: 'boolean', Integer: 'number', Real: 'number' };

export function setProperty(diagram: BpmnDocumentModel, elementId: string, propertyName: string, value: unknown): object {
  // the definitions are no element
  const businessObject = propertyName === 'definition' ? null : findElement(diagram, elementId).businessObject;
  if (propertyName === 'formData') return replaceForm(diagram, elementId, value);
  const recordName = recordNames[propertyName];
  const name = recordName ?? otherNames[propertyName] ?? propertyName;
  // A text of a record is wrapped: `url` with the value 'a' is set as `httpTask` with { url: 'a'
  // }.
  const change = recordName ? { [propertyName]: toText(value) } : value;
  // The check runs first, so a value that it refuses leaves the diagram as it was.
  diagram.elements.setElementProperty(elementId, name, checkValue(diagram, businessObject, name, change));
  return { success: true, elementId: businessObject?.id ?? elementId, propertyName }; // an id may follow its element's name
}

/** A value that does not fit would be taken, and the diagram could not be saved any more. */
function checkValue({ bpmnComponentAdapter }: BpmnDocumentModel, businessObject: ModdleElement, name: string, value: unknown): unknown {
  // Only flat records pass. One that holds another object goes on and ends in one of the errors
  // below.
  if (records.test(name) && isRecord(value) && !Object.values(value).some(isRecord)) return value;
  if (texts.test(name)) return toText(value);
  const moddle = bpmnComponentAdapter.getModdle();
  // 'camunda:type' gives 'camunda', a name without colon gives undefined.
  const [prefix] = /^.*(?=:)/.exec(name) ?? [];
  // A prefix must belong to a known package or be declared in the definitions, as XML with an
  // undeclared prefix is not well-formed.
  const isDeclared = !prefix || moddle.getPackage(prefix) || bpmnComponentAdapter.getDefinitions().$attrs[`xmlns:${prefix}`];
  if (!qualifiedName.test(name) || !isDeclared) throw new Error(`'${name}' can't be a property: it has to be a name that XML allows.`);
  // Missing for names that the element's type does not declare. Those are accepted as additional
  // attributes, apart from the exceptions below.
  const property = moddle.getPropertyDescriptor(businessObject, name);
  const isAttribute = property
    ? property.isAttr || (/^(String|Boolean|Integer|Real)$/.test(property.type) && !property.isMany)
    : name !== 'default' && !records.test(name); // the kit looks for a flow in `default`, whatever the element is
  if (!isAttribute || isRecord(value)) throw new Error(`The property '${name}' can't take the value ${JSON.stringify(value)}`);
  const type = valueTypes[property?.type];
  // Null and undefined pass whatever the type. The text 'true' for a Boolean throws.
  if (type && value != null && typeof value !== type)
    throw new Error(`The property '${name}' takes a ${type}, not ${JSON.stringify(value)}`);
  if (!property?.isReference || !value) return value ?? undefined;
  // A reference holds the object itself, not its id, so the id is exchanged for the object that
  // has claimed it.
  const target = moddle.ids.assigned(value);
  if (!target) throw new Error(`Element with id '${value}' not found`);
  return target;
}

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null;

/**
 * Null and undefined give an empty text; String alone would write out the words.
 */
function toText(value: unknown): string {
  if (isRecord(value)) throw new Error(`Expected a text, got ${JSON.stringify(value)}`);
  return String(value ?? '');
}

type FieldDefinition = Omit<FormFieldChanges, 'entries'> & { entries?: FormFieldChanges['entries'] | string };

const settingNames = ['hint', 'validation', 'placeholder', 'multiple', 'confirmButtonText', 'declineButtonText'] as const;

function replaceForm({ bpmnComponentAdapter, elements }: BpmnDocumentModel, elementId: string, value: unknown): object {
  if (!Array.isArray(value) || !value.every(isRecord)) throw new Error('formData value must be an array of field definitions');
  const definitions = value as FieldDefinition[];
  // Fields without an id are skipped, so that several of them don't count as duplicates.
  const ids = definitions.flatMap(({ id }) => id ?? []);
  if (new Set(ids).size < ids.length) throw new Error(`Each form field needs an id of its own: ${ids.join(', ')}`);
  bpmnComponentAdapter.runAsOneStep(() => {
    // Has to come before the new fields are added, or it would delete them too.
    for (const id of elements.getFormFieldIds(elementId)) elements.deleteUserTaskFormField(elementId, id);
    for (const { id, type = FormFieldType.Text, label, defaultValue, entries, ...definition } of definitions) {
      // Picks the known settings only; other keys of a definition are ignored.
      const settings = Object.fromEntries(settingNames.map((name) => [name, definition[name]]));
      // The field is addressed by the id it is created with, even if the change that follows
      // brings another one.
      const fieldId = elements.addUserTaskFormField(elementId);
      elements.setUserTaskFormFieldProperty(elementId, fieldId, {
        ...settings,
        id: id && toText(id),
        type: toText(type) as FormFieldType,
        label: label && toText(label),
        defaultValue: defaultValue && toText(defaultValue),
        entries: readEntries(entries),
      });
    }
  });
  return { success: true, elementId, formFields: elements.getFormFieldIds(elementId) };
}

/** A text holds the choices between commas. */
function readEntries(entries: unknown): FormFieldChanges['entries'] {
  if (typeof entries !== 'string') return Array.isArray(entries) ? entries : undefined;
  // 'Yes, No,' gives the pieces 'Yes', 'No' and an empty one, which is dropped. The others serve
  // as key and value at once.
  const pieces = entries.split(',').map((piece) => piece.trim());
  return pieces.filter(Boolean).map((piece) => ({ key: piece, value: piece }));
}
