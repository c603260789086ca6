/*
 * Holds the engine's records in memory and, when it has a file, writes them there as one JSON
 * text. The constructor reads the file back and rebuilds the maps. Getters hand out the records
 * themselves, which the walk changes in place, so a change lasts only when `saveSoon` or `save` is
 * called after it. Flow node instances stand in two indexes, which the methods for adding and
 * removing keep in step.
 */
import { readFileSync, renameSync, writeFileSync } from 'node:fs';
import { NotFoundError } from '../../../engine-client/errors/errors';
import type { Correlation, Cronjob, DataObjectInstance, FlowNodeInstance, ProcessDefinition, ProcessInstance } from './records';

/**
 * Maps become arrays here, as JSON would turn a Map into an empty object. Diagrams need pairs
 * because the XML doesn't contain its own hash; the other records carry their ids.
 */
interface StoredState {
  diagrams: [hash: string, xml: string][];
  definitions: ProcessDefinition[];
  processInstances: ProcessInstance[];
  flowNodeInstances: FlowNodeInstance[];
  dataObjectInstances: DataObjectInstance[];
  correlations: Correlation[];
  cronjobs: Cronjob[];
}

/**
 * All that the engine knows. Its records say everything about a running instance, so that an engine that starts on the same file goes on
 * where the last one stopped.
 */
export class Store {
  /** The XML of every version that was ever deployed, by its hash. */
  readonly diagrams = new Map<string, string>();
  readonly definitions = new Map<string, ProcessDefinition>();
  readonly processInstances = new Map<string, ProcessInstance>();
  readonly correlations = new Map<string, Correlation>();
  dataObjectInstances: DataObjectInstance[] = [];
  cronjobs: Cronjob[] = [];
  private readonly flowNodeInstances = new Map<string, FlowNodeInstance>();
  /**
   * The same records as in `flowNodeInstances`, in the order in which they were added.
   */
  private readonly byProcessInstance = new Map<string, FlowNodeInstance[]>();
  /**
   * Set only while a save is due.
   */
  private saving: NodeJS.Timeout | undefined;

  constructor(private file?: string) {
    const state = file ? readState(file) : null;
    // With a file that doesn't exist yet the store begins empty, and the first save creates it.
    if (!state) return;
    for (const [hash, xml] of state.diagrams) this.diagrams.set(hash, xml);
    for (const definition of state.definitions) this.definitions.set(definition.processDefinitionId, definition);
    for (const instance of state.processInstances) this.processInstances.set(instance.processInstanceId, instance);
    for (const instance of state.flowNodeInstances) this.addFlowNodeInstance(instance);
    for (const correlation of state.correlations) this.correlations.set(correlation.correlationId, correlation);
    this.dataObjectInstances = state.dataObjectInstances;
    this.cronjobs = state.cronjobs;
  }

  /**
   * Expects an id that is new: the list of siblings is not searched for duplicates.
   */
  addFlowNodeInstance(instance: FlowNodeInstance): void {
    this.flowNodeInstances.set(instance.flowNodeInstanceId, instance);
    const siblings = this.byProcessInstance.get(instance.processInstanceId);
    if (siblings) siblings.push(instance);
    else this.byProcessInstance.set(instance.processInstanceId, [instance]);
  }

  getProcessInstance(id: string): ProcessInstance {
    const instance = this.processInstances.get(id);
    if (!instance) throw new NotFoundError(`There is no process instance '${id}'.`);
    return instance;
  }

  findFlowNodeInstance(id: string): FlowNodeInstance | null {
    return this.flowNodeInstances.get(id) ?? null;
  }

  getFlowNodeInstances(processInstanceId: string): FlowNodeInstance[] {
    // A copy of the list, so that callers can add or remove instances while they loop over it.
    return [...(this.byProcessInstance.get(processInstanceId) ?? [])];
  }

  getAllFlowNodeInstances(): FlowNodeInstance[] {
    return [...this.flowNodeInstances.values()];
  }

