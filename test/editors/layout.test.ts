/*
 * Checks how the editor area arranges, closes, restores and renames tabs, in a workbench with four
 * small text files. `openTabs` opens some of them and offers the layout as a short text, so that a
 * test changes the tabs and compares one string. Further tests cover fragments, which are tabs for
 * a part of another document and depend on it, and the histories by which the user goes back. One
 * of those uses `RecentlyViewedManager` alone, without a workbench.
 */
import { expect, test } from 'vitest';
import { buildFragmentUri, parseFragmentUri } from '../../base/fragmentUris';
import { renameElement } from '../../extensions/std/solution/elements';
import { RecentlyViewedManager } from '../../workbench/editors/RecentlyViewedManager';
import { openWorkbench } from './openWorkbench';

const uri = (name: string) => `file:///w/${name}.txt`;

/** Rows in brackets, columns in braces, the shown tab of each editor marked. */
async function openTabs(...names: string[]) {
  // The files are fixed, whatever is opened. The a2 of some tests is not among them and gets a tab
  // all the same.
  const files = Object.fromEntries(['a', 'b', 'c', 'd'].map((name) => [`/w/${name}.txt`, name]));
  const workbench = await openWorkbench(files);
  const { editors, halvek } = workbench;
  const view = () => null;
  // Fragments need a document type to open. The pattern ignores case because one test builds its
  // URI with "Script".
  for (const type of ['script', 'item'])
    editors.registerDocumentType(type, {
      uriMatch: RegExp(`^fragment\\+${type}:`, 'i'),
      rendererKey: type,
      rendererConstructor: view,
      icon: '',
    });
  // Each call focuses its document, so the last name is the shown tab and the names form the
  // history in their order.
  for (const name of names) editors.focusOrOpenEditorDocument(uri(name));
  // Rows and columns can contain each other, so this calls itself until it reaches an editor. An
  // editor with a and b of which b is shown becomes "a,b!".
  const draw = (node: ReturnType<typeof editors.getViewData>['layout']['columns'][number]): string => {
    if (node.type === 'row') return `[${node.columns.map(draw).join(' ')}]`;
    if (node.type === 'column') return `{${node.rows.map(draw).join(' ')}}`;
    const tabs = node.editorDocuments.map(({ label }) => label.replace('.txt', ''));
    return tabs.map((tab, index) => (index === node.activeEditorDocumentIndex ? `${tab}!` : tab)).join(',');
  };
  return {
    ...workbench,
    halvek,
    getLayout: () => draw(editors.getViewData().layout),
    getDocument: (name: string) => editors.getEditorDocumentByUri(uri(name))!,
  };
}

type Tabs = Awaited<ReturnType<typeof openTabs>>;

