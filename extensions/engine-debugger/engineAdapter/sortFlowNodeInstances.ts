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

/** The newest first, and what has not begun last. */
export function sortFlowNodeInstances(flowNodeInstances: FlowNodeInstance[]): FlowNodeInstance[] {
  const byStart = groupBy(flowNodeInstances.toSorted(compare), (instance) => `at ${getStart(instance)}`); // a record sorts mere numbers
  return Object.values(byStart).flatMap((together) => (together.length > 1 ? sortSteps(together) : together));
}

const getStart = ({ startedAt }: FlowNodeInstance): number => startedAt?.getTime() ?? Number.NEGATIVE_INFINITY;

/** What began at the same moment goes by its state. */
function compare(a: FlowNodeInstance, b: FlowNodeInstance): number {
  const [startOfA, startOfB] = [getStart(a), getStart(b)];
  if (startOfA !== startOfB) return startOfB > startOfA ? 1 : -1;
  return ranks[a.state] - ranks[b.state] || b.flowNodeInstanceId.localeCompare(a.flowNodeInstanceId);
}

/** In one millisecond a process takes several steps: what led to another is older, and so is the sub-process around it. */
function sortSteps(together: FlowNodeInstance[]): FlowNodeInstance[] {
  const named = together.flatMap((instance) =>
    [instance.flowNodeInstanceId, instance.multiInstanceMetadataId, instance.childProcessInstanceId].map((id) => ({ id, instance })),
  );
  const byId = groupBy(named, ({ id }) => id ?? '');
  const findPrevious = (step: FlowNodeInstance) =>
    [...getPreviousIds(step), step.processInstanceId].flatMap((id) => byId[id] ?? []).map(({ instance }) => instance);

  const left = [...together];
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
