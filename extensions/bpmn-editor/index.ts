import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import { documentCommands } from './commands/documentCommands';
import { editCommands } from './commands/editCommands';
import { viewCommands } from './commands/viewCommands';
import { compareCommands } from './comparison/compareCommands';
import { BPMN_DOCUMENT_TYPE, documentType } from './documentType';
import { exportCommands, exportTestCommands } from './exports/exportCommands';
import { icons } from './icons';
import { registerKeys } from './keyBindings';
import { registerMenus } from './menus';
import { newDiagramCommands } from './newDiagram/newDiagramCommands';
import { defaultSettings } from './settings';

export function onLoad(halvek: Halvek): void {
  halvek.icons.registerIcons(icons);
  halvek.editors.registerDocumentType(BPMN_DOCUMENT_TYPE, documentType);
  halvek.settings.registerDefaults(defaultSettings);
  halvek.solution.registerDefaultIncludedFiles(['**/*.bpmn', '**/*.xml']);
  registerCommands(halvek, viewCommands);
  registerCommands(halvek, documentCommands);
  registerCommands(halvek, editCommands);
  registerCommands(halvek, newDiagramCommands);
  registerCommands(halvek, exportCommands);
  if (halvek.env.isTest) registerCommands(halvek, exportTestCommands);
  registerCommands(halvek, compareCommands);
  registerMenus(halvek);
  registerKeys(halvek);
}
