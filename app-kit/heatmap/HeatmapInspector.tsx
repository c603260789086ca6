/*
 * Shows how often the selected element or the whole process was executed, with runtimes and costs
 * where there is a selection, and offers the time range and the heatmap type for change. It keeps
 * no state: figures come from the services, the current choices from the props, and changes go out
 * through the setters.
 */
import { InspectorHeading } from '../process-instance-inspector/InspectorPanel';
import { Costs, Runtimes } from './elementFigures';
import type { HeatmapService } from './HeatmapService';
import type { ProcessCostsService } from './ProcessCostsService';
import type { RuntimeService } from './RuntimeService';
import type { ProcessModel } from './records';
import { TimePeriod } from './TimePeriod';
import type { HeatmapTimeRange } from './timeRange';

interface Props {
  processModel: ProcessModel;
  processCostsService: ProcessCostsService;
  runtimeService: RuntimeService;
  heatmapService: HeatmapService;
  /** "runtime", "processcosts" or the key of one cost. */
  heatmapType: string;
  setHeatmapType(heatmapType: string): void;
  timeRange: HeatmapTimeRange;
  setTimeRange(timeRange: HeatmapTimeRange): void;
  /** The id of the selected element. */
  selectedInstance?: string;
}

/** The figures of the selected element, and by what the diagram is coloured. */
export function HeatmapInspector({
  processModel,
  heatmapType,
  setHeatmapType,
  timeRange,
  setTimeRange,
  selectedInstance,
  ...services
}: Props) {
  const { processCostsService, heatmapService } = services;
  // Stays undefined without a selection, and also when the selected id is not that of a flow node.
  // The count below is then that of the process, though selectedInstance may still be set.
  const flowNode = processModel.flowNodes.find(({ id }) => id === selectedInstance);
  // For a flow node this counts executions that have ended, so one still running is not in it; for
  // the process it is the number of its instance records.
  const instanceCount = flowNode ? processCostsService.getInstanceCount(flowNode.id) : processCostsService.getProcessInstanceCount();
  return (
    <>
      <InspectorHeading flowNode={flowNode} process={processModel} />
      <TimePeriod timeRange={timeRange} setTimeRange={setTimeRange} />
      <div>Executed Instances: {instanceCount}</div>
      {instanceCount > 0 && <HeatmapTypeField heatmapService={heatmapService} heatmapType={heatmapType} setHeatmapType={setHeatmapType} />}
      {instanceCount > 0 && selectedInstance && <Runtimes {...services} elementId={selectedInstance} isFlowNode={Boolean(flowNode)} />}
      {selectedInstance && <Costs {...services} flowNodeId={selectedInstance} heatmapType={heatmapType} setHeatmapType={setHeatmapType} />}
    </>
  );
}

function HeatmapTypeField({
  heatmapService,
  heatmapType,
  setHeatmapType,
}: Pick<Props, 'heatmapService' | 'heatmapType' | 'setHeatmapType'>) {
  // Both ask about all flow nodes of the model, not the selected one. With neither there is
  // nothing to show, and with just one the type is named without a choice.
  const [hasRuntimes, hasCosts] = [heatmapService.hasRuntimeEntry(), heatmapService.hasCostEntry()];
  if (!hasRuntimes && !hasCosts) return null;
  if (!hasRuntimes || !hasCosts) return <div>Heatmap Type: {hasRuntimes ? 'Runtimes' : 'Costs'}</div>;
  // The type may also be the key of a single cost, which is not an option here, so anything but
  // "runtime" is shown as "processcosts".
  return (
    <label>
      Heatmap Type:
      <select
        className="app-sdk-input"
        value={heatmapType === 'runtime' ? heatmapType : 'processcosts'}
        onChange={({ target }) => setHeatmapType(target.value)}
      >
        <option value="runtime">Runtimes</option>
        <option value="processcosts">Costs</option>
      </select>
    </label>
  );
}
