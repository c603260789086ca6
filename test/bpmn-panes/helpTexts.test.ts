/*
 * Loads the help texts that the panes point to, and those linked from them, and checks that each
 * has a title and no unresolved parts.
 */
import { expect, test } from 'vitest';
import { registerHelpTexts } from '../../extensions/bpmn-editor/help/registerHelpTexts';
import { paneTable } from '../../extensions/bpmn-editor/panes/paneTable';
import { HelpTextManager } from '../../workbench/help-texts/HelpTextManager';

test('every help icon and every link in a help text leads to a text', async () => {
  const helpTexts = new HelpTextManager();
  registerHelpTexts({ helpTexts } as never);
  const linked = new Set(paneTable.flatMap(([, , , help]) => (help ? [`bpmn/properties/${help}`] : [])));
  // A Set also visits entries added during the loop, so linked texts are loaded too, once each,
  // even when they link in a circle.
  for (const id of linked) {
    const { metadata, markdown } = await helpTexts.loadHelpText(id);
    expect(metadata.title, id).toBeTruthy();
    for (const [, target] of markdown.matchAll(/\(help:\/\/([^)]+)\)/g)) linked.add(target!);
    expect(markdown, id).not.toMatch(/undefined|\(pictures/);
  }
  expect(linked.size).toBeGreaterThan(90);
});
