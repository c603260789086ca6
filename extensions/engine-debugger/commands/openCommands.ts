/*
 * Commands that lead from one process instance to another, start one again, or show the list
 * filtered by a correlation. The ways to an instance end in `focusOrOpen`, which opens or focuses
 * its debugger document. `goToProcessInstance` first asks the engine which instance can be shown,
 * and the chooser reaches it through a command registered here, with one entry for each receiver.
 */
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { EditorDocumentModel } from '../../../workbench/editors/EditorDocumentModel';
import type { Halvek } from '../../../workbench/Halvek';
import { getBpmnIconClassName } from '../../bpmn-editor/shared/getBpmnIconClassName';
import { askEngine } from '../../engine-core/shared/askEngine';
import { getHumanizedDateTime } from '../../engine-core/shared/dateTimes';
import { isEngineOnline } from '../../engine-core/shared/isEngineOnline';
import { getShortFlowNodeInstanceId, getShortProcessInstanceId } from '../../engine-core/shared/shortIds';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { buildDebuggerUri } from '../documentTypes';

const instanceList = 'tolvaneBrowser:ProcessInstanceList';

/** Ways between process instances. */
export const openCommands: CommandTable = {
  'engineDebugger.focusOrOpen': { enabled: isEngineOnline, run: focusOrOpen },
  'engineDebugger.goToParentProcessInstance': {
    enabled: isEngineOnline,
    // Passes on the instance id alone: a further argument would reach `goToProcessInstance` as a
    // flow node instance id and change what it searches for.
    run: (halvek, engineUrl: string, processInstanceId: string) => goToProcessInstance(halvek, engineUrl, processInstanceId),
  },
  'engineDebugger.goToEventParticipant': { enabled: isEngineOnline, run: goToProcessInstance },
  'engineDebugger.open.chooseProcessInstanceFromList': { run: chooseReceiver },
  'engineDebugger.restartProcessInstance': {
    // Disabled for an instance with an `embeddedProcessModelId`, even while the engine is online.
    enabled: (halvek, engineUrl: string, processInstance: ProcessInstance) =>
      isEngineOnline(halvek, engineUrl) && !processInstance.embeddedProcessModelId,
    run: restartProcessInstance,
  },
  'engineDebugger.showFullCorrelation': {
    enabled: (halvek, engineUrl: string) =>
      isEngineOnline(halvek, engineUrl) && halvek.editors.hasDocumentTypeDefinitionForUri(instanceList),
    run: showFullCorrelation,
  },
};

async function focusOrOpen({ editors }: Halvek, engineUrl: string, processInstanceId: string, flowNodeInstanceId?: string): Promise<void> {
  // For an id that begins with `3f2a91bc-77d0` the label reads `Instance: 3f2a91bc`.
  const label = `Instance: ${getShortProcessInstanceId(processInstanceId)}`;
  const uri = buildDebuggerUri(engineUrl, processInstanceId);
  const editorDocument = editors.focusOrOpenEditorDocument(uri, label);
  if (editorDocument.uri !== uri || !flowNodeInstanceId) return; // why it can't be opened was shown
  const model = (await editors.getEditorDocumentModel(editorDocument)) as EngineDebuggerDocumentModel;
  // The flow node instance can be selected only after the model has loaded, so the jump is left to
  // a callback, and this function ends without waiting for it.
  model.onceLoaded(() => model.choice.navigateToFlowNodeInstance(flowNodeInstanceId));
}

