/*
 * Types into a filter pane of the running application as a user would, with two waiting instances
 * on a test engine. What `driver.run` and `waitFor` get is source text evaluated in the
 * application's window, so values of the test have to be spliced into it.
 */
import { expect, test } from 'vitest';
import { startApp } from '../driver/startApp';
import { connect } from '../engine/connect';
import { diagram, path } from '../engine/diagrams';
import { node } from '../process-model/parseDiagram';

const waiting = `${node('startEvent', 'Start')}${node('userTask', 'Pack')}${path('Start -> Pack')}`;

test('typing in a pane filters the list, and Escape brings everything back', async () => {
  const { engine, client } = await connect();
  await client.processDefinitions.persistProcessDefinitions(diagram({ Order: waiting, Return: waiting }));
  for (const processModelId of ['Order', 'Return']) await client.processModels.startProcessInstance({ processModelId });
  const { driver, waitFor } = startApp();
  await waitFor('window.halvek?.isInitialized');
  await driver.run(`halvek.settings.set('engines.installations', [{ engineUrl: '${engine.url}' }])`);
  await waitFor(`halvek.engines.isCurrentlyOnline('${engine.url}')`);
  await driver.run(`halvek.panes.showPaneArea('right')`);
  await driver.run(`halvek.commands.executeCommand('tolvaneBrowser.openProcessInstanceListPage', [{ engineUrl: '${engine.url}' }])`);

  // Sorted and joined to one string, so the order of the rows does not matter.
  const listed = `[...document.querySelectorAll('td[data-column=processModelId]')].map((cell) => cell.innerText).sort().join()`;
  // An expression, not an element: it finds the input next to its label anew wherever it is
  // spliced in.
  const field = `[...document.querySelectorAll('label')].find((label) => label.innerText === 'Process Model ID')?.nextElementSibling`;
  await waitFor(`${listed} === 'Order,Return' && !!${field}`);
  await driver.run(`${field}.focus()`);
  // Lower case on purpose: the filter has to find `Return` all the same.
  await driver.type('return');
  await waitFor(`${listed} === 'Return'`);
  await driver.press('Escape');
  await waitFor(`${listed} === 'Order,Return'`);
  expect(await driver.run(`${field}.value`)).toBe('');
});
