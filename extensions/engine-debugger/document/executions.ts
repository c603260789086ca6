/*
 * Derives facts from lists of executions and data object values: multi-instance groups, state
 * changes, and the tokens and values available to one execution. The functions keep no state and
 * leave the lists they are given unchanged. They rely on the order, since whatever stands after an
 * execution counts as older.
 */
import type { DataObjectInstance } from '../../../engine-client/records/DataObjectInstance';
import { type FlowNodeInstance, FlowNodeInstanceState as State } from '../../../engine-client/records/FlowNodeInstance';
import type { FlowNodeRecord, MultiInstanceGroup } from '../engineAdapter/DebuggerSelectionRecord';

// All lists of executions have the newest first.

const worstFirst = [State.terminated, State.error, State.canceled, State.suspended, State.running, State.finished];

export const isActive = ({ state }: FlowNodeInstance): boolean => state === State.running || state === State.suspended;

/** Of single executions, or of multi-instance groups as a whole. */
export const getPreviousIds = ({ previousFlowNodeInstanceId }: FlowNodeInstance): string[] =>
  previousFlowNodeInstanceId?.split(';').filter(Boolean) ?? [];

/**
 * A previous id can name a whole group: the set {"m1"} matches each execution whose multi-instance
 * id is "m1".
 */
export const isNamedBy = (ids: Set<string>, { flowNodeInstanceId, multiInstanceMetadataId }: FlowNodeInstance): boolean =>
  ids.has(flowNodeInstanceId) || (multiInstanceMetadataId !== undefined && ids.has(multiInstanceMetadataId));

export function buildMultiInstances(flowNodeInstances: FlowNodeInstance[]): MultiInstanceGroup[] {
  const members = flowNodeInstances.filter(({ multiInstanceMetadataId }) => multiInstanceMetadataId);
  const groups = Map.groupBy(members, ({ multiInstanceMetadataId }) => multiInstanceMetadataId!);
  return [...groups].map(([multiInstanceId, instances]) => {
    const states = instances.map(({ state }) => state);
    // A missing start becomes 0, and one such member leaves the whole group without a start time.
    // Otherwise the earliest start counts.
    const starts = instances.map(({ startedAt }) => startedAt?.getTime() ?? 0);
    // A group has at least one member, and the newest provides both tokens.
    const { multiInstanceStartToken: startToken, multiInstanceEndToken: endToken } = instances[0]!;
    // The worst state of a member stands for the group: finished, running and error together give
    // error.
    return {
      multiInstanceId,
      state: worstFirst.find((state) => states.includes(state)) ?? states[0]!,
      startedAt: starts.includes(0) ? undefined : new Date(Math.min(...starts)),
      startToken,
      endToken,
    };
  });
}

export function hasFlowNodeStateChanges(previous: FlowNodeRecord[], current: FlowNodeRecord[]): boolean {
  const getStates = (records: FlowNodeRecord[]) =>
    new Map(records.flatMap(({ flowNodeInstances }) => flowNodeInstances.map((instance) => [instance.flowNodeInstanceId, instance.state])));
  const [before, after] = [getStates(previous), getStates(current)];
  // With equal sizes, an execution replaced by another is still noticed, because the new id has no
  // earlier state.
  return before.size !== after.size || [...after].some(([id, state]) => before.get(id) !== state);
}

/** The tokens that an expression at this execution could read. */
export function calculateTokenHistory(
  flowNodeInstances: FlowNodeInstance[],
  flowNodeInstanceId: string,
): { current: unknown; history: Record<string, unknown> } {
  // For an unknown id the index is -1: the slice then starts at 0 and takes the whole list, and
  // the current token is empty.
  const index = flowNodeInstances.findIndex((instance) => instance.flowNodeInstanceId === flowNodeInstanceId);
  const ended = flowNodeInstances.slice(index + 1).filter((instance) => !isActive(instance));
  if (ended.length === 0) return { current: {}, history: {} };
  // Oldest first, so that a later execution of the same flow node overwrites the earlier one: end
  // tokens 1 and then 2 leave 2. The filter made a new array, so reversing it does not disturb the
  // caller's list.
  const history = Object.fromEntries(ended.reverse().map(({ flowNodeId, endToken }) => [flowNodeId, endToken ?? {}]));
  return { current: flowNodeInstances[index]?.startToken ?? {}, history };
}

/** The values that data objects had when this execution began, by their ids. */
export function findAvailableDataObjectValues(
  flowNodeInstances: FlowNodeInstance[],
  dataObjectValues: DataObjectInstance[],
  { flowNodeInstanceId, previousFlowNodeInstanceId }: FlowNodeInstance,
): Record<string, unknown> {
  if (!previousFlowNodeInstanceId) return {};
  const index = flowNodeInstances.findIndex((instance) => instance.flowNodeInstanceId === flowNodeInstanceId);
  // Walks back from the nearest older execution to the first that wrote a value. That value and
  // those older than it count, the newest for each data object. With executions e4, e3, e2, e1 and
  // values x=3 by e4, y=2 by e2, x=1 by e1, e3 finds e2, starts at index 1 and gets x=1 and y=2.
  for (const older of flowNodeInstances.slice(index + 1)) {
    // The writer of a value can be several ids joined by semicolons, so one matching part is
    // enough.
    const start = dataObjectValues.findIndex((value) => value.flowNodeInstanceId.split(';').includes(older.flowNodeInstanceId));
    if (start >= 0)
      return Object.fromEntries(
        dataObjectValues
          .slice(start)
          .reverse()
          .map(({ dataObjectId, value }) => [dataObjectId, value]),
      );
  }
  return {};
}
