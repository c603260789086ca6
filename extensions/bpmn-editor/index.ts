/*
 * Plugs the BPMN editor into the workbench. Loading registers icons, the document type, settings,
 * commands, menus, keys, panes and help texts, which the workbench then calls upon when needed.
 * Menus and keys name their commands by id strings, so a renamed command has to be renamed there
 * as well.
 */
import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import { registerBpmnAutomationCommands } from './automation/registerBpmnAutomationCommands';
import { documentCommands } from './commands/documentCommands';
import { editCommands } from './commands/editCommands';
import { formFieldCommands } from './commands/formFieldCommands';
import { createPropertyCommands } from './commands/propertyCommands';
import { viewCommands } from './commands/viewCommands';
import { compareCommands } from './comparison/compareCommands';
import { BPMN_DOCUMENT_TYPE, documentType } from './documentType';
import { exportCommands, exportTestCommands } from './exports/exportCommands';
import { registerHelpTexts } from './help/registerHelpTexts';
import { icons } from './icons';
import { registerKeys } from './keyBindings';
import { registerMenus } from './menus';
import { newDiagramCommands } from './newDiagram/newDiagramCommands';
import { declarationCommands } from './panes/declarations/declarationCommands';
import { registerFragmentTypes } from './panes/fragments/registerFragmentTypes';
import { registerPropertyPanes } from './panes/registerPropertyPanes';
import { projectQueries } from './search/projectQueries';
import { registerIndexers } from './search/registerIndexers';
import { defaultSettings } from './settings';

export function onLoad(halvek: Halvek): void {
  halvek.icons.registerIcons(icons);
  // The optional chaining lets this run where there is no document or no font loading. The promise
  // is not awaited, so a slow font does not hold up the registrations below.
  void globalThis.document?.fonts?.load('1em bpmn'); // or the first icon of an element is an empty box for a moment
  halvek.editors.registerDocumentType(BPMN_DOCUMENT_TYPE, documentType);
  registerFragmentTypes(halvek);
  registerIndexers(halvek);
  halvek.settings.registerDefaults(defaultSettings);
  // Takes in .xml files too, although the document type itself matches only names that end in
  // .bpmn.
  halvek.solution.registerDefaultIncludedFiles(['**/*.bpmn', '**/*.xml']);
  registerCommands(halvek, viewCommands);
  registerCommands(halvek, documentCommands);
  registerCommands(halvek, editCommands);
  registerCommands(halvek, createPropertyCommands());
  registerCommands(halvek, formFieldCommands);
  registerCommands(halvek, declarationCommands);
  registerCommands(halvek, newDiagramCommands);
  registerCommands(halvek, exportCommands);
  // Outside of tests the command that asks for format and target by plain prompts does not exist.
  if (halvek.env.isTest) registerCommands(halvek, exportTestCommands);
  registerCommands(halvek, compareCommands);
  registerCommands(halvek, projectQueries);
  registerBpmnAutomationCommands(halvek);
  registerMenus(halvek);
  registerKeys(halvek);
  registerPropertyPanes(halvek);
  registerHelpTexts(halvek);
}
