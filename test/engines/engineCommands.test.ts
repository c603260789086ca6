/*
 * Runs workbench commands against test engines and checks what reaches the engine as well as what
 * the user is shown. A test usually connects an engine, opens a workbench on it, queues the
 * answers to coming dialogs, and then runs a command. Answers have to be queued before the command
 * that asks; a question without one counts as not agreed. Engines can be disturbed per route or
 * altogether, which is how refusals, lost answers and endless silence are produced.
 */
import { expect, test } from 'vitest';
import { MenuBarEngine } from '../../extensions/engine-menubar/MenuBarEngine';
import type { DerivedText, DialogContentObject } from '../../workbench/dialogs/DialogOptions';
import { connect } from '../engine/connect';
import { diagram, path } from '../engine/diagrams';
import { node } from '../process-model/parseDiagram';
import { createTestHalvek } from '../workbench/createTestHalvek';
import { openEngineWorkbench } from './openEngineWorkbench';

const file = '/w/order.bpmn';
/**
 * The workbench is given its files by path, while commands and editors want the URI of the same
 * file.
 */
const uri = `file://${file}`;
/**
 * The user task keeps a started instance open, which the tests that look for a running instance or
 * a waiting task rely on.
 */
const order = diagram({ Order: `${node('startEvent', 'Start')}${node('userTask', 'Pack')}${path('Start -> Pack')}` });

/**
 * The first command is told which file to deploy. The other two take none and work on the current
 * diagram, so the test has to focus it first.
 */
const deployments = [
  ['engine.deployBpmnFromFile', [uri]],
  ['engineMenubar.quickDeployCurrentProcess', []],
  ['engineMenubar.quickDeployAndStartCurrentProcessInDebugger', []],
] as const;

test.each([
  ['refuses', { answer: { status: 403, text: JSON.stringify({ message: 'You may not deploy.' }) } }],
  ['breaks off', { dropsAnswer: true }],
  ['never gets, as a login page answers in its place,', { answer: { status: 200, text: '<!doctype html>' } }],
])('a deployment that the engine %s is never reported as success', async (_name, disturbance) => {
  const { engine } = await connect();
  const { halvek, run, questions, getNotifications } = await openEngineWorkbench(engine, { [file]: order });
  halvek.editors.focusOrOpenEditorDocument(uri);
  // Only the deploying route is disturbed, and without a number of times, so that all three
  // commands meet the same failure.
  engine.disturb({ route: 'persistProcessDefinitions', ...disturbance });
  for (const [command, args] of deployments) {
    // Without emptying the list, the 'Deployment failed' of the previous command would satisfy the
    // check for the next one.
    questions.length = 0;
    await run(command, ...args);
    await expect.poll(() => questions.at(-1)).toBe('Deployment failed');
  }
  // Success could show in three ways, and none may occur: a notification, a remembered target, or
  // the start request that the third command would send after deploying.
  expect(getNotifications()).toEqual([]);
  expect(halvek.engines.getLastDeploymentTargetUrl()).toBeNull();
  expect(engine.requests.filter(({ route }) => route === 'startProcessInstance')).toEqual([]);
});

test('a diagram whose tab is closed before the engine has answered is deployed and started all the same', async () => {
  const { engine, client } = await connect();
  const { halvek, run } = await openEngineWorkbench(engine, { [file]: order });
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(uri);
  const isAsked = () => engine.requests.some(({ route }) => route === 'persistProcessDefinitions');
  // Begins to poll before the command runs. Once the deployment request has arrived the tab is
  // closed, and only then does the engine answer, because its answer is held until this promise
  // settles.
  const closing = expect
    .poll(isAsked)
    .toBe(true)
    .then(() => halvek.editors.closeEditorDocument(editorDocument));
  engine.disturb({ route: 'persistProcessDefinitions', until: closing });
  await run('engineMenubar.quickDeployAndStartCurrentProcessInDebugger');
  // Makes sure that the tab really was closed while the command was under way; otherwise the count
  // below would prove nothing.
  expect(halvek.editors.getOpenEditorDocuments()).toEqual([]);
  expect((await client.processInstances.query({ processModelId: 'Order' })).totalCount).toBe(1);
});

