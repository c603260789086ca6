/*
 * Presses synthetic keys on real page elements and records which commands run. One Linux desktop
 * window is set up for the whole run, with bindings for the body and for narrower scopes; press
 * sends an event from a chosen element, and the executed array collects command names in the order
 * they ran. Because a first chord stroke is remembered for a while, timers are faked and run out
 * after each test. The final tests cover Mac keys and how keystrokes are written in menus.
 */
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { KeybindingsManager } from '../../workbench/key-bindings/KeybindingsManager';
import { createTestHalvek } from './createTestHalvek';

const body = document.body;
const executed: string[] = [];

beforeAll(() => {
  // Must come before createWindow, so that the timeout of a chord runs on the fake clock.
  vi.useFakeTimers();
  body.innerHTML = `
    <button id="button"></button>
    <div class="kbm-treeview"><span id="tree"></span></div>
    <div class="kbm-quick-jump"><input id="quick-jump" /></div>
    <div class="kbm-dialog"><input id="dialog" /></div>
    <input id="field" />
    <input id="stored" data-is-stored="true" />
    <input id="switch" type="checkbox" />
    <div id="rich-text" contenteditable="true"></div>`;
  createWindow();
});
afterEach(() => {
  vi.runAllTimers(); // no chord reaches into the next test
  // Emptied in place, because the registered commands keep pushing into this same array.
  executed.length = 0;
});
afterAll(() => void vi.useRealTimers());

/** "ctrl-shift-k" → the event of a keyboard with these keys. */
function press(id: string, stroke: string, init: KeyboardEventInit = {}): KeyboardEvent {
  // Strips the leading modifiers: "ctrl-shift-k" leaves "k", and "ctrl-" leaves an empty key,
  // which the caller then overrides through init.
  const key = stroke.replace(/^((ctrl|alt|shift)-)+/, '');
  const event = new KeyboardEvent('keydown', {
    key,
    keyCode: /^\w$/.test(key) ? key.toUpperCase().charCodeAt(0) : 222,
    ctrlKey: stroke.includes('ctrl-'),
    altKey: stroke.includes('alt-'),
    shiftKey: stroke.includes('shift-'),
    bubbles: true,
    cancelable: true,
    ...init,
  });
  // Handlers run synchronously during the dispatch, so executed and defaultPrevented can be read
  // as soon as press returns. The event has to bubble for a handler further up the page to see it.
  document.querySelector(`#${id}`)!.dispatchEvent(event);
  return event;
}

function createWindow() {
  const { halvek } = createTestHalvek({ client: 'electron', os: 'linux' });
  const run = (name: string) => halvek.commands.register(name, () => void executed.push(name));
  for (const name of [
    'copy',
    'undo',
    'letter',
    'save',
    'chord',
    'three',
    'up',
    'tree.up',
    'list.up',
    'escape',
    'dialog.escape',
    'windows',
    'panels',
  ])
    run(name);
  // The third argument says whether the command is enabled. If it were run all the same, 'off'
  // would turn up in executed and fail the test.
  halvek.commands.register(
    'off',
    () => executed.push('off'),
    () => false,
  );
  // On this Linux window "mod" means Ctrl, so ctrl-s runs 'save' unless it completes the chord
  // that began with ctrl-k.
  halvek.keybindings.registerKeyBindings({
    client: '*',
    os: '*',
    bindings: {
      body: {
        'ctrl-c': 'copy',
        'ctrl-z': 'undo',
        a: 'letter',
        'mod-s': 'save',
        'ctrl-k ctrl-s': 'chord',
        'ctrl-3': 'three',
        up: 'up',
        esc: 'escape',
        'ctrl-d': 'off',
        'ctrl-b': 'panels',
      },
      '.kbm-treeview': { up: 'tree.up' },
      '.kbm-dialog': { esc: 'dialog.escape' },
    },
  });
  // Neither this set nor the next fits an Electron window on Linux: one has the wrong client, the
  // other the wrong system. Ctrl-w must therefore run nothing.
  halvek.keybindings.registerKeyBindings({ client: 'web', os: '*', bindings: { body: { 'ctrl-w': 'windows' } } });
  halvek.keybindings.registerKeyBindings({ client: '*', os: 'windows', bindings: { body: { 'ctrl-w': 'windows' } } });
  // With ignoreForFormInput off, the arrow key moves through the list even while the focus is in
  // its input.
  halvek.keybindings.registerKeyBindings({
    client: '*',
    os: '*',
    bindings: { '.kbm-quick-jump': { up: 'list.up' } },
    ignoreForFormInput: false,
  });
}

