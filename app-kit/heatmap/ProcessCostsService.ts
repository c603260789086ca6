import { readCosts, readNumber, type Thresholds } from './customProperties';
import { getProcessCosts } from './getProcessCosts';
import type { FlowNode, StoredFlowNodeInstance, StoredProcessInstanceRecord } from './records';

export interface CostResult extends Thresholds {
  total: number;
  /** How often the formula gave no number. These executions don't count in the average. */
  errors: number;
  average: number;
}

/** What the executions of each flow node have cost, by the formulas in its custom properties. */
export class ProcessCostsService {
  /** The entries of all records, one record after the other. */
  private readonly flowNodeInstances: StoredFlowNodeInstance[];
  private readonly costResultsByFlowNodeId = new Map<string, Map<string, CostResult>>();
  private readonly instanceCounter = new Map<string, number>();

  constructor(
    private readonly instances: StoredProcessInstanceRecord[],
    flowNodes: FlowNode[],
  ) {
    this.flowNodeInstances = instances.flatMap(({ process_instance }) => process_instance.flowNodeInstances ?? []);
    const costs = new Map(flowNodes.map(({ id, customProperties }) => [id, readCosts(customProperties)]));
    const firstEntries = new Map<unknown, StoredFlowNodeInstance>();
    const history: Record<string, unknown> = {};
    const dataObjects: Record<string, unknown> = {};
    for (const entry of this.flowNodeInstances) {
      const { id, flowNodeInstanceId, flowNodeExitedAt, endToken, writtenDataObjectValues } = entry;
      if (!firstEntries.has(flowNodeInstanceId)) firstEntries.set(flowNodeInstanceId, entry);
      if (flowNodeExitedAt) {
        const flowNodeExecutionCount = this.getInstanceCount(id) + 1;
        this.instanceCounter.set(id, flowNodeExecutionCount);
        const currentFlowNode = firstEntries.get(flowNodeInstanceId);
        const params = { currentFlowNode, token: { current: endToken ?? {}, history }, dataObjects, flowNodeExecutionCount };
        for (const [key, { formula, ...thresholds }] of costs.get(id) ?? [])
          if (formula) this.addCosts(id, key, thresholds, getProcessCosts(formula, params));
      }
      // from here on: an execution does not see what it left itself
      history[id] = endToken ?? history[id];
      Object.assign(dataObjects, writtenDataObjectValues);
    }
  }

  /** How often the flow node was executed. */
  getInstanceCount(flowNodeId: string): number {
    return this.instanceCounter.get(flowNodeId) ?? 0;
  }

  /** Which execution of its flow node this one is, the first being 1. */
  getFlowNodeExecutionCount(flowNodeId: string, flowNodeInstanceId: string): number {
    const executed = this.flowNodeInstances.filter(({ id, flowNodeExitedAt }) => id === flowNodeId && flowNodeExitedAt);
    return executed.findIndex((entry) => entry.flowNodeInstanceId === flowNodeInstanceId) + 1;
  }

  getCostsForFlowNodeId(flowNodeId: string): Map<string, CostResult> {
    return this.costResultsByFlowNodeId.get(flowNodeId) ?? new Map();
  }

  getAllProcessCosts(): Map<string, Map<string, CostResult>> {
    return this.costResultsByFlowNodeId;
  }

  getProcessInstanceCount(): number {
    return this.instances.length;
  }

  private addCosts(flowNodeId: string, key: string, thresholds: Thresholds, costs: string): void {
    const results = this.getCostsForFlowNodeId(flowNodeId);
    const result = results.get(key) ?? { ...thresholds, total: 0, errors: 0, average: 0 };
    const value = readNumber(costs);
    if (value === undefined) result.errors++;
    else result.total += value;
    result.average = result.total / (this.getInstanceCount(flowNodeId) - result.errors) || 0;
    this.costResultsByFlowNodeId.set(flowNodeId, results.set(key, result));
  }
}
