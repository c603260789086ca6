/*
 * Runs whole processes against a real engine through its client. Each test deploys a diagram,
 * starts instances and then compares what the engine reports about them. Because the engine goes
 * on after it has answered, states are polled for and not read once; getWaiting does this for flow
 * nodes that wait for outside help. Most tests get their engine from connect, which also closes
 * it, while the one about the state file starts its first engine by hand.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { EngineClient } from '../../engine-client/EngineClient';
import { BpmnType, EventType } from '../../engine-client/process-model/enumerations';
import { node, properties } from '../process-model/parseDiagram';
import { connect } from './connect';
import { attached, diagram, path, script } from './diagrams';
import { startEngine } from './startEngine';

/**
 * The diagrams share these two nodes, and their paths refer to them by the ids Start and End.
 */
const start = node('startEvent', 'Start');
const end = node('endEvent', 'End');
/**
 * One day is far longer than a test, so this timer ends only by being triggered by hand or
 * canceled.
 */
const timer = '<bpmn:timerEventDefinition><bpmn:timeDuration>P1D</bpmn:timeDuration></bpmn:timerEventDefinition>';
/**
 * The id equals the name, so ofMessage can refer to a message by its name.
 */
const message = (name: string) => `<bpmn:message id="${name}" name="${name}" />`;
const ofMessage = (name: string) => `<bpmn:messageEventDefinition messageRef="${name}" />`;

/** Asks until there is something: the engine goes on after it has answered. */
const findWaiting = (client: EngineClient, flowNodeId: string) =>
  expect.poll(async () => (await client.flowNodeInstances.query({ flowNodeId, state: 'suspended' })).flowNodeInstances[0]).toBeDefined();

/**
 * The polled assertion does not hand over the record, so it is queried once more after it has
 * appeared.
 */
const getWaiting = async (client: EngineClient, flowNodeId: string) => {
  await findWaiting(client, flowNodeId);
  return (await client.flowNodeInstances.query({ flowNodeId, state: 'suspended' })).flowNodeInstances[0]!;
};

/** An order above 100 needs an approval; when nobody gives it in time, another process cancels the order. */
const orders = diagram({
  Order: `${start}<bpmn:exclusiveGateway id="Check" default="Check-End" />${end}
    <bpmn:userTask id="Approve" name="Approve the order"><bpmn:extensionElements><camunda:formData>
      <camunda:formField id="note" label="For \${token.current.customer}" type="string" /></camunda:formData></bpmn:extensionElements></bpmn:userTask>
    ${attached('Late', 'Approve', timer)}
    <bpmn:callActivity id="Cancel" calledElement="Cancellation" />${node('endEvent', 'Canceled')}
    ${path('Start -> Check [token.current.amount > 100] -> Approve -> End')}${path('Check -> End')}${path('Late -> Cancel -> Canceled')}`,
  Cancellation: `${start}${script('Book', '({ canceled: token.current.customer })')}${end}${path('Start -> Book -> End')}`,
});

