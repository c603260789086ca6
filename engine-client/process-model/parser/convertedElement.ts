/*
 * Gives the parser one tolerant way to read an XML element that has been turned into plain values,
 * whether a tag is missing, occurs once or is repeated. Lookups of children and texts rest on one
 * function that evens out these shapes, so callers chain them without checks. On top of this sit
 * the id, documentation and extension properties that BPMN elements have in common. Failures are
 * created here too and pick up their place in the diagram on the way out.
 */
import { type BaseError, UnprocessableEntityError } from '../../errors/errors';
import type { XmlValue } from '../../readXmlRecord';
import type { BaseElement, BpmnCustomProperty, ExtensionElements } from '../elements';

/** An element as `readXmlRecord` gives it; one without attributes and children is only its text. */
export type ConvertedElement = XmlValue | undefined;

/**
 * A tag found once is held as a bare value and a repeated one as an array; both come out as an
 * array, so 'x' becomes ['x']. Absent names, and elements that are only text, give undefined.
 */
export function getModelPropertyAsArray(element: ConvertedElement, name: string): XmlValue[] | undefined {
  if (element === undefined || typeof element === 'string' || Array.isArray(element)) return undefined;
  const value = element[name];
  return value === undefined || Array.isArray(value) ? value : [value];
}

export const getChildren = (element: ConvertedElement, name: string): XmlValue[] => getModelPropertyAsArray(element, name) ?? [];

export const getChild = (element: ConvertedElement, name: string): ConvertedElement => getModelPropertyAsArray(element, name)?.[0];

/**
 * An empty tag is the text '', which is falsy but present, so the test is against undefined.
 */
export const hasChild = (element: ConvertedElement, name: string): boolean => getChild(element, name) !== undefined;

/** The text of an attribute or of a child element. */
export const getText = (element: ConvertedElement, name: string): string | undefined => getTexts(element, name)[0];

/** The texts of all children of one name. */
export const getTexts = (element: ConvertedElement, name: string): string[] =>
  getChildren(element, name).map((child) => (typeof child === 'string' ? child : (getTexts(child, '_')[0] ?? '')));

export const createObjectWithCommonProperties = (element: ConvertedElement): BaseElement => setCommonObjectPropertiesFromData(element, {});

export function setCommonObjectPropertiesFromData<Target extends object>(element: ConvertedElement, target: Target): Target & BaseElement {
  const id = getText(element, 'id');
  // An empty id is refused like a missing one, before anything is written to the target.
  if (!id) throw refuse('The given element has no ID!', { rawDataToParse: element, elementInstance: target });
  const documentation = getText(element, 'documentation') || undefined;
  // Assigns into the caller's own object, so class instances keep their prototype.
  return Object.assign(target, { id, documentation, extensionElements: parseExtensionElements(getChild(element, 'extensionElements')) });
}

function parseExtensionElements(element: ConvertedElement): ExtensionElements {
  // A collection that is only text holds no properties, so it does not count as a second one.
  const propertyCollection = getChildren(element, 'camunda:properties').filter((collection) => typeof collection !== 'string');
  if (propertyCollection.length > 1) {
    throw refuse('The XML contains more than one camunda extension property collection.', { propertyCollection });
  }
  return {
    camundaExecutionListener: getChild(element, 'camunda:executionListener'),
    camundaExtensionProperties: getChildren(propertyCollection[0], 'camunda:property').map((property) => ({
      name: getText(property, 'name') ?? '',
      value: getText(property, 'value') ?? '',
    })),
    signavioLabel: getChild(element, 'signavio:signavioLabel'),
    signavioMetaData: getModelPropertyAsArray(element, 'signavio:signavioMetaData'),
  };
}

export function findCamundaExtensionPropertyByName(name: string, properties: BpmnCustomProperty[]): BpmnCustomProperty | undefined {
  // With duplicate names the first one wins.
  return properties.find((property) => property.name === name);
}

export function getCustomProperty({ extensionElements }: BaseElement, name: string): string | undefined {
  return findCamundaExtensionPropertyByName(name, extensionElements.camundaExtensionProperties)?.value;
}

/**
 * Only builds the error; callers have to throw it.
 */
export function refuse(message: string, additionalInformation?: object): BaseError {
  return Object.assign(new UnprocessableEntityError(message), { additionalInformation });
}

/** Where in the diagram a failure happened. */
export interface ErrorPlace {
  definitionId?: string;
  collaborationId?: string;
  processModelId?: string;
  flowNodeId?: string;
}

/** Runs a reader. When it fails, the failure learns the place; one further out replaces one of the same kind. */
export function readAt<Result>(place: ErrorPlace, read: () => Result): Result {
  try {
    // A reader that returned a promise would slip past this catch, as nothing is awaited.
    return read();
  } catch (error) {
    const failure = error as { additionalInformation?: object };
    failure.additionalInformation = { ...failure.additionalInformation, ...place };
    throw error;
  }
}
