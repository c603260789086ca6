/*
 * Joins two sources into one flat object: the engine's record of a deployment and the definitions
 * parsed from its XML. The constructor copies everything once and gathers lanes and data stores
 * from all processes. The getters for events, flow nodes, sequence flows and data objects instead
 * ask each process anew on every call, and give the results in the order of the processes.
 */
import type { Definitions } from '../../../engine-client/process-model/Definitions';
import type {
  DataObjectReference,
  DataStoreReference,
  Lane,
  Participant,
  SequenceFlow,
} from '../../../engine-client/process-model/elements';
import type { EndEvent, FlowNode, StartEvent } from '../../../engine-client/process-model/flowNodes';
import type { Process } from '../../../engine-client/process-model/Process';
import type { DeployedProcessDefinition } from '../../../engine-client/records/DeployedProcessDefinition';

/** A deployed diagram: what the engine notes about it, and what its XML says. */
export class ProcessDefinition {
  readonly id: string;
  readonly displayName: string;
  readonly exporter?: string;
  readonly exporterVersion?: string;
  readonly deployedAt: Date;
  readonly deployedByUserId: string;
  readonly hash: string;
  /** Only when it was asked for. */
  readonly xml?: string;
  readonly processes: Process[];
  readonly participants: Participant[];
  readonly lanes: Lane[];
  readonly dataStores: DataStoreReference[];

  constructor(definitions: Definitions, deployed: DeployedProcessDefinition) {
    this.id = deployed.processDefinitionId;
    // The same value as id; the diagram's definitions are not asked for a name.
    this.displayName = deployed.processDefinitionId;
    this.exporter = definitions.exporter;
    this.exporterVersion = definitions.exporterVersion;
    this.deployedAt = deployed.deployedAt;
    this.deployedByUserId = deployed.deployedByUserId;
    this.hash = deployed.hash;
    this.xml = deployed.xml;
    this.processes = definitions.processes;
    // Participants belong to the collaboration, not to a process, so definitions must have one
    // even if its list is empty.
    this.participants = definitions.collaboration.participants;
    // A process without a laneSet adds nothing: one process with two lanes and another without a
    // laneSet give two lanes.
    this.lanes = this.processes.flatMap(({ laneSet }) => laneSet?.lanes ?? []);
    this.dataStores = this.processes.flatMap(({ dataStoreReferences }) => dataStoreReferences);
  }

  getAllStartEvents(): StartEvent[] {
    return this.processes.flatMap((process) => process.getStartEvents());
  }

  getAllEndEvents(): EndEvent[] {
    return this.processes.flatMap((process) => process.getEndEvents());
  }

  getAllFlowNodes(): FlowNode[] {
    return this.processes.flatMap((process) => process.getAllFlowNodes());
  }

  getAllSequenceFlows(): SequenceFlow[] {
    return this.processes.flatMap((process) => process.getAllSequenceFlows());
  }

  getAllDataObjectReferences(): DataObjectReference[] {
    return this.processes.flatMap((process) => process.getAllDataObjectReferences());
  }

  /**
   * Gives the array built in the constructor itself, so a caller that sorts or changes it changes
   * dataStores too.
   */
  getAllDataStores(): DataStoreReference[] {
    return this.dataStores;
  }
}