// With an amount of 500 the gateway leads to Approve. The timer attached there then leads to
// Cancel, which calls the process Cancellation.
test('a user task is overtaken by its timer, and the called process ends the order', async () => {
  const { client } = await connect();
  // Names are added as the notifications arrive, so the list also shows their order.
  const seen: string[] = [];
  const note = (name: string) => () => void seen.push(name);
  const options = { subscribeOnce: false };
  await client.notification.onUserTaskWaiting(note('waiting'), options);
  await client.notification.onBoundaryEventTriggered(note('timer'), options);
  await client.notification.onActivityCanceled(note('canceled'), options);
  // The promise is set up before the process starts, so its end cannot be missed. The check of the
  // id is needed because Cancellation ends as well, and earlier than Order.
  const ended = new Promise((resolve) => {
    void client.notification.onProcessEnded(({ processModelId }) => processModelId === 'Order' && resolve(seen), options);
  });
  // Notifications need the connection; starting the process sooner could lose the first of them.
  await expect.poll(() => client.applicationInfo.connected).toBe(true);

  await client.processDefinitions.persistProcessDefinitions(orders);
  const initialToken = { amount: 500, customer: 'Ada' };
  const { processInstanceId } = await client.processModels.startProcessInstance({ processModelId: 'Order', initialToken });
  const task = await getWaiting(client, 'Approve');
  // The label "For ${token.current.customer}" has been filled in from the token.
  expect(task.userTaskConfig?.formFields).toMatchObject([{ id: 'note', label: 'For Ada' }]);
  const late = await getWaiting(client, 'Late');
  await client.events.triggerTimerEvent(late.flowNodeInstanceId);
  await ended;
  // The user task is canceled before the triggered timer is announced.
  expect(seen).toEqual(['waiting', 'canceled', 'timer']);

  const { flowNodeInstances } = await client.flowNodeInstances.query({ processInstanceId });
  // Instance ids differ from run to run, so each predecessor is translated into the id of its flow
  // node. Start has none and gives undefined.
  const previous = new Map(flowNodeInstances.map((instance) => [instance.flowNodeInstanceId, instance.flowNodeId]));
  expect(
    flowNodeInstances.map((instance) => [instance.flowNodeId, instance.state, previous.get(instance.previousFlowNodeInstanceId ?? '')]),
  ).toEqual([
    ['Start', 'finished', undefined],
    ['Check', 'finished', 'Start'],
    ['Approve', 'canceled', 'Check'],
    ['Late', 'finished', 'Approve'],
    ['Cancel', 'finished', 'Late'],
    ['Canceled', 'finished', 'Cancel'],
  ]);
  // The called process shares the correlation and comes first, since newer instances are listed
  // before older ones. Order ends at Canceled; the End in its token belongs to Cancellation, whose
  // result the call activity has passed on.
  const { processInstances } = await client.processInstances.query({ correlationId: flowNodeInstances[0]!.correlationId });
  expect(processInstances).toMatchObject([
    { processModelId: 'Cancellation', parentProcessInstanceId: processInstanceId, endToken: { canceled: 'Ada' } },
    { processModelId: 'Order', state: 'finished', endToken: { result: { canceled: 'Ada' }, endEventId: 'End' } },
  ]);
  // The task was canceled by the timer, so it no longer waits and finishing it is a conflict.
  await expect(client.userTasks.finishUserTask(task.flowNodeInstanceId, {})).rejects.toMatchObject({ code: 409 });
});

test('an engine that starts on the file of another one goes on where that stopped', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'engine-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const stateFile = join(folder, 'state.json');
  // connect would keep this engine until the end of the test, but it has to be closed halfway
  // through.
  const first = await startEngine({ stateFile });
  const firstClient = new EngineClient(first.url);
  await firstClient.processDefinitions.persistProcessDefinitions(orders);
  await firstClient.processModels.startProcessInstance({ processModelId: 'Order', initialToken: { amount: 500 } });
  // Waiting for the task makes sure that the instance has got this far before the engine closes.
  // Its id is used again with the second engine.
  const task = await getWaiting(firstClient, 'Approve');
  firstClient.dispose();
  // The first engine is closed before the second one opens the same file.
  await first.close();

  const { client } = await connect({ stateFile });
  // The id from the first engine is still valid here, and the submitted values become the token
  // that reaches the end.
  await client.userTasks.finishUserTask(task.flowNodeInstanceId, { note: 'fine' });
  await expect
    .poll(async () => (await client.processInstances.query({ processModelId: 'Order' })).processInstances[0])
    .toMatchObject({ state: 'finished', endToken: { note: 'fine' } });
});

