/*
 * Makes sure that a label still open for editing is taken over when the diagram is deployed or
 * started. A diagram file is written before the application starts with it, then labels are typed
 * without being confirmed, and a button or key follows at once. Whether the text arrived is asked
 * from the engine through a client of its own, not from the window.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { buildDiagram } from '../bpmn-editor/diagrams';
import { startApp } from '../driver/startApp';
import { createHome } from '../driver/startHost';
import { connect } from '../engine/connect';

test('what was typed last is in the deployed diagram, and in the process that starts', async () => {
  const { engine, client } = await connect();
  const home = createHome();
  const file = join(home, 'order.bpmn');
  writeFileSync(file, buildDiagram());
  const { driver, waitFor } = startApp({ home, args: [file] });
  const installation = { engineUrl: engine.url, name: 'Staging' };
  await driver.run(`halvek.settings.set('engines.installations', [${JSON.stringify(installation)}])`);
  await driver.run(`halvek.commands.executeCommand('engineMenubar.setEngineUrl', ['${engine.url}'])`);
  await waitFor(`halvek.commands.isCommandEnabled('engineMenubar.quickStartButton')`);
  // Until the diagram is deployed the engine knows no such definition. The error becomes
  // undefined, so that the poll goes on.
  const readXml = async () => (await client.processDefinitions.getById('Definitions_1', { includeXml: true }).catch(() => null))?.xml;

  /** Leaves the label open, as somebody does who presses a button of the bar right away. */
  const typeLabel = async (elementId: string, text: string) => {
    const element = `[data-element-id=${elementId}] .djs-hit`;
    await waitFor(`document.querySelector('${element}') !== null`);
    await driver.click(element);
    // The key opens the label of the selected element, and typing adds to its end: ' and seal'
    // makes "Pack and seal".
    await driver.press('e');
    await waitFor(`document.querySelector('.djs-direct-editing-content') !== null`);
    await driver.type(text);
  };
  await typeLabel('Task_1', ' and seal');
  await driver.click('[data-menu-bar-item-id="menu-bar-engine-deploy-current-process"]');
  await expect.poll(readXml).toContain('name="Pack and seal"');

  await typeLabel('Task_2', ' twice');
  await driver.press('F5');
  const query = async () => (await client.processInstances.query({ processModelId: 'Process_1' }, { includeXml: true })).processInstances;
  // One `true` stands for exactly one process instance whose diagram contains the new label.
  await expect.poll(async () => (await query()).map(({ xml }) => xml?.includes('name="Send twice"'))).toEqual([true]);
});
