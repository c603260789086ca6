import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { DataObjectInstance } from '../../../engine-client/records/DataObjectInstance';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { FlowNodeRecord } from '../engineAdapter/DebuggerSelectionRecord';
import { buildMultiInstances, calculateTokenHistory, findAvailableDataObjectValues, hasFlowNodeStateChanges } from './executions';
import { SubProcessChoices } from './SubProcessChoices';

/** What has run in the process instance and in the chosen runs of its sub-processes. All lists have the newest first. */
export class ShownExecutions {
  /** Of all data objects, also in other runs. */
  dataObjectValues: DataObjectInstance[] = [];
  readonly subProcessChoices = new SubProcessChoices((flowNodeId) => this.findFlowNode(flowNodeId)?.flowNodeInstances ?? []);
  private all: FlowNodeInstance[] = [];
  /** Each flow node that has run, whether or not it is shown. */
  private flowNodes: FlowNodeRecord[] = [];

  constructor(private readonly processInstanceId: string) {}

  get flowNodeInstances(): FlowNodeInstance[] {
    const shownIds = this.getShownIds();
    return this.all.filter(({ processInstanceId }) => shownIds.has(processInstanceId));
  }

  /** The flow nodes that have run. */
  get flowNodesWithInstances(): FlowNodeRecord[] {
    const shownIds = this.getShownIds();
    return this.flowNodes.flatMap((record) => filterInstances(record, shownIds) ?? []);
  }

  /** Before the engine has told any, nothing is known. */
  get areKnown(): boolean {
    return this.all.length > 0;
  }

  /** `describe` answers null for what the diagram does not draw. Tells whether there is another execution, or one in another state. */
  update(
    flowNodeInstances: FlowNodeInstance[],
    dataObjectValues: DataObjectInstance[],
    describe: (flowNodeId: string, newest: FlowNodeInstance) => FlowNodeRecord | null,
  ): boolean {
    const previous = this.flowNodes;
    this.all = flowNodeInstances;
    this.dataObjectValues = dataObjectValues;
    const groups = Map.groupBy(flowNodeInstances, ({ flowNodeId }) => flowNodeId);
    this.flowNodes = [...groups].flatMap(([flowNodeId, instances]) => {
      const record = describe(flowNodeId, instances[0]!);
      return record ? { ...record, flowNodeInstances: instances, multiInstanceMetadata: buildMultiInstances(instances) } : [];
    });
    this.subProcessChoices.reviseAll();
    return hasFlowNodeStateChanges(previous, this.flowNodes);
  }

  /** Null when it has not run. */
  findFlowNode(flowNodeId: string): FlowNodeRecord | null {
    const record = this.flowNodes.find(({ id }) => id === flowNodeId);
    return record ? filterInstances(record, this.getShownIds()) : null;
  }

  /** Also in a run that is not shown; of a multi-instance group the newest. */
  find(id?: string): FlowNodeInstance | undefined {
    return this.all.find((instance) => instance.flowNodeInstanceId === id || instance.multiInstanceMetadataId === id);
  }

  /** Those of the chosen run of a sub-process, and of all runs inside it. */
  findProcessInstanceIdsIn(subProcessId: string): Set<string> {
    const runs = new Set([this.subProcessChoices.get(subProcessId)?.childProcessInstanceId ?? []].flat());
    const subProcessInstances = this.all.filter(({ flowNodeType }) => flowNodeType === BpmnType.subProcess);
    // a set hands out what is added while it is walked through
    for (const id of runs)
      for (const { processInstanceId, childProcessInstanceId } of subProcessInstances)
        if (processInstanceId === id && childProcessInstanceId) runs.add(childProcessInstanceId);
    return runs;
  }

  calculateTokenHistory(flowNodeInstanceId: string): { current: unknown; history: Record<string, unknown> } {
    return calculateTokenHistory(this.flowNodeInstances, flowNodeInstanceId);
  }

  findAvailableDataObjectValues(flowNodeInstance: FlowNodeInstance): Record<string, unknown> {
    return findAvailableDataObjectValues(this.flowNodeInstances, this.dataObjectValues, flowNodeInstance);
  }

  private getShownIds(): Set<string> {
    return new Set([...this.subProcessChoices.getProcessInstanceIds(), this.processInstanceId]);
  }
}

function filterInstances(record: FlowNodeRecord, processInstanceIds: Set<string>): FlowNodeRecord | null {
  const flowNodeInstances = record.flowNodeInstances.filter(({ processInstanceId }) => processInstanceIds.has(processInstanceId));
  return flowNodeInstances.length > 0 ? { ...record, flowNodeInstances } : null;
}