test('a deployed diagram is overwritten only when the user was asked', async () => {
  const { engine, client } = await connect();
  await client.processDefinitions.persistProcessDefinitions(order);
  const readXml = async () => (await client.processDefinitions.getById('Shop', { includeXml: true })).xml;
  // With a string as its pattern, replace changes only the first match, so the second call is
  // needed to reach the next 'userTask'.
  const changed = order.replace('userTask', 'manualTask').replace('userTask', 'manualTask');
  const { run, questions, answers } = await openEngineWorkbench(engine, { [file]: changed });

  // No answer is queued, so the question is asked but not agreed to, and the deployed diagram has
  // to stay as it was.
  await run('engine.deployBpmnFromFile', uri);
  expect(questions).toEqual(['Process already exists on target engine']);
  expect(await readXml()).toBe(order);

  // the engine can't say whether it has the diagram
  engine.disturb({ route: 'getProcessDefinitionById', times: 1, answer: { status: 503, text: '' } });
  // Not knowing whether the diagram exists is treated like a possible overwrite: a second question
  // comes up, and nothing is deployed without an answer.
  await run('engine.deployBpmnFromFile', uri);
  expect(questions).toHaveLength(2);
  expect(await readXml()).toBe(order);

  // only users may ask
  engine.disturb({ route: 'getProcessDefinitionById', times: 1, answer: { status: 401, text: '' } });
  await run('engine.deployBpmnFromFile', uri);
  // The first two questions belong to the runs above. A refused lookup leads to the failure dialog
  // instead of the question about overwriting.
  await expect.poll(() => questions.slice(2)).toEqual(['Deployment failed']);

  // The disturbance was good for one request only, so this run gets a normal answer, and the
  // queued consent lets the changed diagram through.
  answers.push({ response: 'proceed' });
  await run('engine.deployBpmnFromFile', uri);
  expect(await readXml()).toBe(changed);
});

test('nothing is terminated, deleted or removed before the user has agreed', async () => {
  const { engine, client } = await connect();
  const { run, answers, halvek } = await openEngineWorkbench(engine);
  await client.processDefinitions.persistProcessDefinitions(order);
  const { processInstanceId } = await client.processModels.startProcessInstance({ processModelId: 'Order' });
  // Gives undefined once the instance is deleted, which is what the check after the deletion looks
  // for.
  const findInstance = async () => (await client.processInstances.query({ processInstanceId })).processInstances[0];
  // One set of arguments serves all the commands below. It is a function because the instance has
  // to be read again after each change of its state.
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

  // With no answer queued, neither the single nor the multiple command may end the instance.
  for (const command of ['engine.terminateProcessInstance', 'engine.terminateMultipleProcessInstances']) await run(command, await args());
  expect((await findInstance())?.state).toBe('running');
  answers.push({ response: 'terminate' });
  await run('engine.terminateProcessInstance', await args());
  expect((await findInstance())?.state).toBe('terminated');

  // The same pattern again: first both commands without consent, then one with it. The instance is
  // already terminated here, so only the deletion is in question. Each dialog has its own word for
  // consent, and this one is capitalised.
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
  // The unanswered dialogs must not stay behind either.
  expect(halvek.dialog.isActive()).toBe(false);
});

test('an engine that never answers keeps nobody from ending instances at another one', async () => {
  const [{ engine: silent }, { engine }] = [await connect(), await connect()];
  const { halvek, run, answers } = await openEngineWorkbench(silent);
  halvek.engines.syncFromTolvanes([silent, engine].map(({ url }) => ({ engineUrl: url, name: url, authorityUrl: '', lowcodeUrls: [] })));
  // The second engine has to be known as online before its command is checked, or being offline
  // could be what disables it.
  await expect.poll(() => halvek.engines.isCurrentlyOnline(engine.url)).toBe(true);
  // A promise that never resolves holds back every answer of this engine, since no route is named.
  silent.disturb({ until: new Promise(() => {}) });
  const getArgs = (engineUrl: string) => ({
    engineUrl,
    processInstance: { processInstanceId: '1', processModelId: 'Order', state: 'running' },
  });
  // Whether the command is enabled is asked with arguments, so the answer can differ from engine
  // to engine.
  const canTerminate = ({ url }: { url: string }) => halvek.commands.isCommandEnabled('engine.terminateProcessInstance', [getArgs(url)]);
  answers.push({ response: 'terminate' });
  run('engine.terminateProcessInstance', getArgs(silent.url)).catch(() => {}); // it fails with the end of the test
  // The pending call blocks a second one at the silent engine only. The same instance id is used
  // for both engines, so it is the engine's URL that tells them apart.
  await expect.poll(() => canTerminate(silent)).toBe(false);
  expect(canTerminate(engine)).toBe(true);
});

