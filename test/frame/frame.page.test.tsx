/*
 * Tries the frame around the documents in a browser: tabs, editors, menus, quick jump and panes,
 * with real mouse and key events. Each test opens its own window and waits for the page by
 * polling, since drawing follows a change with a delay. Where the focus goes is checked again and
 * again, because menu and quick jump borrow it and have to give it back. A window that is closed
 * and opened again with the same `slots` stands for a restart.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { onLoad as loadStd } from '../../extensions/std';
import type { Halvek } from '../../workbench/Halvek';
import { draws, openWindow } from './openWindow';

/**
 * One list of labels for each editor, from left to right, so [['a.txt'], ['b.txt']] means two
 * editors with one tab each.
 */
const getTabs = () =>
  [...document.querySelectorAll('.editor')].map((editor) =>
    [...editor.querySelectorAll('.editor-tab__label')].map((label) => label.textContent),
  );

test('a tab dragged to the right edge gets an editor of its own, and what is typed beside it stays', async () => {
  const { halvek } = await openWindow();
  halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  halvek.editors.focusOrOpenEditorDocument('file:///b.txt');
  // Opening a document again only focuses it, so there are two tabs and a.txt is in front.
  halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  await userEvent.fill(page.getByRole('textbox', { name: 'a.txt' }), 'typed');

  // The drop point lies 20 pixels inside the right edge at half the height, near enough to the
  // edge to split the editor.
  const { width, height } = document.querySelector('.editor__document')!.getBoundingClientRect();
  await userEvent.dragAndDrop(page.getByRole('tab', { name: 'b.txt' }), document.querySelector('.editor__document')!, {
    targetPosition: { x: width - 20, y: height / 2 },
  });

  await expect.poll(getTabs).toEqual([['a.txt'], ['b.txt']]);
  // The text lives in the text box alone. It would be lost if the split had built that box anew.
  await expect.element(page.getByRole('textbox', { name: 'a.txt' })).toHaveValue('typed');
  expect(halvek.editors.getFocusedEditorDocument()?.label).toBe('b.txt');
});

test('a keystroke marks its tab and draws no document again', async () => {
  const { halvek } = await openWindow();
  const editorDocument = halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  await expect.element(page.getByRole('textbox', { name: 'a.txt' })).toBeVisible();
  await expect.poll(() => document.querySelector('.editor--md')).not.toBeNull(); // drawn again when its width is known
  const before = draws['a.txt'];
  editorDocument.hasUnsavedChanges = true;
  // The flag alone tells nobody; the event makes the tabs look at it.
  halvek.editors.emit('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', [editorDocument]);
  await expect.poll(() => document.querySelector('.editor-tab--edited')).not.toBeNull();
  // The mark is visible by now, so a needless drawing of the document would have been counted.
  expect(draws['a.txt']).toBe(before);
});

test('names from files are text', async () => {
  const { halvek } = await openWindow();
  halvek.editors.focusOrOpenEditorDocument('file:///<b>bold</b>.txt', '<b>bold<b>.txt');
  await expect.element(page.getByRole('tab')).toHaveTextContent('<b>bold<b>.txt');
});

test('the keyboard finds its way through the menu, which gives the focus back before it copies', async () => {
  const done: string[] = [];
  const { halvek } = await openWindow({
    load: registerApplicationMenu(done),
    // Notes what had the focus when the role was performed. Copying works on the focused element,
    // so it has to be the text box and no longer the menu.
    performRole: (role) => done.push(`${role} in ${document.activeElement?.getAttribute('aria-label')}`),
  });
  halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  await userEvent.click(page.getByRole('textbox', { name: 'a.txt' }));

  await userEvent.keyboard('{F10}');
  await expect.poll(() => document.activeElement?.textContent).toBe('File');
  // The letters find "Edit" by its beginning, and the arrow opens its submenu.
  await userEvent.keyboard('ed{ArrowRight}');
  await expect.poll(() => document.activeElement?.textContent).toMatch(/^Copy/); // "Undo" before it is disabled
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => done).toEqual(['copy in a.txt']);

  await userEvent.keyboard('{F10}');
  await expect.poll(() => document.activeElement?.textContent).toBe('File');
  await userEvent.keyboard('{ArrowRight}');
  await expect.poll(() => document.activeElement?.textContent).toBe('Save');
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => done.at(-1)).toBe('saved');
  await userEvent.keyboard('{F11}'); // the only way out of a full screen without a menu bar
  // `performRole` appends the focused element to the role, so only the beginning is compared.
  await expect.poll(() => done.at(-1)).toMatch(/^togglefullscreen/);
  await expect.poll(() => document.querySelector('.dropdown-menu')).toBeNull();
});

