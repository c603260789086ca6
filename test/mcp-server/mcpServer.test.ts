import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { expect, test } from 'vitest';
import { newDiagramXml } from '../../extensions/bpmn-editor/newDiagram/newDiagramXml';
import { startApp } from '../driver/startApp';
import { createHome } from '../driver/startHost';
import { connectClient } from './connectClient';

const getPort = `Number(/läuft auf Port (\\d+)/.exec(JSON.stringify(halvek.statusBar.getViewData()))?.[1] ?? 0)`;

test('an AI client finds a diagram of the open folder, changes and saves it', async () => {
  const home = createHome();
  const folder = join(home, 'orders');
  const path = join(folder, 'order.bpmn');
  mkdirSync(folder);
  writeFileSync(path, newDiagramXml);
  const { driver, waitFor } = startApp({ home, args: [folder] });
  await waitFor('halvek.solution.getSolution()');
  expect(await driver.run(getPort)).toBe(0); // nobody has switched it on
  await driver.run(`halvek.commands.executeCommand('mcp-server.toggle')`);
  const port = await waitFor<number>(getPort);

  const { url, call } = await connectClient(port);
  const [{ uri }] = JSON.parse(await call('bpmn_list_solution_files'));
  expect(uri).toBe(pathToFileURL(path).href);
  expect(await call('bpmn_open_document', { uri: `${uri}x` })).toMatch(/^Error in bpmn_open_document: .*order\.bpmnx/);
  await call('bpmn_open_document', { uri });
  const task = JSON.parse(await call('bpmn_add_element', { type: 'bpmn:UserTask', name: 'Prüfen', afterElementId: 'StartEvent_1' }));
  expect(await call('bpmn_connect_elements', { sourceId: task.id, targetId: 'StartEvent_1' })).toMatch(/^Error in bpmn_connect_elements: /);
  const renaming = { elementId: task.id, propertyName: 'name', value: 'Freigeben' }; // gives it another id
  const { elementId } = JSON.parse(await call('bpmn_set_property', renaming));
  expect(await call('bpmn_save_document')).toBe('true');
  expect(readFileSync(path, 'utf8')).toContain(`<bpmn:userTask id="${elementId}" name="Freigeben">`);

  // a site that the user visits, also under a name that leads to this computer
  const getStatus = (headers: Record<string, string>) =>
    new Promise((resolve) => request(url, { headers }, ({ statusCode }) => resolve(statusCode)).end());
  expect(await getStatus({ Origin: 'https://site.example' })).toBe(403);
  expect(await getStatus({ Host: `site.example:${port}` })).toBe(403);
  expect(await getStatus({ Origin: 'http://localhost:8080' })).toBe(400);

  // another window has a port of its own
  await driver.run(`halvek.commands.executeCommand('mcp-server.toggleAutoStart'), halvek.commands.executeCommand('std.window.new')`);
  await expect.poll(async () => (await driver.getTitles()).length).toBe(2);
  const otherPort = await waitFor<number>(`halvek.solution.getSolution() ? 0 : ${getPort}`);
  expect(otherPort).toBeGreaterThan(port);
  expect(await (await connectClient(otherPort)).call('bpmn_list_solution_files')).toBe(
    'Error in bpmn_list_solution_files: No solution (folder) is currently open',
  );
});
