/*
 * Shows the gallery's pages in a real browser and edits the data of their examples. A helper opens
 * a window on a page and draws it, and another replaces the text of one example's editor. The
 * restart case draws two windows in turn over one map of slots, so the second sees just what the
 * first has stored.
 */
import '../../components/styles/tokens.css';
import '../../components/styles/workbench.css';
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { HalvekView } from '../../components/frame/HalvekView';
import { createPageRoot } from '../frame/createPageRoot';
import { openLabs } from './openLabs';

// large, and loaded piece by piece here: that may take longer than a test
beforeAll(async () => {
  await import('../../components/code-editor/createWidget');
});

/**
 * Without a uri nothing is opened here, and the window shows what it restores from the slots.
 */
async function showLabs(uri?: string, slots?: Map<string, string>) {
  await page.viewport(1024, 700); // an editor that can't be seen is not there
  const halvek = await openLabs(slots);
  if (uri) halvek.editors.focusOrOpenEditorDocument(uri);
  const { root, close } = createPageRoot('height: 600px');
  root.render(<HalvekView quarrow={halvek} />);
  return { halvek, close };
}

const getEditor = (id: string) => page.getByRole('textbox', { name: `Data of ${id}` });

/**
 * Replaces the whole text: Control+A and Delete empty the editor before the keys are typed. The
 * keys follow the syntax of userEvent, so {End} is a key press and not text.
 */
async function write(id: string, keys: string) {
  // The click goes to the code element around the textbox, picked by the name of the textbox
  // inside it.
  await userEvent.click(page.getByRole('code').filter({ has: getEditor(id) }));
  await userEvent.keyboard(`{Control>}a{/Control}{Delete}${keys}`);
}

// An unknown path such as foo still gives a page, with its label made from the path.
test.each([
  ['about:contributor-labs/', 'Home'],
  ['about:contributor-labs/property_panel', 'Property Panel'],
  ['about:contributor-labs/foo', 'Foo'],
])('%s is the page "%s", from which the others can be reached', async (uri, label) => {
  await showLabs(uri);
  await expect.element(page.getByRole('tab', { name: label })).toBeVisible();
  await userEvent.click(page.getByRole('button', { name: 'Quickjump' }));
  await expect.element(page.getByRole('heading', { name: 'Quickjump Examples' })).toBeVisible();
});

const ownContent = 'Unknown Error: Something happend!';
// The editor closes the quote by itself, so typing "Hello gives valid JSON. In the second row
// {End} steps behind that closing quote and the comma spoils the text: the example goes on showing
// the last valid value, but after a restart it falls back to its own content.
test.each([
  ['"Hello', 'Hello', 'Hello', 'Change the values'],
  ['"Hello{End},', 'Hello', ownContent, 'not valid'], // no JSON any more
])(
  'an example with the text %s shows "%s", after a restart "%s", and its own data when they are reset',
  async (keys, live, restored, hint) => {
    const slots = new Map<string, string>();
    const id = 'notification-example-0';
    const { halvek, close } = await showLabs('about:contributor-labs/notifications', slots);
    const getContent = () => document.querySelector('.notification__content')?.textContent;
    await write(id, keys);
    await expect.poll(getContent).toBe(live);
    // Has to come before the close, as the slots are the sole link to the next window.
    halvek.editors.storeLayoutNow();
    close();

    const next = await showLabs(undefined, slots);
    await expect.poll(getContent).toBe(restored);
    await expect.element(page.getByRole('status').first()).toHaveTextContent(hint);
    await userEvent.click(page.getByRole('button', { name: 'Reset data' }).first());
    await expect.poll(getContent).toBe(ownContent);
    // A reset removes the stored entry instead of writing the example's own data into it.
    expect(next.halvek.editors.getFocusedEditorDocument()?.metadata[id]).toBeUndefined();
  },
);

test('data that can not be drawn cost no more than their own example, and that until they are mended', async () => {
  await showLabs('about:contributor-labs/quickjump');
  // A bare 5 is valid JSON, so it gets past the parser and fails only when the example is drawn.
  await write('quick-jump-example-0', '5');
  await expect.element(page.getByText('Something went wrong.')).toBeVisible();
  // Belongs to another example on the page, which must still be drawn.
  await expect.element(page.getByText('Open command search', { exact: true })).toBeVisible();
  await userEvent.click(page.getByRole('button', { name: 'Reset data' }).first());
  await expect.element(page.getByText('sublabel2', { exact: true })).toBeVisible();
});
