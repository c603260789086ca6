import type {
  DataInputAssociation,
  DataObjectReference,
  DataOutputAssociation,
  DataStoreReference,
  SequenceFlow,
} from '../../../engine-client/process-model/elements';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import type { DataObjectInstance } from '../../../engine-client/records/DataObjectInstance';
import type { FlowNodeInstance, FlowNodeInstanceState } from '../../../engine-client/records/FlowNodeInstance';

interface ElementRecord {
  /** Of the element on the diagram. */
  id: string;
  name?: string;
  /** For example "bpmn:UserTask". */
  shapeType: string;
  /** Empty when there is none. */
  documentation: string;
}

/** The executions of one multi-instance or loop activity that belong together. */
export interface MultiInstanceGroup {
  multiInstanceId: string;
  /** The worst of its members. */
  state: FlowNodeInstanceState;
  startedAt?: Date;
  startToken: unknown;
  endToken: unknown;
}

export interface ParticipantRecord extends ElementRecord {
  type: 'Participant';
  processModelId?: string;
  processModelName?: string;
  processDefinitionId: string;
  hash?: string;
}

export interface DataObjectRecord extends ElementRecord {
  type: 'DataObject';
  dataObjectModel?: DataObjectReference;
  dataObjectValues: DataObjectInstance[];
}

export interface DataInputAssociationRecord extends ElementRecord {
  type: 'DataInputAssociation';
  associationModel?: DataInputAssociation;
  source?: DataObjectReference | DataStoreReference;
  target?: FlowNode;
}

export interface DataOutputAssociationRecord extends ElementRecord {
  type: 'DataOutputAssociation';
  associationModel?: DataOutputAssociation;
  source?: FlowNode;
  target?: DataObjectReference | DataStoreReference;
}

export interface SequenceFlowRecord extends ElementRecord {
  type: 'SequenceFlow';
  sequenceFlowModel?: SequenceFlow;
  sourceFlowNode?: FlowNode;
  targetFlowNode?: FlowNode;
}

export interface FlowNodeRecord extends ElementRecord {
  type: 'FlowNode';
  /** Missing when the element is not part of the executed process. */
  flowNodeModel?: FlowNode;
  /** The newest first. */
  flowNodeInstances: FlowNodeInstance[];
  multiInstanceMetadata?: MultiInstanceGroup[];
}

/** A selected element of the diagram with what the engine knows of it. */
export type DebuggerSelectionRecord =
  | (ElementRecord & { type: 'Generic' })
  | ParticipantRecord
  | DataObjectRecord
  | DataInputAssociationRecord
  | DataOutputAssociationRecord
  | SequenceFlowRecord
  | FlowNodeRecord;

export function assertIsFlowNode(record: DebuggerSelectionRecord): asserts record is FlowNodeRecord {
  if (record.type !== 'FlowNode') throw new Error('Expected a FlowNode.');
}
