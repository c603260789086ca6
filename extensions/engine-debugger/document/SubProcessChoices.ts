import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import { filterByType } from '../../../engine-client/process-model/Process';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';

interface Entry {
  flowNodeId: string;
  subProcesses: Entry[];
}

/**
 * Which run of each embedded sub-process the diagram shows. It is the newest, until the user chooses another, and the runs of the
 * sub-processes inside follow.
 */
export class SubProcessChoices {
  private readonly chosen = new Map<string, FlowNodeInstance>();
  private readonly chosenByUser = new Set<string>();
  private entries: Entry[] = [];

  /** `getShownInstances` gives the executions of a sub-process in the runs that are chosen around it. */
  constructor(private readonly getShownInstances: (flowNodeId: string) => FlowNodeInstance[]) {}

  setFlowNodes(flowNodes: FlowNode[]): void {
    this.entries = createEntries(flowNodes);
  }

  get(flowNodeId: string): FlowNodeInstance | undefined {
    return this.chosen.get(flowNodeId);
  }

  getProcessInstanceIds(): string[] {
    return [...this.chosen.values()].flatMap(({ childProcessInstanceId }) => childProcessInstanceId ?? []);
  }

  /** Gives the ids of the sub-processes of which something else may be shown now. */
  choose(instance: FlowNodeInstance): string[] {
    this.chosenByUser.add(instance.flowNodeId);
    this.chosen.set(instance.flowNodeId, instance);
    const entry = findEntry(this.entries, instance.flowNodeId);
    return entry ? this.revise([entry]) : [];
  }

  /** After the executions have changed. */
  reviseAll(): void {
    this.revise(this.entries);
  }

  /** From the outside in: a choice decides what there is to choose from inside. */
  private revise(entries: Entry[]): string[] {
    return entries.flatMap(({ flowNodeId, subProcesses }) => {
      const instances = this.getShownInstances(flowNodeId);
      const current = this.chosen.get(flowNodeId);
      const isSame = (other: FlowNodeInstance) =>
        other.flowNodeInstanceId === current?.flowNodeInstanceId && other.childProcessInstanceId === current.childProcessInstanceId;
      const kept = this.chosenByUser.has(flowNodeId) ? instances.find(isSame) : undefined;
      const next = kept ?? instances[0];
      if (next) this.chosen.set(flowNodeId, next);
      else this.chosen.delete(flowNodeId);
      return [flowNodeId, ...this.revise(subProcesses)];
    });
  }
}

const createEntries = (flowNodes: FlowNode[]): Entry[] =>
  filterByType(flowNodes, BpmnType.subProcess).map(({ id, flowNodes: inside }) => ({
    flowNodeId: id,
    subProcesses: createEntries(inside),
  }));

function findEntry(entries: Entry[], flowNodeId: string): Entry | undefined {
  for (const entry of entries) {
    const found = entry.flowNodeId === flowNodeId ? entry : findEntry(entry.subProcesses, flowNodeId);
    if (found) return found;
  }
  return undefined;
}
