/*
 * Describes the parts of a diagram that are not flow nodes, and the container that holds both.
 * Elements point to each other by id strings, not by object, so a reference can name something
 * that does not exist and has to be looked up before use. FlowElementsContainer gives processes
 * and sub-processes the same lists, which lets one piece of code collect from both.
 */
import type { XmlValue } from '../readXmlRecord';
import type { FlowNode } from './flowNodes';

/** A name and value that the editor keeps among the extension elements of an element. */
export interface BpmnCustomProperty {
  name: string;
  value: string;
}

export interface ExtensionElements {
  camundaExecutionListener?: XmlValue;
  camundaExtensionProperties: BpmnCustomProperty[];
  signavioLabel?: XmlValue;
  signavioMetaData?: XmlValue[];
}

export interface BaseElement {
  id: string;
  documentation?: string;
  extensionElements: ExtensionElements;
}

export interface Collaboration extends BaseElement {
  name?: string;
  participants: Participant[];
  messageFlows: MessageFlow[];
}

export interface Participant extends BaseElement {
  name?: string;
  processReference?: string;
}

/** What joins two elements, given by their ids. */
export interface Connection extends BaseElement {
  name?: string;
  /**
   * Either end may be missing. FlowGraph keeps such a flow, but no lookup by flow node id finds it
   * at that end.
   */
  sourceRef?: string;
  targetRef?: string;
}

export type MessageFlow = Connection;
export type Association = Connection;

export interface SequenceFlow extends Connection {
  conditionExpression?: { type?: string; expression: string };
}

export interface LaneSet {
  lanes: Lane[];
}

export interface Lane extends BaseElement {
  name?: string;
  flowNodeReferences: string[];
  /**
   * Lanes can nest to any depth. The lane search in ProcessModelFacade descends through them and
   * answers with a lane that has no child lanes.
   */
  childLaneSet?: LaneSet;
}

export interface DataStoreReference extends BaseElement {
  name?: string;
}

export interface DataObjectReference extends BaseElement {
  name?: string;
  /**
   * ProcessModelFacade finds a reference by its own id, not by this one.
   */
  dataObjectRef?: string;
  initialValue?: string;
}

export type DataObject = BaseElement;

export interface DataInputAssociation extends BaseElement {
  sourceRef?: string;
  targetRef?: string;
}

export interface DataOutputAssociation extends BaseElement {
  sourceRef?: string;
  /**
   * ProcessModelFacade looks for this id among the data object references of the process, then of
   * its parent. The id of a data store reference is passed over, and any other id throws.
   */
  targetRef?: string;
  dataSource?: string;
}

export interface ErrorDefinition extends BaseElement {
  code?: string;
  name?: string;
  message?: string;
}

export interface MessageDefinition {
  id: string;
  name?: string;
}

export interface SignalDefinition {
  id: string;
  name?: string;
}

export interface EscalationDefinition {
  id: string;
  name?: string;
  escalationCode?: string;
}

/** What a process and a sub-process hold. */
export interface FlowElementsContainer {
  laneSet?: LaneSet;
  flowNodes: FlowNode[];
  sequenceFlows: SequenceFlow[];
  associations: Association[];
  dataStoreReferences: DataStoreReference[];
  dataObjectReferences: DataObjectReference[];
  dataObjects: DataObject[];
}