test('a process starts with the token and correlation that were typed', async () => {
  const { engine, client } = await connect();
  const { run, answers, questions } = await openEngineWorkbench(engine);
  await client.processDefinitions.persistProcessDefinitions(order);
  const type = (startToken: string) => ({ response: 'submit', formData: { startEventId: 'Start', startToken, correlationId: 'C-1' } });
  // This is no strict JSON: one key has no quotes, the other has single ones, and a comma trails.
  // The engine must still receive { amount: 5, currency: 'EUR' }.
  answers.push(type("{ amount: 5, 'currency': 'EUR', }"));
  await run('engine.customStartProcess', { engineUrl: engine.url, processModelId: 'Order' });
  // Searching by the typed correlation id checks that id along with the token.
  const { processInstances } = await client.processInstances.query({ correlationId: 'C-1' });
  expect(processInstances.map(({ startToken }) => startToken)).toEqual([{ amount: 5, currency: 'EUR' }]);
  expect(questions).toEqual(['Start Process "Order"']);
});

test('who deploys can choose at once, though another engine does not answer, and hears when the chosen one does not', async () => {
  const [{ engine, client }, { engine: silent }] = [await connect(), await connect()];
  const { halvek, run, questions, answers } = await openEngineWorkbench(engine, { [file]: order });
  const install = (engineUrl: string, name: string) => ({ engineUrl, name, authorityUrl: '', lowcodeUrls: [] });
  halvek.engines.syncFromTolvanes([install(silent.url, 'Behind a tunnel'), install(engine.url, 'Staging')]);
  silent.disturb({ until: new Promise(() => {}) });
  // The silent engine is the last target, so the dialog opens while the engine used before does
  // not answer; the queued answer then picks the other one.
  halvek.engines.setLastDeploymentTargetUrl(silent.url);
  answers.push({ response: 'submit', formData: { engineUrl: engine.url } });
  await run('engine.deployBpmnFromFile', uri);
  expect(silent.requests.filter(({ headers }) => !headers.authorization)).toEqual([]); // nobody waits for a sign of life
  expect((await client.processDefinitions.getAll()).totalCount).toBe(1);

  // From here on the engine is gone rather than silent, so a request to it fails instead of
  // hanging.
  await silent.close();
  answers.push({ response: 'submit', formData: { engineUrl: silent.url } });
  // Not awaited, because the dialog is expected to stay open with a validation message and the
  // command would not come to its end.
  void run('engine.deployBpmnFromFile', uri);
  await expect.poll(() => halvek.dialog.getViewData().validationResult).toMatchObject({ closeDialog: false });
  // Two dialogs in all: the failure is told within the second one, and no 'Deployment failed'
  // follows it.
  expect(questions).toEqual(['Deployment', 'Deployment']);
  halvek.dialog.close();
});

test('who starts a process on an engine that keeps silent is told so, can stop waiting, and meanwhile starts it elsewhere', async () => {
  const [{ engine, client }, { engine: silent }] = [await connect(), await connect()];
  const { halvek, run, questions } = await openEngineWorkbench(silent, { [file]: order });
  const install = (engineUrl: string, name: string) => ({ engineUrl, name, authorityUrl: '', lowcodeUrls: [] });
  halvek.engines.syncFromTolvanes([install(silent.url, 'Behind a tunnel'), install(engine.url, 'Staging')]);
  await expect.poll(() => halvek.engines.isCurrentlyOnline(engine.url)).toBe(true);
  halvek.editors.focusOrOpenEditorDocument(uri);
  silent.disturb({ until: new Promise(() => {}) });
  const start = () => run('engineMenubar.quickDeployAndStartCurrentProcessInDebugger');
  // Two commands wait for the silent engine at the same time. They are kept as promises, to be
  // awaited only after the waiting has been stopped.
  const waiting = [start(), run('engineMenubar.quickDeployCurrentProcess')];
  await run('engineMenubar.setEngineUrl', engine.url);
  await start();
  // Exactly one instance: the start made after switching arrived, and the one still waiting did
  // not move over to the new engine.
  expect((await client.processInstances.query({ processModelId: 'Order' })).totalCount).toBe(1);

  const getNotices = () => halvek.notifications.getViewData().notifications;
  const getTexts = () => getNotices().map(({ options }) => options.content);
  // Both waiting commands share a single notice.
  await expect.poll(getTexts).toEqual(['Waiting for "Behind a tunnel"']);
  const [closed] = getNotices();
  // Does by hand what a click on the close button would: the notice is removed and its callback
  // hears 'close'. The commands go on waiting.
  halvek.notifications.close(closed!.id);
  closed!.responseCallbackFn('close');
  await run('engineMenubar.setEngineUrl', silent.url);
  waiting.push(start());
  expect(getTexts()).toEqual(['Waiting for "Behind a tunnel"']); // whoever tries again sees it again
  const [notice] = getNotices();
  // The first action of the notice stops the waiting. All three promises must then settle, or the
  // next line would hang until the test times out.
  notice!.responseCallbackFn(notice!.options.actions[0]!);
  await Promise.all(waiting);
  // Stopping ends only the wait, so the text that is left has to say that the engine may still
  // carry out the request.
  expect(getTexts()).toEqual([expect.stringContaining('may still be done')]);
  expect(questions).toEqual([]);
});

