/*
 * Runs the client against an engine started within the test, over real HTTP and a real socket. One
 * test takes a diagram from deployment through its user task to the end, the other takes the
 * engine away and brings it back on the same port. Whatever a test starts puts its own ending into
 * a shared list, which is worked off after the test. What happens in the engine arrives later than
 * the call that caused it, hence the polling.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { EngineClient } from '../../engine-client/EngineClient';
import { rootAccessIdentity } from '../../engine-client/identity/Identity';
import { startEngine } from '../engine/startEngine';

process.env.minLogLevel = 'error';

const ends: (() => unknown)[] = [];
afterEach(async () => {
  // Emptying the list with splice keeps one test's endings out of the next. They run backwards, so
  // a client is disposed before the engine it talks to closes.
  for (const end of ends.splice(0).reverse()) await end();
});

async function start(options?: Parameters<typeof startEngine>[0]) {
  const engine = await startEngine(options);
  const client = new EngineClient(engine.url);
  ends.push(engine.close, () => client.dispose());
  return { engine, client };
}

/**
 * The definition and the process in it have different ids: deployments are listed as
 * Order_Definition, while an instance is started with the process id Order.
 */
const order = `<?xml version="1.0" encoding="UTF-8"?>
<bpmn:definitions xmlns:bpmn="http://www.omg.org/spec/BPMN/20100524/MODEL" id="Order_Definition" targetNamespace="http://bpmn.io/schema/bpmn">
  <bpmn:collaboration id="Collaboration_1"><bpmn:participant id="Participant_1" name="Order" processRef="Order" /></bpmn:collaboration>
  <bpmn:process id="Order" name="Order" isExecutable="true">
    <bpmn:startEvent id="Start"><bpmn:outgoing>Flow_1</bpmn:outgoing></bpmn:startEvent>
    <bpmn:sequenceFlow id="Flow_1" sourceRef="Start" targetRef="Check" />
    <bpmn:userTask id="Check" name="Check"><bpmn:incoming>Flow_1</bpmn:incoming><bpmn:outgoing>Flow_2</bpmn:outgoing></bpmn:userTask>
    <bpmn:sequenceFlow id="Flow_2" sourceRef="Check" targetRef="End" />
    <bpmn:endEvent id="End"><bpmn:incoming>Flow_2</bpmn:incoming></bpmn:endEvent>
  </bpmn:process>
</bpmn:definitions>`;

test('a diagram is deployed, started and its user task finished, and listeners follow it', async () => {
  const { engine, client } = await start();
  const [started, ended] = [vi.fn(), vi.fn()];
  await client.notification.onProcessStarted(started);
  await client.notification.onProcessEnded(ended);
  // The listeners must be connected before anything starts, or the start event could pass before
  // the socket is there to carry it.
  await expect.poll(() => client.applicationInfo.connected).toBe(true);

  await client.processDefinitions.persistProcessDefinitions(order);
  const { processDefinitions } = await client.processDefinitions.getAll();
  expect(processDefinitions).toEqual([expect.objectContaining({ processDefinitionId: 'Order_Definition', deployedAt: expect.any(Date) })]);
  // The deployment is the first request the engine has recorded, although two subscriptions came
  // before it. No identity was given, so the root identity must be in the headers.
  expect(engine.requests[0]).toMatchObject({
    method: 'POST',
    url: '/dornel_engine/api/v1/process_definitions',
    headers: { authorization: `Bearer ${rootAccessIdentity.token}`, 'user-id': rootAccessIdentity.userId },
  });

  const { processInstanceId } = await client.processDefinitions.startProcessInstance({ processModelId: 'Order' });
  // Gives undefined until the process has reached its user task, so the poll below simply asks
  // again.
  const findTask = async () => (await client.userTasks.query({ processInstanceId })).userTasks[0];
  await expect.poll(findTask).toMatchObject({ flowNodeId: 'Check', startedAt: expect.any(Date) });
  await client.userTasks.finishUserTask((await findTask())!.flowNodeInstanceId, { approved: true });
  await expect.poll(() => ended.mock.calls).toEqual([[expect.objectContaining({ processInstanceId })]]);
  expect(started.mock.calls).toEqual([[expect.objectContaining({ processInstanceId })]]);

  await expect(client.processDefinitions.getById('Unknown')).rejects.toMatchObject({ code: 404 });
});

test('subscriptions outlive the engine, also when the token they were made with has expired', async () => {
  const { engine, client } = await start({ users: { old: { userId: 'ann' }, new: { userId: 'ann' } } });
  const [root, ann] = [vi.fn(), vi.fn()];
  await client.notification.onProcessDeployed(root);
  await client.notification.onProcessDeployed(ann, { identity: { userId: 'ann', token: 'old' } });
  // An ordinary request is enough to show the client a newer token for ann; her subscription was
  // made with the old one and is not touched here.
  await client.processModels.getAll({ identity: { userId: 'ann', token: 'new' } });
  await expect.poll(() => client.applicationInfo.connected).toBe(true);

  await engine.close();
  await expect.poll(() => client.applicationInfo.connected).toBe(false);
  // The port is taken from the old address, since the client goes on trying there. The new engine
  // is given no user for the token old, so ann's listener depends on the switch to new.
  const again = await startEngine({ port: Number(new URL(engine.url).port), users: { new: { userId: 'ann' } } });
  ends.push(again.close);
  await expect.poll(() => client.applicationInfo.connected).toBe(true);
  await expect.poll(() => client.applicationInfo.isSocketConnected({ userId: 'ann', token: 'new' })).toBe(true);
  await client.processDefinitions.persistProcessDefinitions(order);
  // One deployment must give one call per listener: none lost in the restart, none doubled by
  // subscribing again.
  await expect.poll(() => [root, ann].map((listener) => listener.mock.calls.length)).toEqual([1, 1]);
});
