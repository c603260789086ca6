/*
 * Registers everything that this extension adds to the workbench: icons, default settings,
 * commands, keys, menus, bars and panes. `onLoad` runs straight through once and keeps no state;
 * it hands each manager of `halvek` its part, either as a constant list or through a register
 * function of the folder concerned. Keys and menus refer to commands by their id alone, so an id
 * that is renamed in a command list has to be changed there too.
 */
import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import { registerActivityBar, registerMenuBar, registerStatusBar } from './bars';
import { clipboardCommands } from './commands/clipboardCommands';
import { editorCommands } from './commands/editorCommands';
import { quickJumpCommands, treeCommands } from './commands/keyCommands';
import { createShellCommands } from './commands/shellCommands';
import { testCommands } from './commands/testCommands';
import { windowCommands } from './commands/windowCommands';
import { workbenchCommands } from './commands/workbenchCommands';
import { registerExplorerPanes } from './explorer/registerExplorerPanes';
import { icons } from './icons';
import { registerInspectedValues, registerInspectorPanes } from './inspectors/registerInspectorPanes';
import { registerKeys } from './keyBindings';
import { registerMenus } from './menus/registerMenus';
import { defaultSettings } from './settings';
import { solutionCommands } from './solution/solutionCommands';

export function onLoad(halvek: Halvek): void {
  halvek.icons.registerIcons(icons);
  registerInspectedValues(halvek);
  halvek.settings.registerDefaults(defaultSettings);
  registerCommands(halvek, quickJumpCommands);
  registerCommands(halvek, treeCommands);
  registerCommands(halvek, solutionCommands);
  registerCommands(halvek, editorCommands);
  registerCommands(halvek, workbenchCommands);
  // These are built by a call because they need `halvek` at creation, whereas the other lists are
  // constants.
  registerCommands(halvek, createShellCommands(halvek));
  // Outside a test environment the ids of these commands stay unregistered here.
  if (halvek.env.isTest) registerCommands(halvek, testCommands);
  registerCommands(halvek, clipboardCommands);
  registerCommands(halvek, windowCommands);
  registerKeys(halvek);
  registerMenus(halvek);
  registerMenuBar(halvek);
  registerActivityBar(halvek);
  registerStatusBar(halvek);
  registerExplorerPanes(halvek);
  registerInspectorPanes(halvek);
}
