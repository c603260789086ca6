/*
 * Draws single panes of the debugger without an engine and compares their visible text line by
 * line. A helper builds the smallest context a pane can be drawn from, lets each case override
 * parts of it, renders at once and turns the result into lines. One test draws every pane with the
 * defaults alone; the table then gives values to single panes and lists the exact lines expected.
 */
import '../../components/styles/workbench.css';
import { flushSync } from 'react-dom';
import { expect, test } from 'vitest';
import { Icon } from '../../components/frame/Icon';
import type { EngineDebuggerDocumentModel } from '../../extensions/engine-debugger/document/EngineDebuggerDocumentModel';
import { paneForms } from '../../extensions/engine-debugger/panes/paneForms';
import type { PaneName } from '../../extensions/engine-debugger/panes/paneTable';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import { createPageRoot } from '../frame/createPageRoot';
import { createTestHalvek } from '../workbench/createTestHalvek';

/**
 * What a case may override. Each part is spread over the defaults in drawPane, so a case names
 * only the fields that matter to it.
 */
interface Values {
  /** The flow node as the diagram defines it. */
  element?: object;
  /** Its chosen execution. */
  instance?: object;
  /**
   * The process instance that the debugger shows; by default a running one of Order.
   */
  processInstance?: object;
  /**
   * Adds to or replaces members of the engine stub, such as flags for what it supports.
   */
  engine?: object;
  /**
   * Spread last over the whole model, so a key given here replaces the default instead of being
   * merged into it.
   */
  model?: object;
}

/** Every line that a pane shows: a field as "label: value". */
function drawPane(name: PaneName, { element = {}, instance = {}, processInstance = {}, engine = {}, model = {} }: Values = {}): string[] {
  const { halvek } = createTestHalvek();
  halvek.icons.setComponent(Icon);
  const flowNodeInstance = { flowNodeInstanceId: 'a1-b2', flowNodeId: 'Task', state: 'running', ...instance };
  // A decoy: it comes first in the record but is not the chosen execution. A pane that simply
  // takes the first one would show this error and fail the comparison.
  const newer = { ...flowNodeInstance, flowNodeInstanceId: 'c3', error: { message: 'Of another execution' } };
  const record = {
    type: 'FlowNode',
    id: 'Task',
    shapeType: 'bpmn:Task',
    flowNodeModel: element,
    flowNodeInstances: [newer, flowNodeInstance],
  };
  // Holds just what the panes read, hence the casts. The user is ada, which decides what the
  // reservation panes offer.
  const context = {
    quarrow: halvek,
    editorDocument: { uri: 'debugger' } as EditorDocument,
    processInstance: { processInstanceId: 'p1', processModelId: 'Order', state: 'running', ...processInstance } as never,
    model: {
      engineUrl: 'http://engine',
      engine: {
        user: { userId: 'ada', token: '' },
        findProcessInstancesTriggeredBy: async () => [],
        findEventsContinuedBy: async () => [],
        ...engine,
      },
      selectedElements: [record],
      executions: { flowNodeInstances: [flowNodeInstance], dataObjectValues: [] },
      choice: {
        // The older execution is the chosen one, whichever flow node is asked for.
        getSelectedFlowNodeInstanceByFlowNode: () => flowNodeInstance,
        getSelectableDataObjectInstancesByDataObject: () => [],
        getSelectedDataObjectInstanceByDataObject: () => undefined,
      },
      ...model,
    } as unknown as EngineDebuggerDocumentModel,
  };
  let failure: unknown;
  // An error thrown while drawing is reported to this callback and not to the caller, so it is
  // kept here and thrown again below.
  const { root, element: container } = createPageRoot('', { onUncaughtError: (error) => (failure = error) });
  // Makes React draw before the next line runs; otherwise the container would still be empty and
  // failure unset.
  flushSync(() => root.render(paneForms[name].draw(context)));
  if (failure) throw failure;
  // The values of inputs are not part of innerText, so each input is replaced by its value as
  // text. Passwords become ***, which shows that the pane hides them; checkboxes stay and add no
  // text.
  for (const input of container.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>('input, textarea'))
    if (input.type !== 'checkbox') input.replaceWith(`: ${input.type === 'password' ? '***' : input.value}`);
  // biome-ignore lint/performance/useDomNodeTextContent: the lines count
  const text = container.innerText.replaceAll('\u00a0', ' ').replace(/\s*:(?= |$)/gm, ':');
  // By now a colon that stood on a line of its own has been pulled up to its label, so "Error
  // Code" and ": E7" make one line. Runs of line breaks count as one, and an empty value leaves
  // just "label:".
  return text.split(/\n+/).map((line) => line.trim());
}

test('no pane fails where the engine and the diagram say nothing', () => {
  // The name is passed as the message, so a failure tells which pane it was.
  for (const name of Object.keys(paneForms) as PaneName[]) expect(() => drawPane(name), name).not.toThrow();
});

