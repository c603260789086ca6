/*
 * Checks how the workbench creates what a diagram names in a low-code editor, which a local server
 * provides and a web view shows. openDiagram starts all of this and returns the helpers. The tests
 * work on two levels: execute and driver.run act in the workbench, while a script wrapped by
 * inPage runs in the page inside the web view. Commands that open a dialog are started without
 * waiting, since they end only after the test has pressed a key.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { expect, onTestFinished, test } from 'vitest';
import { diagram } from '../bpmn-diff/diagram';
import { startApp } from '../driver/startApp';
import { createHome } from '../driver/startHost';
import { properties } from '../process-model/parseDiagram';
import { startLowCodeEditor } from './startLowCodeEditor';

/**
 * Has the characters that end a string, a call, a script element or a template, so it arrives
 * unchanged only if each step on the way quotes it. The backslash keeps the placeholder as plain
 * text.
 */
const topic = `"}) </script> \${'pay'}`;
/**
 * In an XML attribute with double quotes only these two of its characters need escaping.
 */
const xmlTopic = topic.replaceAll('"', '&quot;').replaceAll('<', '&lt;');

/**
 * Check names a form, Pay and Refund name the same topic, and Nothing and Form name no
 * implementation. The expected list of flows follows from these five tasks.
 */
const order = diagram(
  `<bpmn:userTask id="Check">${properties({ preferredControl: 'Check', customForm: 'Other' })}</bpmn:userTask>
   <bpmn:serviceTask id="Pay" camunda:type="external" camunda:topic="${xmlTopic}" />
   <bpmn:serviceTask id="Refund" camunda:type="external" camunda:topic="${xmlTopic}" />
   <bpmn:serviceTask id="Nothing" /><bpmn:userTask id="Form" />`,
  {
    definitions: `<bpmn:collaboration id="Pools"><bpmn:participant id="Pool" name="Shop" processRef="Process_1" /></bpmn:collaboration>`,
    plane: 'Pools',
    shapes: { Pool: 0, Check: 100, Pay: 200, Refund: 300, Nothing: 400, Form: 500 },
  },
);

const engineUrl = 'http://127.0.0.1:1'; // it need not run
/**
 * Gives undefined while there is no web view and null when the script fails, as it may while the
 * page loads. Both are falsy, so waitFor tries again. JSON.stringify turns the script into a
 * string literal inside the outer one.
 */
const inPage = (script: string) => `document.querySelector('.editor web-view')?.run(${JSON.stringify(script)}).catch(() => null)`;
const listFlows = inPage(`[...document.querySelectorAll('li')].map(({ textContent }) => textContent)`);
/**
 * Clicks the button if there is one and answers with what follows the comma: whether the editor
 * has loaded. Polled, it signs in at first and later just reports.
 */
const signIn = inPage(`document.querySelector('button')?.click(), typeof RED === 'object'`);

/** A window with the diagram, whose engine has a low-code editor at each of the paths. */
async function openDiagram(...paths: string[]) {
  const editor = await startLowCodeEditor();
  // Registered right after the start, so the server is closed even when the test fails.
  onTestFinished(() => editor.close());
  const home = createHome();
  const file = join(home, 'order.bpmn');
  writeFileSync(file, order);
  const { driver, waitFor } = startApp({ home, args: [file] });
  // Turns a failed command into its message, which a test can compare. The question marks let
  // commands pass that return nothing or no promise.
  const execute = (command: string, ...args: unknown[]) =>
    driver.run(`halvek.commands.executeCommand('${command}', ${JSON.stringify(args)})?.catch?.(({ message }) => message)`);
  // More than one path gives the installation several editors, and the user then has to choose
  // between them.
  const installation = { engineUrl, name: 'Staging', lowcodeUrls: paths.map((path) => `${editor.url}${path}`) };
  await driver.run(`halvek.settings.set('engines.installations', ${JSON.stringify([installation])})`);
  // The engine can only lead to the editors once its installation is known, so this wait comes
  // before the engine is chosen.
  await waitFor(`halvek.engines.getTolvaneForEngine('${engineUrl}')`);
  await execute('engineMenubar.setEngineUrl', engineUrl);
  await waitFor(`document.querySelector('[data-element-id=Pay]') !== null`);
  // The address is a value inside another one, so it is encoded once more: /a%20b becomes
  // %2Fa%2520b and is /a%20b again after decoding.
  const openEditor = (path: string) =>
    execute('std.editor.focusOrOpenDocument', `lowcode://editor?url=${encodeURIComponent(editor.url + path)}`);
  return { driver, execute, file: pathToFileURL(file).href, openEditor, waitFor };
}

