/*
 * Registers the application menu and all table menus, passing every built list through
 * `hideMissingCommands`.
 */
import type { Halvek } from '../../../workbench/Halvek';
import type { MenuItem } from '../../../workbench/menus/MenuItem';
import { hideMissingCommands } from '../hideMissingCommands';
import { buildApplicationMenu } from './applicationMenu';
import { exampleMenus } from './exampleMenus';
import { explorerMenus } from './explorerMenus';
import { frameMenus } from './frameMenus';

/** Menu → what builds it, from the arguments with which the menu is opened. */
export type MenuTable = Record<string, (halvek: Halvek, ...args: never[]) => MenuItem[]>;

export function registerMenus(halvek: Halvek): void {
  const { menus } = halvek;
  menus.registerMenu('std/application/main', async () => hideMissingCommands(halvek, await buildApplicationMenu(halvek)));
  // For equal ids the later table wins. The `never[]` arguments admit builders with differing
  // parameters, so the compiler does not check what an opener passes.
  for (const [menuId, build] of Object.entries({ ...frameMenus, ...explorerMenus, ...exampleMenus }))
    menus.registerMenu(menuId, (...args: never[]) => hideMissingCommands(halvek, build(halvek, ...args)));
}