// Each case starts from "[a,b,c!]" and gives its title, the expected layout and the change.
test.each<[string, string, (tabs: Tabs) => unknown]>([
  [
    'a split editor stands beside the others',
    '[a! c! b!]',
    ({ editors, getDocument }) => [
      editors.splitEditorDocumentToTheRight(getDocument('c')),
      editors.splitEditorDocumentToTheRight(getDocument('b')),
    ],
  ],
  [
    'a split across the direction puts both into a container of their own',
    '[{[a! c!] b!}]',
    ({ editors, getDocument }) => [
      editors.splitEditorDocumentToTheBottom(getDocument('b')),
      editors.splitEditorDocumentToTheRight(getDocument('c')),
    ],
  ],
  [
    'an editor goes with its last tab',
    '[b,c!]',
    async ({ editors, getDocument }) => {
      // The split leaves "b,c" in the first editor and a alone in the second, which disappears
      // when a is closed.
      editors.splitEditorDocumentToTheRight(getDocument('a'));
      await editors.closeEditorDocument(getDocument('a'));
    },
  ],
  [
    'moving the shown tab away shows the one that takes its place',
    '[a,b! c!]',
    ({ editors }) => {
      const editor = editors.splitFocusedEditorToTheRight();
      // Index 2 is c. Once it has gone, no tab has that index any more, so b at index 1 is shown.
      editors.moveAndActivateEditorDocumentByEditorIdAndIndex('Editor1', 2, editor.editorId, 0);
    },
  ],
  [
    'opening to the side moves an open document',
    '[b,c! a!]',
    ({ editors }) => editors.openEditorDocumentByUriInEditor(editors.splitFocusedEditorToTheRight(), uri('a')),
  ],
  [
    'after a close the document comes up that was looked at last',
    '[a!,b]',
    async ({ editors, getDocument }) => {
      editors.focusOrOpenEditorDocument(uri('a'));
      editors.focusOrOpenEditorDocument(uri('c'));
      // a was looked at before c, so it is shown again, although b is the neighbour of c.
      await editors.closeEditorDocument(getDocument('c'));
    },
  ],
  [
    'an editor that closes before another tab was looked at, as after a restart, leaves the others as they are',
    '[a!,b]',
    async ({ editors, getDocument }) => {
      editors.focusOrOpenEditorDocument(uri('a'));
      editors.splitEditorDocumentToTheRight(getDocument('c'));
      editors.focusOrOpenEditorDocument(uri('c'));
      // Empties the history, so that nothing in it can say what to show after the close. The other
      // editor must then keep a and not change to b.
      editors.filterRecentlyViewedHistory(() => false);
      await editors.closeEditorDocument(getDocument('c'));
    },
  ],
  [
    'a temporary tab gives way to the next, but not once it was edited',
    '[a,b,d,a2!]',
    async ({ editors, halvek, edit, answers }) => {
      halvek.settings.set('workbench.temporaryTabs', true);
      // c was opened before the setting was on and would stay. Closed and opened again, it is a
      // temporary tab, which d replaces; d is edited and so remains beside a2.
      await editors.closeEditorDocument(editors.getFocusedEditorDocument()!);
      editors.focusOrOpenEditorDocument(uri('c'));
      await edit(uri('d'), 'edited');
      editors.focusOrOpenEditorDocument(uri('a2'));
      expect(answers).toEqual([]);
    },
  ],
  [
    'the way back to a fragment brings its closed document, too, under its name',
    '[b,c,A,↳ fragmentId=Task_1!]',
    async ({ editors, getDocument }) => {
      editors.updateEditorDocumentLabel(getDocument('a'), 'A');
      editors.focusOrOpenEditorDocument(uri('a'));
      // The visits are a, its fragment and b, so one step back from b leads to the fragment.
      for (const target of [buildFragmentUri('script', uri('a'), 'Task_1'), uri('b')]) editors.focusOrOpenEditorDocument(target);
      // Closes the fragment, too. Going back to it must open both, which is why they stand at the
      // end, and a must still be labelled "A".
      await editors.closeEditorDocument(getDocument('a'));
      await editors.navigateToPreviousEditorDocument();
    },
  ],
  [
    'a temporary tab stays when a fragment of it has a tab',
    '[a,b,c,d,↳ fragmentId=Task_1,a2!]',
    ({ editors, halvek }) => {
      halvek.settings.set('workbench.temporaryTabs', true);
      // d would give way to a2, but the fragment opened in between depends on it.
      for (const target of [uri('d'), buildFragmentUri('script', uri('d'), 'Task_1'), uri('a2')]) editors.focusOrOpenEditorDocument(target);
    },
  ],
])('%s', async (_, expected, change) => {
  const tabs = await openTabs('a', 'b', 'c');
  // Some changes are asynchronous and others are not; awaiting works for both.
  await change(tabs);
  expect(tabs.getLayout()).toBe(expected);
});

test('the tabs of fragments follow their document to its new name with all their data, and close with it', async () => {
  const { editors, answers, getDocument, getTabs } = await openTabs('b', 'a');
  const script = editors.focusOrOpenEditorDocument(buildFragmentUri('Script', uri('a'), 'Task_1', { path: 'x&y' }));
  // A fragment of a fragment: its URI contains that of the script, which in turn contains that of
  // the file, so a new file name has to reach both levels.
  const item = editors.focusOrOpenEditorDocument(buildFragmentUri('item', script.uri, 'Item_1'));
  editors.focusOrOpenEditorDocument(getDocument('b'));
  // The answer must be there before saving asks for a name. Its umlaut, space and question mark,
  // like the "&" in the data, must survive being put into a URI.
  answers.push('/w/ä ?.txt');
  await editors.saveEditorDocumentAs(getDocument('a'));
  const expected = { type: 'script', parentUri: 'file:///w/ä ?.txt', fragmentId: 'Task_1', data: { path: 'x&y' } };
  expect(parseFragmentUri(script.uri)).toEqual(expected);
  expect(parseFragmentUri(item.uri).parentUri).toBe(script.uri);
  await editors.navigateToPreviousEditorDocument();
  // The history has to know the new URIs as well; otherwise the step back would not find the tab
  // that is still open.
  expect(editors.getFocusedEditorDocument()).toBe(item);
  await editors.closeEditorDocument(editors.getEditorDocumentByUri(expected.parentUri)!);
  expect(getTabs()).toEqual(['b.txt']);
});

