import type { MenuRole } from '../../contract/shell';

interface AnyMenuItem {
  /** False hides the item. */
  visible?: boolean;
}

interface CommandItem extends AnyMenuItem {
  type: 'command';
  /** Words joined by slashes; modifiers of a menu find their place by it. */
  id: string;
  label: string;
  command: string;
  commandArgs?: unknown[];
  checked?: boolean;
  /** Of several that are chosen together: the menu stays open, and shows what has become of them. */
  staysOpen?: boolean;
  icon?: string;
  /** Why the command can't be run now, for the tooltip that the entry has then. */
  disabledReason?: string;
}

interface SubmenuItem extends AnyMenuItem {
  type: 'menu';
  id: string;
  label: string;
  /** Of its entries, where they aren't English. */
  lang?: string;
  submenu: MenuItem[];
}

/** An action of the desktop; without a label it has the usual one. */
interface RoleItem extends AnyMenuItem {
  type: 'role';
  id: string;
  label?: string;
  role: MenuRole | 'hide' | 'hideothers' | 'services' | 'unhide';
}

interface DividerItem extends AnyMenuItem {
  type: 'divider';
  id?: string;
}

export type MenuItem = CommandItem | SubmenuItem | RoleItem | DividerItem;

/** A menu that has to ask somebody first is a promise. */
export type MenuItems = MenuItem[] | Promise<MenuItem[]>;
