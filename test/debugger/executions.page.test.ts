/*
 * Checks which executions the diagram counts as belonging to the path that is still active. Each
 * case writes its executions in a short notation, which is parsed into full records and handed to
 * the function under test; the ids it returns are joined and compared, order included.
 */
import { expect, test } from 'vitest';
import { BpmnType } from '../../engine-client/process-model/enumerations';
import { type FlowNodeInstance, FlowNodeInstanceState } from '../../engine-client/records/FlowNodeInstance';
import { getActiveTokenChainInstanceIds } from '../../extensions/engine-debugger/document/executions';

/** "B <A running" came after A; "*G" belongs to a multi-instance group, ">run" has started a process instance, and "@run" is in it. */
const read = (text: string): FlowNodeInstance => {
  // Gives the text behind the mark, or undefined if no part starts with it. Parts are separated by
  // spaces, so "<A;B" stays one value with both predecessors.
  const find = (mark: string) =>
    text
      .split(' ')
      .find((part) => part.startsWith(mark))
      ?.slice(1);
  // A state is looked for anywhere in the text, so ids must not contain the name of one. The id
  // run is fine, as it is not the whole of running. Without a state the execution is finished.
  const state = Object.values(FlowNodeInstanceState).find((name) => text.includes(name)) ?? FlowNodeInstanceState.finished;
  const [id = ''] = text.split(' ');
  return {
    flowNodeInstanceId: id,
    flowNodeId: id,
    flowNodeType: BpmnType.untypedTask,
    state,
    previousFlowNodeInstanceId: find('<'),
    multiInstanceMetadataId: find('*'),
    childProcessInstanceId: find('>'),
    processInstanceId: find('@') ?? 'Order',
    processModelId: 'Order',
    processDefinitionId: 'Shop',
    correlationId: '',
    ownerId: '',
  };
};

// Finished branches drop out only while something else is still open: in the first row A and AEnd
// go because B waits, in the second everything has ended and only the canceled Timer goes. In the
// last row Sub takes In with it, which belongs to the instance run that Sub has started.
test.each([
  ['a branch that has ended, while another waits', 'Split, A <Split, AEnd <A, B <Split suspended', 'Split, B'],
  ['a branch that was given up, when all has ended', 'Split, A <Split, End <A, Timer <Split canceled', 'Split, A, End'],
  ['nothing before a join and a multi-instance activity', 'A, B, Join <A;B, C1 <Join *C, C2 <Join *C, End <C', 'A, B, Join, C1, C2, End'],
  ['no earlier round of a loop', 'C1 *C, C2 *C suspended', 'C1, C2'],
  [
    'nothing in a sub-process that has ended, while the process goes on',
    'Sub >run, In @run, Out <In @run, Next <Sub running',
    'Sub, In, Out, Next',
  ],
  ['a sub-process with all in it on a branch that has ended', 'Split, Sub <Split >run, In @run, B <Split running', 'Split, B'],
])('the diagram leaves out %s', (_what, executions, shown) => {
  expect([...getActiveTokenChainInstanceIds(executions.split(', ').map(read))].join(', ')).toBe(shown);
});