test('a closed document and its fragment are opened again though the file has got another name', async () => {
  const { editors, halvek, getDocument, getTabs } = await openTabs('a');
  editors.focusOrOpenEditorDocument(buildFragmentUri('script', uri('a'), 'Task_1'));
  await editors.closeEditorDocument(getDocument('a'));
  await renameElement(halvek, uri('a'), uri('z'), 'rename file');
  // Closing a took its fragment along, so there are two tabs to bring back.
  for (let count = 0; count < 2; count++) await halvek.commands.executeCommand('std.editor.reopenRecentlyClosedDocument');
  expect(getTabs()).toEqual(['z.txt', '↳ fragmentId=Task_1']);
});

test('going back restores each view, and a closed new document leaves no trace', async () => {
  const { editors, getModel } = await openTabs('a', 'b');
  (await getModel(uri('b'))).updateMetadata({ scrollTop: 70 });
  const untitled = editors.createNewEditorDocumentAsBuffer('text');
  editors.focusOrOpenEditorDocument(uri('c'));
  await editors.closeEditorDocument(untitled);
  // Changes b while it is in the background. Going back must restore 70, the position at which the
  // user left it, and not this later 0.
  (await getModel(uri('b'))).updateMetadata({ scrollTop: 0 });
  await editors.navigateToPreviousEditorDocument();
  expect(editors.getFocusedEditorDocument()).toMatchObject({ label: 'b.txt', metadata: { scrollTop: 70 } });
  await editors.navigateToPreviousEditorDocument();
  // a is the first entry: the untitled document between b and c is gone from the history, so two
  // steps lead from c to the start.
  expect([editors.getFocusedEditorDocument()?.label, editors.hasPreviousEditorDocument()]).toEqual(['a.txt', false]);
});

test.each([
  ['entries after the current one', ['a', 'x', 'b', 'x'], 2, 'b', ['a', 'b']],
  ['the current one', ['a', 'b', 'x', 'b'], 2, 'b', ['a', 'b']],
  ['what parted two equal ones', ['a', 'x', 'a', 'b'], 3, 'b', ['a', 'b']],
])('removing from a history %s keeps its place', (_, items, steps, current, left) => {
  const histories = new RecentlyViewedManager();
  for (const item of items) histories.addItem('t', item);
  // `steps` is the index of the entry that shall be current, not a number of moves. With four
  // items and 2, the loop runs once, from index 3 to 2.
  for (let step = items.length - 1; step > steps; step--) histories.gotoPreviousItem('t');
  histories.filterHistory('t', (item) => item !== 'x');
  expect(histories.getListByType('t')).toEqual(left);
  histories.addItem('t', current);
  expect(histories.getListByType('t')).toEqual(left); // equal to the current one, so nothing was added
});

test('a document that another tab covers learns of it, and one that stays in view keeps its work', async () => {
  const { editors, getDocument, getModel } = await openTabs('a', 'b');
  editors.splitEditorDocumentToTheRight(getDocument('b'));
  const covered: string[] = [];
  for (const name of ['a', 'b']) {
    const model = await getModel(uri(name));
    model.onEditorDocumentDidBlur = () => {
      // Losing the focus is not enough: a document that is still the shown tab of its editor
      // remains in view. The editors are asked at the moment of the blur, so they must already
      // have their new state by then.
      if (!editors.getActiveEditorDocuments().includes(getDocument(name))) covered.push(name);
    };
  }
  editors.focusOrOpenEditorDocument(uri('a'));
  expect(covered).toEqual([]);
  // a has the focus, so c opens in its editor and covers it, while b stays visible in the other
  // one.
  editors.focusOrOpenEditorDocument(uri('c'));
  expect(covered).toEqual(['a']);
  // Moves the focus to the second editor, so that d opens there and covers b.
  editors.focusOrOpenEditorDocument(uri('b'));
  editors.focusOrOpenEditorDocument(uri('d'));
  expect(covered).toEqual(['a', 'b']);
});
