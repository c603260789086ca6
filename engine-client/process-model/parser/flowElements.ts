/*
 * Reads the parts of a process or sub-process that are not flow nodes, such as lanes, data objects
 * and connections. Connections share one reader that message flows use as well, while lanes and
 * their nested lane sets read each other in turn. References are kept as ids and are not checked
 * against the elements they name.
 */
import type { Connection, FlowElementsContainer, Lane, LaneSet, SequenceFlow } from '../elements';
import {
  type ConvertedElement,
  createObjectWithCommonProperties,
  getChild,
  getChildren,
  getCustomProperty,
  getText,
  getTexts,
} from './convertedElement';

/** What a process or sub-process holds besides its flow nodes. */
export function parseFlowElements(container: ConvertedElement): Omit<FlowElementsContainer, 'flowNodes'> {
  return {
    laneSet: parseProcessLaneSet(container),
    sequenceFlows: parseProcessSequenceFlows(container),
    associations: getChildren(container, 'association').map(parseConnection),
    dataStoreReferences: getChildren(container, 'dataStoreReference').map(parseNamedElement),
    dataObjectReferences: getChildren(container, 'dataObjectReference').map((element) => {
      const reference = parseNamedElement(element);
      const initialValue = getCustomProperty(reference, 'engine.initialValue');
      return { ...reference, dataObjectRef: getText(element, 'dataObjectRef'), initialValue };
    }),
    dataObjects: getChildren(container, 'dataObject').map(createObjectWithCommonProperties),
  };
}

/** The lanes of a process, a sub-process or a lane. */
export function parseProcessLaneSet(container: ConvertedElement): LaneSet | undefined {
  // The first name is tried before the second, so one function serves processes and lanes, and the
  // recursion ends at a lane with neither.
  const laneSet = getChild(container, 'laneSet') ?? getChild(container, 'childLaneSet');
  if (laneSet === undefined) return undefined;
  // A lane without a flowNodeRef of its own drops out, and its nested lanes with it.
  return {
    lanes: getChildren(laneSet, 'lane')
      .map(parseLane)
      .filter((lane) => lane.flowNodeReferences.length > 0),
  };
}

function parseLane(element: ConvertedElement): Lane {
  // Line breaks and indentation around an id in the XML would keep it from matching a flow node's
  // id.
  const flowNodeReferences = getTexts(element, 'flowNodeRef').map((reference) => reference.trim());
  return { ...parseNamedElement(element), flowNodeReferences, childLaneSet: parseProcessLaneSet(element) };
}

export function parseProcessSequenceFlows(container: ConvertedElement): SequenceFlow[] {
  return getChildren(container, 'sequenceFlow').map((element) => {
    const condition = getChild(element, 'conditionExpression');
    if (condition === undefined) return parseConnection(element);
    // The text is read through the parent, because getText handles both a bare text and an element
    // with attributes.
    const conditionExpression = { type: getText(condition, 'xsi:type'), expression: getText(element, 'conditionExpression') ?? '' };
    return { ...parseConnection(element), conditionExpression };
  });
}

/**
 * Passed straight to map, which would feed the index into a second parameter if one were added.
 */
export const parseConnection = (element: ConvertedElement): Connection => ({
  ...parseNamedElement(element),
  sourceRef: getText(element, 'sourceRef'),
  targetRef: getText(element, 'targetRef'),
});

const parseNamedElement = (element: ConvertedElement) => ({
  ...createObjectWithCommonProperties(element),
  name: getText(element, 'name'),
});
