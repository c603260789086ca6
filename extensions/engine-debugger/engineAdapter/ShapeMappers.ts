/*
 * Turns an element of the diagram into the record that describes it, joining what is drawn with
 * the process model and the executions. `describeElement` chooses a mapper by the element's BPMN
 * type, and the mapper finds the model object by the element's id. The lookups return undefined
 * instead of throwing, so an element unknown to the model still gets a record with its id, name
 * and type.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import { assertNotNull } from '../../../base/assertNotNull';
import type { BaseElement, FlowElementsContainer } from '../../../engine-client/process-model/elements';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import type { Process } from '../../../engine-client/process-model/Process';
import type { DataObjectInstance } from '../../../engine-client/records/DataObjectInstance';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import { genericTitles } from '../../engine-bpmn-viewer/shared/genericTitles';
import type {
  DataInputAssociationRecord,
  DataObjectRecord,
  DataOutputAssociationRecord,
  DebuggerSelectionRecord,
  FlowNodeRecord,
  ParticipantRecord,
  SequenceFlowRecord,
} from './DebuggerSelectionRecord';

/** Build the record of an element of the diagram. What the process model does not hold is left out. */
export const ShapeMappers = {
  GenericElement: (element: Element): DebuggerSelectionRecord => ({ type: 'Generic', ...describe(element) }),

  Participant(element: Element, { processDefinitionId, hash }: ProcessInstance): ParticipantRecord {
    // A pool drawn without a process has no `processRef`, and its model id and name stay
    // undefined. The definition id and hash come from the instance, whichever pool is selected.
    const process = element.businessObject.processRef;
    return {
      type: 'Participant',
      ...describe(element),
      processModelId: process?.id,
      processModelName: process?.name,
      processDefinitionId,
      hash,
    };
  },

  DataObject(element: Element, process?: Process | null, dataObjectInstances: DataObjectInstance[] = []): DataObjectRecord {
    const dataObjectModel = findById(process?.getAllDataObjectReferences(), element.id);
    // The values keep the order in which they were passed in.
    const dataObjectValues = dataObjectInstances.filter(({ dataObjectId }) => dataObjectId === element.id);
    return { type: 'DataObject', ...describe(element, getText(dataObjectModel)), dataObjectModel, dataObjectValues };
  },

  DataInputAssociation(element: Element, process?: Process | null): DataInputAssociationRecord {
    // An input association is held by the flow node that reads the data, so the owner found is the
    // target and `sourceRef` leads to the data. For outputs below it is the other way round.
    const [target, associationModel] = findOwner(process, element.id, getInputs);
    const source = findData(process, associationModel?.sourceRef);
    return { type: 'DataInputAssociation', ...describe(element, getText(associationModel)), associationModel, source, target };
  },

  DataOutputAssociation(element: Element, process?: Process | null): DataOutputAssociationRecord {
    const [source, associationModel] = findOwner(process, element.id, getOutputs);
    const target = findData(process, associationModel?.targetRef);
    return { type: 'DataOutputAssociation', ...describe(element, getText(associationModel)), associationModel, source, target };
  },

  SequenceFlow(element: Element, process?: Process | null): SequenceFlowRecord {
    const sequenceFlowModel = findById(process?.getAllSequenceFlows(), element.id);
    const flowNodes = process?.getAllFlowNodes();
    return {
      type: 'SequenceFlow',
      ...describe(element, getText(sequenceFlowModel)),
      sequenceFlowModel,
      sourceFlowNode: findById(flowNodes, sequenceFlowModel?.sourceRef),
      targetFlowNode: findById(flowNodes, sequenceFlowModel?.targetRef),
    };
  },

  FlowNode(element: Element, process: Process, flowNodeInstance?: FlowNodeInstance): FlowNodeRecord {
    const flowNodeModel = findById(process.getAllFlowNodes(), element.id);
    return {
      type: 'FlowNode',
      ...describe(element, flowNodeModel?.documentation),
      flowNodeModel,
      flowNodeInstances: flowNodeInstance ? [flowNodeInstance] : [],
    };
  },
};

interface DebuggedDiagram {
  processInstance: ProcessInstance | null;
  processModel: Process | null;
  executions: { dataObjectValues: DataObjectInstance[]; findFlowNode(flowNodeId: string): FlowNodeRecord | null };
}

/** With what has run there. */
export function describeElement(element: Element, { processInstance, processModel, executions }: DebuggedDiagram): DebuggerSelectionRecord {
  // Comes before the assertions, so these types can be described while no instance or model is
  // loaded.
  if (element.type in genericTitles) return ShapeMappers.GenericElement(element);
  assertNotNull(processInstance, 'processInstance');
  assertNotNull(processModel, 'processModel');
  switch (element.type) {
    case 'bpmn:Participant':
      return ShapeMappers.Participant(element, processInstance);
    case 'bpmn:DataInputAssociation':
      return ShapeMappers.DataInputAssociation(element, processModel);
    case 'bpmn:DataOutputAssociation':
      return ShapeMappers.DataOutputAssociation(element, processModel);
    case 'bpmn:SequenceFlow':
      return ShapeMappers.SequenceFlow(element, processModel);
    case 'bpmn:DataObjectReference':
      return ShapeMappers.DataObject(element, processModel, executions.dataObjectValues);
    default:
      // Every type not named above is treated as a flow node. The record with its executions is
      // preferred; if there is none, one with an empty list of executions is built.
      return executions.findFlowNode(element.id) ?? ShapeMappers.FlowNode(element, processModel);
  }
}

function describe({ id, type, businessObject }: Element, documentation?: string) {
  // `??` lets an empty string stand. Mappers that pass the result of `getText` therefore never
  // reach the diagram's own text, while those that pass undefined do.
  const text = documentation ?? (businessObject.documentation?.[0]?.text as string | undefined) ?? '';
  return { id, name: businessObject.name as string | undefined, shapeType: type, documentation: text };
}

const getText = (model?: BaseElement): string => model?.documentation ?? '';

/**
 * Without an id nothing matches, so a missing reference can be passed on unchecked.
 */
const findById = <Item extends { id: string }>(items: Item[] | undefined, id?: string): Item | undefined =>
  items?.find((item) => item.id === id);

/**
 * Not every kind of flow node has associations, hence the check for the property; the others count
 * as having none.
 */
const getInputs = (flowNode: FlowNode) => ('dataInputAssociations' in flowNode ? flowNode.dataInputAssociations : []);
const getOutputs = (flowNode: FlowNode) => ('dataOutputAssociations' in flowNode ? flowNode.dataOutputAssociations : []);

function findOwner<Association extends BaseElement>(
  process: Process | null | undefined,
  id: string,
  getAssociations: (flowNode: FlowNode) => Association[],
): [owner?: FlowNode, association?: Association] {
  // Associations are reachable only through their flow nodes, so these are searched one by one
  // until the id turns up. The empty array at the end makes both destructured values undefined.
  for (const flowNode of process?.getAllFlowNodes() ?? []) {
    const association = findById(getAssociations(flowNode), id);
    if (association) return [flowNode, association];
  }
  return [];
}

function findData(process: Process | null | undefined, id?: string) {
  // Data may be declared in the process or inside an embedded sub-process, and an association may
  // point to a data object or a data store, so all of these are searched as one list.
  const containers: FlowElementsContainer[] = process ? [process, ...process.getAllEmbeddedSubProcesses()] : [];
  return findById(
    containers.flatMap(({ dataObjectReferences, dataStoreReferences }) => [...dataObjectReferences, ...dataStoreReferences]),
    id,
  );
}
