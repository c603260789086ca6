/*
 * Builds menus from a registered provider and passes the result through the modifiers in order of
 * registration. Arguments given to the getter reach both the provider and its modifiers. One test
 * covers a modifier that throws, the other a provider that returns a promise.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import { createTestHalvek } from './createTestHalvek';

// A failed modifier is reported from a timer; the fake clock holds it back until the test is ready
// to catch it.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const command = (id: string): MenuItem => ({ type: 'command', id, label: id, command: id });

test('a modifier that fails takes away only its own items, and the failure is reported', () => {
  const { menus } = createTestHalvek().halvek;
  menus.registerMenu('file', (name: string) => [
    { type: 'menu', id: 'new', label: 'New', submenu: [{ type: 'menu', id: 'more', label: 'More', submenu: [command(name)] }] },
  ]);
  // The search goes down through submenus: name is 'diagram', which sits two levels deep.
  menus.registerMenuModifier('file', (items, name: string) => menus.insertAfterMenuItem(items, name, [command('after')]));
  // 'more' lies inside 'new' and not at the top level, where appendToSubmenu does not find it, so
  // this modifier throws.
  menus.registerMenuModifier('file', (items) => menus.appendToSubmenu(items, 'more', [command('never')]));
  menus.registerMenuModifier('file', (items) => menus.prependToMenu(items, [command('first')]));

  const [first, submenu] = menus.getMenuSync('file', ['diagram']);
  expect(first).toMatchObject({ id: 'first' });
  expect(submenu).toMatchObject({ submenu: [{ submenu: [{ id: 'diagram' }, { id: 'after' }] }] });
  expect(() => vi.runAllTimers()).toThrow("Could not find menu item with id 'more'");
});

test('a menu that asks somebody first hands its modifiers the promise', async () => {
  const { menus } = createTestHalvek().halvek;
  menus.registerMenu('windows', async () => [command('one')]);
  // The modifier receives the provider's promise as it is and must await it before adding items.
  menus.registerMenuModifier('windows', async (items: Promise<MenuItem[]>) => [...(await items), command('two')]);
  expect(await menus.getMenu('windows')).toMatchObject([{ id: 'one' }, { id: 'two' }]);
  expect(() => menus.getMenuSync('windows')).toThrow("Expected to not get a Promise for menu 'windows', but got one.");
});
