import type { BPMNViewerHandle } from '../diagram-viewer/BPMNViewer';
import type { HeatmapStatus } from '../diagram-viewer/heatmapColors';
import { readProcessCostThresholds, readRuntimeThresholds, type Thresholds } from './customProperties';
import type { ProcessCostsService } from './ProcessCostsService';
import type { RuntimeService } from './RuntimeService';
import type { ProcessModel } from './records';

export interface HeatmapEntry {
  /** Missing where there is no runtime or no threshold to rate it by. */
  status?: HeatmapStatus;
  /** Milliseconds for a runtime, and for costs what the formulas count. The thresholds are of the same kind. */
  referenceRuntime: number;
  warningThreshold?: number;
  criticalThreshold?: number;
  warningSource?: ThresholdSource;
  criticalSource?: ThresholdSource;
}

type ThresholdSource = 'Flow Node' | 'Process';

/** Rates the flow nodes of a process model by their runtimes and costs, and colours them on a diagram. */
export class HeatmapService {
  /** By the id of the flow node, then by "runtime" or the key of a cost. */
  private readonly heatmapInfo = new Map<string, Map<string, HeatmapEntry>>();
  private readonly activeCostKeyPerNode = new Map<string, string>();
  /** The diagram that is coloured, if any, and by what. */
  private bpmnViewer: BPMNViewerHandle | null = null;
  private heatmapType = 'runtime';

  constructor(runtimeService: RuntimeService, processCostsService: ProcessCostsService, processModel: ProcessModel) {
    this.rateFlowNodes(runtimeService, processCostsService, processModel);
  }

  /** Rates again, and colours the diagram accordingly. */
  updateHeatmapService(runtimeService: RuntimeService, processCostsService: ProcessCostsService, processModel: ProcessModel): void {
    this.bpmnViewer?.clearHeatmap([...this.heatmapInfo.keys()]);
    this.heatmapInfo.clear();
    this.rateFlowNodes(runtimeService, processCostsService, processModel);
    if (this.bpmnViewer) this.applyHeatmap(true, this.heatmapType, { viewer: this.bpmnViewer });
  }

  getHeatmapInfoForId(elementId: string): Map<string, HeatmapEntry> {
    return this.heatmapInfo.get(elementId) ?? new Map();
  }

  hasRuntimeEntry(): boolean {
    return [...this.heatmapInfo.values()].some((entries) => entries.has('runtime'));
  }

  hasCostEntry(): boolean {
    return [...this.heatmapInfo.keys()].some((elementId) => this.getCostKeys(elementId).length > 0);
  }

  hasMultipleCostEntries(flowNodeId: string): boolean {
    return this.getCostKeys(flowNodeId).length > 1;
  }

  /** The costs by which the flow node can be coloured. */
  getCostKeys(flowNodeId: string): string[] {
    return [...this.getHeatmapInfoForId(flowNodeId).keys()].filter((key) => !key.startsWith('runtime'));
  }

  /** The cost by which the flow node is coloured: the one that was chosen for it, else its first. */
  getActiveCostKey(flowNodeId: string): string | undefined {
    const costKeys = this.getCostKeys(flowNodeId);
    const chosen = this.activeCostKeyPerNode.get(flowNodeId);
    return chosen !== undefined && costKeys.includes(chosen) ? chosen : costKeys[0];
  }

  /**
   * Colours a whole diagram by runtimes ("runtime") or costs (any other type), or takes the colours away; or shows another cost, whose key
   * is the type, for a single flow node of the diagram that is coloured already.
   */
  applyHeatmap(show: boolean, type: string, { viewer, flowNodeId = '' }: { viewer?: BPMNViewerHandle; flowNodeId?: string }): void {
    if (!viewer) {
      const status = this.getHeatmapInfoForId(flowNodeId).get(type)?.status;
      if (!status) return;
      this.activeCostKeyPerNode.set(flowNodeId, type);
      this.bpmnViewer?.showHeatmap({ [flowNodeId]: status });
      return;
    }
    this.bpmnViewer = show ? viewer : null;
    this.heatmapType = type;
    viewer.clearHeatmap([...this.heatmapInfo.keys()]);
    if (show) viewer.showHeatmap(this.getStatuses(type));
  }

  private getStatuses(type: string): Record<string, HeatmapStatus> {
    const statuses: Record<string, HeatmapStatus> = {};
    for (const [flowNodeId, entries] of this.heatmapInfo) {
      const status = entries.get(type === 'runtime' ? type : (this.getActiveCostKey(flowNodeId) ?? ''))?.status;
      if (status) statuses[flowNodeId] = status;
    }
    return statuses;
  }

  private rateFlowNodes(runtimeService: RuntimeService, processCostsService: ProcessCostsService, processModel: ProcessModel): void {
    const processRuntime = readRuntimeThresholds(processModel.customProperties);
    const processCosts = readProcessCostThresholds(processModel.customProperties);
    for (const { id, customProperties } of processModel.flowNodes) {
      const entries = new Map<string, HeatmapEntry>();
      const runtime = createEntry(readRuntimeThresholds(customProperties), processRuntime);
      if (runtime) {
        // not `getStats`, which answers with the process's runtime for a flow node that never ran
        const average = runtimeService.runtimeStatsById.get(id)?.average;
        const isRated = average !== undefined && (runtime.warningThreshold || runtime.criticalThreshold);
        entries.set('runtime', isRated ? { ...runtime, status: getStatus(runtime, average) } : runtime);
      }
      for (const [key, costs] of processCostsService.getCostsForFlowNodeId(id)) {
        const entry = createEntry(costs, processCosts);
        if (entry && key !== 'runtime') entries.set(key, { ...entry, status: getStatus(entry, costs.average) });
      }
      this.heatmapInfo.set(id, entries);
    }
  }
}

/** Null without a reference, and when the flow node would be critical before it gets its warning. */
function createEntry(own: Thresholds, ofProcess: Thresholds): HeatmapEntry | null {
  const { reference } = own;
  if (!reference) return null;
  const [warningThreshold, warningSource] = getThreshold(reference, own.warning, ofProcess.warning);
  const [criticalThreshold, criticalSource] = getThreshold(reference, own.critical, ofProcess.critical);
  if (warningThreshold && criticalThreshold && criticalThreshold < warningThreshold) return null;
  return { referenceRuntime: reference, warningThreshold, warningSource, criticalThreshold, criticalSource };
}

/** A flow node's own 0 means that it has no threshold, whatever holds for the process. */
function getThreshold(reference: number, own?: number, ofProcess?: number): [threshold?: number, source?: ThresholdSource] {
  const fraction = own ?? ofProcess;
  return fraction ? [reference * fraction, own === undefined ? 'Process' : 'Flow Node'] : [];
}

function getStatus({ warningThreshold, criticalThreshold }: HeatmapEntry, value: number): HeatmapStatus {
  if (criticalThreshold && value >= criticalThreshold) return 'Critical';
  return warningThreshold && value >= warningThreshold ? 'Warning' : 'Stable';
}
