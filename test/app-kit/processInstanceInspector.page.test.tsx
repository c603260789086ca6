/*
 * Runs the process instance inspector against an engine whose answers come from one shared object.
 * The stubbed fetch reads that object on each request and notes whatever is not a GET, so the test
 * can change the engine's state midway and check which orders it received. The test goes from an
 * address with preselected instances through a retry and a finished task to leaving the page, and
 * each stage builds on the state left by the one before.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LazyProcessInstanceInspector } from '../../app-kit/process-instance-inspector/LazyProcessInstanceInspector';
import { provideSignIn } from '../../app-kit/process-instance-inspector/resolveSessionIdentity';
import { logEnvironment } from '../../engine-client/logging/Logger';
import { BpmnType } from '../../engine-client/process-model/enumerations';
import orders from '../engine-viewer/orders.bpmn?raw';
import { createPageRoot } from '../frame/createPageRoot';

/** What the engine answers, and what it was told to do. */
const engine = { processInstance: {} as object, flowNodeInstances: [] as object[], triggered: [] as object[], told: [] as unknown[] };

beforeEach(() => {
  logEnvironment.minLogLevel = 'error'; // the client notes every request
  vi.stubGlobal('fetch', async (address: string, { method, body }: RequestInit) => {
    const { pathname, search } = new URL(address);
    if (method !== 'GET') {
      // Keeps what follows /v1/ together with the query, and the body as parsed JSON. A retry is
      // noted as process_instances/1/retry?flow_node_instance_id=third.
      engine.told.push([pathname.replace(/.*\/v1\//, '') + search, JSON.parse(String(body))]);
      return new Response(null, { status: 204 });
    }
    const { processInstance, flowNodeInstances, triggered } = engine;
    if (pathname.endsWith('/process_instances/query')) return Response.json({ processInstances: [processInstance] });
    // Any other GET is taken as a query for flow node instances.
    return Response.json({ flowNodeInstances: search.includes('triggeredBy') ? triggered : flowNodeInstances });
  });
  onTestFinished(() => void vi.unstubAllGlobals());
  const request = { headers: new Headers(), getCookies: () => '', setCookie: () => {} };
  provideSignIn({ sessionUrl: '', getRequest: async () => request, readToken: async () => ({ accessToken: 'ada', sub: 'ada' }) });
});

/**
 * The start token names its own instance, so the token on display tells which instance is
 * selected.
 */
const execute = (flowNodeId: string, flowNodeInstanceId: string, flowNodeType: BpmnType, more = {}) => ({
  flowNodeId,
  flowNodeInstanceId,
  flowNodeType,
  state: 'finished',
  startToken: { of: flowNodeInstanceId },
  startedAt: '2026-01-05T08:00:00Z',
  ...more,
});

function openInspector(address: string) {
  // The address carries the selection and is set before the inspector is rendered.
  history.replaceState(null, '', `?${address}`);
  createPageRoot('height: 600px').root.render(
    <LazyProcessInstanceInspector
      processInstanceId="1"
      showFinishTaskButton
      showFlowNodeExecutionCount
      showFlowNodeInstancesListButton
      showGoToFlowNodeButton
      showProcessRetryButton
      showProcessTerminateButton
      showRetryFlowNodeInstanceButton
      showTokenInspectorButton
    />,
  );
}

/**
 * Buttons without text are named by their title; the execution count is text.
 */
const getButtons = (elementId: string) =>
  [...document.querySelectorAll(`[data-container-id="${elementId}"] button`)].map(
    (button) => button.textContent || button.getAttribute('title'),
  );
/**
 * The lookbehind leaves out the prefix, so only words such as finished remain. No match gives
 * null, a missing element undefined.
 */
const getMarkers = (elementId: string) =>
  document
    .querySelector(`[data-element-id="${elementId}"]`)
    ?.getAttribute('class')
    ?.match(/(?<=--|sequence-flow-)\w+/g);

const getParameters = (name: string) => new URLSearchParams(location.search).getAll(name);

test('a failed instance is looked at, retried with another token and followed from then on', async () => {
  const sender = { processInstanceId: '0', flowNodeId: 'Sent', flowNodeInstanceId: 'sender' };
  const start = execute('Ordered', 'start', BpmnType.startEvent, { triggeredByFlowNodeInstance: sender });
  const checks = ['second', 'first'].map((id) => execute('Check', id, BpmnType.userTask));
  Object.assign(engine, {
    processInstance: { processInstanceId: '1', processModelId: 'Order', state: 'error', startToken: { amount: 5 }, xml: orders },
    flowNodeInstances: [execute('Check', 'third', BpmnType.userTask, { state: 'error' }), ...checks, start],
  });
  // The instances are listed as third, second, first, so second shows up as 2/3. None is called
  // gone, and that parameter has to vanish from the address.
  openInspector('instance=second&instance=gone&tokenInspector=true&selected=Check');
  await expect.poll(() => getButtons('Check')).toEqual(['2/3', 'Select Instance', 'Retry Process Here']);
  expect(getButtons('Ordered')).toEqual(['Go To Triggering Flow Node', 'Retry Process Here']);
  await expect.element(page.getByRole('textbox', { name: 'Start Token' })).toHaveValue('{\n  "of": "second"\n}');
  expect(['Check', 'Flow_1', 'Flow_3'].map(getMarkers)).toEqual([['finished'], ['finished'], null]);
  expect(getParameters('instance')).toEqual(['second']);

  await userEvent.click(page.getByTitle('Select Instance'));
  await userEvent.click(page.getByRole('option', { name: 'third - error' }));
  // The first instance in the list is shown without a position in the count and without a
  // parameter in the address.
  await expect.poll(() => getButtons('Check')[0]).toBe('3');
  await expect.poll(() => getMarkers('Check')).toEqual(['error']);
  expect(getParameters('instance')).toEqual([]);

  await userEvent.click(document.querySelector('[data-container-id="Check"] [title="Retry Process Here"]')!);
  const dialog = page.getByRole('dialog');
  await userEvent.fill(dialog.getByRole('textbox'), '{"amount": 7}');
  await userEvent.click(dialog.getByRole('button', { name: 'Retry' }));
  await expect
    .poll(() => engine.told)
    .toEqual([['process_instances/1/retry?flow_node_instance_id=third', { newStartToken: { amount: 7 } }]]);
  // Nothing here reloads the page: the inspector has to notice the new state by itself. Retry
  // gives way to Finish Task once the instance runs and its task is suspended.
  engine.processInstance = { ...engine.processInstance, state: 'running' };
  engine.flowNodeInstances = [execute('Check', 'third', BpmnType.userTask, { state: 'suspended' }), ...checks, start];
  await expect.poll(() => getButtons('Check')).toEqual(['3', 'Select Instance', 'Finish Task']);
  await userEvent.click(page.getByTitle('Finish Task'));
  await expect.poll(() => engine.told.at(-1)).toEqual(['user_tasks/third/finish', {}]);

  // The listener is in place before the click that starts the navigation. preventDefault cancels
  // the navigation, which would otherwise take the page away from the running test.
  const left = new Promise<string>((resolve) => {
    const stay = (event: NavigateEvent) => {
      event.preventDefault();
      resolve(event.destination.url);
    };
    navigation.addEventListener('navigate', stay, { once: true });
  });
  await userEvent.click(page.getByTitle('Go To Triggering Flow Node'));
  // Resolving the relative address swaps the last path segment for the sender's process instance 0
  // and replaces the query.
  expect(await left).toBe(new URL('0?selected=Sent&instance=sender', location.href).href);
});
