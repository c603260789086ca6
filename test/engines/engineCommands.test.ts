import { expect, test } from 'vitest';
import { connect } from '../engine/connect';
import { diagram, path } from '../engine/diagrams';
import { node } from '../process-model/parseDiagram';
import { openEngineWorkbench } from './openEngineWorkbench';

const file = '/w/order.bpmn';
const uri = `file://${file}`;
const order = diagram({ Order: `${node('startEvent', 'Start')}${node('userTask', 'Pack')}${path('Start -> Pack')}` });

const deployments = [
  ['engine.deployBpmnFromFile', [uri]],
  ['engineMenubar.quickDeployCurrentProcess', []],
  ['engineMenubar.quickDeployAndStartCurrentProcessInDebugger', []],
] as const;

test.each([
  ['refuses', { answer: { status: 403, text: JSON.stringify({ message: 'You may not deploy.' }) } }],
  ['breaks off', { dropsAnswer: true }],
])('a deployment that the engine %s is never reported as success', async (_name, disturbance) => {
  const { engine } = await connect();
  const { halvek, run, questions, getNotifications } = await openEngineWorkbench(engine, { [file]: order });
  halvek.editors.focusOrOpenEditorDocument(uri);
  engine.disturb({ route: 'persistProcessDefinitions', ...disturbance });
  for (const [command, args] of deployments) {
    questions.length = 0;
    await run(command, ...args);
    await expect.poll(() => questions.at(-1)).toBe('Deployment failed');
  }
  expect(getNotifications()).toEqual([]);
  expect(halvek.engines.getLastDeploymentTargetUrl()).toBeNull();
  expect(engine.requests.filter(({ route }) => route === 'startProcessInstance')).toEqual([]);
});

test('a diagram whose tab is closed before the engine has answered is deployed and started all the same', async () => {
  const { engine, client } = await connect();
  const { halvek, run } = await openEngineWorkbench(engine, { [file]: order });
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(uri);
  const isAsked = () => engine.requests.some(({ route }) => route === 'persistProcessDefinitions');
  const closing = expect
    .poll(isAsked)
    .toBe(true)
    .then(() => halvek.editors.closeEditorDocument(editorDocument));
  engine.disturb({ route: 'persistProcessDefinitions', until: closing });
  await run('engineMenubar.quickDeployAndStartCurrentProcessInDebugger');
  expect(halvek.editors.getOpenEditorDocuments()).toEqual([]);
  expect((await client.processInstances.query({ processModelId: 'Order' })).totalCount).toBe(1);
});

test('a deployed diagram is overwritten only when the user was asked', async () => {
  const { engine, client } = await connect();
  await client.processDefinitions.persistProcessDefinitions(order);
  const readXml = async () => (await client.processDefinitions.getById('Shop', { includeXml: true })).xml;
  const changed = order.replace('userTask', 'manualTask').replace('userTask', 'manualTask');
  const { run, questions, answers } = await openEngineWorkbench(engine, { [file]: changed });

  await run('engine.deployBpmnFromFile', uri);
  expect(questions).toEqual(['Process already exists on target engine']);
  expect(await readXml()).toBe(order);

  // the engine can't say whether it has the diagram
  engine.disturb({ route: 'getProcessDefinitionById', times: 1, answer: { status: 503, text: '' } });
  await run('engine.deployBpmnFromFile', uri);
  expect(questions).toHaveLength(2);
  expect(await readXml()).toBe(order);

  answers.push({ response: 'proceed' });
  await run('engine.deployBpmnFromFile', uri);
  expect(await readXml()).toBe(changed);
});

test('nothing is terminated, deleted or removed before the user has agreed', async () => {
  const { engine, client } = await connect();
  const { run, answers, halvek } = await openEngineWorkbench(engine);
  await client.processDefinitions.persistProcessDefinitions(order);
  const { processInstanceId } = await client.processModels.startProcessInstance({ processModelId: 'Order' });
  const findInstance = async () => (await client.processInstances.query({ processInstanceId })).processInstances[0];
  const args = async () => ({
    engineUrl: engine.url,
    processInstance: await findInstance(),
    processInstancesToTerminate: [await findInstance()],
    processInstancesToDelete: [await findInstance()],
    processDefinitionId: 'Shop',
    processDefinitionIds: ['Shop', 'Shop'],
    processModelIds: ['Order', 'Other'],
  });
  const countDefinitions = async () => (await client.processDefinitions.getAll()).totalCount;

  for (const command of ['engine.terminateProcessInstance', 'engine.terminateMultipleProcessInstances']) await run(command, await args());
  expect((await findInstance())?.state).toBe('running');
  answers.push({ response: 'terminate' });
  await run('engine.terminateProcessInstance', await args());
  expect((await findInstance())?.state).toBe('terminated');

  for (const command of ['engine.deleteProcessInstanceAndCloseAffectedEditors', 'engine.deleteMultipleProcessInstances'])
    await run(command, await args());
  expect(await findInstance()).toBeDefined();
  answers.push({ response: 'Delete' });
  await run('engine.deleteProcessInstanceAndCloseAffectedEditors', await args());
  expect(await findInstance()).toBeUndefined();

  for (const command of ['engine.undeployProcess', 'engine.undeployMultipleProcesses']) await run(command, await args());
  expect(await countDefinitions()).toBe(1);
  answers.push({ response: 'submit' });
  await run('engine.undeployMultipleProcesses', await args()); // both processes lie in one diagram, which goes once
  expect(await countDefinitions()).toBe(0);
  expect(halvek.dialog.isActive()).toBe(false);
});

test('a process starts with the token and correlation that were typed', async () => {
  const { engine, client } = await connect();
  const { run, answers, questions } = await openEngineWorkbench(engine);
  await client.processDefinitions.persistProcessDefinitions(order);
  const type = (startToken: string) => ({ response: 'submit', formData: { startEventId: 'Start', startToken, correlationId: 'C-1' } });
  answers.push(type("{ amount: 5, 'currency': 'EUR', }"));
  await run('engine.customStartProcess', { engineUrl: engine.url, processModelId: 'Order' });
  const { processInstances } = await client.processInstances.query({ correlationId: 'C-1' });
  expect(processInstances.map(({ startToken }) => startToken)).toEqual([{ amount: 5, currency: 'EUR' }]);
  expect(questions).toEqual(['Start Process "Order"']);
});

test('an engine that was only found on this computer gives way to one that the user has listed', async () => {
  const { engine } = await connect();
  const { halvek, run } = await openEngineWorkbench(engine);
  const found = { engineUrl: engine.url, name: '', authorityUrl: '', lowcodeUrls: [], isFound: true };
  const listed = { ...found, engineUrl: engine.url.replace('127.0.0.1', 'localhost'), isFound: false };
  halvek.engines.syncFromTolvanes([found]);
  expect(run('engineMenubar.getEngineUrl')).toBe(found.engineUrl);
  halvek.engines.syncFromTolvanes([found, listed]);
  expect(run('engineMenubar.getEngineUrl')).toBe(listed.engineUrl);
});
