/*
 * Offers the menu bar to the rest of the workbench: items and modifiers are registered here and
 * handed to the manager, whose update event is sent on under the menu bar's own name. The insert
 * methods are helpers for modifiers, which receive the items by area and have to return them.
 */
import type { EditorsPanesSettingsSolutionEventMediator } from '../EditorsPanesSettingsSolutionEventMediator';
import type { Halvek } from '../Halvek';
import type { BarArea, BarItem, BarViewData } from './BarItem';
import type { BarItemFactory } from './BarManager';
import { BarMediator } from './BarMediator';
import type { BarItemsByArea, MenuBarManager, MenuBarModifier } from './MenuBarManager';

interface MenuBarEvents {
  EVENT_MENU_BAR_UPDATED: [];
}

export class MenuBarMediator extends BarMediator<MenuBarEvents, BarViewData, MenuBarManager> {
  constructor(halvek: Halvek, manager: MenuBarManager, contentUpdates: EditorsPanesSettingsSolutionEventMediator) {
    super(halvek, manager, contentUpdates);
    manager.on('EVENT_BAR_UPDATED', () => this.emit('EVENT_MENU_BAR_UPDATED'));
  }

  registerMenuBarItem(area: BarArea, factory: BarItemFactory): void {
    this.manager.registerItem(area, factory);
  }

  registerMenuBarItemModifier(modifier: MenuBarModifier): void {
    this.manager.registerModifier(modifier);
  }

  insertAfterMenuBarItem(itemsByArea: BarItemsByArea, itemId: string, build: () => BarItem[]): BarItemsByArea {
    return insertBesideItem(itemsByArea, itemId, 1, build);
  }

  insertBeforeMenuBarItem(itemsByArea: BarItemsByArea, itemId: string, build: () => BarItem[]): BarItemsByArea {
    return insertBesideItem(itemsByArea, itemId, 0, build);
  }

  updateMenuBarItems(): void {
    this.update();
  }
}

function insertBesideItem(itemsByArea: BarItemsByArea, itemId: string, offset: 0 | 1, build: () => BarItem[]): BarItemsByArea {
  // The first match wins, in the order left, center, right; a later item with the same id is left
  // alone.
  for (const items of [itemsByArea.left, itemsByArea.center, itemsByArea.right]) {
    const index = items.findIndex(({ id }) => id === itemId);
    if (index < 0) continue;
    // For an item at index 2, offset 0 inserts at 2 and offset 1 at 3. This changes the given
    // array itself.
    items.splice(index + offset, 0, ...build());
    return itemsByArea;
  }
  // Thrown inside a modifier, this ends the build, and the bar keeps its previous items.
  throw new Error(`Could not find item with id '${itemId}'`);
}
