/*
 * Small factories for menu items, so that builders need not spell out the object literals.
 */
import type { MenuItem } from '../../../workbench/menus/MenuItem';

type CommandItem = Extract<MenuItem, { type: 'command' }>;
type RoleItem = Extract<MenuItem, { type: 'role' }>;
type More = Partial<Pick<CommandItem, 'checked' | 'commandArgs' | 'disabledReason' | 'icon' | 'visible'>>;

/**
 * One shared object without an id, placed in many menus: never modify it.
 */
export const divider: MenuItem = { type: 'divider' };

export function command(id: string, label: string, command: string, more: More = {}): MenuItem {
  return { type: 'command', id, label, command, ...more };
}

/** For menus whose ids all begin alike. */
export function commandsIn(menuId: string): typeof command {
  // For example, `commandsIn('menu-bar/layout')('toggle-panels', ...)` yields the id
  // 'menu-bar/layout/toggle-panels'.
  return (id, ...rest) => command(`${menuId}/${id}`, ...rest);
}

export function submenu(id: string, label: string, submenu: MenuItem[]): MenuItem {
  return { type: 'menu', id, label, submenu };
}

/** Without a label it has that of the desktop. */
export function role(id: string, role: RoleItem['role'], label?: string): MenuItem {
  return { type: 'role', id, role, label };
}
