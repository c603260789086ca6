/*
 * Adds the viewer's submenu to the application's main menu, behind the entry of the BPMN editor.
 * The menu is built from the markers and the detail levels, with check marks taken from the
 * settings at that moment.
 */
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import { dataObjectDetailLevels, getDataObjectDetailLevel } from '../bpmn-editor/shared/dataObjectDetailLevels';
import { detailLevelSetting, markers } from './markers';

const menuId = 'view/engine-bpmn-viewer';

export function registerMenus(halvek: Halvek): void {
  const { menus } = halvek;
  // The items may arrive as a promise, hence the await. Building inside the modifier gives current
  // check marks on each run.
  menus.registerMenuModifier('std/application/main', async (items: MenuItem[] | Promise<MenuItem[]>) =>
    menus.insertAfterMenuItem(await items, 'view/bpmn-editor', [buildViewMenu(halvek)]),
  );
}

function buildViewMenu({ settings }: Halvek): MenuItem {
  const currentLevel = getDataObjectDetailLevel(settings.get(detailLevelSetting));
  const overlays = markers
    .toSorted((a, b) => a.menuLabel.localeCompare(b.menuLabel))
    .map(({ command, menuId: id, menuLabel, setting }): MenuItem => {
      // The strict comparison leaves an unset value unchecked.
      const checked = settings.get(setting) === true;
      return { type: 'command', id: `${menuId}/overlays/${id}`, label: menuLabel, command, checked };
    });
  const levels = dataObjectDetailLevels.map((level): MenuItem => {
    // The check mark compares objects, not ids, so getDataObjectDetailLevel has to return an entry
    // of this same list. In the item's id, a label like 'Show All' would turn into 'show-all'.
    const { id, label } = level;
    return {
      type: 'command',
      id: `${menuId}/data-object-details/${label.toLowerCase().replaceAll(' ', '-')}`,
      label,
      command: 'engineRemoteBpmnViewer.setDataObjectDetailLevel',
      commandArgs: [id],
      checked: level === currentLevel,
    };
  });
  return {
    type: 'menu',
    id: menuId,
    label: 'Engine BPMN Viewer',
    submenu: [
      { type: 'menu', id: `${menuId}/overlays`, label: 'Overlays', submenu: overlays },
      { type: 'menu', id: `${menuId}/data-object-details-engine-bpmn-viewer`, label: 'Data Object Detail Level', submenu: levels },
    ],
  };
}