test('the engine that a key has deployed to is replaced by no other one, also when it is no longer listed', async () => {
  const [{ engine }, { engine: other }] = [await connect(), await connect()];
  const { halvek, run, questions } = await openEngineWorkbench(engine, { [file]: order });
  halvek.editors.focusOrOpenEditorDocument(uri);
  const deploy = 'engineMenubar.quickDeployCurrentProcess';
  await run(deploy);
  // The new list holds only the other engine; the one just deployed to is missing from it.
  halvek.engines.syncFromTolvanes([{ engineUrl: other.url, name: 'Production', authorityUrl: '', lowcodeUrls: [] }]);
  await expect.poll(() => halvek.engines.isCurrentlyOnline(other.url)).toBe(true);
  // The command is disabled instead of turning to the engine that is left. Only the explicit
  // choice of a URL further down enables it again.
  expect(halvek.commands.isCommandEnabled(deploy)).toBe(false);
  await run('engine.deployBpmnFromFile', uri);
  // Deploying by file opens the dialog, so here the user decides about the target.
  expect(questions).toEqual(['Deployment']);
  await run('engineMenubar.setEngineUrl', other.url);
  expect(halvek.commands.isCommandEnabled(deploy)).toBe(true);
});

test('a solution that an engine never answers for is deployed elsewhere meanwhile', async () => {
  const [{ engine, client }, { engine: silent }] = [await connect(), await connect()];
  const { halvek, run } = await openEngineWorkbench(silent, { [file]: order });
  const install = (engineUrl: string, name: string) => ({ engineUrl, name, authorityUrl: '', lowcodeUrls: [] });
  halvek.engines.syncFromTolvanes([install(silent.url, 'Behind a tunnel'), install(engine.url, 'Staging')]);
  await expect.poll(() => halvek.engines.isCurrentlyOnline(engine.url)).toBe(true);
  halvek.solution.openDirectoryAsSolution('file:///w');
  silent.disturb({ until: new Promise(() => {}) });
  const deploy = 'engineMenubar.quickDeploySolution';
  run(deploy).catch(() => {}); // it fails with the end of the test
  // Waits until the first deployment is under way, so that the switch really happens during it.
  await expect.poll(() => halvek.commands.isCommandEnabled(deploy)).toBe(false);
  await run('engineMenubar.setEngineUrl', engine.url);
  await run(deploy);
  // The deployment is counted at the second engine, and it got there while the first one was still
  // pending.
  expect((await client.processDefinitions.getAll()).totalCount).toBe(1);
});

test('what starts after the solution was deployed is the diagram in view, not a copy with the same id', async () => {
  const { engine, client } = await connect();
  // The copy keeps the process id 'Order' and differs in its task, so the id of the waiting task
  // tells which diagram was started.
  const copy = order.replaceAll('Pack', 'OldPack');
  const { halvek, run } = await openEngineWorkbench(engine, { [file]: order, '/w/order_old.bpmn': copy });
  halvek.solution.openDirectoryAsSolution('file:///w');
  halvek.editors.focusOrOpenEditorDocument(uri);
  const start = 'engineMenubar.quickDeploySolutionAndStartCurrentProcessInDebugger';
  await expect.poll(() => halvek.commands.isCommandEnabled(start)).toBe(true);
  await run(start);
  await expect.poll(async () => (await client.userTasks.query({})).userTasks[0]?.flowNodeId).toBe('Pack');
});

