/*
 * Walks the way of a user from an empty window to a finished process, with mouse and keyboard, and
 * checks the outcome at the engine. It also follows the chosen engine across a restart and into a
 * new window. Steps wait for what the next one needs to be on the screen, because keys go to
 * whatever has the focus at that moment.
 */
import { expect, test } from 'vitest';
import { productInfo } from '../../base/ProductInfo';
import { startApp } from '../driver/startApp';
import { connect } from '../engine/connect';

test('a process that was just drawn is saved, deployed and started with one key, and its form brings it to its end', async () => {
  const { engine, client } = await connect();
  const { driver, home, waitFor } = startApp();
  await driver.run(`halvek.settings.set('engines.installations', [{ engineUrl: '${engine.url}', name: 'Staging' }])`);
  await waitFor(`halvek.engines.isCurrentlyOnline('${engine.url}')`);
  await driver.run(`halvek.commands.executeCommand('std.workbench.showPropertyPanel')`);
  const [pad, isTyping] = ['.djs-context-pad', `document.querySelector('.djs-direct-editing-content') !== null`];

  await driver.press('ctrl+n');
  await driver.click('[data-element-id=StartEvent_1] .djs-hit');
  await driver.click(`${pad} [data-action="append.append-task"]`);
  // The new task opens its label by itself. Text typed earlier would go elsewhere.
  await waitFor(isTyping);
  await driver.type('Approve the order');
  await driver.press('Enter');
  await driver.click(`${pad} [data-action="replace"]`);
  await driver.click('.djs-popup [data-id="replace-with-user-task"]');
  await driver.click(`${pad} [data-action="append.end-event"]`);
  await waitFor(isTyping);
  await driver.press('Escape');
  // The id follows from the label: 'Approve the order' became `approveTheOrder`. The end event was
  // the selected element, so the task has to be clicked again to get its properties.
  await driver.click('[data-element-id=approveTheOrder] .djs-hit');
  await waitFor(`document.querySelector('[title="Add Form Field"]') !== null`);
  await driver.run(`document.querySelector('[title="Add Form Field"]').focus()`); // the panes above it may still grow
  await driver.press('Enter');

  await driver.press('F5');
  // The diagram has no file yet, so starting it first asks where to save it.
  await waitFor(`document.activeElement.closest('.file-dialog') !== null`);
  await driver.press('F5'); // starts nothing more
  await driver.type(`${home}/order`);
  await driver.press('Enter');

  await driver.click('[data-container-id=approveTheOrder] [title="Continue Task"]');
  await waitFor(`document.activeElement.matches('[data-dynamic-ui] input')`);
  await driver.type('Two pallets');
  await driver.press('Enter');
  await waitFor(`document.querySelector('.editor .state-badge--finished') !== null`);
  const { processInstances } = await client.processInstances.query({});
  // One entry shows that the second F5 started nothing, and the text typed into the form has
  // reached the end of the process.
  expect(processInstances.map(({ state, endToken }) => [state, Object.values(endToken as object)])).toEqual([
    ['finished', ['Two pallets']],
  ]);
});

test('who deploys to the engine of this computer does not deploy to another one after a restart, while it is not running yet', async () => {
  const { engine } = await connect();
  const { driver, exit, home, host } = startApp();
  const localUrl = `http://localhost:${productInfo.enginePort}`;
  await driver.run(`halvek.settings.set('engines.installations', [{ engineUrl: '${engine.url}' }])`);
  await driver.run(`halvek.commands.executeCommand('engineMenubar.setEngineUrl', ['${localUrl}'])`);
  host.kill();
  // The second application uses the same home, so the first one has to be gone before it starts.
  await exit;

  const next = startApp({ home });
  // The other engine has to be online before the question is asked, since only then could it take
  // the place of the chosen one, which is not running.
  await next.waitFor(`halvek.engines.isCurrentlyOnline('${engine.url}')`);
  expect(await next.driver.run(`halvek.commands.executeCommand('engineMenubar.getEngineUrl')`)).toBe(localUrl);

  await next.driver.run(`halvek.commands.executeCommand('std.window.new')`);
  for (const window of [1, 0]) // the new one comes first
    await next.waitFor(
      `window.halvek?.isInitialized && halvek.commands.executeCommand('engineMenubar.getEngineUrl') === '${localUrl}'`,
      window,
    );
});
