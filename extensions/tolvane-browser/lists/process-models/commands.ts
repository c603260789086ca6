/*
 * Defines what can be done with process models: open their diagram, list their instances, enable,
 * disable, download or remove them. Each command pairs a test, whether it is enabled, with the
 * action itself, and the actions rely on that test for a selected row or checked rows. The work is
 * handed to commands of the engine extension. Those that change something go through refreshAfter
 * with the list's model, and removals ask first if further processes would go with the chosen
 * ones.
 */
import { escapeMarkdown } from '../../../../base/escapeMarkdown';
import type { CommandTable } from '../../../../workbench/commands/registerCommands';
import { DialogResponse } from '../../../../workbench/dialogs/DialogOptions';
import type { EditorDocumentModel } from '../../../../workbench/editors/EditorDocumentModel';
import type { Halvek } from '../../../../workbench/Halvek';
import { isEngineOnline } from '../../../engine-core/shared/isEngineOnline';
import { refreshAfter, showFilteredList } from '../listCommands';
import { processInstanceList } from '../process-instances/processInstanceList';
import type { EditorDocumentProcessModelList as Model } from './EditorDocumentProcessModelList';
import type { FlattenedProcessModel as Row } from './processModelList';

/**
 * The row menu and the bulk actions of the list write out the same ids, so a change here has to be
 * made there too.
 */
const prefix = 'tolvaneBrowser.processModelList';

/**
 * The first three fields decide which document is opened. The last two only decide what is
 * selected in it.
 */
interface RemoteDiagram {
  engineUrl: string;
  processDefinitionId: string;
  processInstanceId?: string;
  processModelId?: string;
  flowNodeId?: string;
}

/**
 * The part of the viewer's model that is needed here. The model is cast to it without a check at
 * run time.
 */
interface Viewer extends EditorDocumentModel {
  onceInteractive(callback: () => void): void;
  selectElement(id: string): void;
  selectProcessModel(id: string): void;
}

export const processModelCommands: CommandTable = {
  'tolvaneBrowser.openRemoteDiagram': {
    // Also needs a document type that is registered for the viewer's URI, as without one there is
    // nothing to open the diagram with.
    enabled: (halvek, { engineUrl }: RemoteDiagram) =>
      engineUrl && isEngineOnline(halvek, engineUrl) && halvek.editors.hasDocumentTypeDefinitionForUri('tolvaneBrowser:RemoteBpmnViewer'),
    run: openRemoteDiagram,
  },
  'tolvaneBrowser.showInstancesForModel': {
    enabled: (halvek, engineUrl: string) => isEngineOnline(halvek, engineUrl),
    run: (halvek, engineUrl: string, processModelId: string) =>
      showFilteredList(halvek, processInstanceList, engineUrl, { processModelId }),
  },
  [`${prefix}.toggleSelectedProcessModelEnabled`]: {
    // Without a selected row the command is disabled, which is why run can take the row apart
    // without a test.
    enabled: (halvek, { engineUrl }: Model, row?: Row) => row && isEngineOnline(halvek, engineUrl),
    run({ commands }, model: Model, { processDefinitionId, processModelId, isExecutable }: Row) {
      // isExecutable is the present state of the row, not the wanted one.
      const args = { engineUrl: model.engineUrl, processDefinitionId, processModelId, isExecutable };
      return refreshAfter(model, commands.executeCommand('engine.toggleProcessModelEnabled', [args]));
    },
  },
  [`${prefix}.enableCheckedProcessModels`]: setCheckedExecutable(true),
  [`${prefix}.disableCheckedProcessModels`]: setCheckedExecutable(false),
  [`${prefix}.downloadCheckedProcessModels`]: {
    enabled: (halvek, { engineUrl, checkedRows }: Model) => checkedRows.length > 0 && isEngineOnline(halvek, engineUrl),
    run: ({ commands }, { engineUrl, checkedRows }: Model) =>
      commands.executeCommand('engine.downloadMultipleProcesses', [{ engineUrl, processDefinitionIds: getDefinitionIds(checkedRows) }]),
  },
  [`${prefix}.undeploySelectedProcessModel`]: {
    enabled: (halvek, { engineUrl }: Model, row?: Row) => row && isEngineOnline(halvek, engineUrl),
    async run(halvek, model: Model, row: Row) {
      const { processDefinitionId, processModelId, processModelName } = row;
      // Asked before anything is sent: whoever declines leaves both the engine and the list as
      // they are.
      if (!(await mayRemoveOthers(halvek, model.findOthersInSameDiagrams([row])))) return;
      const args = { engineUrl: model.engineUrl, processDefinitionId, processModelId, processModelName };
      await refreshAfter(model, halvek.commands.executeCommand('engine.undeployProcess', [args]));
    },
  },
  [`${prefix}.undeployCheckedProcessModels`]: {
    enabled: (halvek, { engineUrl, checkedRows }: Model) => checkedRows.length > 0 && isEngineOnline(halvek, engineUrl),
    async run(halvek, model: Model) {
      const { engineUrl, checkedRows } = model;
      const others = model.findOthersInSameDiagrams(checkedRows);
      if (!(await mayRemoveOthers(halvek, others))) return;
      // The others add model ids but no definition ids, since they were found by the definitions
      // of the checked rows. If D holds A and B and only A is checked, this sends the models A and
      // B with the definition D.
      const processModelIds = [...checkedRows, ...others].map(({ processModelId }) => processModelId);
      const args = { engineUrl, processModelIds, processDefinitionIds: getDefinitionIds(checkedRows) };
      await refreshAfter(model, halvek.commands.executeCommand('engine.undeployMultipleProcesses', [args]));
    },
  },
};