test('the editor makes all that a diagram names once the user has signed in, and keeps it while another tab covers it', async () => {
  const { driver, execute, file, waitFor } = await openDiagram('/', '/other');
  // Not awaited yet, because the command goes on only after the dialog is answered and the user
  // has signed in.
  const added = execute('lowcode.addAllImplementations');
  await waitFor(`document.activeElement.textContent === 'OK'`);
  await driver.press('Enter'); // asked once for all
  await waitFor(signIn);
  await added;
  // 'Flow 1' is not from the diagram. The topic appears twice, for Pay and for Refund, and Check
  // comes from preferredControl rather than from customForm.
  const flows = ['Flow 1', `Process_1: ${topic}`, `Process_1: ${topic}`, 'Process_1: Check'];
  expect(await driver.run(listFlows)).toEqual(flows);

  await execute('std.editor.focusOrOpenDocument', file);
  // The covered editor leaves the document, so the wait after going back cannot be met by the old
  // state.
  await waitFor(`document.querySelector('.editor web-view') === null`);
  await execute('std.editor.navigateToPreviousEditorDocumentInHistory');
  await waitFor(`document.querySelector('.editor web-view') !== null`);
  expect(await driver.run(listFlows)).toEqual(flows);
});

test('an addition that fails says why', async () => {
  const { driver, execute, openEditor, waitFor } = await openDiagram('/a%20b', '/other');
  await openEditor('/a%20b');
  await waitFor(signIn);
  const refuse = `RED.quarrow.actions.addCustomForm = () => { throw new Error('Check is there already') }`;
  // Replaces the action in the page and checks the path in one script. The space must arrive still
  // encoded as %20.
  await waitFor(inPage(`${refuse}, location.pathname === '/a%20b'`));

  const addAndPress = async (key: string) => {
    // Otherwise the wait for OK below could be met by the button of the previous dialog, and the
    // key would go there.
    await waitFor(`document.activeElement.textContent !== 'OK'`); // the last dialog is gone
    const answer = execute('lowcode.addCustomForm', 'Order', 'Check');
    await waitFor(`document.activeElement.textContent === 'OK'`);
    await driver.press(key);
    return answer;
  };
  // Escape chooses no editor, so the command fails before it reaches a page. Enter chooses the one
  // whose action was replaced, and its own message must come through.
  expect(await addAndPress('Escape')).toBe('No LowCode URL available. Please ensure a Tolvane is connected.');
  expect(await addAndPress('Enter')).toBe('Check is there already');
});

test('who chooses none of several editors is told of no error', async () => {
  const { driver, waitFor } = await openDiagram('/', '/other');
  for (const [command, ...args] of [['lowcode.addAllImplementations'], ['lowcode.addCustomForm', 'Order', 'Check']]) {
    await waitFor(`document.activeElement.textContent !== 'OK'`); // the last dialog is gone
    // Passes the failure to showError instead of using execute, which would swallow it. The count
    // at the end then tells whether the user was shown anything.
    const ended = driver.run(
      `halvek.commands.executeCommand('${command}', ${JSON.stringify(args)}).catch((error) => halvek.showError(error, 'window'))`,
    );
    await waitFor(`document.activeElement.textContent === 'OK'`);
    await driver.press('Escape');
    await ended;
  }
  expect(await driver.run('halvek.notifications.getAllNotifications().length')).toBe(0);
});

test('clearing the storage signs out of the editor, and the workbench keeps its own', async () => {
  const { driver, execute, openEditor, waitFor } = await openDiagram('/');
  await openEditor('/');
  await waitFor(signIn);
  // Goes into the storage of the workbench, not of the web view, and must survive the command that
  // follows.
  await driver.run(`localStorage.setItem('own', 'kept')`);
  await execute('lowcode.clearStorage');
  // The document has to be closed, since opening it again while it is open would only focus the
  // page that is already loaded.
  await driver.run('halvek.editors.closeEditorDocument(halvek.editors.getFocusedEditorDocument())');
  await openEditor('/');
  await waitFor(inPage(`document.title === 'Sign in'`));
  expect(await driver.run(`localStorage.getItem('own')`)).toBe('kept');
});
