/*
 * Supplies the update items, with the caller's prefix keeping ids distinct between menus.
 */
import type { Halvek } from '../../../workbench/Halvek';
import type { MenuItem } from '../../../workbench/menus/MenuItem';
import { command, divider } from './menuItems';

/** The end of a menu in the desktop client. */
export function buildUpdateItems({ autoUpdatesEnabled: visible, env }: Halvek, idPrefix: string): MenuItem[] {
  // The divider is left out as well, so callers can spread the result without a check.
  if (!env.isElectron) return [];
  return [
    divider,
    command(`${idPrefix}/check-for-quarrow-update`, 'Check for Updates', 'std.shell.checkForQuarrowUpdate', { visible }),
    command(`${idPrefix}/disable-quarrow-update`, 'Disable automatic Updates', 'std.shell.disableAutomaticUpdates', { visible }),
  ];
}
