/*
 * Covers the settings and the storage beneath them: reading, changing, sharing between windows and
 * coping with a broken store. Tests prepare the slots or a faulty localStorage, create a window on
 * it, and then compare the stored text or the change events. Two windows on the same slots stand
 * for two open instances, and the test itself tells the second one when to look for changes.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { StorageScope } from '../../workbench/storage/LocalStorageItem';
import { createTestHalvek } from './createTestHalvek';

afterEach(() => void vi.useRealTimers());

test('comments that the user wrote into the settings survive a change', () => {
  // The stored text is JSON with comments. It has to be edited in place, since parsing and writing
  // it anew would lose the comment.
  const slots = new Map([['xqj/Settings', '{\n  // easier on the eyes\n  "workbench.theme": "dark",\n  "engines.urlHistory": []\n}']]);
  const { settings } = createTestHalvek({ slots }).halvek;
  expect(settings.get('workbench.theme')).toBe('dark');
  settings.add('engines.urlHistory', 'http://localhost:10560');
  settings.set('workbench.temporaryTabs', true);
  expect(slots.get('xqj/Settings')).toContain('  // easier on the eyes\n  "workbench.theme": "dark"');
  expect(slots.get('xqj/Settings')).toContain('localhost:10560');
});

test('another window takes over what was changed, key by key', () => {
  const { halvek, slots } = createTestHalvek();
  // The same slots with a different instance key make a second window of the same user.
  const other = createTestHalvek({ slots, instanceKey: 'instance-1' }).halvek;
  const changes: unknown[] = [];
  other.settings.on('EVENT_SETTINGS_MERGED', () => changes.push('merged'));
  other.settings.on('EVENT_SETTINGS_CHANGED', (key, value) => changes.push([key, value]));
  halvek.settings.set('workbench.theme', 'dark');
  halvek.settings.set('labels', { a: 1 });
  other.settings.onSettingsChangedInOtherInstance();
  // Nothing has changed since the last call, so this one must add nothing to changes.
  other.settings.onSettingsChangedInOtherInstance();
  halvek.settings.UNSAFE_delete('labels');
  other.settings.onSettingsChangedInOtherInstance();
  // 'merged' comes before the single keys, and a deleted key is reported with the value undefined.
  expect(changes).toEqual(['merged', ['workbench.theme', 'dark'], ['labels', { a: 1 }], 'merged', ['labels', undefined]]);
});

test('lists and records grow and shrink without touching their defaults', () => {
  const { settings } = createTestHalvek().halvek;
  const changes: unknown[][] = [];
  // The kind of default decides what add does: it appends to a list and merges into a record.
  settings.registerDefaults({ urls: [], colours: {} });
  // The third argument of the event is the part that was added or removed.
  settings.on('EVENT_SETTINGS_CHANGED', (...change) => changes.push(change));
  settings.add('urls', 'a');
  // Removing a value that is not in the list changes nothing and sends no event.
  settings.removeValue('urls', 'unknown');
  settings.add('colours', { a: 1 });
  settings.add('colours', { b: 2 });
  settings.removeValue('colours', 'a');
  expect(changes).toEqual([
    ['urls', ['a'], 'a'],
    ['colours', { a: 1 }, { a: 1 }],
    ['colours', { a: 1, b: 2 }, { b: 2 }],
    ['colours', { b: 2 }, 'a'],
  ]);
  // Pushing into the returned list must not reach the stored setting.
  settings.get<string[]>('urls').push('b');
  expect(settings.get('urls')).toEqual(['a']);
  settings.resetToDefault();
  expect([settings.get('urls'), settings.get('colours')]).toEqual([[], {}]);
});

test('an unreadable slot gives the defaults, and a full store fails no edit but is reported once', () => {
  vi.useFakeTimers();
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const localStorageInstance = {
    // The text breaks off after the comma and cannot be parsed, so the default theme 'light'
    // applies.
    getItem: () => '{ "token": "secret", ',
    setItem: () => {
      throw new Error('The quota has been exceeded.');
    },
    removeItem: () => {},
  };
  const { settings } = createTestHalvek({ localStorageInstance }).halvek;
  expect(settings.get('workbench.theme')).toBe('light');
  // The warning may say that the slot is unreadable, but must not repeat its contents.
  expect(warn.mock.calls.flat().map(String).join()).not.toContain('secret');
  settings.set('workbench.theme', 'dark');
  settings.set('workbench.theme', 'light');
  // Neither set call throws. The failure surfaces from a timer instead, and although two writes
  // failed, the second advance finds no further report.
  expect(() => vi.advanceTimersByTime(10)).toThrow('"xqj/Settings" could not be stored: The quota has been exceeded.');
  expect(() => vi.advanceTimersByTime(10)).not.toThrow();
});

test('a window that was cleared leaves nothing behind, whatever happens in it later', () => {
  const { halvek, slots } = createTestHalvek();
  halvek.recentlyClosed.addItem('editor_document', { uri: 'file:///a.bpmn', label: 'a.bpmn' });
  // Belongs to this window alone, so clearInstance has to remove it.
  halvek.getLocalStorage('Pane', StorageScope.Instance).save({});
  halvek.clearInstance();
  // Changes made after the clearing must not bring a key of this window back.
  halvek.recentlyClosed.addItem('editor_document', { uri: 'file:///b.bpmn', label: 'b.bpmn' });
  // Without the instance scope the slot is shared by all windows, so it is still written.
  halvek.getLocalStorage('document-exports').save({});
  expect([...slots.keys()].filter((key) => key.startsWith('xqj/instance-0/'))).toEqual([]);
  expect(slots.has('xqj/document-exports')).toBe(true);
});
