/*
 * Adds an Engine Debugger submenu to the application menu, with switches for the overlay markers
 * and a choice of data object detail level. The modifier builds the submenu anew whenever it runs,
 * so the ticks follow the settings as they are then.
 */
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import { dataObjectDetailLevels, getDataObjectDetailLevel } from '../bpmn-editor/shared/dataObjectDetailLevels';
import { detailLevelSetting, markers } from './settings';

const menuId = 'view/engine-debugger';
const levelsMenuId = 'view/bpmn-elements/data-object-details-debugger';

export function registerEngineDebuggerMenu(halvek: Halvek): void {
  const { menus } = halvek;
  menus.registerMenuModifier('std/application/main', async (items: MenuItem[] | Promise<MenuItem[]>) =>
    menus.insertAfterMenuItem(await items, 'view/bpmn-editor', [buildViewMenu(halvek)]),
  );
}

function buildViewMenu({ settings }: Halvek): MenuItem {
  const currentLevel = getDataObjectDetailLevel(settings.get(detailLevelSetting));
  // `toSorted` returns a copy; a plain `sort` would reorder the shared `markers` list.
  const overlays = markers
    .toSorted((a, b) => a.menuLabel.localeCompare(b.menuLabel))
    .map(({ command, menuId: id, menuLabel: label, setting }): MenuItem => {
      const checked = settings.get(setting) === true;
      return { type: 'command', id: `${menuId}/overlays/${id}`, label, command, checked };
    });
  const levels = dataObjectDetailLevels.map((level): MenuItem => {
    // A label such as `Two Words` ends the id in `two-words`.
    const id = `${levelsMenuId}/${level.label.toLowerCase().replaceAll(' ', '-')}`;
    const command = 'engineDebugger.setDataObjectDetailLevel';
    // Objects are compared by reference, so the tick relies on `getDataObjectDetailLevel` handing
    // back an entry of this same list.
    return { type: 'command', id, label: level.label, command, commandArgs: [level.id], checked: level === currentLevel };
  });
  return {
    type: 'menu',
    id: menuId,
    label: 'Engine Debugger',
    submenu: [
      { type: 'menu', id: `${menuId}/overlays`, label: 'Overlays', submenu: overlays },
      { type: 'menu', id: levelsMenuId, label: 'Data Object Detail Level', submenu: levels },
    ],
  };
}
