/*
 * Checks how commands are registered, named, run and reached through links, each test with a fresh
 * workbench. Handlers are mostly recorders, so the tests compare the exact arguments that arrive.
 */
import { expect, test, vi } from 'vitest';
import { buildCommandLink, installCommandLinkHandler } from '../../workbench/commands/commandLinks';
import { createTestHalvek } from './createTestHalvek';

// Keeps errors logged by the failing commands out of the test output.
vi.spyOn(console, 'error').mockImplementation(() => {});

test('a mistyped command fails and tells which one may be meant', () => {
  const { commands, notifications } = createTestHalvek().halvek;
  commands.register('std.notifications.showError', () => {});
  commands.register('std.solution.openDirectory', () => {});
  const execute = () => commands.executeCommand('std.notifications.showEror', ['a']);
  expect(execute).toThrow(new Error('Executed command is not enabled: std.notifications.showEror')); // arguments may hold a login
  expect(execute).toThrow();
  // The command failed twice, yet exactly one notification is expected. Of the two registered
  // names, the one that differs by a single letter is suggested.
  expect(notifications.getAllNotifications().map(({ options }) => options)).toEqual([
    expect.objectContaining({ type: 'error', content: expect.stringContaining("Did you mean 'std.notifications.showError'?") }),
  ]);
});

test('a command gets its context only when it asks for it, and its check never', () => {
  const { commands } = createTestHalvek().halvek;
  const calls: unknown[] = [];
  const record = (...args: unknown[]) => calls.push(args);
  const event = { ctrlKey: true } as MouseEvent;
  // record serves as both handler and check. push returns the new length, which is truthy, so the
  // check lets the command run.
  commands.registerInCommandSearchWithContext('a.withContext', 'Text', record, record);
  commands.registerInCommandSearch('a.without', record);
  commands.register('a.disabled', record, () => false);
  commands.getClickHandler()('a.withContext', [1])(event);
  commands.getClickHandler()('a.without', [1])(event);
  // In order: the check of a.withContext with the argument alone, its handler with the context in
  // front, then the handler of a.without with no context.
  expect(calls).toEqual([[1], [{ type: 'mouse', mouseEvent: event }, 1], [1]]);
  expect(commands.tryToExecuteCommand('a.disabled')).toMatchObject({ success: false });
  expect(() => commands.getClickHandler()('a.without', 'text' as any)).toThrow('Expected `commandArgs` to be omitted or an Array');
});

test.each([
  ['std.editor.saveFocusedDocument', [], 'Editor: Save focused document'],
  ['bpmn.editor.newBpmnDocument', [], 'Bpmn: Editor new bpmn document'],
  ['std.workbench.show-pane', [['Show', 'a pane']], 'Show\na pane'],
])('%s is listed in the command search as told', (name, description, expected) => {
  const { commands } = createTestHalvek().halvek;
  const register = commands.registerInCommandSearch.bind(commands) as (...args: unknown[]) => void;
  // An empty description list leaves the text to be derived from the name: the leading "std" is
  // dropped, the next part becomes the heading, and capitals split words. A given array is joined
  // by a line break.
  register(name, ...description, () => {});
  expect(commands.getEnabledCommandsVisibleInSearch().map((command) => command.description)).toEqual([expected]);
  expect(() => register(name, () => {})).toThrow('already registered');
  expect(() => register(`${name} x`, () => {})).toThrow('Command name is not valid');
});

test('only links of this window run commands', () => {
  const { halvek } = createTestHalvek();
  const open = vi.fn();
  // This must come before the handler is installed, since links that are not its own are passed on
  // to the window.open it found.
  Object.assign(window, { open });
  const run = vi.fn();
  halvek.commands.register('a.run', run);
  installCommandLinkHandler(halvek);
  window.open(buildCommandLink('a.run', ['ä/b']));
  window.open(buildCommandLink('a.run'));
  expect(run.mock.calls).toEqual([['ä/b'], []]);
  // Swaps the id after the slashes, so the link looks like one from another window. It must reach
  // the plain open with its arguments unchanged, and the command count stays at two.
  const foreignLink = buildCommandLink('a.run').replace(/\/\/[0-9a-f-]+/, '//00000000-0000-0000-0000-000000000000');
  window.open(foreignLink, '_blank');
  expect(open.mock.calls).toEqual([[foreignLink, '_blank']]);
  expect(run).toHaveBeenCalledTimes(2);
});