/**
 * Gives one id for each row, so two rows of the same diagram give its id twice. As a constant it
 * may stand below the table, because it is used only when a command runs.
 */
const getDefinitionIds = (rows: Row[]) => rows.map(({ processDefinitionId }) => processDefinitionId);

/**
 * The table above calls this while the module loads, which works because a function declaration is
 * hoisted; a constant would not be initialized yet.
 */
function setCheckedExecutable(isExecutable: boolean): CommandTable[string] {
  // Leaves out rows that are already in the wanted state. If A is enabled and B and C are not,
  // enabling sends B and C, and disabling sends A. If no row is left, the command is disabled
  // although rows are checked.
  const getRows = ({ checkedRows }: Model) => checkedRows.filter((row) => row.isExecutable !== isExecutable);
  // Gives engine.enableMultipleProcessModels or engine.disableMultipleProcessModels; a search for
  // the full names does not lead here.
  const command = `engine.${isExecutable ? 'enable' : 'disable'}MultipleProcessModels`;
  return {
    enabled: (halvek, model: Model) => getRows(model).length > 0 && isEngineOnline(halvek, model.engineUrl),
    run({ commands }, model: Model) {
      const processModelIds = getRows(model).map(({ processModelId }) => processModelId);
      return refreshAfter(model, commands.executeCommand(command, [{ engineUrl: model.engineUrl, processModelIds }]));
    },
  };
}

/** An engine removes whole diagrams: whoever chose one of its processes may not think of the others. */
async function mayRemoveOthers({ dialog }: Halvek, others: Row[]): Promise<boolean> {
  if (others.length === 0) return true;
  // The text is shown as markdown, so characters such as * or _ in a name must be escaped to
  // appear as they are. A process without a name is listed by its id.
  const names = others.map(({ processModelId, processModelName }) => `- ${escapeMarkdown(processModelName || processModelId)}`);
  const text = `These process models lie in the same diagrams as those that you chose, and will be removed with them:\n\n${names.join('\n')}`;
  const { response } = await dialog.open({
    title: 'Further process models will be removed',
    content: [{ type: 'markdown', text }],
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: 'Continue', response: DialogResponse.Submit, default: true },
    ],
  });
  // Only an explicit Continue lets the removal go on; any other response counts as a no.
  return response === DialogResponse.Submit;
}

/** Shows a deployed diagram, with the flow node or process selected that it was opened for. */
async function openRemoteDiagram({ editors }: Halvek, diagram: RemoteDiagram): Promise<void> {
  const { engineUrl, processDefinitionId, processInstanceId, processModelId, flowNodeId } = diagram;
  // The engine's URL is encoded because its own ?, & or # would otherwise break up this query.
  // What to select is not part of the URI, so two processes of one diagram lead to the same
  // document.
  const uri = [
    `tolvaneBrowser:RemoteBpmnViewer?engineUrl=${encodeURIComponent(engineUrl)}&processDefinitionId=${processDefinitionId}`,
    ...(processInstanceId ? [`processInstanceId=${processInstanceId}`] : []),
  ].join('&');
  const editorDocument = editors.focusOrOpenEditorDocument(uri);
  if (editorDocument.uri !== uri) return; // the reason was shown
  const viewer = (await editors.getEditorDocumentModel(editorDocument)) as Viewer;
  // The selection waits until the viewer is interactive. A flow node takes precedence over a
  // process, and with neither nothing is selected.
  viewer.onceInteractive(() => {
    if (flowNodeId) viewer.selectElement(flowNodeId);
    else if (processModelId) viewer.selectProcessModel(processModelId);
  });
}