test('a process goes back to a task with the token that the dialog proposes, whatever its kind', async () => {
  const { engine, client } = await connect();
  const { halvek, run, answers } = await openEngineWorkbench(engine);
  await client.processDefinitions.persistProcessDefinitions(order);
  const findTask = async (query: object) => (await client.userTasks.query(query)).userTasks[0];
  // Falsy values and null would get lost in a check for truthiness, and an array could be mistaken
  // for another kind of value, so each has to come back unchanged.
  for (const token of [0, '', false, null, ['a']]) {
    const { processInstanceId } = await client.processModels.startProcessInstance({ processModelId: 'Order', initialToken: token });
    await expect.poll(() => findTask({ processInstanceId })).toMatchObject({ startToken: token });
    // Ends the instance, so that there is something to go back to.
    await client.processInstances.terminateProcessInstance(processInstanceId);
    const formData: Record<string, unknown> = {};
    // Has to be registered before the command opens the dialog. The answer below is queued with an
    // empty form object, and this listener fills that same object when the dialog opens.
    halvek.dialog.once('EVENT_OPEN_DIALOG', ({ options }) => {
      const field = (options as { content: DialogContentObject[] }).content.find((item) => item.type === 'json');
      // The value of the field is a function. It is handed a text typed earlier, and the proposal
      // must be the token of the task all the same.
      formData.newStartToken = (field!.value as DerivedText)([], '{ "typed": "before" }');
    });
    answers.push({ response: 'retry', formData });
    await run('engine.retryAtFlowNodeInstance', engine.url, processInstanceId, 'Pack', [await findTask({ processInstanceId })]);
    // Asking for the suspended state passes over the terminated task and finds it only when it
    // waits again.
    await expect.poll(() => findTask({ processInstanceId, state: 'suspended' })).toMatchObject({ startToken: token });
  }
});

test.each([
  ['has no process', {}, 'The engine "Staging" has no process \'Order\'. Deploy its diagram first.'],
  ['is away', { dropsAnswer: true }, 'The engine "Staging" does not answer. Start it or check the connection.'],
  [
    'lies behind a proxy',
    { answer: { status: 200, text: '<html>' } },
    '"Staging" has answered, but not like an engine. A proxy may want you to sign in.',
  ],
])('an engine that %s is called as in the tree', async (_name, disturbance, message) => {
  const { engine } = await connect();
  const { run } = await openEngineWorkbench(engine);
  // Comes after the workbench has opened, so only later requests are affected. The empty
  // disturbance of the first case lets the engine answer normally that it does not know the
  // process.
  engine.disturb(disturbance);
  await expect(run('engine.startProcess', { engineUrl: engine.url, processModelId: 'Order' })).rejects.toThrow(message);
});

test('an engine that was only found on this computer gives way to one that the user has listed', async () => {
  const { engine } = await connect();
  const { halvek, run } = await openEngineWorkbench(engine);
  const found = { engineUrl: engine.url, name: '', authorityUrl: '', lowcodeUrls: [], isFound: true };
  // Another spelling of the same local address gives a second URL without a second engine.
  const listed = { ...found, engineUrl: engine.url.replace('127.0.0.1', 'localhost'), isFound: false };
  halvek.engines.syncFromTolvanes([found]);
  expect(run('engineMenubar.getEngineUrl')).toBe(found.engineUrl);
  // The found engine still comes first in the list, so it is not the order that decides.
  halvek.engines.syncFromTolvanes([found, listed]);
  expect(run('engineMenubar.getEngineUrl')).toBe(listed.engineUrl);
});

test('a window goes on with its own engine after a restart, and a new one begins with that of the last choice', async () => {
  const { engine } = await connect();
  const [first, second] = [engine.url, engine.url.replace('127.0.0.1', 'localhost')] as [string, string];
  // The storage outlives each workbench made below, so opening the same key again acts as a
  // restart.
  const slots = new Map<string, string>();
  const open = (instanceKey: string) => {
    const { halvek } = createTestHalvek({ slots, instanceKey });
    const menuBarEngine = new MenuBarEngine(halvek);
    halvek.engines.syncFromTolvanes([first, second].map((engineUrl) => ({ engineUrl, name: '', authorityUrl: '', lowcodeUrls: [] })));
    return menuBarEngine;
  };
  open('unused');
  open('used').choose(second);
  // 'unused' keeps the first engine, although 'used' has chosen the second one since. 'used'
  // returns to its choice, and 'new', which has nothing of its own yet, takes over the last
  // choice.
  expect(['unused', 'used', 'new'].map((instanceKey) => open(instanceKey).getUrl())).toEqual([first, second, second]);
});
