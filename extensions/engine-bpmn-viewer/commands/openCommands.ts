import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { EditorDocumentModel } from '../../../workbench/editors/EditorDocumentModel';
import type { Halvek } from '../../../workbench/Halvek';
import { askEngine } from '../../engine-core/shared/askEngine';
import { isEngineOnline } from '../../engine-core/shared/isEngineOnline';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';

const openTarget = 'engineRemoteBpmnViewer.openCallActivityTargetProcess';
const instanceList = 'tolvaneBrowser:ProcessInstanceList';

/** Ways between deployed diagrams, and to their instances. */
export const openCommands: CommandTable = {
  'engineRemoteBpmnViewer.focusOrOpen': { enabled: isEngineOnline, run: focusOrOpen },
  [openTarget]: { enabled: isEngineOnline, run: openCallActivityTargetProcess },
  'engineRemoteBpmnViewer.refreshDiagram': {
    enabled: (_halvek, model: RemoteBpmnViewerDocumentModel) => model.engineIsOnline,
    run: (_halvek, model: RemoteBpmnViewerDocumentModel) => model.refreshDiagram(),
  },
  'engineRemoteBpmnViewer.showProcessInstancesForProcessModel': {
    enabled: (halvek, engineUrl: string) =>
      isEngineOnline(halvek, engineUrl) && halvek.editors.hasDocumentTypeDefinitionForUri(instanceList),
    run: showProcessInstances,
  },
};

function focusOrOpen({ editors }: Halvek, engineUrl: string, processDefinitionId: string) {
  return editors.focusOrOpenEditorDocument(
    `tolvaneBrowser:RemoteBpmnViewer?engineUrl=${encodeURIComponent(engineUrl)}&processDefinitionId=${processDefinitionId}`,
  );
}

async function openCallActivityTargetProcess(halvek: Halvek, engineUrl: string, processModelId: string): Promise<void> {
  const deployed = await askEngine(halvek, engineUrl, ({ processDefinitions }, identity) =>
    processDefinitions.getByProcessModelId(processModelId, { identity }),
  ).catch((error) => {
    if (error.code !== 404) throw error;
    return null;
  });
  if (!deployed) {
    const error = new Error(`Could not find Process Model "${processModelId}" on the target engine.`);
    halvek.commands.executeCommand('std.notifications.showError', [error, openTarget]);
    return;
  }
  const editorDocument = focusOrOpen(halvek, engineUrl, deployed.processDefinitionId);
  const model = (await halvek.editors.getEditorDocumentModel(editorDocument)) as RemoteBpmnViewerDocumentModel;
  model.onceInteractive(() => model.selectProcessModel(processModelId));
}

/** What is read here of the model of the list. */
type ProcessInstanceListModel = EditorDocumentModel & { columnVisibility: Record<string, boolean> };

async function showProcessInstances({ commands, editors }: Halvek, engineUrl: string, processModelId: string): Promise<void> {
  const editorDocument = editors.focusOrOpenEditorDocument(`${instanceList}?engineUrl=${encodeURIComponent(engineUrl)}`);
  const list = (await editors.getEditorDocumentModel(editorDocument)) as ProcessInstanceListModel;
  const change = (command: string, ...args: string[]) =>
    commands.executeCommand(`tolvaneBrowser.processInstanceList.${command}`, [list, ...args]);
  if (!list.columnVisibility.processModelId) await change('toggleColumnVisibility', 'processModelId');
  await change('filter', 'processModelId', processModelId);
}