test('a failed process instance is retried with another token, whichever of its activities has failed', async () => {
  const { client } = await connect();
  // With 0 the script throws; with 2 it returns 6 / 2 = 3, so the same diagram serves for the
  // failure and for the retry.
  const divide = script('Divide', 'if (token.current.by === 0) throw new Error("Division by zero"); return 6 / token.current.by;');
  // The failing script sits in a subprocess on one branch, while a manual task waits on the other.
  const process = `${start}<bpmn:parallelGateway id="Split" /><bpmn:parallelGateway id="Join" />${node('manualTask', 'Look')}${end}
    <bpmn:subProcess id="Sub">${node('startEvent', 'In')}${divide}${node('endEvent', 'Out')}${path('In -> Divide -> Out')}</bpmn:subProcess>
    ${path('Start -> Split -> Look -> Join -> End')}${path('Split -> Sub -> Join')}`;
  await client.processDefinitions.persistProcessDefinitions(diagram({ Order: process }));
  const starting = client.processModels.startProcessInstanceAndAwaitEndEvent({ processModelId: 'Order', initialToken: { by: 0 } });
  await expect(starting).rejects.toThrow('Division by zero');
  // The subprocess has a process instance of its own. Asking for null leaves out embedded ones, so
  // only Order remains.
  const { processInstances } = await client.processInstances.query({ embeddedProcessModelId: null });
  expect(processInstances).toMatchObject([{ state: 'error', error: { message: 'Division by zero' } }]);

  const { processInstanceId } = processInstances[0]!;
  // No flow node instance is named, so the engine has to find the place to resume by itself.
  await client.processInstances.retryProcessInstance(processInstanceId, { newStartToken: { by: 2 } });
  // Join needs both branches, so Look has to be finished too before the process can end.
  await client.manualTasks.finishManualTask((await getWaiting(client, 'Look')).flowNodeInstanceId);
  await expect.poll(async () => (await client.processInstances.query({ processInstanceId })).processInstances[0]?.state).toBe('finished');
});

test('a process instance goes back into one of two branches, and the other one keeps what it did', async () => {
  const { client } = await connect();
  // Check comes after the join and fails as long as branch B has delivered no value for b.
  const check = script('Check', 'if (!token.current.b) throw new Error("No b"); return token.current;');
  // A writes its execution count into the token, which makes a second run of A visible in the
  // result.
  const process = `${start}<bpmn:parallelGateway id="Split" />${script('A', '({ a: flowNodeExecutionCount })')}${script('B', '({ b: token.current.b })')}
    <bpmn:parallelGateway id="Join" />${check}${end}${path('Start -> Split -> A -> Join -> Check -> End')}${path('Split -> B -> Join')}`;
  await client.processDefinitions.persistProcessDefinitions(diagram({ Order: process }));
  await expect(client.processModels.startProcessInstanceAndAwaitEndEvent({ processModelId: 'Order' })).rejects.toThrow('No b');

  // The record of B supplies both ids for the retry: that of the process instance and that of the
  // place to go back to.
  const { flowNodeInstances } = await client.flowNodeInstances.query({ flowNodeId: 'B' });
  const { processInstanceId, flowNodeInstanceId } = flowNodeInstances[0]!;
  // B runs again with the new token and yields { b: 7 }. A is not repeated, so its count is still
  // 1 in the final token.
  await client.processInstances.retryProcessInstance(processInstanceId, { flowNodeInstanceId, newStartToken: { b: 7 } });
  await expect
    .poll(async () => (await client.processInstances.query({ processInstanceId })).processInstances[0])
    .toMatchObject({ state: 'finished', endToken: { a: 1, b: 7 } });
});

