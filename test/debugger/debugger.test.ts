/*
 * Follows real process instances through the debugger: lost connections, slow or silent answers,
 * loops, retries and sub-processes. The cases start through one helper, move the process on by
 * finishing tasks over the client, and wait for the diagram to agree before the next step. Faults
 * are switched on at the engine, and where they have to end, the function returned by that call
 * ends them.
 */
import { expect, test } from 'vitest';
import { path, script } from '../engine/diagrams';
import { node } from '../process-model/parseDiagram';
import { debug } from './debug';
import { drawn } from './drawn';

const userTask = (id: string) => node('userTask', id);
/**
 * A loop steered by the result of Add: a sum of 1 leads back to Add and gives it a second
 * execution, a sum of 2 leads on to Approve.
 */
const addUntilEnough = `${node('startEvent', 'Start')}${userTask('Add')}${node('exclusiveGateway', 'Enough')}${userTask('Approve')}
  ${path('Start -> Add -> Enough [token.current.sum === 2] -> Approve')}${path('Enough [token.current.sum === 1] -> Add')}`;

test('the diagram follows the process through a lost connection and a slow engine to a readable error', async () => {
  const { driver, engine, finish, shows, waitFor } = await debug(
    `${node('startEvent', 'Start')}${userTask('Check')}${userTask('Pay')}${script('Book', 'budget.limit')}
    ${node('endEvent', 'End')}${path('Start -> Check -> Pay -> Book -> End')}`,
  );
  await shows({ Start: 'finished', Check: 'suspended' });
  await finish('Check');
  await shows({ Start: 'finished', Check: 'finished', Pay: 'suspended' });

  const allowConnections = engine.refuseConnections();
  await waitFor(`document.querySelector('.editor__hint')?.innerText.includes('Attempting to reconnect')`);
  // Source text that the page evaluates. The button on Pay stands for being able to act: it must
  // vanish while the connection is down and come back with it.
  const canContinue = `(document.querySelector('[data-container-id="Pay"] button') !== null)`;
  await waitFor(`!${canContinue}`);
  allowConnections();
  // Both conditions are checked in one go, so the hint must be gone at the moment when the button
  // is there.
  await waitFor(`!document.querySelector('.editor__hint') && ${canContinue}`);

  // Set before Pay is finished, so that the reload which follows from it already meets the 504.
  const answerAgain = engine.disturb({ route: 'getDataObjects', answer: { status: 504, text: '' } });
  await finish('Pay');
  await waitFor(`document.querySelector('.editor__hint')?.innerText.includes('Request timed out')`);
  answerAgain();
  // The load that failed is repeated by the button in the hint, after the engine answers normally
  // again.
  await driver.click('.editor__hint-button');
  // Book evaluates budget.limit, and no budget exists, so the script fails and End is never
  // reached.
  await shows({ Start: 'finished', Check: 'finished', Pay: 'finished', Book: 'error' });
  await waitFor(`document.querySelector('.editor-title .state-badge--error')?.title.includes('budget is not defined')`);
});

test('who refreshes the debugger does not wait for what the engine will never answer, and sees the step that was asked for', async () => {
  const { client, driver, engine, processInstanceId, shows, waitFor } = await debug(
    `${node('startEvent', 'Start')}${userTask('Check')}${path('Start -> Check')}`,
  );
  await shows({ Start: 'finished', Check: 'suspended' });
  // Closes the debugger, so that the command below has to open and load it anew.
  await driver.press('ctrl+w');
  const [step] = (await client.flowNodeInstances.query({ processInstanceId, flowNodeId: 'Check' })).flowNodeInstances;
  // Forgets the requests of the first opening; otherwise the poll below would be satisfied by an
  // old one.
  engine.requests.length = 0;
  // A promise that never settles holds back one answer for good. With times at 1, the request made
  // by the refresh is answered.
  engine.disturb({ route: 'getDataObjects', times: 1, until: new Promise(() => {}) });
  const args = JSON.stringify([engine.url, processInstanceId, step!.flowNodeInstanceId]);
  await driver.run(`void halvek.commands.executeCommand('engineDebugger.focusOrOpen', ${args})`);
  // The refresh must not start earlier, or its own request could be the one that gets no answer.
  await expect.poll(() => engine.requests.some(({ route }) => route === 'getDataObjects')).toBe(true);
  await driver.click('[title="Refresh"]');
  await shows({ Start: 'finished', Check: 'suspended' });
  await waitFor(`document.querySelector('[data-element-id="Check"].selected') !== null`);
});

