/*
 * Fronts the `MenuManager` it is given: registering and building go straight to it, and a content
 * update has it update its menus. The append, prepend and insert helpers are for modifiers and
 * work only on the list passed in, not on state of the class. Items are found by id, and an id
 * that isn't found throws; inside a modifier the manager reports that error and goes on with the
 * list it had.
 */
import type { EditorsPanesSettingsSolutionEventMediator } from '../EditorsPanesSettingsSolutionEventMediator';
import type { Halvek } from '../Halvek';
import type { MenuItem, MenuItems } from './MenuItem';
import type { MenuManager } from './MenuManager';

/** The menus of the window, and what their modifiers need to put items into them. */
export class MenuMediator {
  constructor(
    private readonly halvek: Halvek,
    private readonly manager: MenuManager,
    contentUpdates: EditorsPanesSettingsSolutionEventMediator,
  ) {
    contentUpdates.on('EVENT_CONTENT_UPDATE', () => this.updateMenus());
  }

  getMenu(menuId: string, args?: unknown[]): MenuItems {
    return this.manager.getMenu(menuId, args);
  }

  getMenuSync(menuId: string, args?: unknown[]): MenuItem[] {
    const items = this.manager.getMenu(menuId, args);
    // One builder or modifier that returns a promise makes the whole menu a promise, and a
    // synchronous caller can't wait for it.
    if (!Array.isArray(items)) throw new Error(`Expected to not get a Promise for menu '${menuId}', but got one.`);
    return items;
  }

  registerMenu<Args extends unknown[]>(menuId: string, build: (...args: Args) => MenuItems): void {
    this.manager.registerMenu(menuId, build);
  }

  registerMenuModifier<Args extends unknown[], Items extends MenuItems = MenuItem[]>(
    menuId: string,
    modify: (items: Items, ...args: Args) => MenuItems,
  ): void {
    this.manager.registerMenuModifier(menuId, modify);
  }

  appendToMenu(items: MenuItem[], moreItems: MenuItem[]): MenuItem[] {
    // Gives a new array and leaves `items` alone, so a modifier has to return the result.
    return [...items, ...moreItems];
  }

  appendToSubmenu(items: MenuItem[], itemId: string, moreItems: MenuItem[]): MenuItem[] {
    // Looks at the top level only, unlike the insert methods, which search the submenus too.
    const item = getSubmenuItem(items, itemId);
    // The item itself is changed but gets a new array, so a submenu array that a builder keeps
    // between calls doesn't grow.
    item.submenu = [...item.submenu, ...moreItems];
    return items;
  }

  prependToMenu(items: MenuItem[], moreItems: MenuItem[]): MenuItem[] {
    return [...moreItems, ...items];
  }

  prependToSubmenu(items: MenuItem[], itemId: string, moreItems: MenuItem[]): MenuItem[] {
    const item = getSubmenuItem(items, itemId);
    item.submenu = [...moreItems, ...item.submenu];
    return items;
  }

  /** The item may lie in any submenu. */
  insertAfterMenuItem(items: MenuItem[], itemId: string, moreItems: MenuItem[]): MenuItem[] {
    const list = getListWithItem(items, itemId);
    // Changes the found list in place: after b in [a, b, c] the index is 1 + 1 = 2, which gives
    // [a, b, new, c].
    list.splice(list.findIndex(({ id }) => id === itemId) + 1, 0, ...moreItems);
    return items;
  }

  insertBeforeMenuItem(items: MenuItem[], itemId: string, moreItems: MenuItem[]): MenuItem[] {
    const list = getListWithItem(items, itemId);
    list.splice(
      list.findIndex(({ id }) => id === itemId),
      0,
      ...moreItems,
    );
    return items;
  }

  isMenuRegistered(menuId: string): boolean {
    return this.manager.isMenuRegistered(menuId);
  }

  updateMenus(): void {
    void this.manager.updateMenus(this.halvek);
  }
}

function getSubmenuItem(items: MenuItem[], itemId: string): MenuItem & { type: 'menu' } {
  const item = items.find(({ id }) => id === itemId);
  if (!item) throw new Error(`Could not find menu item with id '${itemId}'`);
  if (item.type !== 'menu') throw new Error(`Expected menu item with id '${itemId}' to be of type 'menu'.`);
  return item;
}

function getListWithItem(items: MenuItem[], itemId: string): MenuItem[] {
  const list = findListWithItem(items, itemId);
  if (!list) throw new Error(`Could not find menu containing a menu item with id '${itemId}'`);
  return list;
}

/**
 * Gives the array itself, not a copy, so that a splice reaches the menu. Each level is checked
 * before its submenus, so an id at the top wins over the same id further down.
 */
function findListWithItem(items: MenuItem[], itemId: string): MenuItem[] | null {
  if (items.some(({ id }) => id === itemId)) return items;
  for (const item of items) {
    const list = item.type === 'menu' ? findListWithItem(item.submenu, itemId) : null;
    if (list) return list;
  }
  return null;
}
