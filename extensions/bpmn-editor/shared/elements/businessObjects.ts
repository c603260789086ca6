import type { ModdleElement } from 'bpmn-js/lib/model/Types';

/** For what belongs to a diagram: its definitions. */
export function getBpmnRootElement(businessObject: ModdleElement): ModdleElement {
  let root = businessObject;
  while (root.$parent) root = root.$parent;
  return root;
}

type Reference = [owner: ModdleElement, name: string];

/** All within the owner that refers to the target, be it drawn or not. In plain loops: a large diagram has 100,000 places to look at. */
export function findReferences(owner: ModdleElement, target: ModdleElement, found: Reference[] = []): Reference[] {
  const properties = owner.$descriptor.propertiesByName; // an element of an unknown extension has none
  for (const name of properties ? Object.getOwnPropertyNames(owner) : []) {
    const value: unknown = owner[name];
    if (!properties[name] || typeof value !== 'object') continue;
    const values = Array.isArray(value) ? value : [value];
    if (properties[name].isReference) {
      if (values.includes(target)) found.push([owner, name]);
    } else {
      for (const child of values) if (child?.$descriptor) findReferences(child, target, found);
    }
  }
  return found;
}

export const getEventDefinition = (businessObject: ModdleElement, type: string): ModdleElement | undefined =>
  businessObject.eventDefinitions?.find(({ $type }: ModdleElement) => $type === type);

export const isDefaultFlow = (flow: ModdleElement): boolean => Boolean(flow.sourceRef?.default) && flow.sourceRef.default.id === flow.id;

/** Its condition counts, if it has one. */
export const isGatewayConditionalFlow = ({ sourceRef }: ModdleElement): boolean =>
  sourceRef?.$type === 'bpmn:ExclusiveGateway' || sourceRef?.$type === 'bpmn:InclusiveGateway';

/** Only the first one of a type is read and changed. */
export const findExtension = (
  { extensionElements }: ModdleElement,
  type: 'camunda:FormData' | 'camunda:Properties',
): ModdleElement | undefined => extensionElements?.values?.find(({ $type }: ModdleElement) => $type === type);

export const getCustomProperties = (businessObject: ModdleElement): ModdleElement[] =>
  findExtension(businessObject, 'camunda:Properties')?.values ?? [];

/** The first of that name counts. */
export const getCustomPropertyValue = (businessObject: ModdleElement, name: string): string | undefined =>
  getCustomProperties(businessObject).find((property) => property.name === name)?.value;

export const getCustomPropertyValues = (businessObject: ModdleElement): Record<string, string | undefined> =>
  Object.fromEntries(
    getCustomProperties(businessObject)
      .toReversed()
      .map(({ name, value }) => [name, value]),
  );

/** What the low-code editor calls the flow of a diagram, by the root of its canvas. */
export function getFlowName(root: ModdleElement): string {
  const { name, id } = root.participants?.[0]?.processRef ?? root;
  return name || id || 'Unknown Process';
}
