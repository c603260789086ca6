/*
 * Starts the debugger extension by handing its settings, document types, icons, commands, tasks,
 * panes and keys to the workbench. All of it is registered at once in onLoad, except for the
 * clean-up of stored expression results, which waits for an event.
 */
import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import { registerViewMenu } from '../engine-bpmn-viewer/shared/registerViewMenu';
import { openCommands } from './commands/openCommands';
import { viewCommands } from './commands/viewCommands';
import { debuggerKind } from './debuggerKind';
import { DEBUGGER_DOCUMENT_TYPE } from './documentTypes';
import { exportCommands } from './exports/exportCommands';
import { icons } from './icons';
import { declarationCommands } from './inspector/expression-runner/declarationCommands';
import { purgeResults } from './inspector/expression-runner/expressionResults';
import { registerDebuggerPanes } from './panes/registerDebuggerPanes';
import { registerDocumentTypes } from './registerDocumentTypes';
import { registerSettings } from './settings';
import { registerTasks } from './tasks/registerTasks';

export function onLoad(halvek: Halvek): void {
  registerSettings(halvek);
  registerDocumentTypes(halvek);
  halvek.icons.registerIcons(icons);
  registerCommands(halvek, viewCommands);
  registerCommands(halvek, openCommands);
  registerCommands(halvek, exportCommands);
  registerCommands(halvek, declarationCommands);
  registerTasks(halvek);
  registerDebuggerPanes(halvek);
  registerViewMenu(halvek, debuggerKind);
  registerRunnerKeys(halvek);
  // purgeResults keeps a stored result only if its id occurs in the URI of an open document. Run
  // earlier, it would delete the results of tabs that are still to be restored.
  halvek.events.once('ready', () => purgeResults(halvek)); // by then the tabs of the last session are open again
}

function registerRunnerKeys({ env, keybindings }: Halvek): void {
  // elsewhere another command comes first
  const ownScope = `[data-editor-document-type="${DEBUGGER_DOCUMENT_TYPE}"], .expression-runner`;
  const binding = { [env.isMac ? 'cmd-alt-j' : 'ctrl-shift-j']: 'engineDebugger.workbench.openAndFocusExpressionRunner' };
  // The same shortcut is bound twice, for the body and for the debugger's own elements, whose
  // narrower selector is there to win over other bindings.
  keybindings.registerKeyBindings({ client: '*', os: '*', bindings: { body: binding, [ownScope]: binding } });
}
