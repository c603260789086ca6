/*
 * Drives the drawn file tree with clicks, keys and drops, and compares what the page shows with
 * what the in-memory files hold. showSolution makes a page of fixed height, has openSolution build
 * the workbench, draws it before the folder is opened and returns once the tree has a row. After
 * that the tests read row labels, the paragraphs of the dialog, and getPaths or getTabs. The page
 * follows an action with a delay, so checks of a change poll, while plain expects stand where
 * something must already hold or must not have moved.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { HalvekView } from '../../components/frame/HalvekView';
import { createPageRoot } from '../frame/createPageRoot';
import { openSolution } from './openSolution';

/**
 * Scopes queries to the tree of the folder: the list of open editors shows the same file names
 * elsewhere on the page.
 */
const tree = '[data-view-mediator-id="std/file-explorer/open-solution"]';

/**
 * The paths must put at least one entry under /docs/orders, because the wait at the end looks for
 * a row and would time out on an empty folder.
 */
async function showSolution(paths: Record<string, string>) {
  const { root } = createPageRoot('height: 600px');
  const solution = await openSolution(paths, (halvek) => {
    halvek.panes.showPaneArea('left');
    root.render(<HalvekView quarrow={halvek} />);
  });
  // The end of loading in openSolution says nothing about drawn rows, so a test that clicks at
  // once needs this second wait.
  await expect.poll(() => document.querySelector(`${tree} [data-path-id^="file:"]`)).not.toBeNull();
  return solution;
}

const getRow = (name: string) => page.getByRole('treeitem', { name });
/**
 * Gives the labels flat and in document order, so the children of an open folder directly follow
 * it: sub with a.md inside and b.md beside it reads sub, a.md, b.md.
 */
const getLabels = () => [...document.querySelectorAll(`${tree} .treeview__label`)].map(({ textContent }) => textContent);
/**
 * Without a dialog this is an empty list, so polling it also waits for the question to appear.
 */
const getQuestion = () => [...document.querySelectorAll('.modal-body p')].map(({ textContent }) => textContent);

test('the file of the active tab is marked, also in a closed folder; who deletes it goes on from its place', async () => {
  const { halvek } = await showSolution({ '/docs/orders/sub/a.md': '', '/docs/orders/b.md': '', '/docs/orders/c.md': '' });
  // As long as no row is selected the optional chain gives undefined, and the poll goes on.
  const getMarked = () => document.querySelector(`${tree} [aria-selected="true"]`)?.textContent?.trim();
  // The second name lies in the closed folder sub, so its row can be marked only if the tree opens
  // that folder. The last one, c.md, stays active and is what Delete removes below.
  for (const name of ['b.md', 'sub/a.md', 'c.md']) {
    halvek.editors.persistEditorDocument(halvek.editors.focusOrOpenEditorDocument(`file:///docs/orders/${name}`));
    await expect.poll(getMarked).toBe(name.split('/').at(-1));
  }
  // Focus goes to the tree itself and not to a row, so the key has to act on the row that is
  // marked for the active tab.
  document.querySelector<HTMLElement>(`${tree} [role="tree"]`)!.focus();
  await userEvent.keyboard('{Delete}');
  await userEvent.click(page.getByRole('button', { name: 'Yes' }));
  await expect.poll(getLabels).toEqual(['sub', 'a.md', 'b.md']);
  // The deleted c.md was the fourth row after sub, a.md and b.md. One step up from that place is
  // b.md; a selection that had jumped to the top would end elsewhere.
  await userEvent.keyboard('{ArrowUp}');
  await expect.poll(getMarked).toBe('b.md');
});

test('folders come first and numbers count; two files chosen with Ctrl are deleted after one question', async () => {
  const { getPaths, getTabs } = await showSolution({
    '/docs/orders/b/x.md': '',
    '/docs/orders/A/x.md': '',
    '/docs/orders/file10.md': '',
    '/docs/orders/file2.md': '',
  });
  // Comparing the names as plain text would put file10.md before file2.md, since "1" sorts before
  // "2"; here the digits are compared as the numbers 2 and 10.
  await expect.poll(getLabels).toEqual(['A', 'b', 'file2.md', 'file10.md']);

  await userEvent.click(getRow('file2.md'));
  await userEvent.click(getRow('file10.md'), { modifiers: ['Control'] });
  await userEvent.keyboard('{Delete}');
  await expect.poll(getQuestion).toEqual(['Do you want to delete:', 'file2.md', 'file10.md']);
  expect(getTabs()).toEqual(['file:///docs/orders/file2.md']); // choosing a second one is not opening it
  await userEvent.click(page.getByRole('button', { name: 'Yes' }));
  await expect.poll(getLabels).toEqual(['A', 'b']);
  expect(getPaths()).toEqual(['/docs/orders/A/x.md', '/docs/orders/b/x.md']);
});

