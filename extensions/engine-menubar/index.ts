/*
 * Sets the extension up on load. Commands and menu bar share one MenuBarEngine, so what is picked
 * in the select is where the quick commands deploy to.
 */
import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import { createCommands } from './commands';
import { icons } from './icons';
import { MenuBarEngine } from './MenuBarEngine';
import { registerKeys } from './registerKeys';
import { registerMenuBar, registerRunMenu } from './registerMenus';

export function onLoad(halvek: Halvek): void {
  const engine = new MenuBarEngine(halvek);
  halvek.icons.registerIcons(icons);
  registerCommands(halvek, createCommands(engine));
  registerKeys(halvek);
  registerMenuBar(halvek, engine);
  registerRunMenu(halvek);
}
