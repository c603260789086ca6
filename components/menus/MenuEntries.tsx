import { Menu } from '@base-ui/react/menu';
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import { EntryContent } from './EntryContent';
import { MenuPopup } from './MenuPopup';

type AnyRole = Extract<MenuItem, { type: 'role' }>['role'];

/** Those that only the menu of macOS knows are left out. */
type Role = Exclude<AnyRole, 'hide' | 'hideothers' | 'services' | 'unhide'>;

/** Does what the desktop does without a command of the workbench. */
export type PerformRole = (role: Role) => void;

/** The menu library would answer a click too. */
export interface MenuClick {
  preventBaseUIHandler(): void;
}

interface Props {
  quarrow: Halvek;
  items: MenuItem[];
  /** Where nobody can do it, the entries are disabled. */
  performRole: PerformRole | undefined;
  /** Runs what an entry does, after the focus has gone back to where it was, unless the menu stays open. */
  choose(click: MenuClick, action: () => void, staysOpen?: boolean): void;
}

/** The entries of a menu and its submenus; they stand in a popup of the menu library. */
export function MenuEntries({ items, ...menu }: Props) {
  return items.map((item, index) => item.visible !== false && <MenuEntry key={item.id ?? index} item={item} {...menu} />);
}

function MenuEntry({ item, ...menu }: Omit<Props, 'items'> & { item: MenuItem }) {
  const { quarrow, performRole, choose } = menu;
  if (item.type === 'divider') return <Menu.Separator className="dropdown-divider" />;
  if (item.type === 'menu')
    return (
      <Menu.SubmenuRoot>
        <Menu.SubmenuTrigger className="dropdown-item" label={item.label}>
          {item.label}
          <span className="dropdown-item__submenu">
            <i className="fal fa-chevron-right" />
          </span>
        </Menu.SubmenuTrigger>
        <MenuPopup lang={item.lang}>
          <MenuEntries items={item.submenu} {...menu} />
        </MenuPopup>
      </Menu.SubmenuRoot>
    );
  if (item.type === 'role') {
    const { role } = item;
    if (!isRole(role)) return null;
    const label = item.label ?? roleLabels[role];
    const keystroke = (quarrow.env.isMac ? macKeystrokes : keystrokes)[role];
    return (
      <Menu.Item
        className={getClassName(!!performRole)}
        disabled={!performRole}
        onClick={(event) => choose(event, () => performRole?.(role))}
      >
        {label}
        {keystroke && <span className="keystroke dropdown-item__keystroke">{keystroke}</span>}
      </Menu.Item>
    );
  }
  const { label, command, commandArgs = [], checked, staysOpen, disabledReason } = item;
  const enabled = quarrow.commands.isCommandEnabled(command, commandArgs);
  const runCommand = quarrow.commands.getClickHandler()(command, commandArgs);
  return (
    <Menu.Item
      className={getClassName(enabled)}
      disabled={!enabled}
      label={label}
      role={checked === undefined ? 'menuitem' : 'menuitemcheckbox'}
      aria-checked={checked}
      title={enabled ? undefined : disabledReason}
      onClick={(event) => choose(event, () => runCommand(event.nativeEvent), staysOpen)}
    >
      <EntryContent quarrow={quarrow} item={item} />
    </Menu.Item>
  );
}

const getClassName = (enabled: boolean) => (enabled ? 'dropdown-item' : 'dropdown-item disabled');

const roleLabels: Record<Role, string> = {
  copy: 'Copy',
  cut: 'Cut',
  paste: 'Paste',
  selectall: 'Select All',
  minimize: 'Minimize',
  zoom: 'Zoom',
  togglefullscreen: 'Toggle Full Screen',
  toggledevtools: 'Toggle Developer Tools',
  resetzoom: 'Actual Size',
  zoomin: 'Zoom In',
  zoomout: 'Zoom Out',
};

const keystrokes: Partial<Record<Role, string>> = {
  copy: 'Ctrl+C',
  cut: 'Ctrl+X',
  paste: 'Ctrl+V',
  selectall: 'Ctrl+A',
  togglefullscreen: 'F11',
};
const macKeystrokes: Partial<Record<Role, string>> = { copy: '⌘C', cut: '⌘X', paste: '⌘V', selectall: '⌘A' };

const isRole = (role: AnyRole): role is Role => role in roleLabels;