test('an expression is tried with the data of the execution that is looked at', async () => {
  const { driver, finish, shows, waitFor } = await debug(addUntilEnough);
  await shows({ Start: 'finished', Add: 'suspended' });
  // The sum of 1 sends the process round again, so Add now has a finished execution and a waiting
  // one.
  await finish('Add', { sum: 1 });
  await shows({ Start: 'finished', Add: 'suspended', Enough: 'finished' });
  await driver.run(`halvek.editors.getEditorDocumentModelIfPresent(halvek.editors.getFocusedEditorDocument()).selectElement('Add')`);
  await driver.run(`halvek.commands.executeCommand('engineDebugger.workbench.openOrFocusInspector')`);
  const input = '#debugger-expression-runner-expression-input';
  // The expression runner is opened only after the inspector's view is registered.
  await waitFor(`halvek.views.isRegistered('debuggerInspector')`);
  await driver.run(`halvek.commands.executeCommand('engineDebugger.workbench.openAndFocusExpressionRunner')`);
  // The keys typed next go to whatever has the focus, so the editor must exist and hold it.
  await waitFor(`document.querySelector('${input} .monaco-editor') && document.querySelector('${input}').contains(document.activeElement)`);

  const readResult = () => driver.run(`document.querySelector('#debugger-expression-runner-current-result').innerText.trim()`);
  await driver.type('token.cur');
  // Gives true once a suggestion is listed. Until then each round presses Ctrl+Space, and the long
  // interval leaves the list time to appear before the next press.
  const openSuggestions = async () => {
    const isOpen = `document.querySelector('.suggest-widget.visible .monaco-list-row') !== null`;
    return (await driver.run(isOpen)) || driver.press('ctrl+Space'); // the language may still be loading
  };
  await expect.poll(openSuggestions, { interval: 2000 }).toBe(true);
  await driver.press('Enter');
  await expect.poll(readResult).toMatch(/"sum":\s1/);
  // The operator ?? reads its right side only if the left is null or undefined. The second
  // execution has a sum of 1, so the unknown name missing is not touched.
  await driver.type('.sum ?? missing');
  await driver.press('Enter');
  await expect.poll(readResult).toBe('1');
  // The first execution began with the empty token {}, so its sum is undefined, missing is
  // evaluated and the same expression now ends in an error.
  await driver.click('[data-container-id="Add"] [title*="Click to view previous Iteration"]');
  await expect.poll(readResult).toContain('"Error"');
  await waitFor(`document.querySelector('[data-container-id="Add"] button:hover')?.innerText === '1/2'`); // the next click goes on
});

test('one click on the counter of a repeated task shows the execution before, which is then the one to be retried', async () => {
  const { client, driver, finish, processInstanceId, shows, waitFor } = await debug(addUntilEnough, { token: { sum: 'none yet' } });
  await shows({ Start: 'finished', Add: 'suspended' });
  await finish('Add', { sum: 1 });
  await shows({ Start: 'finished', Add: 'suspended', Enough: 'finished' });
  // Ends the instance while the second execution of Add waits, which makes a retry possible.
  await client.processInstances.terminateProcessInstance(processInstanceId);
  await shows({ Start: 'finished', Add: 'terminated', Enough: 'finished' });
  await driver.click('[data-container-id="Add"] [title*="Click to view previous Iteration"]');
  await driver.click('[data-container-id="Add"] [title^="Retry"]');
  // The text comes from the initial token, which only the first execution of Add received. The
  // second got a sum of 1, so its data would not contain it.
  await waitFor(`document.querySelector('[role="dialog"]')?.innerText.includes('none yet')`);
});

test('a task in a collapsed sub-process is continued in the tab of its own process instance', async () => {
  // Matches the shapes of Begin and Weigh and the edge between them. The back reference \\1 makes
  // a Shape end at a Shape and an Edge at an Edge; the dot stops at line breaks, which works as
  // each is drawn on one line.
  const shapesInside = /<bpmndi:BPMN(Shape|Edge) id="(Begin|Weigh|Begin-Weigh)_di".*?<\/bpmndi:BPMN\1>/g;
  // Turns the expanded drawing into a collapsed one: Pack is marked as not expanded, and what lies
  // inside it moves from the main plane to a second diagram whose plane belongs to Pack.
  const draw = (xml: string) => {
    const all = drawn(xml).replace('bpmnElement="Pack" isExpanded="true"', 'bpmnElement="Pack" isExpanded="false"');
    const plane = `<bpmndi:BPMNPlane id="Inside" bpmnElement="Pack">${all.match(shapesInside)!.join('')}</bpmndi:BPMNPlane>`;
    const inside = `<bpmndi:BPMNDiagram id="Drawing_2">${plane}</bpmndi:BPMNDiagram></bpmn:definitions>`;
    // The contents are taken out first and then put back once within the new diagram, so no shape
    // is drawn twice.
    return all.replaceAll(shapesInside, '').replace('</bpmn:definitions>', inside);
  };
  const subProcess = node('subProcess', 'Pack', [], [], `${node('startEvent', 'Begin')}${userTask('Weigh')}${path('Begin -> Weigh')}`);
  const { driver, waitFor } = await debug(`${node('startEvent', 'Start')}${subProcess}${path('Start -> Pack')}`, { draw });
  // The inner task has to be continued from the tab of the child instance that this click opens.
  await driver.click('[data-container-id="Pack"] [title^="Open Child Process Instance"]');
  await driver.click('[data-container-id="Weigh"] [title="Continue Task"]');
  await waitFor(`document.querySelector('form') !== null`);
});