test('a search that the menu opens has the focus', async () => {
  const search = document.body.appendChild(document.createElement('input'));
  const { halvek } = await openWindow({
    load({ commands, menus }) {
      // The command moves the focus itself. The menu must give the focus back before it runs the
      // command, or it would take it away from the search.
      commands.register('test.find', () => search.focus());
      menus.registerMenu('std/application/main', async () => [{ type: 'command', id: 'find', label: 'Find', command: 'test.find' }]);
    },
  });
  halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  await userEvent.click(page.getByRole('textbox', { name: 'a.txt' }));
  await userEvent.keyboard('{F10}');
  await expect.poll(() => document.activeElement?.textContent).toBe('Find');
  await userEvent.keyboard('{Enter}');
  // The menu has to be gone before the focus is checked, as closing it is what could move the
  // focus.
  await expect.poll(() => document.querySelector('.dropdown-menu')).toBeNull();
  expect(document.activeElement).toBe(search);
  search.remove();
});

test('a document that the quick jump shows gets the focus, also when its file is looked for first', async () => {
  const { halvek } = await openWindow();
  halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  await expect.poll(() => document.activeElement?.closest('.editor')).toBeTruthy();
  const list = document.body.appendChild(document.createElement('input')); // where Delete deletes something else
  // Holds the document back until the quick jump has closed, as a search for the file would.
  const open = Promise.withResolvers<void>();
  const callbackFn = () => void open.promise.then(() => halvek.editors.focusOrOpenEditorDocument('file:///b.txt'));
  list.focus();
  halvek.quickJump.show({ entries: [{ type: 'callback', label: 'b.txt', callbackFn }] });
  await expect.poll(() => document.activeElement?.closest('.quick-jump')).toBeTruthy();
  halvek.quickJump.openSelectedEntryAndClose();
  // First the focus returns to where it was before the quick jump. Only when the document opens
  // may it move on to the editor.
  await expect.poll(() => document.activeElement).toBe(list);
  open.resolve();
  await expect.poll(() => document.activeElement?.closest('.editor')).toBeTruthy();
  list.remove();
});

test('a slow click opens an entry of the quick jump', async () => {
  const { halvek } = await openWindow();
  const callbackFn = () => void halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  halvek.quickJump.show({ entries: [{ type: 'callback', label: 'a.txt', callbackFn }] });
  // The button is held for 300 ms. The entry has to survive the time between press and release, or
  // there would be no click.
  await userEvent.click(page.getByRole('option', { name: 'a.txt' }), { delay: 300 });
  await expect.poll(getTabs).toEqual([['a.txt']]);
});

test('a drawing has the keys again after the quick jump was left', async () => {
  const { halvek } = await openWindow();
  halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  await expect.poll(() => document.activeElement?.closest('.editor')).toBeTruthy();
  // An SVG element can have the focus but is no `HTMLElement`, so code that gives the focus back
  // must not rely on that class. `tabIndex` makes it focusable.
  const drawing = document.body.appendChild(document.createElementNS('http://www.w3.org/2000/svg', 'svg'));
  drawing.tabIndex = 0;
  drawing.focus();
  halvek.quickJump.show({ entries: [{ type: 'callback', label: 'a', callbackFn() {} }] });
  await expect.poll(() => document.activeElement?.closest('.quick-jump')).toBeTruthy();
  halvek.quickJump.hide();
  await expect.poll(() => document.activeElement).toBe(drawing);
  drawing.remove();
});

/**
 * Gives a window a small menu and writes what was done into the list of the caller. The last
 * function of 'test.undo' says that the command is disabled, so the keyboard has an entry to skip.
 */
