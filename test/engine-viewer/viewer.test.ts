/*
 * Shows a deployed diagram in the running application and checks the viewer's tab and panes while
 * the diagram, the engine or the selection changes. `openViewer` deploys the diagram, connects the
 * application to the engine and waits until the viewer accepts interaction. Most of what the tests
 * do is sent as source text to the application's window, and the panes come back as plain texts by
 * title. Commands are started without waiting for their end, so results are polled.
 */
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startApp } from '../driver/startApp';
import { connect } from '../engine/connect';

/**
 * Read once and left unchanged; a test that needs another version deploys a modified copy of this
 * text.
 */
const orders = readFileSync(join(import.meta.dirname, 'orders.bpmn'), 'utf8');

/** The application with a diagram that is deployed on an engine. */
async function openViewer() {
  const { engine, client } = await connect();
  // Overwriting lets a test deploy the same definition again as a new version.
  const deploy = (xml: string) => client.processDefinitions.persistProcessDefinitions(xml, { overwriteExisting: true });
  await deploy(orders);
  const app = startApp();
  const { driver, waitFor } = app;
  await waitFor('window.halvek?.isInitialized');
  await driver.run(`halvek.settings.set('engines.installations', [{ engineUrl: '${engine.url}' }])`);
  await waitFor(`halvek.engines.isCurrentlyOnline('${engine.url}')`);
  // The trailing `, 0` makes the expression yield 0 instead of the command's promise, so this
  // returns before the command is done. Arguments travel as JSON, so a model cannot be passed this
  // way.
  const run = (command: string, ...args: unknown[]) =>
    driver.run(`halvek.commands.executeCommand('${command}', ${JSON.stringify(args)}), 0`);
  await run('engineRemoteBpmnViewer.focusOrOpen', engine.url, 'Orders');
  // `readPanes` reads panes whose left edge lies in the right half of the window, so this area has
  // to be open.
  await driver.run(`halvek.panes.showPaneArea('right')`);
  // Source text that is evaluated anew at each use: it means whichever document has the focus at
  // that moment.
  const model = 'halvek.editors.getEditorDocumentModelIfPresent(halvek.editors.getFocusedEditorDocument())';
  await waitFor(`${model}?.isReadyForInteraction`);
  return {
    ...app,
    engine,
    client,
    deploy,
    run,
    model,
    select: (...ids: string[]) => driver.run(`${model}.bpmnViewerComponentAdapter.selectElements(${JSON.stringify(ids)}), 0`),
    /** The panes by their titles, each with the texts that it shows. */
    readPanes: () =>
      driver.run<Record<string, string>>(`Object.fromEntries([...document.querySelectorAll('.pane__inner')]
        .filter((pane) => pane.querySelector('.pane-header__title') && pane.querySelector('.pane__content') && pane.getBoundingClientRect().left > innerWidth / 2)
        .map((pane) => [
          pane.querySelector('.pane-header__title').innerText.trim(),
          [...pane.querySelectorAll('.pane__content :is(input, textarea:not(.monaco-editor *), .view-line, .pane-item__label, p)')]
            .map((part) => part.value ?? part.innerText.replaceAll('\\u00a0', ' ').replaceAll(/\\s*\\n/g, ': ')).join(' | '),
        ]))`),
    content: () => driver.run<string>(`document.querySelector('.editor__content').innerText`),
  };
}

test('the panes tell how the engine has an element, and lead on to its neighbours', async () => {
  const { driver, readPanes, select } = await openViewer();
  // For flow nodes without custom properties; spread into the expected panes below.
  const none = { 'Custom Properties': 'None' };
  // Parts of a pane are joined by ` | `. An input contributes its value, so an empty one leaves a
  // gap, as in `EveryMonday |  | StartEvent`. A line break within a label becomes `: `, as in
  // `Order: Order`.
  const expected: [ids: string[], panes: Record<string, unknown>][] = [
    [
      [],
      { BPMN: expect.stringMatching(/^Orders \| \w+ \| Quarrow \| 1\.0\.0 \| /), 'Process Models': 'Order: Order | Delivery: Delivery' },
    ],
    [['Check', 'Stock'], { 'Selected Elements': 'Check: Check order | Stock: Stock' }],
    [
      ['Shop'],
      { 'Process Model': 'Order | Order |  | True | True', 'Start Events': 'Ordered: Ordered | Untitled Start Event: EveryMonday' },
    ],
    [['Stock'], { 'Data Object': 'Stock | Stock', 'Initial Value': '[]' }],
    [['Output'], { 'Data Output Association': 'Output | token.current.stock' }],
    [['ToAsk'], { 'Sequence Flow': expect.stringContaining('ToAsk | large | token.current.amount >') }],
    [
      ['EveryMonday'],
      {
        'Flow Node': 'EveryMonday |  | StartEvent | Timer Event',
        'Timer Event': 'Cronjob | 0 8 * * 1 | true',
        'Default Custom Start Token': '',
        ...none,
      },
    ],
    [
      ['Check'],
      {
        'Flow Node': 'Check | Check order | UserTask | None',
        'Custom Form ID': '',
        'Form Fields': expect.stringContaining('"id": "comment"'),
        'Assigned Users': '["ada"]',
        'Pre Script': expect.any(String), // drawn when it is scrolled into view
        'Custom Properties': 'engine.runPreScript | token.current = 1; | engine.assignUserIds | ["ada"]',
      },
    ],
    [['Deliver'], { 'Flow Node': 'Deliver | Deliver | CallActivity | None', 'Target Process': 'Delivery |  | ', Payload: '', ...none }],
    [
      ['IsLarge'],
      {
        'Flow Node': 'IsLarge | Large? | ExclusiveGateway | None',
        'Outgoing Flows & Conditions': 'Pay: Default Flow | Deliver: token.current.amount > 100 | Wait',
        ...none,
      },
    ],
  ];
  for (const [ids, panes] of expected) {
    await select(...ids);
    // Compares the whole set, so a pane left over from the previous selection fails too. The
    // message names the selection that went wrong.
    await expect.poll(readPanes, { message: ids.join() }).toEqual(panes);
    // `toEqual` ignores the order of keys; this checks that the panes stand in the expected order.
    expect(Object.keys(await readPanes())).toEqual(Object.keys(panes));
  }
  // The gateway `IsLarge` is still selected, and its pane links to the flows' targets. Following
  // the link replaces its panes with those of the service task.
  await driver.click('.pane__content .element-row__link');
  await expect.poll(readPanes).toMatchObject({
    'Http Service Task': 'POST | https://pay.example |  |  | token.current',
  });
});