  getActiveFlowNodeInstances(processInstanceId?: string): FlowNodeInstance[] {
    // With an id, the process instance need not be running itself; without one, only running ones
    // are searched.
    const owners = processInstanceId
      ? [processInstanceId]
      : this.getRunningProcessInstances().map((instance) => instance.processInstanceId);
    return owners.flatMap((id) => this.getFlowNodeInstances(id).filter(isActive));
  }

  getRunningProcessInstances(): ProcessInstance[] {
    return [...this.processInstances.values()].filter(({ state }) => state === 'running');
  }

  getChildren(processInstanceId: string): ProcessInstance[] {
    return [...this.processInstances.values()].filter((instance) => instance.parentProcessInstanceId === processInstanceId);
  }

  removeFlowNodeInstances(instances: FlowNodeInstance[]): void {
    // Compares by object identity, so the instances have to be the store's own records, not
    // copies.
    const removed = new Set(instances);
    for (const { flowNodeInstanceId } of removed) this.flowNodeInstances.delete(flowNodeInstanceId);
    for (const id of new Set(instances.map((instance) => instance.processInstanceId))) {
      this.byProcessInstance.set(
        id,
        this.getFlowNodeInstances(id).filter((instance) => !removed.has(instance)),
      );
    }
  }

  /** Removes an instance with all that it left behind, its children included. */
  removeProcessInstance(processInstanceId: string): void {
    // Children go first and take their own children along. The correlation stays.
    for (const child of this.getChildren(processInstanceId)) this.removeProcessInstance(child.processInstanceId);
    // Before the next line, which drops the list that is read here.
    this.removeFlowNodeInstances(this.getFlowNodeInstances(processInstanceId));
    this.byProcessInstance.delete(processInstanceId);
    this.dataObjectInstances = this.dataObjectInstances.filter((instance) => instance.processInstanceId !== processInstanceId);
    this.processInstances.delete(processInstanceId);
  }

  /**
   * Creates the correlation when it is missing, so asking for an unknown id adds a record.
   */
  getCorrelation(correlationId: string): Correlation {
    let correlation = this.correlations.get(correlationId);
    if (!correlation) {
      correlation = { correlationId, createdAt: new Date().toISOString(), metadata: {} };
      this.correlations.set(correlationId, correlation);
    }
    return correlation;
  }

  /** To be called after changes; writes the file once for a burst of them. */
  saveSoon(): void {
    // A running timer is kept, not restarted: changes after 0, 40 and 90 ms are all written at
    // about 100 ms, and a steady stream of changes can't put the save off.
    if (this.file) this.saving ??= setTimeout(() => this.save(), 100);
  }

  /** Saves for the last time: the file may belong to the next engine then. */
  close(): void {
    this.save();
    this.file = undefined;
  }

  save(): void {
    clearTimeout(this.saving);
    // Without this `saveSoon` would take the old timer for a pending one and never set another.
    this.saving = undefined;
    if (!this.file) return;
    const state: StoredState = {
      diagrams: [...this.diagrams],
      definitions: [...this.definitions.values()],
      processInstances: [...this.processInstances.values()],
      flowNodeInstances: this.getAllFlowNodeInstances(),
      dataObjectInstances: this.dataObjectInstances,
      correlations: [...this.correlations.values()],
      cronjobs: this.cronjobs,
    };
    writeFileSync(`${this.file}.new`, JSON.stringify(state)); // renamed when it is whole, so that a crash leaves the old one
    renameSync(`${this.file}.new`, this.file);
  }
}

/**
 * The other states are final. The walk relies on this to ignore a second end of the same flow
 * node.
 */
export const isActive = ({ state }: FlowNodeInstance): boolean => state === 'running' || state === 'suspended';

function readState(file: string): StoredState | null {
  try {
    return JSON.parse(readFileSync(file, 'utf8')) as StoredState;
  } catch (error) {
    // Only a missing file counts as a fresh start. A damaged or unreadable one throws, so that the
    // next save doesn't replace it with an empty state.
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return null;
    throw new Error(`The engine's state file can't be read: ${file}`, { cause: error });
  }
}