const registerApplicationMenu = (done: string[]) => (halvek: Halvek) => {
  halvek.commands.register('test.save', () => done.push('saved'));
  halvek.commands.register(
    'test.undo',
    () => done.push('undone'),
    () => false,
  );
  halvek.menus.registerMenu('std/application/main', async () => [
    { type: 'menu', id: 'file', label: 'File', submenu: [{ type: 'command', id: 'save', label: 'Save', command: 'test.save' }] },
    {
      type: 'menu',
      id: 'edit',
      label: 'Edit',
      submenu: [
        { type: 'command', id: 'undo', label: 'Undo', command: 'test.undo' },
        { type: 'role', id: 'copy', role: 'copy' },
      ],
    },
  ]);
};

test('pane areas and editors open again as wide as they were dragged', async () => {
  const { halvek, slots, close } = await openWindow();
  halvek.panes.showPaneArea('left');
  const getWidth = () => document.querySelector<HTMLElement>('.pane-area--left')?.offsetWidth;
  const getShare = () => document.querySelector<HTMLElement>('.editor-area__gap')?.style.left;
  halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  // The second document is opened beside the first and then moved to an editor of its own, which
  // gives the gap that is dragged below.
  halvek.editors.splitEditorDocumentToTheRight(halvek.editors.focusOrOpenEditorDocument('file:///b.txt'));
  await expect.poll(getShare).toBe('50%');
  // Dropped on the first tab, the gap moves to the left, away from the even 50%.
  await userEvent.dragAndDrop(document.querySelector('.editor-area__gap')!, document.querySelector('.editor-tab')!);
  await expect.poll(getShare).not.toBe('50%');
  // Both sizes are remembered as they came out, since the exact result of a drag depends on the
  // page.
  const share = getShare();
  await expect.poll(getWidth).toBeLessThan(270); // in a narrow window
  await userEvent.dragAndDrop(document.querySelector('.layout-splitter')!, document.querySelector('.editor-area')!, {
    targetPosition: { x: 50, y: 200 },
  });
  await expect.poll(getWidth).toBeGreaterThan(240);
  const width = getWidth();
  window.dispatchEvent(new Event('pagehide')); // stores the layout
  close();
  await openWindow({ slots });
  await expect.poll(getWidth).toBe(width);
  // No poll is needed: the width was reached, so the stored layout has been drawn.
  expect(getShare()).toBe(share);
});

test('what was dragged from below the documents to a place beside them can be dragged back', async () => {
  const { halvek } = await openWindow({ load: loadStd });
  halvek.panes.showPaneArea('left');
  halvek.panes.showPaneArea('bottom');
  const getTab = (name: string) => page.getByRole('tab', { name });
  const inspectors = ['Notifications', 'Document Inspector'];
  for (const name of inspectors) {
    // The drop goes to the label of a pane on the left. Then the tab is gone, as its pane is now
    // shown beside the documents.
    await userEvent.dragAndDrop(getTab(name), page.getByText('explorer', { exact: true }));
    await expect.element(getTab(name)).not.toBeInTheDocument();
  }
  // The first pane is dropped on the row that has lost its tabs, the second on the tab that is
  // back by then. Both kinds of target have to work.
  const places = [page.getByRole('tablist').last(), getTab('Notifications')]; // an empty row at first
  for (const [index, name] of inspectors.entries()) {
    await userEvent.dragAndDrop(page.getByText(name, { exact: true }), places[index]!);
    await expect.element(getTab(name)).toBeVisible();
  }
});

test('a tab of an extension that is gone says so and harms no other', async () => {
  const odd = { uriMatch: /\.odd$/, rendererKey: 'odd', rendererConstructor: () => null, icon: '' };
  // Only this window knows the type 'odd'. The next one is opened without `load`, as if the
  // extension had been removed.
  const { halvek, slots, close } = await openWindow({ load: ({ editors }) => editors.registerDocumentType('odd', odd) });
  halvek.editors.focusOrOpenEditorDocument('file:///a.txt');
  halvek.editors.focusOrOpenEditorDocument('file:///b.odd');
  window.dispatchEvent(new Event('pagehide')); // stores the layout
  close();
  await openWindow({ slots });
  // The tab is restored though nothing can draw it, and a message takes the place of the document.
  // The other tab still has to open normally.
  await expect.element(page.getByRole('alert')).toHaveTextContent('"b.odd" can not be shown.');
  await userEvent.click(page.getByRole('tab', { name: 'a.txt' }));
  await expect.element(page.getByRole('textbox', { name: 'a.txt' })).toBeVisible();
});
