import { groupBy } from 'es-toolkit';
import { type FlowNodeInstance, FlowNodeInstanceState } from '../../../engine-client/records/FlowNodeInstance';
import { getPreviousIds } from '../document/executions';

const ranks: Record<FlowNodeInstanceState, number> = {
  [FlowNodeInstanceState.error]: 1,
  [FlowNodeInstanceState.terminated]: 2,
  [FlowNodeInstanceState.suspended]: 3,
  [FlowNodeInstanceState.running]: 4,
  [FlowNodeInstanceState.canceled]: 5,
  [FlowNodeInstanceState.finished]: 6,
};

/** The newest first, and what has not begun last. In one millisecond a process takes several steps: there, what led to another is older. */
export function sortFlowNodeInstances(flowNodeInstances: FlowNodeInstance[]): FlowNodeInstance[] {
  const left = flowNodeInstances.toSorted(compare);
  const findPrevious = createSearch(left);
  const seen = new Set<FlowNodeInstance>();
  const oldestFirst = new Set<FlowNodeInstance>();
  while (left.length > 0) {
    const oldest = left.at(-1)!;
    seen.add(oldest); // also ends a way that leads back to itself
    const previous = findPrevious(oldest).filter((other) => !seen.has(other));
    if (previous.length > 0) left.push(...previous);
    else oldestFirst.add(left.pop()!);
  }
  return [...oldestFirst].reverse();
}

/** The newest first; what began at the same moment goes by its state. */
function compare(a: FlowNodeInstance, b: FlowNodeInstance): number {
  const [startOfA, startOfB] = [getStart(a), getStart(b)];
  if (startOfA !== startOfB) return startOfB > startOfA ? 1 : -1;
  return ranks[a.state] - ranks[b.state] || b.flowNodeInstanceId.localeCompare(a.flowNodeInstanceId);
}

/** Finds what led to an execution in the same millisecond: also the sub-process around it. */
function createSearch(flowNodeInstances: FlowNodeInstance[]): (instance: FlowNodeInstance) => FlowNodeInstance[] {
  // with the start: each execution after a large multi-instance group names the whole of it
  const getKey = (id: string, instance: FlowNodeInstance) => `${id} ${getStart(instance)}`;
  const named = flowNodeInstances.flatMap((instance) =>
    [instance.flowNodeInstanceId, instance.multiInstanceMetadataId, instance.childProcessInstanceId].map((id) => ({ id, instance })),
  );
  const byKey = groupBy(named, ({ id, instance }) => getKey(id ?? '', instance));
  return (step) =>
    [...getPreviousIds(step), step.processInstanceId].flatMap((id) => byKey[getKey(id, step)] ?? []).map(({ instance }) => instance);
}

const getStart = ({ startedAt }: FlowNodeInstance): number => startedAt?.getTime() ?? Number.NEGATIVE_INFINITY;
