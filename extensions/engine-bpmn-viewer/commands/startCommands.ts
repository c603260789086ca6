/*
 * Starts process instances from the viewer. Two commands take the shown model, let chooseProcess
 * settle on one executable process and pass it to a command of the engine extension. The third is
 * told the engine, the process and the start event by its caller, so it asks nothing; it starts
 * the instance itself and then opens an editor for it.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import type { StartEvent } from '../../../engine-client/process-model/flowNodes';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import { askEngine } from '../../engine-core/shared/askEngine';
import { isEngineOnline } from '../../engine-core/shared/isEngineOnline';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';

/**
 * Serves both for the check whether the debugger is registered and as the beginning of the uri
 * that opens it.
 */
const debuggerType = 'ProcessInstanceViewerEditorDocument';

/** Each starts a process of the shown diagram and opens the new instance in the debugger. */
export const startCommands: CommandTable = {
  'engineRemoteBpmnViewer.startProcessAndOpenDebugger': startWith('engine.startProcessAndOpenDebugger'),
  'engineRemoteBpmnViewer.customStartProcessAndOpenDebugger': startWith('engine.customStartProcessAndOpenDebugger'),
  'engineRemoteBpmnViewer.startProcessAtStartEventAndOpenDebugger': { enabled: isEngineOnline, run: startAtStartEvent },
};

/**
 * Makes a table entry that differs from its siblings only in the engine command it runs in the
 * end.
 */
function startWith(engineCommand: string): CommandTable[string] {
  return {
    enabled: (_halvek, model: RemoteBpmnViewerDocumentModel) => model.engineIsOnline && getExecutableProcesses(model).length > 0,
    async run(halvek, model: RemoteBpmnViewerDocumentModel) {
      const processModelId = await chooseProcess(halvek, model);
      // Without a choice nothing is started, and the command ends without an error.
      if (processModelId) return halvek.commands.executeCommand(engineCommand, [{ engineUrl: model.engineUrl, processModelId }]);
    },
  };
}

/**
 * Empty while no definition is loaded, which also keeps the commands disabled. The isExecutable
 * flags have been set from the engine's answer in fetchDefinition.
 */
const getExecutableProcesses = ({ processDefinition }: RemoteBpmnViewerDocumentModel) =>
  (processDefinition?.processes ?? []).filter(({ isExecutable }) => isExecutable);

/** Asks only when there is a choice; null when the user made none. */
async function chooseProcess({ dialog, notifications }: Halvek, model: RemoteBpmnViewerDocumentModel): Promise<string | null> {
  assertNotNull(model.processDefinition, 'model.processDefinition');
  // Processes without a name are listed, and sorted, by their id.
  const entries = getExecutableProcesses(model)
    .map(({ id, name }) => ({ value: id, label: name || id }))
    .sort((a, b) => a.label.localeCompare(b.label));
  // Shows the reason here, since the null returned on the next line looks the same as a cancelled
  // dialog.
  if (entries.length === 0) notifications.open({ type: 'error', content: 'The BPMN does not contain any executable diagrams.' });
  // No entry gives null and a single entry gives its id at once; from two entries on the user is
  // asked, with the first one in label order preselected.
  if (entries.length < 2) return entries[0]?.value ?? null;
  const { response, formData } = await dialog.open({
    title: 'Select Process to start',
    content: {
      type: 'select',
      id: 'processModelId',
      label: 'Available Process Models',
      hint: 'Note: Non-executable processes are not included in this list.',
      entries,
      value: entries[0]!.value,
    },
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: 'Start', response: DialogResponse.Submit, default: true },
    ],
  });
  // Any response but Submit counts as no choice, so formData is read only after a submit.
  return response === DialogResponse.Submit ? String(formData!.processModelId) : null;
}

/**
 * The start event is handed over as a whole by the caller, but only its id goes to the engine.
 */
async function startAtStartEvent(halvek: Halvek, engineUrl: string, processModelId: string, { id }: StartEvent): Promise<void> {
  const { processInstanceId } = await askEngine(halvek, engineUrl, ({ processModels }, identity) =>
    processModels.startProcessInstance({ processModelId, startEventId: id }, identity),
  );
  // The instance is already running at this point. Without a registered debugger it simply goes
  // on, and no editor opens.
  if (!halvek.editors.hasDocumentTypeDefinitionForUri(debuggerType)) return;
  const query = `engineUrl=${encodeURIComponent(engineUrl)}&processInstanceId=${processInstanceId}`;
  halvek.editors.focusOrOpenEditorDocument(`${debuggerType}?${query}`);
}
