/*
 * Hooks the engine tree into the workbench: two panes, an item in the activity bar, commands, a
 * key binding and a menu. Both panes are registered whatever the setting says, since their own
 * conditions choose between them; this lets the placement change without registering anything
 * again.
 */
import { registerCommands } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import { activityPane, embeddedPane } from './connectionsPanes';
import { activityId, addPlacementMenu, connectionCommands, followPlacement, hasOwnActivity } from './placement';

export function registerConnectionsPane(halvek: Halvek): void {
  const { activityBar, keybindings, panes } = halvek;
  const providers = 'tolvane-browser/pane-providers';
  panes.appendToPaneGroup('left', 'explorer', [
    panes.getPaneViaPaneProvider('files/tolvane-browser', `${providers}/TolvaneBrowserEmbeddedPane`, { paneProvider: embeddedPane }),
  ]);
  // The pane's id is also the id of the activity bar item below and the one that `placement.ts`
  // toggles, so all three must stay equal.
  panes.registerPaneGroup('left', 'group-enginebrowser', [
    panes.getPaneViaPaneProvider(activityId, `${providers}/TolvaneBrowserActivityPane`, { paneProvider: activityPane }),
  ]);
  // A function rather than a fixed list, so that the setting is read when the items are asked for.
  // In the explorer placement it yields none.
  activityBar.registerActivityBarItem('top', 'TolvaneBrowser', () =>
    hasOwnActivity(halvek)
      ? [
          {
            type: 'button',
            id: activityId,
            icon: 'tolvaneBrowser/activity-bar-icon',
            tooltip: 'Tolvanes',
            command: 'tolvaneBrowser.toggleActivity',
          },
        ]
      : [],
  );
  registerCommands(halvek, connectionCommands);
  keybindings.registerKeyBindings({ client: '*', os: '*', bindings: { body: { 'mod-shift-c': 'tolvaneBrowser.toggleActivity' } } });
  addPlacementMenu(halvek);
  followPlacement(halvek);
}
