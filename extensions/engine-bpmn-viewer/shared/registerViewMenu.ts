/*
 * Adds a submenu for one kind of diagram to the main menu, with its overlays and the data object
 * detail levels. The modifier waits for the items built so far and inserts the new menu behind
 * 'view/bpmn-editor'. The entries only name commands, which `createViewCommands` defines, and read
 * their check marks from the settings whenever the modifier runs.
 */
import type { Halvek } from '../../../workbench/Halvek';
import type { MenuItem, MenuItems } from '../../../workbench/menus/MenuItem';
import { dataObjectDetailLevels, getDataObjectDetailLevel } from '../../bpmn-editor/shared/dataObjectDetailLevels';
import { type DiagramKind, getDetailLevelSetting } from './DiagramKind';

/** What the diagrams of the kind show, in the menu "View". */
export function registerViewMenu(halvek: Halvek, kind: DiagramKind): void {
  const { menus } = halvek;
  menus.registerMenuModifier('std/application/main', async (items: MenuItems) =>
    menus.insertAfterMenuItem(await items, 'view/bpmn-editor', [buildViewMenu(halvek, kind)]),
  );
}

function buildViewMenu({ settings }: Halvek, kind: DiagramKind): MenuItem {
  const { id, label, levelsId, levelId } = kind.viewMenu;
  const currentLevel = getDataObjectDetailLevel(settings.get(getDetailLevelSetting(kind)));
  // `toSorted` returns a copy, so the order of `kind.markers`, which the settings form follows,
  // stays as it is.
  const overlays = kind.markers
    .toSorted((a, b) => a.menuLabel.localeCompare(b.menuLabel))
    .map(({ command, menuId, menuLabel, setting }): MenuItem => {
      // A setting that is not set gives undefined, which becomes a plain false here.
      const checked = settings.get(setting) === true;
      return { type: 'command', id: `${id}/overlays/${menuId}`, label: menuLabel, command, checked };
    });
  // The id is made from the label: 'Some Names' would end as 'some-names'. The check mark compares
  // objects, so it relies on `getDataObjectDetailLevel` returning an entry of this very list and
  // not a copy.
  const levels = dataObjectDetailLevels.map(
    (level): MenuItem => ({
      type: 'command',
      id: `${levelId}/${level.label.toLowerCase().replaceAll(' ', '-')}`,
      label: level.label,
      command: `${kind.id}.setDataObjectDetailLevel`,
      commandArgs: [level.id],
      checked: level === currentLevel,
    }),
  );
  return {
    type: 'menu',
    id,
    label,
    submenu: [
      { type: 'menu', id: `${id}/overlays`, label: 'Overlays', submenu: overlays },
      { type: 'menu', id: levelsId, label: 'Data Object Detail Level', submenu: levels },
    ],
  };
}
