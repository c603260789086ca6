/*
 * Holds the steps that activities, events and gateways share when they are read from the diagram.
 * Reading is layered: common properties first, then flow node fields, then what activities add.
 * Engine settings come from the custom properties gathered in the first layer, so that layer has
 * to run before them. Switches and channels fall back to defaults when their setting is absent.
 */
import type { BaseElement, DataInputAssociation, DataOutputAssociation, EscalationDefinition } from '../elements';
import { type BpmnType, LoopMarker } from '../enumerations';
import type { ActivityBase, FlowNodeBase } from '../flowNodes';
import {
  type ConvertedElement,
  createObjectWithCommonProperties,
  getChild,
  getChildren,
  getCustomProperty,
  getText,
  getTexts,
  hasChild,
  readAt,
} from './convertedElement';

/** A message, signal or escalation. Events find theirs by its id alone. */
export type EventReference = EscalationDefinition;

/** Reads all flow nodes of one kind; a failure names the flow node. */
export function readFlowNodes<Result>(container: ConvertedElement, tag: string, read: (element: ConvertedElement) => Result): Result[] {
  // The id is taken before reading starts, so even a failure in the first step has a place. In
  // nested containers this wrapper runs once per level.
  return getChildren(container, tag).map((element) => readAt({ flowNodeId: getText(element, 'id') }, () => read(element)));
}

export function createFlowNode<Type extends BpmnType>(element: ConvertedElement, bpmnType: Type): FlowNodeBase & { bpmnType: Type } {
  const base = createObjectWithCommonProperties(element);
  // incoming and outgoing are the ids listed in the flow node itself, not derived from the
  // sequence flows; without any they are empty arrays.
  return {
    ...base,
    bpmnType,
    name: getText(element, 'name'),
    incoming: getTexts(element, 'incoming'),
    outgoing: getTexts(element, 'outgoing'),
    preScript: getCustomProperty(base, 'engine.runPreScript'),
    postScript: getCustomProperty(base, 'engine.runPostScript'),
  };
}

export function createActivityInstance<Type extends BpmnType>(
  element: ConvertedElement,
  bpmnType: Type,
): ActivityBase & { bpmnType: Type } {
  const flowNode = createFlowNode(element, bpmnType);
  return {
    ...flowNode,
    loopMarker: parseLoopMarker(element),
    loopInstanceBreakCondition: getCustomProperty(flowNode, 'engine.setLoopBreakCondition'),
    timeoutBetweenLoopIterations: getCustomProperty(flowNode, 'engine.setTimeoutBetweenLoopIterations'),
    maxLoopIterations: getCustomProperty(flowNode, 'engine.setMaxLoopIterations'),
    dataInputAssociations: parseDataInputAssociations(element),
    dataOutputAssociations: parseDataOutputAssociations(element),
  };
}

function parseLoopMarker(element: ConvertedElement): LoopMarker | undefined {
  // A standard loop takes precedence if both kinds are present. An empty element counts too, as
  // hasChild only asks whether it exists.
  if (hasChild(element, 'standardLoopCharacteristics')) return LoopMarker.Loop;
  const multiInstance = getChild(element, 'multiInstanceLoopCharacteristics');
  if (multiInstance === undefined) return undefined;
  // A missing isSequential means parallel.
  return getText(multiInstance, 'isSequential') === 'true' ? LoopMarker.Sequential : LoopMarker.Parallel;
}

export const parseDataInputAssociations = (element: ConvertedElement): DataInputAssociation[] =>
  getChildren(element, 'dataInputAssociation').map(parseDataAssociation);

export const parseDataOutputAssociations = (element: ConvertedElement): DataOutputAssociation[] =>
  getChildren(element, 'dataOutputAssociation').map((child) => {
    const association = parseDataAssociation(child);
    // Both spellings are accepted. An empty dataSource still wins over DataSource, because ?? does
    // not pass over ''.
    const dataSource = getCustomProperty(association, 'dataSource') ?? getCustomProperty(association, 'DataSource');
    return { ...association, dataSource };
  });

/**
 * An association without an id is refused, and of several sourceRef children the first is taken.
 */
const parseDataAssociation = (element: ConvertedElement) => ({
  ...createObjectWithCommonProperties(element),
  sourceRef: getText(element, 'sourceRef'),
  targetRef: getText(element, 'targetRef'),
});

/** A switch that is on unless the diagram turns it off. */
export const isOn = (flowNode: BaseElement, property: string): boolean => (getCustomProperty(flowNode, property) ?? 'true') === 'true';

/** The channel of a message or signal. */
export const getChannel = (flowNode: BaseElement, property: string): string => getCustomProperty(flowNode, property) || 'internal';