test('a message starts a process, whose answer is the event that a gateway waited for', async () => {
  const { client } = await connect();
  const receive = (id: string, definition: string) => node('intermediateCatchEvent', id, [], [], definition);
  // The payload is an expression that the engine evaluates. It goes into XML, which is why the
  // quotation marks in the text for Reply are escaped.
  const send = (id: string, tag: string, name: string, payload: string) =>
    node(tag, id, [], [], properties({ inputValues: payload }) + ofMessage(name));
  // Ask throws Question, which starts Support; its end event Reply throws Answer, which the
  // gateway in Customer is waiting for. Think holds Support up until the test finishes it, so the
  // gateway has time to wait.
  const xml = diagram(
    {
      Customer: `${start}${send('Ask', 'intermediateThrowEvent', 'Question', '({ about: token.current.topic })')}
        <bpmn:eventBasedGateway id="Wait"><bpmn:outgoing>a</bpmn:outgoing><bpmn:outgoing>b</bpmn:outgoing></bpmn:eventBasedGateway>
        ${receive('Answered', ofMessage('Answer'))}${receive('GaveUp', timer)}${end}
        ${path('Start -> Ask -> Wait -> Answered -> End')}${path('Wait -> GaveUp -> End')}`,
      Support: `${node('startEvent', 'Asked', [], [], ofMessage('Question'))}${node('task', 'Think')}${send('Reply', 'endEvent', 'Answer', '({ reply: token.current.about + &quot;?&quot; })')}
        ${path('Asked -> Think -> Reply')}`,
    },
    message('Question') + message('Answer'),
  );
  await client.processDefinitions.persistProcessDefinitions(xml);
  // This is not awaited yet: the process ends only after Think has been finished below, so waiting
  // here would block the test.
  const answer = client.processModels.startProcessInstanceAndAwaitEndEvent({
    processModelId: 'Customer',
    initialToken: { topic: 'price' },
  });
  const { flowNodeInstanceId, processInstanceId } = await getWaiting(client, 'Think');
  await client.untypedTasks.finishTask(flowNodeInstanceId);
  // The topic travels through both messages: "price" goes out as about and returns as "price?".
  expect(await answer).toMatchObject({ endEventId: 'End', result: { reply: 'price?' } });

  // The gateway lets one event win: Answered is finished, and the timer GaveUp is canceled. The
  // process instance id is that of Support, because it was read from Think.
  const { events } = await client.events.query({ flowNodeId: ['Answered', 'GaveUp'] });
  expect(events).toMatchObject([
    { state: 'finished', eventType: EventType.messageEvent, triggeredByFlowNodeInstance: { processInstanceId, flowNodeId: 'Reply' } },
    { state: 'canceled', eventType: EventType.timerEvent },
  ]);
  // The link works in the other direction too: the start event of Support names Ask as its
  // trigger.
  const { flowNodeInstances } = await client.flowNodeInstances.query({ processInstanceId, flowNodeType: BpmnType.startEvent });
  expect(flowNodeInstances[0]).toMatchObject({ triggeredByFlowNodeInstance: { flowNodeId: 'Ask' } });
});

test('a message reaches the instance whose trigger value its payload holds', async () => {
  const { client } = await connect();
  // Both values are compared as text: an instance with order 2 waits for "No. 2", and a payload
  // with paid 2 gives the same. The backslashes keep the placeholders for the engine; otherwise
  // JavaScript would fill them in.
  const condition = properties({
    'engine.setTriggerValueInToken': `No. \${token.current.order}`,
    'engine.setTriggerValueInEventPayload': `No. \${eventPayload.paid}`,
  });
  const xml = diagram(
    {
      Order: `${start}${node('intermediateCatchEvent', 'Paid', [], [], condition + ofMessage('Payment'))}${end}${path('Start -> Paid -> End')}`,
    },
    message('Payment'),
  );
  await client.processDefinitions.persistProcessDefinitions(xml);
  for (const order of [1, 2]) await client.processModels.startProcessInstance({ processModelId: 'Order', initialToken: { order } });
  // The start tokens tell the two waiting instances apart, since everything else about them in the
  // diagram is the same.
  const getWaitingOrders = async () =>
    (await client.events.query({ flowNodeId: 'Paid', state: 'suspended' })).events.map(({ startToken }) => startToken);
  // Both instances must be waiting before the message is sent, or the remaining one would prove
  // nothing.
  await expect.poll(getWaitingOrders).toHaveLength(2);
  await client.events.triggerMessageEvent('Payment', { payload: { paid: 2 } });
  // Only order 2 matched and went on, so order 1 is still waiting.
  await expect.poll(getWaitingOrders).toEqual([{ order: 1 }]);
});
