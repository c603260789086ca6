import type { BarItem } from '../../workbench/bars/BarItem';
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';

/**
 * Hides what runs a command that no extension has registered; as soon as one does, it appears. It stays in the list, because other
 * extensions insert their items beside it.
 */
export function hideMissingCommands<Item extends BarItem | MenuItem>(halvek: Halvek, items: Item[]): Item[] {
  return items.map((item) => {
    if ('submenu' in item) return { ...item, submenu: hideMissingCommands(halvek, item.submenu) };
    const isMissing = 'command' in item && !halvek.commands.isRegistered(item.command);
    return isMissing ? { ...item, visible: false } : item;
  });
}
