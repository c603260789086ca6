/*
 * Splits an activity with a loop marker into executions and joins their results again. The first
 * function runs when an execution begins: it numbers the first one and, for a parallel activity,
 * enters the rest at once. The second runs when an execution ends and either enters the next one,
 * reports that others are still open, or gives the token of the whole activity. Both rely on
 * `currentLoopIndex` and on the group id to find the executions that belong together.
 */
import { randomUUID } from 'node:crypto';
import { LoopMarker } from '../../../engine-client/process-model/enumerations';
import type { ActivityBase, FlowNode } from '../../../engine-client/process-model/flowNodes';
import type { Step } from './Step';

/**
 * An activity with a loop marker runs several times: a loop until its condition holds, a multi-instance activity once for each entry of its
 * start token. Every execution is a flow node instance of its own; they share a `multiInstanceMetadataId`.
 */
export function prepareIterations({ walk, node, instance, processInstance }: Step): boolean {
  // Later executions arrive with their index already set; without this check each would open a
  // group of its own.
  if (!isLooping(node) || instance.currentLoopIndex !== undefined) return true;
  // Keeps the whole list before `startToken` is narrowed to one entry; sequential executions read
  // their entries from it.
  const group = { multiInstanceMetadataId: randomUUID(), multiInstanceStartToken: instance.startToken };
  Object.assign(instance, { ...group, currentLoopIndex: 0 });
  if (node.loopMarker === LoopMarker.Loop) return true;
  const entries = instance.startToken;
  if (!Array.isArray(entries)) throw new Error(`The start token of the multi-instance activity '${node.id}' is no list.`);
  instance.totalLoopElements = entries.length;
  instance.startToken = entries[0];
  if (node.loopMarker === LoopMarker.Parallel) {
    // With `['a', 'b', 'c']` this instance keeps 'a' as index 0, while 'b' and 'c' enter as 1 and
    // 2.
    for (const [index, entry] of entries.entries()) {
      if (index > 0) {
        const { previousFlowNodeInstanceId, totalLoopElements } = instance;
        walk.enter(processInstance, node, entry, { ...group, previousFlowNodeInstanceId, totalLoopElements, currentLoopIndex: index });
      }
    }
  }
  // False only for an empty list, where there is no entry to run.
  return entries.length > 0;
}

/** What the whole activity gives with the end of this execution; null when others are open or follow. */
export function endIteration(step: Step, result: unknown): { token: unknown } | null {
  const { walk, node, instance, processInstance } = step;
  if (!isLooping(node) || instance.currentLoopIndex === undefined) return { token: result };
  const {
    multiInstanceMetadataId,
    multiInstanceStartToken,
    previousFlowNodeInstanceId,
    totalLoopElements = 0,
    currentLoopIndex,
  } = instance;
  // A plain loop has no total either, so the marker must be checked, or it would end here with an
  // empty list.
  if (totalLoopElements === 0 && node.loopMarker !== LoopMarker.Loop) return { token: [] };
  const others = walk.store
    .getFlowNodeInstances(instance.processInstanceId)
    .filter((other) => other.multiInstanceMetadataId === multiInstanceMetadataId && other !== instance);
  // The current result is put in by a copy, and sorting by index keeps the order of the entries
  // whichever execution ends first.
  const results = [...others, { ...instance, endToken: result }]
    .sort((a, b) => a.currentLoopIndex! - b.currentLoopIndex!)
    .map(({ endToken }) => endToken);

  const next = (token: unknown) => {
    const delay = Number(node.timeoutBetweenLoopIterations ?? 0);
    walk.enter(processInstance, node, token, {
      multiInstanceMetadataId,
      multiInstanceStartToken,
      previousFlowNodeInstanceId,
      totalLoopElements: instance.totalLoopElements,
      currentLoopIndex: currentLoopIndex + 1,
      dueAt: delay > 0 ? new Date(Date.now() + delay).toISOString() : undefined,
    });
    return null;
  };
  const end = (token: unknown) => {
    for (const iteration of [...others, instance]) iteration.multiInstanceEndToken = token;
    return { token };
  };

  if (node.loopMarker === LoopMarker.Parallel) return others.every(({ state }) => state === 'finished') ? end(results) : null;
  if (node.loopMarker === LoopMarker.Sequential) {
    // The number of results is also the next index: after two of three entries, entry 2 follows.
    return results.length < totalLoopElements ? next((multiInstanceStartToken as unknown[])[results.length]) : end(results);
  }
  const condition = node.loopInstanceBreakCondition;
  // Checked after an execution, so a loop runs at least once, and exactly once without a
  // condition. Its token is the last result, not the list.
  if (!condition || step.evaluateCondition(condition, result, { loopResults: results })) return end(result);
  const limit = Number(node.maxLoopIterations ?? 0);
  // Zero or a missing value means no limit. With 3, a condition that holds after the third
  // execution still ends the loop normally.
  if (limit > 0 && results.length >= limit) throw new Error(`The loop '${node.id}' has not ended after ${limit} iterations.`);
  return next(result);
}

const isLooping = (node: FlowNode): node is FlowNode & ActivityBase => 'loopMarker' in node && node.loopMarker !== undefined;
