/*
 * Registers the debugger's rows under the EngineDebugger prefix; the dynamic import keeps the form
 * modules out of the initial load.
 */
import type { Halvek } from '../../../workbench/Halvek';
import { registerPaneTable } from '../../engine-core/shared/panes/registerPaneTable';
import { paneTable } from './paneTable';

export const registerDebuggerPanes = (halvek: Halvek): void =>
  registerPaneTable(halvek, { prefix: 'EngineDebugger', rows: paneTable, loadForms: () => import('./paneForms') });
