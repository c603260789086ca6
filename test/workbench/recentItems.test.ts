/*
 * Checks the lists of recently opened and recently closed items, and that they outlive the window.
 * Each test fills or prepares the storage slots, then creates a window on the same slots and reads
 * the lists there. Recently opened items are only looked at, while recently closed ones are taken
 * out when they are reopened.
 */
import { expect, test } from 'vitest';
import { createTestHalvek } from './createTestHalvek';

const item = (uri: string) => ({ uri, label: uri, icon: 'file' });

test('what is opened again moves to the front, and the lists survive a restart', () => {
  const { halvek, slots } = createTestHalvek();
  // a.bpmn is added twice but kept once, at the front, ahead of the settings page.
  for (const uri of ['file:///a.bpmn', 'about:settings', 'file:///a.bpmn'])
    halvek.recentlyOpened.addRecentlyOpenedEditorDocumentItem(item(uri));
  for (const name of ['a', 'b', 'a']) halvek.recentlyOpened.addRecentlyOpenedCommandItem({ name });
  halvek.recentlyOpened.updateRecentlyOpenedEditorDocumentLabel('file:///a.bpmn', 'Order');
  const { recentlyOpened } = createTestHalvek({ slots }).halvek;
  expect(recentlyOpened.getRecentlyOpenedEditorDocumentItems().map(({ label }) => label)).toEqual(['Order', 'about:settings']);
  // The settings page is missing here because its URI is not that of a file.
  expect(recentlyOpened.getRecentlyOpenedFiles().map(({ label }) => label)).toEqual(['Order']);
  expect(recentlyOpened.getRecentlyOpenedItems('command')).toEqual([{ name: 'a' }, { name: 'b' }]);
  // 31 additions exceed the limit of 30 by one.
  for (let index = 0; index < 31; index++) recentlyOpened.addRecentlyOpenedSolutionItem({ uri: `file:///${index}` });
  expect(recentlyOpened.getRecentlyOpenedSolutions()).toHaveLength(30);
});

test('lists of an older version are read and stored in the new form', () => {
  // The old form is one mixed list whose entries name their type; the new form has a separate list
  // for each type.
  const entries = ['file:///a', 'file:///b'].map((uri) => ({ type: 'solution', item: { uri } }));
  const slots = new Map([['xqj/RecentlyOpened', JSON.stringify({ recentlyOpened: entries })]]);
  const { recentlyOpened } = createTestHalvek({ slots }).halvek;
  expect(recentlyOpened.getRecentlyOpenedSolutions()).toEqual([{ uri: 'file:///a' }, { uri: 'file:///b' }]);
  // The converted form has been written back to the slot, not just held in memory.
  expect(JSON.parse(slots.get('xqj/RecentlyOpened')!).recentlyOpened.solution).toHaveLength(2);
});

test('a closed tab can be opened again once, also after a restart', () => {
  const { halvek, slots } = createTestHalvek();
  for (const uri of ['file:///a', 'file:///b', 'file:///a']) halvek.recentlyClosed.addItem('editor_document', { uri, label: uri });
  const { recentlyClosed } = createTestHalvek({ slots }).halvek;
  // Each call removes what it returns, so the third finds nothing and gives undefined.
  const reopened = [1, 2, 3].map(() => recentlyClosed.shiftMostRecentByType('editor_document')?.uri);
  expect(reopened).toEqual(['file:///a', 'file:///b', undefined]);
  expect(recentlyClosed.hasMostRecentByType('editor_document')).toBe(false);
});
