/*
 * Checks the order into which `sortFlowNodeInstances` brings executions whose start times are
 * equal, so that only their links and states can tell them apart. The first test passes the sorted
 * list on to `calculateTokenHistory`, which shows whether earlier steps are found; the second
 * looks at which of two executions of one flow node comes first.
 */
import { expect, test } from 'vitest';
import { type FlowNodeInstance, FlowNodeInstanceState } from '../../engine-client/records/FlowNodeInstance';
import { calculateTokenHistory } from '../../extensions/engine-debugger/document/executions';
import { sortFlowNodeInstances } from '../../extensions/engine-debugger/engineAdapter/sortFlowNodeInstances';

/** All of them began in the same millisecond. */
function run(flowNodeId: string, flowNodeInstanceId: string, more: Partial<FlowNodeInstance> = {}): FlowNodeInstance {
  // The token names its flow node, so the expected history shows whose token was read.
  const token = { by: flowNodeId };
  const startedAt = new Date('2027-01-01');
  const instance = { flowNodeId, flowNodeInstanceId, startedAt, state: FlowNodeInstanceState.finished, startToken: token, endToken: token };
  return { ...instance, ...more } as FlowNodeInstance;
}

test('an expression reads the tokens of the steps before, also when they took no time', () => {
  // The ids run against the course of the process, so sorting by them would fail. Begin has no
  // previous step; only the `childProcessInstanceId` of Pack ties it to the steps outside.
  const steps = sortFlowNodeInstances([
    run('Start', '4'),
    run('Pack', '3', { previousFlowNodeInstanceId: '4', childProcessInstanceId: 'inside' }),
    run('Begin', '2', { processInstanceId: 'inside' }),
    run('Weigh', '1', { processInstanceId: 'inside', previousFlowNodeInstanceId: '2' }),
  ]);
  expect(calculateTokenHistory(steps, '1')).toEqual({
    current: { by: 'Weigh' },
    history: { Start: { by: 'Start' }, Pack: { by: 'Pack' }, Begin: { by: 'Begin' } },
  });
});

test('of two executions that began together the one that still waits comes first, whichever way led there', () => {
  // The waiting execution has the higher id, comes later in the list and has the shorter way from
  // Split, yet it must be found first.
  const steps = sortFlowNodeInstances([
    run('Split', '1'),
    run('Check', '2', { previousFlowNodeInstanceId: '1' }),
    run('Pay', '3', { previousFlowNodeInstanceId: '2' }),
    run('Pay', '4', { previousFlowNodeInstanceId: '1', state: FlowNodeInstanceState.suspended }),
  ]);
  expect(steps.find(({ flowNodeId }) => flowNodeId === 'Pay')?.flowNodeInstanceId).toBe('4');
});
