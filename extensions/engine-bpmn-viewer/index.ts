import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import { exportCommands } from './commands/exportCommands';
import { openCommands } from './commands/openCommands';
import { startCommands } from './commands/startCommands';
import { viewCommands } from './commands/viewCommands';
import { icons } from './icons';
import { defaultSettings } from './markers';
import { registerMenus } from './menus';
import { registerRemoteViewerPanes } from './panes/registerRemoteViewerPanes';
import { registerDocumentTypes } from './registerDocumentTypes';

export function onLoad(halvek: Halvek): void {
  halvek.settings.registerDefaults(defaultSettings);
  registerDocumentTypes(halvek);
  halvek.icons.registerIcons(icons);
  registerCommands(halvek, viewCommands);
  registerCommands(halvek, openCommands);
  registerCommands(halvek, startCommands);
  registerCommands(halvek, exportCommands);
  registerRemoteViewerPanes(halvek);
  registerMenus(halvek);
}

export { REMOTE_BPMN_VIEWER_DOCUMENT_TYPE } from './documentTypes';
