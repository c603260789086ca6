/*
 * Runs one process with a loop and a parallel branch and looks at the panes beside the diagram for
 * several of its nodes. Small helpers select a node, find a pane by its title, wait for its text
 * and click inside it; they pass source text to the driver, which evaluates it in the application.
 * The steps build on each other, since each pane shows what was selected or clicked before.
 */
import { expect, test } from 'vitest';
import { path, script } from '../engine/diagrams';
import { node, properties } from '../process-model/parseDiagram';
import { debug } from './debug';

/**
 * Gives a task an output that evaluates the expression and writes the result to the data object.
 */
const writes = (dataObject: string, dataSource: string) =>
  `<bpmn:dataOutputAssociation id="To${dataObject}">${properties({ dataSource })}<bpmn:targetRef>${dataObject}</bpmn:targetRef>
  </bpmn:dataOutputAssociation>`;

test('earlier executions and finished branches show what they had and wrote, and a user task is reserved beside the diagram', async () => {
  // Add runs twice: the first time 40 + 1 gives 41 and the gateway leads back, the second time 41
  // + 1 gives 42 and the way to Approve is open. Double is thus written as 82 and then as 84.
  const { client, driver, processInstanceId, shows } = await debug(
    `${node('startEvent', 'Start')}
    ${script('Add', 'return { sum: (token.current.sum ?? 40) + 1 };', writes('Total', 'token.current.sum') + writes('Double', '2 * token.current.sum'))}
    ${node('exclusiveGateway', 'Enough')}${node('userTask', 'Approve')}${node('endEvent', 'End')}
    ${path('Start -> Split -> Add -> Enough [token.current.sum === 42] -> Approve -> End')}${path('Enough [token.current.sum === 41] -> Add')}
    ${node('parallelGateway', 'Split')}${script('Note', '"noted"')}${path('Split -> Note')}
    <bpmn:dataObjectReference id="Total"/><bpmn:dataObjectReference id="Double"/>`,
  );
  // Add and Enough count as finished although they ran twice, since the diagram shows one state
  // per node.
  const ended = { Start: 'finished', Split: 'finished', Add: 'finished', Enough: 'finished', Note: 'finished' };
  await shows({ ...ended, Approve: 'suspended' });
  await driver.run(`halvek.commands.executeCommand('std.workbench.showPanels')`);

  const select = (id: string) =>
    driver.run(`halvek.editors.getEditorDocumentModelIfPresent(halvek.editors.getFocusedEditorDocument()).selectElement('${id}')`);
  // Returns an expression, not an element, so that the other helpers can append to it. It is
  // evaluated anew each time and so finds the pane even after a redraw.
  const findPane = (title: string) =>
    `[...document.querySelectorAll('.pane-area--right .pane')].find((pane) => pane.querySelector('.pane-header__title')?.innerText === '${title}')`;
  // A pane that is not there yet gives undefined, which fails the check and is polled again. The
  // doubled backslash keeps the escape intact until the page evaluates it.
  const expectPane = (title: string, text: string) =>
    expect
      .poll(() => driver.run(`${findPane(title)}?.querySelector('.pane__content')?.innerText.replaceAll('\\u00a0', ' ')`))
      .toContain(text);
  // Does not wait: the pane and the button must already be shown, or the call fails.
  const clickIn = (title: string, label: string) =>
    driver.run(`[...${findPane(title)}.querySelectorAll('button')].find(({ innerText }) => innerText.includes('${label}')).click()`);

  await select('Add');
  // At first the latest execution is the chosen one, with the sum of the second round.
  await expectPane('End Token', '"sum": 42');
  await driver.click('.pane-area--right .select__control');
  // One step down in the list of executions leads from the second to the first.
  await driver.press('ArrowDown');
  await driver.press('Enter');
  await expectPane('End Token', '"sum": 41');
  // With the first execution chosen, the value written to Double is 2 * 41.
  await clickIn('Written Data Object Values', 'Double');
  await expectPane('Data Object Value History', '82');

  // Note lies on a branch that has ended while Approve still waits, and its token must be readable
  // all the same.
  await select('Note');
  await expectPane('End Token', 'noted');

  await select('Approve');
  await expectPane('Reservation Status', 'has not been reserved by anybody');
  await clickIn('Reservation Status', 'Reserve for yourself');
  // The button for cancelling appears only when the reservation has gone through, so the process
  // is not terminated before that.
  await expectPane('Reservation Status', 'Cancel Reservation');

  await client.processInstances.terminateProcessInstance(processInstanceId);
  await shows({ ...ended, Approve: 'terminated' });
  const retryTitle = 'Retry at FlowNodeInstance';
  // The button is polled for on its own, as it may appear later than the terminated state.
  await expect.poll(() => driver.run(`!!document.querySelector('[data-container-id=Approve] [title="${retryTitle}"]')`)).toBe(true);
});
