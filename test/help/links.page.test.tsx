/*
 * Opens a help text with several kinds of links in a drawn workbench, clicks them and compares the
 * commands that were run. The commands are registered as recorders, so a click leaves its command
 * and address in one list and has no other effect.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import * as help from '../../extensions/help';
import { buildCommandLink, installCommandLinkHandler } from '../../workbench/commands/commandLinks';
import { openWindow } from '../frame/openWindow';

test('links in a help text lead to other texts or to the browser, and run no command', async () => {
  const calls: unknown[][] = [];
  const { halvek } = await openWindow({
    load(halvek) {
      installCommandLinkHandler(halvek);
      for (const command of ['std.editor.focusOrOpenDocument', 'std.editor.openUrlInBrowser', 'test.deleteEverything'])
        halvek.commands.register(command, (address: string) => void calls.push([command, address]));
      help.onLoad(halvek);
      const command = buildCommandLink('test.deleteEverything');
      halvek.helpTexts.registerHelpTexts({
        orders: `---\ntitle: Orders\n---\n[text](help://pay) [web](https://example.org/) [command](${command}) <a href="javascript:alert(1)">script</a>`,
        pay: '# Pay',
      });
    },
  });
  halvek.editors.focusOrOpenEditorDocument('help://orders');
  await expect.element(page.getByRole('tab', { name: 'Orders' })).toBeVisible(); // the title of the text
  for (const name of ['text', 'web', 'command']) await page.getByRole('link', { name, exact: true }).click();
  // The whole list is compared, so one more call would fail the test. The command link shows up
  // only as an address handed to the browser command; test.deleteEverything is never the first
  // element of an entry.
  expect(calls).toEqual([
    ['std.editor.focusOrOpenDocument', 'help://pay'],
    ['std.editor.openUrlInBrowser', 'https://example.org/'],
    ['std.editor.openUrlInBrowser', expect.stringContaining('test.deleteEverything')],
  ]);
  expect(document.querySelector('.help-page [href^="javascript"]')).toBeNull();
});
