/*
 * Fills in a user task's form in the running app by mouse and keyboard, and follows the entries
 * through refusals, a reload and an abandoned wait until the engine has them. Strings given to
 * driver.run and waitFor are evaluated in the app's window, while client looks at the engine
 * directly and engine.disturb changes how it answers finishUserTask. The steps build on each
 * other: each expects the form and the storage as the previous one left them. The second task,
 * Pack, then shows how an open form follows changes made elsewhere.
 */
import { expect, test } from 'vitest';
import { rootAccessIdentity } from '../../engine-client/identity/Identity';
import { startApp } from '../driver/startApp';
import { connect } from '../engine/connect';
import { diagram, path } from '../engine/diagrams';
import { node } from '../process-model/parseDiagram';

/**
 * The fields appear in this order, which is also the order of the values in expectForm: note,
 * reason, code, urgent. Their ids serve as selectors such as #note.
 */
const order = diagram({
  Order: `${node('startEvent', 'Start')}
    <bpmn:userTask id="Approve" name="Approve the order"><bpmn:extensionElements><camunda:formData>
      <camunda:formField id="note" type="string" label="Note" defaultValue="none" />
      <camunda:formField id="reason" type="string" label="Reason" defaultValue="usual" />
      <camunda:formField id="code" type="password" label="Code" />
      <camunda:formField id="urgent" type="boolean" label="Urgent" defaultValue="true" />
    </camunda:formData></bpmn:extensionElements></bpmn:userTask>${node('userTask', 'Pack')}${node('endEvent', 'End')}${path('Start -> Approve -> Pack -> End')}`,
});

