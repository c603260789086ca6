import type { LaneSet } from '../../../engine-client/process-model/elements';

/** The name of the lane that holds a flow node; the innermost one when lanes hold lanes. */
export function findLane(laneSet: LaneSet | undefined, flowNodeId: string): string | undefined {
  for (const lane of laneSet?.lanes ?? []) {
    const found =
      findLane(lane.childLaneSet, flowNodeId) ?? (lane.flowNodeReferences.includes(flowNodeId) ? (lane.name ?? lane.id) : undefined);
    if (found) return found;
  }
}
