/*
 * Adds commands of the debugger's own to those that `createViewCommands` makes from its
 * description. The expression runner needs a focused debugger, while the refresh works on the
 * model it is handed.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import { createViewCommands, showInspectorView } from '../../engine-bpmn-viewer/shared/createViewCommands';
import { actOnEngine } from '../../engine-core/shared/askEngine';
import { debuggerKind } from '../debuggerKind';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';

/**
 * False also when no document is focused.
 */
const isDebuggerFocused = ({ editors }: Halvek) => editors.getFocusedEditorDocument()?.documentType === debuggerKind.documentType;

export const viewCommands: CommandTable = {
  ...createViewCommands(debuggerKind, isDebuggerFocused),
  'engineDebugger.workbench.openAndFocusExpressionRunner': {
    search: ['Debugger: Open Expression Runner', 'Debugger: Show Expression Runner'],
    enabled: isDebuggerFocused,
    // The view is awaited first because its input is looked up in the page; if it isn't there, the
    // focus stays where it is.
    async run(halvek) {
      await showInspectorView(halvek, debuggerKind, 'show-expression-runner');
      document.getElementById('debugger-expression-runner-expression-input')?.focus();
    },
  },
  'engineDebugger.refresh': {
    run: (halvek, model: EngineDebuggerDocumentModel) => actOnEngine(halvek, model.engineUrl, () => model.refresh()),
  },
};