test('a closed file keeps its kind under a name without an extension, and nothing moves below the pointer', async () => {
  const { getPaths } = await showSolution({ '/docs/orders/a.md': '' });
  const file = page.getByRole('tree', { name: 'Files' }).getByRole('treeitem', { name: 'a.md' }); // its title goes while its tooltip is shown
  // The pointer is on the row before its top is measured, so whatever hovering changes is already
  // part of the starting position.
  await userEvent.hover(file);
  const getTop = () => file.element().getBoundingClientRect().top;
  const top = getTop();
  await userEvent.click(file);
  // This title belongs to the entry in the list of open editors. Waiting for it ensures that the
  // list has grown before the row is measured again.
  await expect.element(page.getByTitle('file:///docs/orders/a.md')).toBeVisible();
  expect(getTop()).toBe(top);
  await userEvent.keyboard('{F2}');
  await userEvent.fill(page.getByRole('dialog').getByRole('textbox'), 'foo');
  await userEvent.keyboard('{Enter}');
  // Only "foo" was entered; the .md comes from the old name.
  await expect.poll(getPaths).toEqual(['/docs/orders/foo.md']);
});

test('after clicks on several files nothing moves before the next click', async () => {
  await showSolution({ '/docs/orders/a.md': '', '/docs/orders/b.md': '', '/docs/orders/c.md': '' });
  for (const name of ['a.md', 'b.md', 'c.md'])
    await userEvent.click(page.getByRole('tree', { name: 'Files' }).getByRole('treeitem', { name }));
  // The elements are looked up once and kept, because a title can vanish during hovering and a
  // locator by title would then find nothing.
  const targets = [page.getByTitle('New file...'), page.getByTitle('file:///docs/orders/a.md')].map((target) => target.element());
  const getPlaces = () => targets.map((target) => target.getBoundingClientRect().top);
  // Measured while the pointer still rests on the last clicked row, which is the moment from which
  // nothing may shift.
  const [button, row] = getPlaces();
  await userEvent.hover(targets[0]!);
  expect(getPlaces()).toEqual([button, row]);
  await userEvent.unhover(targets[0]!);
  expect(getPlaces()[1]).toBe(row);
});

test.each([40, 240])('a list of %i files stays where it was scrolled until another one is shown', async (count) => {
  // Numbers sort by value, so the file with index count - 1 is the last row: 39.md for 40 files,
  // 239.md for 240.
  const getPath = (index: number) => `/docs/orders/${index}.md`;
  const { halvek } = await showSolution(Object.fromEntries(Array.from({ length: count }, (_, index) => [getPath(index), ''])));
  const list = document.querySelector('.solution-tree')!;
  halvek.editors.focusOrOpenEditorDocument(`file://${getPath(count - 1)}`);
  await expect.poll(() => list.scrollTop).toBeGreaterThan(100);
  // Scrolls away from the active file as a user would. The new file and the refresh below change
  // the list, but must not bring the active row back into view.
  list.scrollTop = 0;
  await halvek.files.save('file:///docs/orders/0-new.md', '');
  halvek.solution.onRefresh();
  await expect.poll(getLabels).toContain('0-new.md');
  expect(list.scrollTop).toBe(0);
  // A different file has to become active, since the tree scrolls for a change of the shown file
  // and not for a refresh: with 40 files 38.md follows 39.md.
  halvek.editors.focusOrOpenEditorDocument(`file://${getPath(count - 2)}`);
  await expect.poll(() => list.scrollTop).toBeGreaterThan(100);
});

test('an open file that is renamed is seen at its new place', async () => {
  const { halvek } = await showSolution(Object.fromEntries(Array.from({ length: 40 }, (_, index) => [`/docs/orders/${index}.md`, ''])));
  halvek.editors.focusOrOpenEditorDocument('file:///docs/orders/0.md');
  await expect.poll(() => document.querySelector(`${tree} [aria-selected="true"]`)).not.toBeNull();
  // Not awaited, because the command asks for the name in a dialog that is filled in afterwards.
  halvek.commands.executeCommand('std.solution.renameFileOrDirectory');
  // 99 sorts behind 1 to 39, so the row goes from the top to the bottom of a list that is taller
  // than its pane, and only scrolling makes it visible.
  await userEvent.fill(page.getByRole('dialog').getByRole('textbox'), '99');
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => document.querySelector('.solution-tree')!.scrollTop).toBeGreaterThan(100);
});

