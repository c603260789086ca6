/*
 * Plugs the viewer into the workbench. The load function hands one Halvek to a series of
 * registrations, covering settings, document types, icons, commands, panes and the view menu. The
 * default settings and the view menu are both derived from viewerKind, so the two describe the
 * same kind of diagram.
 */
import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import { exportCommands } from './commands/exportCommands';
import { openCommands } from './commands/openCommands';
import { startCommands } from './commands/startCommands';
import { viewCommands } from './commands/viewCommands';
import { icons } from './icons';
import { registerRemoteViewerPanes } from './panes/registerRemoteViewerPanes';
import { registerDocumentTypes } from './registerDocumentTypes';
import { getDefaultSettings } from './shared/DiagramKind';
import { registerViewMenu } from './shared/registerViewMenu';
import { viewerKind } from './viewerKind';

export function onLoad(halvek: Halvek): void {
  // Comes first, so that whatever registers afterwards and reads a setting can already find its
  // default.
  halvek.settings.registerDefaults(getDefaultSettings(viewerKind));
  registerDocumentTypes(halvek);
  halvek.icons.registerIcons(icons);
  registerCommands(halvek, viewCommands);
  registerCommands(halvek, openCommands);
  registerCommands(halvek, startCommands);
  registerCommands(halvek, exportCommands);
  registerRemoteViewerPanes(halvek);
  registerViewMenu(halvek, viewerKind);
}

export { REMOTE_BPMN_VIEWER_DOCUMENT_TYPE } from './documentTypes';
