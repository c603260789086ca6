/*
 * Checks the commands of the gallery: they are refused until contributor mode is on, and the
 * benchmark opens as many notifications as were asked for. Both cases start from a fresh window
 * and work through quick jump without drawing anything.
 */
import { expect, test } from 'vitest';
import { openLabs } from './openLabs';

test('the gallery is offered in contributor mode only', async () => {
  const { commands, editors, quickJump, settings } = await openLabs();
  expect(() => commands.executeCommand('contributorLabs.open')).toThrow('not enabled');
  commands.executeCommand('std.workbench.enableContributorMode');
  commands.executeCommand('contributorLabs.showCommands');
  const [disable, open, ...others] = quickJump.getEntries();
  expect([disable!.label, open!.label, others.map(({ label }) => label)]).toEqual([
    'Contributor Mode: Disable',
    'View: Contributor Labs',
    ['Contributor Labs: Run command by name'],
  ]);
  // Both entries were read while the mode was on and are opened one after the other; disabling
  // comes last because it takes the gallery's permission away.
  quickJump.openEntryAndClose(open!);
  expect(editors.getFocusedEditorDocument()?.uri).toBe('about:contributor-labs');
  quickJump.openEntryAndClose(disable!);
  expect(settings.get('workbench.contributorMode')).toBe(false);
});

test.each([
  ['25', 25],
  ['many', 1],
])('after "%s" was typed, the benchmark opens %i notifications and reports', async (typed, count) => {
  const { commands, notifications, quickJump } = await openLabs();
  commands.executeCommand('std.workbench.enableContributorMode');
  commands.executeCommand('contributorLabs.benchmark.openNotifications');
  quickJump.setQuery(typed);
  // The last entry is the one that takes the typed text. Text that is no number, such as "many",
  // counts as 1.
  quickJump.openEntryAndClose(quickJump.getEntries().at(-1)!);
  const getReport = () => String(notifications.getAllNotifications().at(-1)?.options.content);
  await expect.poll(getReport).toMatch(new RegExp(`^Took \\d+ ms to generate ${count} notifications \\(\\d+ per second\\)\\.$`));
  // The report is a notification too, so 25 asked for make 26.
  expect(notifications.getAllNotifications()).toHaveLength(count + 1);
});
