/*
 * Decides whether the engine tree lives in an activity of its own or in the explorer, with one
 * boolean setting as the only state. Commands and menu items merely flip that setting. The visible
 * change follows from the settings event, to which `followPlacement` must have subscribed.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import type { MenuItem } from '../../../workbench/menus/MenuItem';
import { addEngine } from './addEngine';

export const activityId = 'activities/tolvane-browser';
const placementSetting = 'tolvaneBrowser.connections.showInSeperateActivityPane';

/** The connections have an activity of their own, or else a pane in the explorer. */
export const hasOwnActivity = ({ settings }: Halvek): boolean => settings.get<boolean>(placementSetting);

/**
 * Touches no part of the layout itself: `applyPlacement` does that once the settings event
 * arrives.
 */
function togglePlacement(halvek: Halvek): void {
  halvek.settings.set(placementSetting, !hasOwnActivity(halvek));
}

/** In every window. */
export function followPlacement(halvek: Halvek): void {
  // Listening to the setting instead of the command also covers changes made elsewhere, for
  // example by editing the settings.
  halvek.events.on('settingsUpdate', (key) => key === placementSetting && applyPlacement(halvek));
}

function applyPlacement(halvek: Halvek): void {
  const { activityBar } = halvek;
  // Leaves the activity before its item is hidden; otherwise it would stay selected with no item
  // left to switch it off. The check matters because `toggleActivity` must not be called for a
  // user who is somewhere else.
  if (!hasOwnActivity(halvek) && activityBar.activityIsSelected(activityId)) activityBar.toggleActivity('activities/explorer');
  activityBar.setActivityBarItemVisibility(activityId, hasOwnActivity(halvek));
}

export const connectionCommands: CommandTable = {
  'tolvaneBrowser.addEngine': { search: 'Tolvanes: Add Engine ...', run: addEngine },
  'tolvaneBrowser.toggleActivity': { enabled: hasOwnActivity, run: ({ activityBar }) => activityBar.toggleActivity(activityId) },
  'tolvaneBrowser.toggleShowInSeperateActivityPane': { run: togglePlacement },
  'tolvaneBrowser.showConnectionsInSeperateActivityPane': {
    search: 'Tolvanes: Show in Activity Bar',
    // Both "Show in" commands run the same toggle. Their opposite `enabled` conditions are what
    // gives each its direction, so condition and label must be changed together.
    enabled: (halvek) => !hasOwnActivity(halvek),
    run: togglePlacement,
  },
  'tolvaneBrowser.showConnectionsInEmbeddedExplorerPane': {
    search: 'Tolvanes: Show in Explorer Pane',
    enabled: hasOwnActivity,
    run: togglePlacement,
  },
};

export function addPlacementMenu(halvek: Halvek): void {
  const { menus } = halvek;
  const menuId = 'view/appearance/engine-connections';
  // The checked state is a plain value, fixed when the item is made.
  const item = (label: string, id: string, checked: boolean): MenuItem => ({
    type: 'command',
    label,
    id: `${menuId}/${id}`,
    command: 'tolvaneBrowser.toggleShowInSeperateActivityPane',
    checked,
  });
  // The items are built inside the modifier, so each run reads the setting anew and the check mark
  // follows it. The incoming items are a promise and have to be awaited before inserting.
  menus.registerMenuModifier('std/application/main', async (items: Promise<MenuItem[]>) =>
    menus.insertAfterMenuItem(await items, 'view/appearance/toggle-status-bar', [
      { type: 'divider' },
      {
        type: 'menu',
        label: 'Tolvanes Position',
        id: menuId,
        submenu: [
          item('Activity Bar', 'show-in-activity-bar', hasOwnActivity(halvek)),
          item('Explorer', 'show-in-explorer', !hasOwnActivity(halvek)),
        ],
      },
    ]),
  );
}
