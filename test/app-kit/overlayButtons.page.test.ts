/*
 * Draws a process diagram in the browser, lets the overlay creator mark flow nodes and add items
 * below them, and checks those items, the passed sequence flows and the callbacks behind clicks.
 * openOverlays imports the diagram first and then hands its viewer to a new creator. One test
 * draws twice with the same creator to see the first drawing replaced; the other goes through the
 * retry dialog.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createViewer } from '../../app-kit/diagram-viewer/kit';
import { BpmnViewerOverlayCreator } from '../../app-kit/overlay-buttons/BpmnViewerOverlayCreator';
import { BpmnType } from '../../engine-client/process-model/enumerations';
import { type FlowNodeInstance, FlowNodeInstanceState } from '../../engine-client/records/FlowNodeInstance';
import { ProcessInstanceState } from '../../engine-client/records/ProcessInstance';
import orders from '../engine-viewer/orders.bpmn?raw';
import { createPageRoot } from '../frame/createPageRoot';

/**
 * The instance id follows from the flow node, so two executions of Check share the id "Check 1"
 * unless more overrides it. The cast covers the fields that are left out.
 */
const execute = (flowNodeId: string, flowNodeType: BpmnType, more: Partial<FlowNodeInstance> = {}) =>
  ({
    flowNodeId,
    flowNodeType,
    flowNodeInstanceId: `${flowNodeId} 1`,
    processInstanceId: 'Process 1',
    state: FlowNodeInstanceState.finished,
    ...more,
  }) as FlowNodeInstance;

async function openOverlays() {
  // Warnings are kept off the console but still recorded, as the first test reads them.
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  onTestFinished(() => warn.mockRestore());
  const { element } = createPageRoot('width: 1200px; height: 700px');
  const viewer = createViewer();
  viewer.attachTo(element);
  await viewer.importXML(orders);
  return { creator: new BpmnViewerOverlayCreator(viewer), warn };
}

/** What stands below the flow nodes, by their id. */
const getItems = () =>
  Object.fromEntries(
    [...document.querySelectorAll('.djs-overlays:has(.bpmn-element-overlay__below)')].map((overlays) => [
      overlays.getAttribute('data-container-id'),
      [...overlays.querySelectorAll('.bpmn-element-overlay__below-item')]
        .map((item) => item.querySelector('title')?.textContent ?? item.textContent)
        .join(', '),
    ]),
  );

test('flow nodes that have run offer what can be done with them', async () => {
  const { creator, warn } = await openOverlays();
  const actions = [vi.fn(), vi.fn(), vi.fn()] as const;
  const waiting = execute('Check', BpmnType.userTask, { state: FlowNodeInstanceState.suspended });
  const executions = [
    execute('Ordered', BpmnType.startEvent, { triggeredByFlowNodeInstance: { processInstanceId: 'Sender', flowNodeInstanceId: '' } }),
    execute('Check', BpmnType.userTask),
    waiting,
    execute('IsLarge', BpmnType.exclusiveGateway),
    execute('Deliver', BpmnType.callActivity),
    execute('Gone', BpmnType.userTask),
  ];
  creator.createOverlaysFlowNodeInstances(ProcessInstanceState.running, executions, [], ...actions);
  // Check ran twice and one execution is suspended, hence the count and the task item. IsLarge has
  // an overlay without items, and Gone appears nowhere.
  await expect.poll(getItems).toEqual({ Ordered: 'open-external', Check: '2, continue task', IsLarge: '', Deliver: 'open-external' });
  const getPassedFlows = () =>
    [...document.querySelectorAll('.djs-element.connection-done')].map((flow) => flow.getAttribute('data-element-id'));
  expect(getPassedFlows().sort()).toEqual(['Flow_1', 'Flow_3', 'ToAsk']);
  await userEvent.click(document.querySelector('[data-container-id="Deliver"] .bpmn-element-overlay__below-item')!);
  expect(actions[1].mock.calls).toEqual([['']]);

  // Drawing again must clear what the first call left: IsLarge and Deliver lose their overlays,
  // Flow_3 and ToAsk their mark.
  creator.createOverlaysFlowNodeInstances(ProcessInstanceState.error, [execute('Ordered', BpmnType.startEvent), waiting], [], ...actions);
  await expect.poll(getItems).toEqual({ Ordered: 'retry from Ordered', Check: 'retry from Check, continue task' });
  expect(getPassedFlows()).toEqual(['Flow_1']);
  const warnings = warn.mock.calls.map(([text]) => text);
  expect(warnings).toContain('[@brisolm/tolvane_app_sdk]\t\tWarning: The component "FlowNodeOverlay" is deprecated.');
  // A set drops duplicates, so equal sizes mean that no warning was given twice, despite two
  // drawings.
  expect(new Set(warnings).size).toBe(warnings.length);
});

test('a retry sends the token as the user has changed it, once it is JSON', async () => {
  const { creator } = await openOverlays();
  const retry = vi.fn();
  creator.createOverlaysFlowNodeInstances(ProcessInstanceState.error, [execute('Check', BpmnType.userTask)], [], retry);
  await expect.poll(getItems).toEqual({ Check: 'retry from Check' });
  await userEvent.click(document.querySelector('.bpmn-element-overlay__below-item')!);
  const editor = page.getByRole('textbox', { name: 'Start Token' });
  const confirm = page.getByRole('button', { name: 'Retry', exact: true });

  // An exception in the click handler reaches the window as an error event; preventDefault stops
  // the browser from reporting it as uncaught.
  const reportError = vi.fn((event: ErrorEvent) => event.preventDefault());
  window.addEventListener('error', reportError, { capture: true });
  onTestFinished(() => window.removeEventListener('error', reportError, { capture: true }));
  // Nothing has been typed yet, and the execution was created without a start token, so the click
  // must end in an error and not in a retry.
  await userEvent.click(confirm);
  expect(reportError).toHaveBeenCalledOnce();
  expect(retry).not.toHaveBeenCalled();

  await userEvent.click(editor);
  // userEvent reads { and [ as the start of a key name, and doubling them types one. What is typed
  // is {"a":[1,2]}, which the editor then lays out over several lines.
  await userEvent.keyboard('{{"a":[[1,2]}');
  await expect.element(editor).toHaveValue('{\n  "a": [\n    1,\n    2\n  ]\n}');
  await userEvent.click(confirm);
  // The callback gets the parsed object and not its text.
  expect(retry.mock.calls).toEqual([['Process 1', 'Check 1', { a: [1, 2] }]]);
  await expect.element(editor).not.toBeInTheDocument();
});