/**
 * Months count from 0, so this is 1 March, 10:00 local time. With PT5M the timer pane must show
 * 10:05:00.
 */
const startedAt = new Date(2026, 2, 1, 10);
/**
 * Only Yes has a condition; the others get false there. With No as the default flow, Maybe is left
 * with neither and shows its name alone.
 */
const flows = ['Yes', 'No', 'Maybe'].map((id) => ({
  id,
  targetRef: `To${id}`,
  conditionExpression: id === 'Yes' && { expression: 'total > 5' },
}));
/**
 * The flows lead to ToYes, ToNo and ToMaybe, and the pane is expected to show the names of these
 * targets, not their ids.
 */
const processModel = {
  getAllSequenceFlows: () => flows,
  getAllFlowNodes: () => flows.map(({ targetRef: id }) => ({ id, name: `Say ${id}` })),
};
/**
 * Reserved by ada, the user of the stub engine, who may therefore cancel it.
 */
const reserved = { actualOwnerId: 'ada' };

// The reservation rows cover who may act: an unreserved task can be taken unless it is assigned to
// others, ada can cancel her own reservation while the task runs, and that of grace only if the
// engine is used as root. The timer rows show that a cycle gets no calculated time.
test.each<[name: PaneName, values: Values, lines: string[]]>([
  [
    'TimerEventDefinition',
    { element: { timerEventDefinition: { timerType: 'duration', value: 'token.wait' } }, instance: { eventName: 'PT5M', startedAt } },
    [
      'Timer Type: Duration',
      'Timer Value (Evaluated): PT5M',
      'Timer Value (Definition): token.wait',
      'Calculated Execution Time: 2026-03-01 10:05:00',
    ],
  ],
  [
    'TimerEventDefinition',
    {
      element: { timerEventDefinition: { timerType: 'cycle', value: '* * * * *' } },
      instance: { startedAt },
      model: { processModel: { id: 'Order' } },
    },
    [
      'Timer Type',
      'Show in Cyclic Timers: Cronjob',
      'Timer Value (Evaluated):',
      'Timer Value (Definition): * * * * *',
      'Calculated Execution Time:',
    ],
  ],
  [
    'ExclusiveSplitGateway',
    { element: { outgoing: ['Yes', 'No', 'Maybe'], defaultOutgoingSequenceFlowId: 'No' }, model: { processModel } },
    ['Say ToYes', 'total > 5', 'Say ToNo', 'Default Flow', 'Say ToMaybe'],
  ],
  [
    'HttpServiceTaskAuthorization',
    {
      element: { extensionElements: { camundaExtensionProperties: [{ name: 'quarrow.paramAuthorization', value: 'token.key' }] } },
      instance: { httpServiceTaskData: { headers: { Authorization: 'Bearer s3cret' } } },
    },
    ['Authorization (Evaluated): ***', 'Authorization (Definition): token.key'],
  ],
  [
    'ErrorEndEventDefinition',
    {
      element: { errorEventDefinition: { code: 'E7', message: 'token.why' } },
      instance: { error: { message: 'No money' } },
      engine: { supportsRuntimeExpressionInErrorMessage: true },
    },
    ['Error Code: E7', 'Error Message (Definition): token.why', 'Error Message (Evaluated): No money'],
  ],
  ['UserTaskReservation', {}, ['User Task has not been reserved by anybody.', 'Reserve for yourself']],
  [
    'UserTaskReservation',
    { instance: { userTaskConfig: { assignedUserIds: ['grace'] } } },
    ['User Task has not been reserved by anybody.'],
  ],
  ['UserTaskReservation', { instance: reserved }, ['Reserved by User: ada', 'Cancel Reservation']],
  ['UserTaskReservation', { instance: { ...reserved, state: 'finished' } }, ['Reserved by User: ada']],
  ['UserTaskReservation', { instance: { actualOwnerId: 'grace' } }, ['Reserved by User: grace']],
  [
    'UserTaskReservation',
    { instance: { actualOwnerId: 'grace' }, engine: { isUsedAsRoot: true } },
    ['Reserved by User: grace', 'Cancel Reservation'],
  ],
  [
    'ProcessInstanceError',
    { processInstance: { error: Object.assign(new Error('No money'), { code: 402, stack: 'at Pay' }) } },
    ['{', '"message": "No money",', '"code": 402,', '"name": "Error",', '"additionalInformation": {}', '}', 'Show Stack'],
  ],
  [
    'FlowNodeInstanceError',
    { instance: { error: { message: 'No truck', additionalInformation: 'at Ship' } } },
    ['{', '"message": "No truck",', '"additionalInformation": "at Ship"', '}', 'Show Stack'],
  ],
])('%s says what matters (%#)', (name, values, lines) => {
  expect(drawPane(name, values)).toEqual(lines);
});