const arrowUp = { key: 'ArrowUp', keyCode: 38 };
const escapeKey = { key: 'Escape', keyCode: 27 };

// Each row names the rule, the focused element, the strokes in order and the commands expected to
// run. For example, ctrl-k then ctrl-s gives just 'chord', but with an x between them the chord is
// broken and ctrl-s counts as 'save'.
test.each<[what: string, id: string, strokes: [string, KeyboardEventInit?][], commands: string[]]>([
  ['the innermost scope wins', 'tree', [['up', arrowUp]], ['tree.up']],
  ['outside of it the body is asked', 'button', [['up', arrowUp]], ['up']],
  ['the scope of another client or system never', 'button', [['ctrl-w']], []],
  ['a text field keeps what it edits with', 'field', [['ctrl-c'], ['ctrl-z'], ['a'], ['up', arrowUp]], []],
  ['but no undo once its text is stored', 'stored', [['ctrl-c'], ['ctrl-z']], ['undo']],
  ['nor where nobody types', 'switch', [['ctrl-z']], ['undo']],
  ['and so does formatted text', 'rich-text', [['ctrl-c'], ['a'], ['ctrl-b']], []],
  ['it lets other keys go', 'field', [['ctrl-s'], ['esc', escapeKey]], ['save', 'escape']],
  ['unless the binding is meant for it', 'quick-jump', [['up', arrowUp]], ['list.up']],
  ['a dialog lets none reach the documents behind it', 'dialog', [['ctrl-s'], ['ctrl-d'], ['esc', escapeKey]], ['dialog.escape']],
  ['two strokes in a row are a chord', 'button', [['ctrl-k'], ['ctrl-s']], ['chord']],
  ['also when Ctrl is pressed anew', 'button', [['ctrl-k'], ['ctrl-', { key: 'Control', keyCode: 17 }], ['ctrl-s']], ['chord']],
  ['with another key between them they are not', 'button', [['ctrl-k'], ['x'], ['ctrl-s']], ['save']],
  ['the numeric pad types digits', 'button', [['1', { keyCode: 97, location: 3 }]], []],
  ['and is not another key', 'button', [['ctrl-3', { keyCode: 99, location: 3 }]], ['three']],
  ['an input method has its keys first', 'button', [['esc', { ...escapeKey, isComposing: true }]], []],
])('%s', (_, id, strokes, commands) => {
  // No time passes between the strokes, so a chord can fail here only because of the keys
  // themselves.
  for (const [stroke, init] of strokes) press(id, stroke, init);
  expect(executed).toEqual(commands);
});

test('a chord ends after a second; a disabled command only swallows its key', () => {
  press('button', 'ctrl-k');
  // After 1000 ms the pending ctrl-k is forgotten, and the next ctrl-s is a stroke of its own.
  vi.advanceTimersByTime(1000);
  press('button', 'ctrl-s');
  // The disabled command does not run, but the browser does not get the key either. In the text
  // field below, ctrl-c is left to the browser.
  expect(press('button', 'ctrl-d').defaultPrevented).toBe(true);
  expect(press('field', 'ctrl-c').defaultPrevented).toBe(false);
  expect(executed).toEqual(['save']);
});

test('on a Mac the key of a command is Cmd, and menus show it so', () => {
  const { commands, keybindings } = createTestHalvek({ client: 'electron', os: 'macos' }).halvek;
  commands.register('mac.save', () => void executed.push('mac.save'));
  keybindings.registerKeyBindings({ client: '*', os: '*', bindings: { body: { 'mod-s': 'mac.save' } } });
  // The page claims to be a Mac for this one key press and is restored before the assertions.
  const platform = vi.spyOn(navigator, 'platform', 'get').mockReturnValue('MacIntel');
  press('button', 's', { metaKey: true });
  platform.mockRestore();
  expect(executed).toEqual(['mac.save']);
  expect(keybindings.getFormattedKeystrokeForCommand('mac.save')).toBe('⌘S');
});

// A dash separates keys unless it is the last character, where it is the key itself: "ctrl--" is
// Ctrl and "-". A prefix without a symbol is written out in capitals.
test.each([
  ['cmd-shift-p', '⌘⇧P'],
  ['ctrl-k ctrl-t', '⌃K ⌃T'],
  ['ctrl--', '⌃-'],
  ['-', '-'],
  ['alt-f4', '⌥F4'],
  ['meta-a', 'METAA'],
])('%s is shown as %s', (keystroke, text) => expect(KeybindingsManager.getFormattedKeystroke(keystroke)).toBe(text));
