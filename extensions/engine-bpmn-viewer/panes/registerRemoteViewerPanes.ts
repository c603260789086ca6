/*
 * Passes the viewer's pane table to registerPaneTable, together with an id prefix, a loader for
 * the forms and the rule for provider names.
 */
import type { Halvek } from '../../../workbench/Halvek';
import { registerPaneTable } from '../../engine-core/shared/panes/registerPaneTable';
import { type PaneName, paneTable } from './paneTable';

/** Their providers have always had another name. */
const longNames: PaneName[] = ['ProcessDefinitionInfo', 'ProcessDefinitionProcesses', 'ProcessModelInfo', 'ProcessModelStartEvents'];

export const registerRemoteViewerPanes = (halvek: Halvek): void =>
  registerPaneTable(halvek, {
    prefix: 'RemoteBpmnViewer',
    rows: paneTable,
    loadForms: () => import('./paneForms'),
    // ProcessModelInfo becomes ProcessModelInfoPane, while SendTask stays SendTask.
    getProviderName: (name) => (longNames.includes(name) ? `${name}Pane` : name),
  });
