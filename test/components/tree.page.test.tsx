/*
 * Drives the tree in a real browser with pointer and keyboard, and checks which labels are drawn,
 * which row is selected and which callbacks were called. The cases render through one helper into
 * a scrolling box 300px high and read the outcome back from the document by class name. Where
 * scrolling or a redraw may take a moment, the checks poll.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../../components/icons.css';
import '../../components/styles/tokens.css';
import '../../components/styles/workbench.css';
import { Icon } from '../../components/frame/Icon';
import { Tree, type TreeProps } from '../../components/tree/Tree';
import type { TreeEntry } from '../../workbench/tree/TreeEntry';
import { createPageRoot } from '../frame/createPageRoot';
import { createTestHalvek } from '../workbench/createTestHalvek';

/**
 * The label doubles as pathId, so an entry built under the same label keeps its identity when the
 * list around it changes.
 */
const file = (label: string): TreeEntry => ({ type: 'file', label, pathId: label, metadata: { label } });

function showTree(entries: TreeEntry[], props: Partial<TreeProps> = {}) {
  const { halvek } = createTestHalvek();
  const { root } = createPageRoot('height: 300px; overflow-y: auto');
  // Further calls render into the same root and so update the mounted tree; with a new root the
  // selection would be lost.
  const draw = (shown: TreeEntry[]) =>
    root.render(<Tree quarrow={halvek} viewMediatorId="tree" label="Files" entries={shown} iconComponent={Icon} {...props} />);
  draw(entries);
  return { halvek, draw };
}

const getLabels = () => [...document.querySelectorAll('.treeview__label')].map((label) => label.textContent);
const getSelected = () => document.querySelector('.treeview__entry--selected .treeview__label')?.textContent;

test('clicks select, open and act on the part of the row that they hit', async () => {
  const calls: string[] = [];
  const folder = { ...file('folder'), type: 'directory', entries: [file('a <b>.txt')] };
  showTree([folder, { ...file('b.txt'), actionIcon: 'mdi mdi-circle' }], {
    onClick: (metadata) => calls.push(`click ${metadata?.label}`),
    onDoubleClick: (metadata) => calls.push(`double ${metadata?.label}`),
    onActionIconClick: ({ label }) => calls.push(`action ${label}`),
  });
  // A double click counts as one click and one double click, and leaves the folder closed. The
  // single click after it opens the folder.
  await userEvent.dblClick(page.getByText('folder'));
  expect(getLabels()).toEqual(['folder', 'b.txt']);
  await userEvent.click(page.getByText('folder'));
  await expect.poll(getLabels).toEqual(['folder', 'a <b>.txt', 'b.txt']);
  // The icon lies in the row of b.txt, yet that row is neither selected nor reported as clicked.
  await userEvent.click(document.querySelector('.treeview__action-icon')!);
  expect(getSelected()).toBe('folder');
  expect(calls).toEqual(['click folder', 'double folder', 'click folder', 'action b.txt']);
});

test('a double click is for the row under its first click, also when that moves the rows', async () => {
  const calls: string[] = [];
  showTree([file('a.txt'), file('b.txt')], {
    // The first click pushes the tree down by 24px under a resting pointer, so the second click
    // can hit another row.
    onClick: () => document.querySelector<HTMLElement>('.kbm-treeview')!.style.setProperty('margin-top', '24px'),
    onDoubleClick: (metadata) => calls.push(`double ${metadata?.label}`),
  });
  await userEvent.dblClick(page.getByText('b.txt'));
  expect(calls).toEqual(['double b.txt']);
  expect(getSelected()).toBe('b.txt');
});

test('letters, Home and End move in a tree of 20,000 files, of which only those in view are drawn; a rebuild keeps the selection', async () => {
  const entries = Array.from({ length: 20_000 }, (_, index) => file(`${index === 15_000 ? 'order' : 'file'}-${index}`));
  const { draw } = showTree(entries);
  // Without exact, file-2 would also match file-20 and the like. The click also gives the tree the
  // keyboard.
  await userEvent.click(page.getByText('file-2', { exact: true }));
  await userEvent.keyboard('{End}');
  await expect.poll(getSelected).toBe('file-19999');
  await userEvent.keyboard('or');
  await expect.poll(getSelected).toBe('order-15000');
  expect(getLabels().length).toBeLessThan(100);
  const [firstLabel] = getLabels();
  // One entry in front moves order-15000 from index 15000 to 15001, so a selection kept by index
  // would now be on file-14999.
  draw([file('new'), ...entries]);
  await expect.poll(() => getLabels()[0]).not.toBe(firstLabel); // all have moved on by one
  expect(getSelected()).toBe('order-15000');
  await userEvent.keyboard('{Home}');
  await expect.poll(getSelected).toBe('new');
});