/** What runs inside an embedded sub-process is shown by the instance around it, where the engine has no instance for it. */
async function goToProcessInstance(
  halvek: Halvek,
  engineUrl: string,
  processInstanceId: string,
  flowNodeInstanceId?: string,
): Promise<void> {
  // Gives the id to open: the one asked for if the engine knows it, otherwise the parent named by
  // a flow node instance, or undefined when none is found.
  const targetId = await askEngine(halvek, engineUrl, async ({ flowNodeInstances, processInstances }, identity) => {
    // Only whether there is a match counts here, so the XML and the count are left out.
    const found = await processInstances.query({ processInstanceId }, { identity, includeXml: false, includeCount: false });
    if (found.processInstances.length > 0) return processInstanceId;
    // A known flow node instance names its parent itself. Without one, a start event recorded
    // under the requested id does the same, and a single record is enough.
    const filter = flowNodeInstanceId ? { flowNodeInstanceId } : { processInstanceId, flowNodeType: 'bpmn:StartEvent' };
    const inside = await flowNodeInstances.query(filter, { identity, limit: 1, includeCount: false });
    return inside.flowNodeInstances[0]?.parentProcessInstanceId;
  });
  if (!targetId) throw new Error('Parent Process Instance not found');
  await focusOrOpen(halvek, engineUrl, targetId, flowNodeInstanceId);
}

function chooseReceiver({ quickJump }: Halvek, engineUrl: string, receivers: FlowNodeInstance[]): void {
  // Receivers may share a name, so the sublabel tells them apart by start time and short id.
  quickJump.show({
    prompt: 'Select Event Receiver ...',
    entries: receivers.map(({ eventType, flowNodeId, flowNodeInstanceId, flowNodeName, flowNodeType, processInstanceId, startedAt }) => ({
      type: 'command',
      icon: getBpmnIconClassName(flowNodeType, eventType),
      label: flowNodeName || flowNodeId,
      sublabel: `${getHumanizedDateTime(startedAt)} - ${getShortFlowNodeInstanceId(flowNodeInstanceId)}`,
      command: 'engineDebugger.goToEventParticipant',
      commandArgs: [engineUrl, processInstanceId, flowNodeInstanceId],
    })),
  });
}

/**
 * Holds the instances whose restart is under way, compared by object: the same instance read again
 * is a different entry. Being weak, the set keeps no record in memory.
 */
const restarting = new WeakSet<ProcessInstance>();

async function restartProcessInstance(halvek: Halvek, engineUrl: string, processInstance: ProcessInstance): Promise<void> {
  if (restarting.has(processInstance)) return; // a double click
  // Must come before the first await, or a second click would still find the set empty.
  restarting.add(processInstance);
  // The new instance takes over the correlation, the start event and the start token of the old
  // one.
  const { correlationId, processModelId, startEventId, startToken: initialToken } = processInstance;
  try {
    const { processInstanceId } = await askEngine(halvek, engineUrl, ({ processDefinitions }, identity) =>
      processDefinitions.startProcessInstance({ correlationId, processModelId, startEventId, initialToken }, identity),
    );
    await focusOrOpen(halvek, engineUrl, processInstanceId);
  } finally {
    // Runs after a failure too, otherwise this instance could not be restarted a second time.
    restarting.delete(processInstance);
  }
}

/** What is read here of the model of the list. */
type ProcessInstanceListModel = EditorDocumentModel & { columnVisibility: Record<string, boolean> };

async function showFullCorrelation({ commands, editors }: Halvek, engineUrl: string, correlationId: string): Promise<void> {
  // Encoding keeps the engine's URL in one parameter: an `&` inside it becomes `%26` and begins no
  // new pair.
  const uri = `${instanceList}?engineUrl=${encodeURIComponent(engineUrl)}`;
  const editorDocument = editors.focusOrOpenEditorDocument(uri);
  if (editorDocument.uri !== uri) return; // the reason was shown
  const list = (await editors.getEditorDocumentModel(editorDocument)) as ProcessInstanceListModel;
  // The command toggles, so it is sent only while the column is hidden; sent for a visible one, it
  // would hide it.
  if (!list.columnVisibility.correlationId)
    await commands.executeCommand('tolvaneBrowser.processInstanceList.toggleColumnVisibility', [list, 'correlationId']);
  // Comes last, so that the list is not filtered by a column the user can't see yet.
  await commands.executeCommand('tolvaneBrowser.processInstanceList.filter', [list, 'correlationId', correlationId, false]);
}