test('who opens a file with a double click goes on in it', async () => {
  await showSolution({ '/docs/orders/a.md': '' });
  await userEvent.dblClick(getRow('a.md'));
  await expect.poll(() => document.activeElement?.closest('.editor')).toBeTruthy();
});

test('Delete in the list of open editors deletes no file', async () => {
  const { halvek } = await showSolution({ '/docs/orders/a.md': '' });
  await userEvent.click(getRow('a.md'));
  await userEvent.hover(page.getByTitle('Close all editors')); // makes room for the list
  await userEvent.click(page.getByTitle('file:///docs/orders/a.md'));
  await userEvent.keyboard('{Delete}');
  // The key press would have opened the question about deleting, so an inactive dialog shows that
  // the tree did not receive it.
  expect(halvek.dialog.isActive()).toBe(false);
});

test('a file dragged onto a folder moves there after a question, which names what it replaces', async () => {
  const { edit, getPaths, readFile } = await showSolution({
    '/docs/orders/sub/a.md': 'old',
    '/docs/orders/a.md': 'new',
    '/docs/orders/b.md': '',
  });
  const answer = (name: string) => userEvent.click(page.getByRole('button', { name, exact: true }));
  // "No" comes first so that the second round proves it harmless: b.md must still be at its old
  // path when the question is asked again.
  for (const choice of ['No', 'Yes']) {
    await userEvent.dragAndDrop(getRow('b.md'), getRow('sub'));
    await expect.poll(getQuestion).toEqual(['Do you want to move to "sub":', 'b.md']);
    expect(getPaths()).toContain('/docs/orders/b.md');
    await answer(choice);
  }
  await expect.poll(getPaths).toEqual(['/docs/orders/a.md', '/docs/orders/sub/a.md', '/docs/orders/sub/b.md']);

  await expect.poll(getLabels).toEqual(['sub', 'a.md', 'b.md', 'a.md']);
  // Leaves the file that will be replaced open with unsaved text, which is what brings up the
  // further question about saving below. On disk it still holds "old".
  await edit('/docs/orders/sub/a.md', 'typed');
  // Two rows are named a.md by now, so the one outside sub is found by the path in its title.
  await userEvent.dragAndDrop(page.getByTitle('/docs/orders/a.md'), getRow('sub'));
  await expect.poll(getQuestion).toEqual(['Do you want to move to "sub":', 'a.md (replaces the one that is there)']);
  expect(readFile('/docs/orders/sub/a.md')).toBe('old');
  await answer('Yes');
  await answer("Don't save and close"); // what was saved now would go to the trash
  await expect.poll(() => readFile('/docs/orders/sub/a.md')).toBe('new');
  expect(getPaths()).toEqual(['/docs/orders/sub/a.md', '/docs/orders/sub/b.md']);
});

test('a file from another program is copied into the folder on which it is dropped', async () => {
  const { getPaths, readFile } = await showSolution({ '/docs/orders/sub/a.md': 'old' });
  // A drag from outside cannot be played with the pointer here, so the event is built by hand with
  // a File in it. It bubbles, to reach a handler on an ancestor of the row too, and is cancelable,
  // so that a handler can suppress the default action.
  const drop = (name: string) => {
    const dataTransfer = new DataTransfer();
    dataTransfer.items.add(new File(['new'], name));
    getRow('sub')
      .element()
      .dispatchEvent(new DragEvent('drop', { dataTransfer, bubbles: true, cancelable: true }));
  };
  drop('b.md');
  await expect.poll(getPaths).toEqual(['/docs/orders/sub/a.md', '/docs/orders/sub/b.md']);
  // The name b.md was free and was copied without a question; a.md is taken, so this drop has to
  // ask. The differing contents "new" and "old" show whether the refusal was respected.
  drop('a.md');
  await expect.poll(getQuestion).toEqual(['Do you want to replace:', 'a.md']);
  await userEvent.click(page.getByRole('button', { name: 'No', exact: true }));
  expect(readFile('/docs/orders/sub/a.md')).toBe('old');
});
