/*
 * Drives the command palette with keyboard and mouse in a real page. `Opener` owns the open state
 * as an application would, and closes the palette after a choice or on request. The test opens it
 * four times in a row, since each opening must start without the search text of the one before.
 */
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CommandPalette } from '../../app-kit/command-palette/CommandPalette';
import { createPageRoot } from '../frame/createPageRoot';

const entries = ['Order', 'Reorder', 'Delivery'].map((name) => ({ id: name, name, target: `to ${name}` }));

function Opener({ onConfirm }: { onConfirm(entry: object): void }) {
  const [isOpen, setOpen] = useState(false);
  const pick = (entry: object) => {
    onConfirm(entry);
    setOpen(false);
  };
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Open
      </button>
      <CommandPalette isOpen={isOpen} placeholder="Go to" entries={entries} onConfirm={pick} onClose={() => setOpen(false)} />
    </>
  );
}

test('the palette finds entries and hands over the chosen one, and opens with all of them again', async () => {
  const onConfirm = vi.fn();
  createPageRoot().root.render(<Opener onConfirm={onConfirm} />);
  const getNames = () =>
    page
      .getByRole('option')
      .elements()
      .map((option) => option.textContent);
  const open = () => userEvent.click(page.getByRole('button', { name: 'Open' }));

  await open();
  await userEvent.keyboard('ORDER');
  // "ORDER" also finds "Reorder": neither case nor the position in the name matters. Arrow down
  // then moves from the first entry to the second, `entries[1]`.
  await expect.poll(getNames).toEqual(['Order', 'Reorder']);
  await userEvent.keyboard('{ArrowDown}{Enter}');
  await expect.poll(getNames).toEqual([]);
  // Compares all calls, so a second confirmation by the same key press would fail here.
  expect(onConfirm.mock.calls).toEqual([[entries[1]]]);

  await open();
  await expect.poll(getNames).toEqual(['Order', 'Reorder', 'Delivery']);
  await userEvent.keyboard('very');
  await userEvent.click(page.getByRole('option', { name: 'Delivery' }));
  expect(onConfirm.mock.lastCall).toEqual([entries[2]]);

  await open();
  await userEvent.keyboard('nowhere');
  await expect.element(page.getByText('No entries found using that search term.')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  // The dialog element stays in the page when closed; only its `open` changes.
  await expect.poll(() => document.querySelector('dialog')!.open).toBe(false);
  await open();
  await expect.poll(getNames).toHaveLength(3);
});
