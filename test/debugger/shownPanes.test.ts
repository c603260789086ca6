/*
 * Runs one process whose branches end or wait in different ways, selects its elements one after
 * the other in the debugger and compares the titles of the panes at the right with the table
 * `panes`. The process must have come to rest before the first selection, since the panes depend
 * on what the engine has recorded. At the end the instance is terminated, which adds a pane for
 * its end.
 */
import { expect, test } from 'vitest';
import { attached, path, script } from '../engine/diagrams';
import { node, properties } from '../process-model/parseDiagram';
import { debug } from './debug';
import { drawn } from './drawn';

/**
 * A data URL carries its content in itself, so the request needs no server.
 */
const request = (id: string, method: string) =>
  node('serviceTask', id, [], [], properties({ module: 'HttpClient', method, params: "['data:,']" }));
/**
 * One day, so the timer is still waiting whenever the test looks at it.
 */
const timer = '<bpmn:timerEventDefinition><bpmn:timeDuration>P1D</bpmn:timeDuration></bpmn:timerEventDefinition>';
/**
 * Only Total is written to; Empty has no association and therefore no history to show.
 */
const writesTotal = '<bpmn:dataOutputAssociation id="ToTotal"><bpmn:targetRef>Total</bpmn:targetRef></bpmn:dataOutputAssociation>';
const ask = `${properties({ 'engine.runPreScript': '[1, 2]' })}<bpmn:multiInstanceLoopCharacteristics/>`;
/**
 * Split starts five branches at once. Never comes after Ask, which stays suspended, so it is not
 * reached and has no panes.
 */
const process = `${node('startEvent', 'Start')}${node('parallelGateway', 'Split')}${request('Read', 'get')}${request('Write', 'post')}
  ${script('Add', '7', writesTotal)}${node('userTask', 'Ask', [], [], ask)}${attached('Late', 'Ask', timer)}${node('manualTask', 'Never')}
  ${node('endEvent', 'Told', [], [], '<bpmn:messageEventDefinition messageRef="Paid"/>')}
  <bpmn:dataObjectReference id="Total"/><bpmn:dataObjectReference id="Empty"/>
  ${['Read', 'Write', 'Add', 'Told', 'Ask -> Never'].map((branch) => path(`Split -> ${branch}`)).join('')}${path('Start -> Split')}`;

const instancePanes = ['Process Instance', 'Runtime'];
const tokens = ['Start Token', 'End Token'];
const requestPanes = ['Http Service Task URL', ...tokens];

/** What is selected, and which of all panes named here it has. */
const panes: Record<string, string[]> = {
  '': instancePanes,
  Read: requestPanes,
  Write: [...requestPanes, 'Http Service Task Body'],
  Add: [...tokens, 'Written Data Object Values', 'Script Task'],
  Ask: ['Start Token', 'Pre Script', 'Multi Instance Start Token', 'Reservation Status'],
  Late: ['Start Token', 'Timer Event'],
  Told: [...tokens, 'Message Event', 'Message Payload'],
  Never: [],
  Total: ['Data Object Value History'],
  Empty: [],
};

test('every element has the panes for which the engine has data, and no others', async () => {
  // `$&` puts the matched text back, so the message that Told refers to ends up in front of the
  // process and not inside it.
  const draw = (xml: string) => drawn(xml).replace('<bpmn:process', '<bpmn:message id="Paid" name="paid"/>$&');
  const { client, driver, processInstanceId, shows } = await debug(process, { draw });
  const ended = Object.fromEntries(['Start', 'Split', 'Read', 'Write', 'Add', 'Told'].map((id) => [id, 'finished']));
  await shows({ ...ended, Ask: 'suspended', Late: 'suspended' });
  await driver.run(`halvek.commands.executeCommand('std.workbench.showPanels')`);
  // Titles that the table does not name are ignored. "End Event" is added so that it would be
  // noticed if it appeared before the instance has ended.
  const known = new Set(['End Event', ...Object.values(panes).flat()]);
  const readPanes = async () => {
    const titles = await driver.run<string[]>(
      `[...document.querySelectorAll('.pane-area--right .pane-header__title')].map(({ innerText }) => innerText)`,
    );
    return titles.filter((title) => known.has(title)).sort();
  };
  // Neighbouring entries of the table differ, so the panes of the element selected before cannot
  // pass for those of the next one.
  for (const [id, titles] of Object.entries(panes)) {
    await driver.run(`halvek.editors.getEditorDocumentModelIfPresent(halvek.editors.getFocusedEditorDocument()).selectElement('${id}')`);
    await expect.poll(readPanes, { message: id }).toEqual([...titles].sort());
  }
  await driver.run(`halvek.editors.getEditorDocumentModelIfPresent(halvek.editors.getFocusedEditorDocument()).selectElement('')`);
  await client.processInstances.terminateProcessInstance(processInstanceId);
  await expect.poll(readPanes).toEqual([...instancePanes, 'End Event'].sort());
});
