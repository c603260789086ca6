import { type FlowNodeInstance, FlowNodeInstanceState } from '../../../engine-client/records/FlowNodeInstance';

const ranks: Record<FlowNodeInstanceState, number> = {
  [FlowNodeInstanceState.error]: 1,
  [FlowNodeInstanceState.terminated]: 2,
  [FlowNodeInstanceState.suspended]: 3,
  [FlowNodeInstanceState.running]: 4,
  [FlowNodeInstanceState.canceled]: 5,
  [FlowNodeInstanceState.finished]: 6,
};

/** The newest first; what began at the same moment goes by its state, and what has not begun comes last. */
export function compareFlowNodeInstances(a: FlowNodeInstance, b: FlowNodeInstance): number {
  const [startOfA, startOfB] = [a, b].map(({ startedAt }) => startedAt?.getTime() ?? Number.NEGATIVE_INFINITY) as [number, number];
  if (startOfA !== startOfB) return startOfB > startOfA ? 1 : -1;
  return ranks[a.state] - ranks[b.state] || b.flowNodeInstanceId.localeCompare(a.flowNodeInstanceId);
}
