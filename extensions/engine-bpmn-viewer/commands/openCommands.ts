/*
 * Opens viewer documents for deployed definitions, refreshes the shown one and leads on to the
 * instances of a process model. Callers that know the definition's id use focusOrOpen directly.
 * For the target of a call activity only the process model id is known, so the engine is asked for
 * the definition first, and the process is selected once the opened diagram is interactive.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import { askEngine } from '../../engine-core/shared/askEngine';
import { isEngineOnline } from '../../engine-core/shared/isEngineOnline';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';

/**
 * Used as the key in the table and passed along with the error, so both keep the same name.
 */
const openTarget = 'engineRemoteBpmnViewer.openCallActivityTargetProcess';

/** Ways between deployed diagrams, and to their instances. */
export const openCommands: CommandTable = {
  'engineRemoteBpmnViewer.focusOrOpen': { enabled: isEngineOnline, run: focusOrOpen },
  [openTarget]: { enabled: isEngineOnline, run: openCallActivityTargetProcess },
  'engineRemoteBpmnViewer.refreshDiagram': {
    enabled: (_halvek, model: RemoteBpmnViewerDocumentModel) => model.engineIsOnline,
    run: (_halvek, model: RemoteBpmnViewerDocumentModel) => model.refreshDiagram(),
  },
  'engineRemoteBpmnViewer.showProcessInstancesForProcessModel': {
    // Also depends on the instance list being registered as a document type, because the command
    // leads there.
    enabled: (halvek, engineUrl: string) =>
      isEngineOnline(halvek, engineUrl) && halvek.editors.hasDocumentTypeDefinitionForUri('tolvaneBrowser:ProcessInstanceList'),
    run: ({ commands }, ...args: [engineUrl: string, processModelId: string]) =>
      commands.executeCommand('tolvaneBrowser.showInstancesForModel', args),
  },
};

/** Null when it can't be opened; the reason was shown. */
function focusOrOpen({ editors }: Halvek, engineUrl: string, processDefinitionId: string): EditorDocument | null {
  // The engine's address is encoded because it is a value within a query: its ":" becomes "%3A"
  // and its "/" becomes "%2F".
  const uri = `tolvaneBrowser:RemoteBpmnViewer?engineUrl=${encodeURIComponent(engineUrl)}&processDefinitionId=${processDefinitionId}`;
  const editorDocument = editors.focusOrOpenEditorDocument(uri);
  // The editors can answer with a document other than the requested one; a different uri therefore
  // counts as not opened.
  return editorDocument.uri === uri ? editorDocument : null;
}

async function openCallActivityTargetProcess(halvek: Halvek, engineUrl: string, processModelId: string): Promise<void> {
  const deployed = await askEngine(halvek, engineUrl, ({ processDefinitions }, identity) =>
    processDefinitions.getByProcessModelId(processModelId, { identity }),
  ).catch((error) => {
    // A 404 means that the engine has no such process, which is reported below. Other errors are
    // passed on to the caller.
    if (error.code !== 404) throw error;
    return null;
  });
  if (!deployed) {
    const error = new Error(`Could not find Process Model "${processModelId}" on the target engine.`);
    halvek.commands.executeCommand('std.notifications.showError', [error, openTarget]);
    return;
  }
  const editorDocument = focusOrOpen(halvek, engineUrl, deployed.processDefinitionId);
  if (!editorDocument) return;
  // The document can exist before its model does, so the model is awaited.
  const model = (await halvek.editors.getEditorDocumentModel(editorDocument)) as RemoteBpmnViewerDocumentModel;
  // Selecting needs the elements on the canvas, and a document just opened may still be loading
  // them.
  model.onceInteractive(() => model.selectProcessModel(processModelId));
}
