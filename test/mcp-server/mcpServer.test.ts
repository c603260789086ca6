/*
 * Drives the started app and talks to its MCP server over HTTP, in one long test whose steps build
 * on each other. Scripts run in the app switch the server on and copy the configuration, from
 * which `connectClient` opens a session. Tool calls then change the diagram, and the file on disk
 * shows what was saved. Bare requests with varied headers and a second window follow at the end,
 * while the first server is still running.
 */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { expect, test } from 'vitest';
import { newDiagramXml } from '../../extensions/bpmn-editor/newDiagram/newDiagramXml';
import { startApp } from '../driver/startApp';
import { createHome } from '../driver/startHost';
import { connectClient } from './connectClient';

/**
 * Without a match in the status bar the port is 0, which stands for a server that is switched off.
 */
const getPort = `Number(/läuft auf Port (\\d+)/.exec(JSON.stringify(halvek.statusBar.getViewData()))?.[1] ?? 0)`;
const copyConfiguration = `halvek.commands.executeCommand('mcp-server.copyClaudeConfig')
  .then(() => navigator.clipboard.readText())
  .then((text) => JSON.parse(text).mcpServers['Tolvane Quarrow'])`;

test('an AI client finds a diagram of the open folder, changes and saves it', async () => {
  const home = createHome();
  const folder = join(home, 'orders');
  const path = join(folder, 'order 1.bpmn');
  mkdirSync(folder);
  writeFileSync(path, newDiagramXml);
  const { driver, waitFor } = startApp({ home, args: [folder] });
  await waitFor('halvek.solution.getSolution()');
  expect(await driver.run(getPort)).toBe(0); // nobody has switched it on
  await driver.run(`halvek.commands.executeCommand('mcp-server.toggle')`);
  const port = await waitFor<number>(getPort);

  const { url, Authorization, call } = await connectClient(await driver.run(copyConfiguration));
  expect(new URL(url).port).toBe(String(port));
  const [{ uri }] = JSON.parse(await call('bpmn_list_solution_files'));
  // None of these is a diagram of the open folder: the first names no existing file, the second
  // has another scheme, and the third merely ends in `.bpmn` by its fragment.
  for (const target of [uri.replace('1', '2'), 'webview+http://site.example/?secret.bpmn', 'file:///etc/passwd#.bpmn'])
    expect(await call('bpmn_open_document', { uri: target })).toContain(`Error in bpmn_open_document: `);
  // The second target reaches the same file by a doubled slash and a detour through `..`, yet the
  // answer names the listed uri.
  for (const target of [pathToFileURL(path).href, uri.replace('/orders/', '//orders/../orders/')]) // a file has one document
    expect(JSON.parse(await call('bpmn_open_document', { uri: target })).uri).toBe(uri);
  const task = JSON.parse(await call('bpmn_add_element', { type: 'bpmn:UserTask', name: 'Prüfen', afterElementId: 'StartEvent_1' }));
  expect(await call('bpmn_connect_elements', { sourceId: task.id, targetId: 'StartEvent_1' })).toMatch(/^Error in bpmn_connect_elements: /);
  const renaming = { elementId: task.id, propertyName: 'name', value: 'Freigeben' }; // gives it another id
  // The id that came with the new element is outdated after this call, so the file is searched for
  // the returned one.
  const { elementId } = JSON.parse(await call('bpmn_set_property', renaming));
  expect(await call('bpmn_save_document')).toBe('true');
  expect(readFileSync(path, 'utf8')).toContain(`<bpmn:userTask id="${elementId}" name="Freigeben">`);

  await call('bpmn_undo');
  // Not awaited here, because the undo has left unsaved changes and the call stays open until the
  // dialog is answered. Escape cancels the closing, which the client gets as an error text.
  const closing = call('bpmn_close_document');
  await waitFor(`document.activeElement.textContent === 'Save and close'`);
  await driver.press('Escape');
  expect(await closing).toContain('Error in bpmn_close_document: ');

  // another user of the computer, or a site that the user visits, also under a name that leads to this computer
  const getStatus = (headers: Record<string, string>) =>
    new Promise((resolve) => request(url, { headers }, ({ statusCode }) => resolve(statusCode)).end());
  expect(await getStatus({})).toBe(403);
  expect(await getStatus({ Authorization, Origin: 'https://site.example' })).toBe(403);
  expect(await getStatus({ Authorization, Host: `site.example:${port}` })).toBe(403);
  // A page on localhost passes: 400 instead of 403 shows that the request got beyond the refusals
  // above, although a bare GET without a session is no valid call.
  expect(await getStatus({ Authorization, Origin: 'http://localhost:8080' })).toBe(400);

  // another window has a port of its own
  await driver.run(`halvek.commands.executeCommand('mcp-server.toggleAutoStart'), halvek.commands.executeCommand('std.window.new')`);
  await expect.poll(async () => (await driver.getTitles()).length).toBe(2);
  // The first window has a folder open and would give 0, so a port can only come from the new
  // window, whose server starts by itself.
  const otherPort = await waitFor<number>(`halvek.solution.getSolution() ? 0 : ${getPort}`);
  expect(otherPort).not.toBe(port);
  const other = await connectClient(await driver.run(copyConfiguration));
  expect(other.Authorization).toBe(Authorization);
  expect(await other.call('bpmn_list_solution_files')).toBe('Error in bpmn_list_solution_files: No solution (folder) is currently open');
});
