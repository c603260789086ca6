/*
 * Turns an element picked on the canvas into a record that also carries its counterpart from the
 * engine's parsed definition. The shape type decides the kind of record, and the counterpart is
 * found by id. The type field lets callers tell the kinds apart, but the model field can be
 * undefined in any kind that has one, for instance while no definition is loaded. Such records do
 * not update themselves and must be created again when the definition changes.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import type {
  DataInputAssociation,
  DataObjectReference,
  DataOutputAssociation,
  SequenceFlow,
} from '../../../engine-client/process-model/elements';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import type { Process } from '../../../engine-client/process-model/Process';
import type { ProcessDefinition } from '../../engine-core/shared/ProcessDefinition';
import { genericTitles } from '../shared/genericTitles';

/** An element of the canvas, together with what the engine makes of it: that part is missing for what the engine does not know. */
export type SelectedElementRecord = {
  id: string;
  name?: string;
  /** As the canvas names it, such as "bpmn:UserTask" or "label". */
  shapeType: string;
  /**
   * An empty string when there is none, so readers need no check for undefined.
   */
  documentation: string;
} & (
  | { type: 'Generic' }
  | { type: 'DataObjectReference'; dataObjectReferenceModel?: DataObjectReference }
  | { type: 'DataInputAssociation'; associationModel?: DataInputAssociation }
  | { type: 'DataOutputAssociation'; associationModel?: DataOutputAssociation }
  | { type: 'FlowNode'; flowNodeModel?: FlowNode }
  | { type: 'Participant'; processModel?: Process }
  | { type: 'SequenceFlow'; sequenceFlowModel?: SequenceFlow }
);

/**
 * Does not fail without a definition: the optional calls give undefined, and the record is made
 * from the canvas alone.
 */
export function createSelectedElementRecord(element: Element, definition: ProcessDefinition | null): SelectedElementRecord {
  const { id, type: shapeType, businessObject } = element;
  const base = { id, name: businessObject.name as string | undefined, shapeType };
  const hasId = (other: { id: string }) => other.id === id;
  // Checked before the switch, so a type listed in genericTitles never reaches the cases below.
  // Its documentation comes from the canvas, since no engine model is looked up for it.
  if (shapeType in genericTitles) return { ...base, type: 'Generic', documentation: businessObject.documentation?.[0]?.text ?? '' };
  switch (shapeType) {
    case 'bpmn:DataObjectReference': {
      const dataObjectReferenceModel = definition?.getAllDataObjectReferences().find(hasId);
      return {
        ...base,
        type: 'DataObjectReference',
        dataObjectReferenceModel,
        documentation: dataObjectReferenceModel?.documentation ?? '',
      };
    }
    case 'bpmn:Participant': {
      // A pool may refer to no process. The id is then undefined, no process matches it and the
      // documentation becomes empty.
      const processId = businessObject.processRef?.id;
      const processModel = definition?.processes.find((process) => process.id === processId);
      // This is the text of the pool, not of its process, which has its own in processModel.
      const documentation = processId && definition?.participants.find(hasId)?.documentation;
      return { ...base, type: 'Participant', processModel, documentation: documentation || '' };
    }
    case 'bpmn:DataInputAssociation': {
      const associationModel = findAssociation(definition, 'dataInputAssociations', id);
      return { ...base, type: 'DataInputAssociation', associationModel, documentation: associationModel?.documentation ?? '' };
    }
    case 'bpmn:DataOutputAssociation': {
      const associationModel = findAssociation(definition, 'dataOutputAssociations', id);
      return { ...base, type: 'DataOutputAssociation', associationModel, documentation: associationModel?.documentation ?? '' };
    }
    case 'bpmn:SequenceFlow': {
      const sequenceFlowModel = definition?.getAllSequenceFlows().find(hasId);
      return { ...base, type: 'SequenceFlow', sequenceFlowModel, documentation: sequenceFlowModel?.documentation ?? '' };
    }
    default: {
      // Takes every shape type not handled above. If no flow node has the id, the record still
      // says "FlowNode", with its model undefined and its documentation empty.
      const flowNodeModel = definition?.getAllFlowNodes().find(hasId);
      return { ...base, type: 'FlowNode', flowNodeModel, documentation: flowNodeModel?.documentation ?? '' };
    }
  }
}

/**
 * Pairs each property name with its element type, so that findAssociation returns the right kind
 * for the name it is given.
 */
interface Associations {
  dataInputAssociations: DataInputAssociation[];
  dataOutputAssociations: DataOutputAssociation[];
}

function findAssociation<Name extends keyof Associations>(
  definition: ProcessDefinition | null,
  name: Name,
  id: string,
): Associations[Name][number] | undefined {
  // Associations are kept on the flow nodes, so the lists of all nodes are joined before the
  // search. Nodes with [a], no such property and [b, c] give [a, b, c]. Without a definition the
  // whole chain yields undefined.
  return definition
    ?.getAllFlowNodes()
    .flatMap((flowNode): Associations[Name][number][] => (flowNode as Partial<Associations>)[name] ?? [])
    .find((association) => association.id === id);
}