test('the tab follows what becomes of the diagram and of its engine', async () => {
  const { client, content, deploy, driver, engine, model, readPanes, run, select, waitFor } = await openViewer();
  await select('Pay');
  // Only the name changes while the id `Pay` stays, so the selection can carry over to the new
  // version.
  await deploy(orders.replace('name="Pay"', 'name="Charge"'));
  await expect.poll(content).toContain('A new Version of this Diagram has been deployed.');
  // The tab still shows the old name: a new version is announced, and loaded when the user clicks
  // the banner.
  await expect.poll(readPanes).toMatchObject({ 'Flow Node': 'Pay | Pay | ServiceTask | None' });
  await driver.click('.remote-viewer__version-banner button');
  await expect.poll(readPanes).toMatchObject({ 'Flow Node': 'Pay | Charge | ServiceTask | None' });
  expect(await content()).not.toContain('new Version');
  const canStart = `halvek.commands.isCommandEnabled('engineMenubar.quickStartButton')`;
  await waitFor(canStart);
  // Changes the engine's state but not the diagram, and the start button must follow without a
  // reload.
  await client.processModels.disableProcessModel('Order');
  await waitFor(`!${canStart}`);

  // Returns the function that lets the engine accept connections again.
  const accept = engine.refuseConnections();
  await expect.poll(content).toContain('Connection to engine lost.');
  expect(await readPanes()).toEqual({});
  accept();
  // The selection has outlived the lost connection, as the same element's pane returns without a
  // new `select`.
  await expect.poll(readPanes).toMatchObject({ 'Flow Node': 'Pay | Charge | ServiceTask | None' });

  await run('engineRemoteBpmnViewer.setDataObjectDetailLevel', 'hideAll');
  await waitFor(
    `['Stock', 'Note', 'Input'].every((id) => getComputedStyle(document.querySelector('[data-element-id=' + id + ']')).display === 'none')`,
  );

  await client.processDefinitions.deleteById('Orders');
  await expect.poll(content).toContain('BPMN Orders was not found on the target engine.');
  expect(await readPanes()).toEqual({});
  await deploy(orders); // nothing is shown that would change below the user
  await expect.poll(readPanes).toMatchObject({ 'Flow Node': 'Pay | Pay | ServiceTask | None' });

  await client.processDefinitions.deleteById('Orders');
  await expect.poll(content).toContain('BPMN Orders was not found on the target engine.');
  // The tab is closed and opened again while the diagram is missing, so the new tab has not shown
  // it before and must still pick it up once it is deployed.
  await driver.press('ctrl+w');
  await waitFor(`halvek.editors.getFocusedEditorDocument().uri === 'about:start'`);
  await run('engineRemoteBpmnViewer.focusOrOpen', engine.url, 'Orders');
  await expect.poll(content).toContain('BPMN Orders was not found on the target engine.');
  await deploy(orders); // appears in the tab that has waited for it
  await waitFor(`${model}.isReadyForInteraction`);
});

test('a process is started at its start event, and the picture of the diagram is written again without a question', async () => {
  const { client, driver, home, model, run } = await openViewer();
  await driver.click('.bpmn-element-overlay__below-item--action[title^="Start Process"]');
  const findInstances = async () => (await client.processInstances.query({ processModelId: 'Order' })).processInstances;
  // The process also has the timer start `EveryMonday`; the clicked button must start it at
  // `Ordered`.
  await expect.poll(findInstances).toMatchObject([{ startEventId: 'Ordered' }]);

  // `model` stands for the focused document, so the diagram's tab is brought to the front before
  // its picture is exported.
  await run(
    'engineRemoteBpmnViewer.focusOrOpen',
    (await driver.run<string>('halvek.engines.getTolvanes()[0].engineUrl')) as string,
    'Orders',
  );
  const picture = join(home, 'orders.png');
  // Replaces the save dialog by one that answers with the path at once.
  await driver.run(`halvek.dialog.showSaveFile = async () => '${picture}', 0`);
  // The model is named within the source text because it cannot pass through JSON. Here the
  // command's own promise is the result, and the file is read right after it.
  await driver.run(`halvek.commands.executeCommand('engineRemoteBpmnViewer.workbench.exportAsPng', [${model}])`);
  // A PNG file starts with one byte that is not text, followed by these three letters.
  expect(readFileSync(picture).subarray(1, 4).toString()).toBe('PNG');
  // Removed so that its return proves that the second export has written it.
  rmSync(picture);
  await run('std.editor.reexportFile');
  await expect.poll(() => existsSync(picture)).toBe(true);
  expect(await driver.run('halvek.dialog.isActive()')).toBe(false);
});