test('what was entered into a form survives a refusal, another tab and a reload, until the engine has taken it, and no password is stored', async () => {
  const { engine, client } = await connect();
  await client.processDefinitions.persistProcessDefinitions(order);
  const { processInstanceId } = await client.processModels.startProcessInstance({ processModelId: 'Order' });
  const findTask = async () => (await client.userTasks.query({ processInstanceId, state: 'suspended' })).userTasks[0];
  await expect.poll(findTask).toBeDefined();

  const { driver, waitFor } = startApp();
  const installation = { engineUrl: engine.url, name: 'Test', authorityUrl: '', lowcodeUrls: [] };
  const isConnected = `halvek.isInitialized && halvek.engines.isCurrentlyOnline('${engine.url}')`;
  await waitFor('halvek.isInitialized');
  await driver.run(`void halvek.settings.set('engines.installations', [${JSON.stringify(installation)}])`);
  await waitFor(isConnected);
  const openTask = async () => {
    // The model is written as source text because getUri is a function, which JSON can't carry.
    const args = `{ engineUrl: '${engine.url}', getUri: () => 'debugger' }, ${JSON.stringify(await findTask())}`;
    await driver.run(`halvek.commands.executeCommand('TaskView.focusOrOpen', [${args}])`);
  };
  await openTask();

  const readForm = `JSON.stringify([...document.querySelectorAll('form input')].map((input) => input.type === 'checkbox' ? input.checked : input.value))`;
  const expectForm = (...values: unknown[]) => expect.poll(() => driver.run(readForm)).toBe(JSON.stringify(values));
  const type = async (selector: string, text: string) => {
    await driver.click(selector);
    // Fields may hold a default or an earlier text, which has to go first. With an empty text,
    // only this clearing remains.
    await driver.press('ctrl+a');
    await driver.press('Delete');
    await driver.type(text);
  };
  await type('#note', 'Two pallets');
  // An emptied field must come back empty and not with its default "usual". Likewise the click on
  // urgent turns its default true into false, and false has to last.
  await type('#reason', '');
  await driver.click('#urgent');
  await type('#code', 's3cret');
  await driver.click('.editor-tab:first-child'); // to look something up
  await driver.click('.editor-tab:last-of-type');
  await expectForm('Two pallets', '', 's3cret', false);

  // An answer with status 200 counts as a refusal too when its body isn't what an engine would
  // send.
  const refusals = [
    [{ status: 503, text: '' }, 'was not finished'],
    [{ status: 200, text: '<html>log in</html>' }, 'not like an engine'], // of a proxy
  ] as const;
  for (const [answer, explanation] of refusals) {
    // Without a number of times the disturbance lasts until the returned function is called, which
    // happens before the next round sets its own.
    const endRefusal = engine.disturb({ route: 'finishUserTask', answer });
    await driver.click('form button');
    await waitFor(`document.querySelector('.editor__hint')?.innerText.includes('${explanation}')`);
    endRefusal();
    await expectForm('Two pallets', '', 's3cret', false);
  }

  await type('#note', 'Only one pallet');
  const stored = `[...halvek.localStorageInstance.getKeys()].map((key) => halvek.localStorageInstance.getItem(key)).join()`;
  // The password was still in the form after the change of tabs, so it is kept somewhere, but no
  // value in the local storage may contain it.
  expect(await driver.run(stored)).not.toContain('s3cret');
  await driver.run('void location.reload()');
  await waitFor(isConnected);
  // After the reload the code is empty, since it was never stored, while the other three fields
  // come back, the emptied one included.
  await expectForm('Only one pallet', '', '', false);

  await type('#code', 's3cret');
  let wakeUp = () => {};
  // The executor runs at once, so wakeUp is already the real resolve when the request is held back
  // below.
  const until = new Promise<void>((resolve) => {
    wakeUp = resolve;
  });
  engine.disturb({ route: 'finishUserTask', times: 1, until });
  await driver.click('form button');
  const stop = `[...document.querySelectorAll('button')].find(({ innerText }) => innerText === 'Stop waiting')`;
  await waitFor(`!!${stop}`);
  // This ends only the waiting in the app. The engine gets on with the request after wakeUp, which
  // is why the hint says that the task may still be done.
  await driver.run(`${stop}.click()`);
  await waitFor(`document.querySelector('.editor__hint')?.innerText.includes('may still be done')`);
  wakeUp();
  await waitFor(`document.querySelector('.editor__hint')?.innerText.includes('This task has ended')`);
  await type('#note', 'Three pallets'); // for when its process instance is retried
  await expect.poll(() => driver.run(stored)).toContain('Three pallets');
  await driver.press('ctrl+w');
  await waitFor(`!document.querySelector('form')`);
  // The token holds what the form contained when the button was clicked, password included, and
  // not the "Three pallets" typed after the task had ended.
  await expect.poll(findTask).toMatchObject({
    flowNodeId: 'Pack',
    startToken: { note: 'Only one pallet', urgent: false, code: 's3cret' },
  });
  expect(await driver.run(stored)).not.toContain('Only one pallet');

  await openTask();
  const { flowNodeInstanceId } = (await findTask())!;
  // The reservation changes the task's record, so the second openTask passes different data for
  // the same task. It still has to find the open tab, hence the count of 1.
  await client.userTasks.reserveUserTaskInstance(rootAccessIdentity, flowNodeInstanceId, 'ada');
  await openTask();
  await waitFor(`!!document.querySelector('form')`);
  expect(await driver.run(`halvek.editors.getOpenEditorDocuments().filter(({ label }) => label.startsWith('UserTask')).length`)).toBe(1);
  // The start token of Pack contains the password from the first form. Storing the layout now
  // makes sure that the check below covers what is saved about the open tab.
  await driver.run('halvek.editors.storeLayoutNow()');
  expect(await driver.run(stored)).not.toContain('s3cret');
  const hasEnded = `document.querySelector('.editor__hint')?.innerText.includes('This task has ended')`;
  await client.processInstances.terminateProcessInstance(processInstanceId);
  await waitFor(hasEnded);
  // The hint follows the state of the task: it goes when the retry revives this flow node instance
  // and returns when the client finishes it.
  await client.processInstances.retryProcessInstance(processInstanceId, { flowNodeInstanceId });
  await waitFor(`!document.querySelector('.editor__hint')`);
  await client.userTasks.finishUserTask(flowNodeInstanceId, {});
  await waitFor(hasEnded);
});
