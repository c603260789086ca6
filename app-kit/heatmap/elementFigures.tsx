/*
 * Draws the figures of one selected element: its runtimes and its costs, with a rating wherever
 * the heatmap has an entry for them. Plain figures come from the runtime and costs services, while
 * status and thresholds come from the heatmap service. Both sections pass their values through
 * Rating and Figure, which drop lines without a value, so callers need not check each one.
 */
import { type ReactNode, useReducer } from 'react';
import { formatDuration } from './formatDuration';
import type { HeatmapEntry, HeatmapService } from './HeatmapService';
import type { ProcessCostsService } from './ProcessCostsService';
import type { RuntimeService } from './RuntimeService';

interface RuntimesProps {
  runtimeService: RuntimeService;
  heatmapService: HeatmapService;
  elementId: string;
  isFlowNode: boolean;
}

export function Runtimes({ runtimeService, heatmapService, elementId, isFlowNode }: RuntimesProps) {
  // a flow node without figures of its own has none; any other element stands for the process
  const stats = isFlowNode ? runtimeService.runtimeStatsById.get(elementId) : runtimeService.getStats(elementId);
  // Figures and entry can exist without each other, so the section disappears when both are
  // missing. With an entry alone, the three durations format to an empty text and their lines are
  // left out.
  const entry = heatmapService.getHeatmapInfoForId(elementId).get('runtime');
  if (!stats && !entry) return null;
  return (
    <section>
      <h4>Runtimes</h4>
      <Figure name="Shortest Runtime">{formatDuration(stats?.shortest)}</Figure>
      <Figure name="Longest Runtime">{formatDuration(stats?.longest)}</Figure>
      <Figure name="Average Runtime">{formatDuration(stats?.average)}</Figure>
      {entry && <Rating entry={entry} reference={formatDuration(entry.referenceRuntime)} format={formatDuration} />}
    </section>
  );
}

interface CostsProps {
  processCostsService: ProcessCostsService;
  heatmapService: HeatmapService;
  heatmapType: string;
  setHeatmapType(heatmapType: string): void;
  flowNodeId: string;
}

export function Costs({ processCostsService, heatmapService, flowNodeId, heatmapType, setHeatmapType }: CostsProps) {
  // Serves to force a drawing, as the active cost key is kept in the heatmap service, where React
  // does not notice a change.
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const costs = [...processCostsService.getCostsForFlowNodeId(flowNodeId)];
  if (costs.length === 0) return null;
  const entries = heatmapService.getHeatmapInfoForId(flowNodeId);
  // Sets the type for the whole viewer, then has the heatmap drawn with this cost for this flow
  // node, and last redraws the select, whose value is read from the service. Redrawing is needed
  // because setting an unchanged type causes no drawing.
  const showCost = (key: string) => {
    setHeatmapType(key);
    heatmapService.applyHeatmap(true, key, { flowNodeId });
    redraw(); // the type may have been this one already, chosen for another flow node
  };
  return (
    <section>
      <h4>Costs</h4>
      {heatmapType !== 'runtime' && heatmapService.hasMultipleCostEntries(flowNodeId) && (
        <select
          className="app-sdk-input"
          aria-label="Costs"
          value={heatmapService.getActiveCostKey(flowNodeId)}
          onChange={({ target }) => showCost(target.value)}
        >
          {heatmapService.getCostKeys(flowNodeId).map((key) => (
            <option key={key}>{key}</option>
          ))}
        </select>
      )}
      {costs.map(([key, { total, errors, average }]) => {
        const entry = key === 'runtime' ? undefined : entries.get(key); // under that name is the entry of the runtime
        // Twelve significant digits hide the rounding errors of a sum: 0.1 + 0.2 gives
        // 0.30000000000000004 and is shown as 0.3. A count of zero errors becomes null, so its
        // line is left out.
        return (
          <div key={key}>
            <h5>{key}</h5>
            <Figure name="Total">{Number(total.toPrecision(12))}</Figure>
            <Figure name="Errors">{errors || null}</Figure>
            <Figure name="Average Cost">{average.toFixed(2)}</Figure>
            {entry && <Rating entry={entry} reference={entry.referenceRuntime} format={(cost) => cost.toFixed(2)} />}
          </div>
        );
      })}
    </section>
  );
}

interface RatingProps {
  entry: HeatmapEntry;
  reference: ReactNode;
  format(threshold: number): string;
}

/**
 * Serves runtimes and costs alike: the caller supplies the reference ready to show and a format
 * for the thresholds. A threshold that is undefined yields no line, otherwise its source follows
 * in parentheses.
 */
function Rating({ entry, reference, format }: RatingProps) {
  const { status, warningThreshold, warningSource, criticalThreshold, criticalSource } = entry;
  return (
    <>
      <Figure name="Reference Value">{reference}</Figure>
      <Figure name="Status">{status}</Figure>
      <Figure name="Warning Threshold">{warningThreshold && `${format(warningThreshold)} (${warningSource})`}</Figure>
      <Figure name="Critical Threshold">{criticalThreshold && `${format(criticalThreshold)} (${criticalSource})`}</Figure>
    </>
  );
}

/** A line, unless there is nothing to tell. */
const Figure = ({ name, children }: { name: string; children: ReactNode }) =>
  children !== undefined &&
  children !== null &&
  children !== '' && (
    <div>
      {name}: {children}
    </div>
  );
