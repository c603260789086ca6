/*
 * Opens a workbench window with the Pimsel and webview extensions and follows the assistant's tab
 * from waiting to closing. Requests to the assistant's address are answered with a status that the
 * test sets, 503 at first, and others go to the real fetch. The setup command only collects the
 * installers it is given, so the tests can count them.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { assistantAddress } from '../../base/assistantAddress';
import type { AssistantInstaller } from '../../contract/assistant';
import { onLoad } from '../../extensions/pimsel';
import { onLoad as loadWebview } from '../../extensions/webview';
import { openWindow } from '../frame/openWindow';

/** The assistant's answers: how many there were, and their status. */
const assistant = { count: 0, status: 503 };

beforeEach(() => {
  Object.assign(assistant, { count: 0, status: 503 });
  // Taken before the stub takes its place; otherwise requests to other addresses would end in the
  // stub again and again.
  const fetchOthers = window.fetch.bind(window);
  vi.stubGlobal('fetch', async (address: string, options?: RequestInit) => {
    if (address !== assistantAddress) return fetchOthers(address, options);
    assistant.count++;
    return new Response(null, { status: assistant.status });
  });
  onTestFinished(() => void vi.unstubAllGlobals());
});

async function openPimsel() {
  const setups: AssistantInstaller[] = [];
  const { halvek } = await openWindow({
    load(workbench) {
      workbench.commands.register('std.shell.setUpPimsel', (installer: AssistantInstaller) => setups.push(installer));
      loadWebview(workbench);
      onLoad(workbench);
    },
  });
  // Shown first, so that the tests can tell whether opening the assistant hides it.
  halvek.panes.showPaneArea('right');
  const open = () => halvek.commands.executeCommand('pimsel.openEditor');
  open();
  return { halvek, setups, open };
}

const getView = () => document.querySelector('.editor web-view');
const getAddress = () => getView()?.getAttribute('src');

const isWaiting = () => expect.element(page.getByText('Waiting for Pimsel to start...')).toBeVisible();

test('the tab waits for the assistant, shows its page in the theme of the workbench, and opens its links in tabs', async () => {
  const { halvek, open } = await openPimsel();
  await isWaiting();
  expect(halvek.panes.getPaneAreaVisibility('right')).toBe(false);
  assistant.status = 200;
  await expect.poll(getAddress).toBe('http://localhost:3847/?theme=light');
  halvek.settings.set('workbench.theme', 'dark');
  await expect.poll(getAddress).toBe('http://localhost:3847/?theme=dark');

  const view = getView()!;
  view.dispatchEvent(new CustomEvent('linkOpened', { detail: 'https://one.example/' }));
  await expect.poll(getAddress).toBe('https://one.example/');
  open();
  await expect.poll(getView).toBe(view); // with all that the user has typed there
  // Acts as the page in the view, which asks by message for a link to be opened. The origin is the
  // assistant's unless another is given.
  const handOut = (address: string, origin = assistantAddress) =>
    dispatchEvent(new MessageEvent('message', { origin, data: ['open-external-link', address] }));
  handOut('https://trap.example/'); // nobody has clicked
  // A click inside the view is what the first message lacked. The next message has the click but a
  // foreign origin, and only the last one has both.
  view.append(Object.assign(document.createElement('button'), { textContent: 'Sources' }));
  await page.getByRole('button', { name: 'Sources' }).click();
  handOut('https://trap.example/', 'https://stranger.example');
  handOut('https://two.example/');
  await expect.poll(getAddress).toBe('https://two.example/');
  // Covers both refused messages, as they carried the same address.
  expect(halvek.editors.getEditorDocumentByUri('webview+https://trap.example/')).toBeNull();

  await halvek.editors.closeEditorDocument(halvek.editors.getEditorDocumentByUri('pimsel://editor')!);
  // The closed tab leaves no readiness behind: a new one asks again and waits.
  assistant.status = 503;
  open();
  await isWaiting();
});

test('the assistant is set up when it does not answer: once for each tab, and again with new settings', async () => {
  const { halvek, setups, open } = await openPimsel();
  await expect.poll(() => setups).toEqual([{ url: '', sha256: '' }]);
  halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  await expect.element(page.getByRole('textbox', { name: 'a.txt' })).toBeVisible();
  // At least two more requests show that the reopened tab is asking again. Had reopening caused
  // another setup, it would be setups[1] with the old settings and fail the last check.
  const { count } = assistant;
  open();
  await expect.poll(() => assistant.count).toBeGreaterThan(count + 1);
  halvek.settings.set('pimsel.installerUrl', 'https://downloads.example/pimsel/install');
  await expect.poll(() => setups).toHaveLength(2);
  expect(setups[1]).toEqual({ url: 'https://downloads.example/pimsel/install', sha256: '' });
});

test('who asks the assistant about the document beside it keeps its panes', async () => {
  const { halvek, open } = await openPimsel();
  halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  // With a second document beside it, the assistant opens without hiding the right area, unlike in
  // the first test.
  halvek.editors.splitEditorDocumentToTheRight(halvek.editors.getFocusedEditorDocument()!);
  halvek.panes.showPaneArea('right');
  open();
  expect(halvek.editors.getFocusedEditorDocument()?.uri).toBe('pimsel://editor');
  expect(halvek.panes.getPaneAreaVisibility('right')).toBe(true);
});
