import type { ModdleElement } from 'bpmn-js/lib/model/Types';

/** For what belongs to a diagram: its definitions. */
export function getBpmnRootElement(businessObject: ModdleElement): ModdleElement {
  let root = businessObject;
  while (root.$parent) root = root.$parent;
  return root;
}

/** Whether anything within the root refers to it, be it drawn or not. The owner does not count. */
export function isReferredTo(target: ModdleElement, root: ModdleElement, owner?: ModdleElement): boolean {
  if (root === owner) return false;
  const properties: { name: string; isReference?: boolean }[] = root.$descriptor.properties ?? []; // what is unknown here has none
  return properties.some(({ name, isReference }) =>
    [root[name]].flat().some((value) => (isReference ? value === target : value?.$descriptor && isReferredTo(target, value, owner))),
  );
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
