/*
 * Reads menus as data from a workbench without drawing them, and checks which entries they hold
 * and in what order. findItem searches the nested result of getMenu by id, and the menu is fetched
 * anew after a change because its entries depend on the registered commands and the recent lists.
 */
import { expect, test } from 'vitest';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import { openWorkbench } from '../editors/openWorkbench';

/**
 * Searches depth first and returns the first match, descending only into items of type menu. An
 * item that matches is returned before its own submenu is searched.
 */
function findItem(items: MenuItem[], id: string): MenuItem | undefined {
  for (const item of items) {
    const found = item.id === id ? item : item.type === 'menu' && findItem(item.submenu, id);
    if (found) return found;
  }
  return undefined;
}

test('an entry appears with the extension that has its command', async () => {
  const { halvek } = await openWorkbench({});
  // Compares with false, so an item that carries no visible value counts as shown.
  const isShown = async () => findItem(await halvek.menus.getMenu('std/application/main'), 'help/about-page')?.visible !== false;
  expect(await isShown()).toBe(false);
  halvek.commands.register('aboutpage.open', () => {});
  expect(await isShown()).toBe(true);
});

test('the recent folders and files are in the menu, the last ones first', async () => {
  const { halvek } = await openWorkbench({});
  const { recentlyOpened } = halvek;
  recentlyOpened.addRecentlyOpenedSolutionItem({ uri: 'file:///home/ann/work' });
  recentlyOpened.addRecentlyOpenedSolutionItem({ uri: 'https://example.org' });
  // Twelve files are added but eleven are expected in the menu: the newest, 12.txt, comes first,
  // 2.txt is last, and 1.txt has dropped out.
  for (let number = 1; number <= 12; number++)
    recentlyOpened.addRecentlyOpenedEditorDocumentItem({ uri: `file:///w/${number}.txt`, label: '' });
  const recent = findItem(await halvek.menus.getMenu('std/application/main'), 'file/open-recent');
  const labels = recent?.type === 'menu' ? recent.submenu.map((item) => (item.type === 'divider' ? '-' : item.label)) : [];
  const files = Array.from({ length: 11 }, (_, index) => `/w/${12 - index}.txt`);
  // The first two entries are left unchecked. The folder under the home directory appears
  // shortened with a tilde, and dividers are written as "-".
  expect(labels.slice(2)).toEqual(['~/work', '-', ...files, '-', 'More ...', '-', 'Clear Recently Opened']);
});

/** A modifier that does not find its place takes the whole application menu down. */
test.each([
  [
    'std/application/main',
    ['view/command-search', 'view/appearance/toggle-status-bar', 'view/editor-tabs', 'view/document-inspector', 'go'],
  ],
  ['std/editor/editor-tab', ['std/editor/editor-tab/divider-before-split-commands']],
  ['std/file-explorer/file', ['std/file-explorer/file/divider-before-new-file-commands']],
])('%s has the places where other extensions insert their entries', async (menuId, anchors) => {
  const { halvek } = await openWorkbench({});
  const items = await halvek.menus.getMenu(menuId, [{ uri: 'file:///w/notes.txt' }]);
  // The id is also passed as the message, so a failure names the missing anchor.
  for (const id of anchors) expect(findItem(items, id), id).toBeDefined();
});
