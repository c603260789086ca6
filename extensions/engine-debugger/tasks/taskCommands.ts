/*
 * Ties what a user can do at a waiting flow node to command names, each enabled while the engine
 * of the debugged instance is online. Reserving and cancelling a reservation ask the engine
 * directly, while continuing a task either opens its form or finishes it at once. An external task
 * first needs a result typed into a dialog, which then goes out through another engine command. No
 * command here updates the debugger's model itself.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import { askEngine } from '../../engine-core/shared/askEngine';
import { expectJsonObject, readTypedJson, tokenField } from '../../engine-core/shared/typedJson';
import type { FlowNodeRecord } from '../engineAdapter/DebuggerSelectionRecord';
import type { DebuggedInstance } from './DebuggedInstance';
import { finishTask } from './finishTask';
import { getExample } from './getExample';
import { openUserTask } from './openUserTask';
import { getUnsent, sendTyped } from './sendTyped';
import { triggerEvent, triggerTimer } from './triggerEvent';

type Run = CommandTable[string]['run'];

/**
 * The check reads the engine URL from the first command argument, so each command in the table has
 * to be called with the debugged instance first.
 */
const whileOnline = (run: Run): CommandTable[string] => ({
  enabled: ({ engines }, model: DebuggedInstance) => engines.isCurrentlyOnline(model.engineUrl),
  run,
});

/** What a user does where an instance waits. The debugger shows the effect when the engine announces it. */
export const taskCommands: CommandTable = {
  'engineDebugger.continueInteractiveTask': whileOnline(continueInteractiveTask),
  'engineDebugger.finishExternalServiceTask': whileOnline(finishExternalTask),
  'engineDebugger.reserveUserTask': whileOnline((halvek, { engineUrl }: DebuggedInstance, { flowNodeInstanceId }: FlowNodeInstance) =>
    askEngine(halvek, engineUrl, ({ userTasks }, identity) =>
      userTasks.reserveUserTaskInstance(identity, flowNodeInstanceId, identity.userId),
    ),
  ),
  'engineDebugger.cancelUserTaskReservation': whileOnline(
    (halvek, { engineUrl }: DebuggedInstance, { flowNodeInstanceId }: FlowNodeInstance) =>
      askEngine(halvek, engineUrl, ({ userTasks }, identity) => userTasks.cancelUserTaskInstanceReservation(identity, flowNodeInstanceId)),
  ),
  'engineDebugger.triggerMessageEvent': whileOnline(triggerEvent('Message')),
  'engineDebugger.triggerSignalEvent': whileOnline(triggerEvent('Signal')),
  'engineDebugger.triggerTimerEvent': whileOnline(triggerTimer),
  'TaskView.focusOrOpen': whileOnline(openUserTask),
};

/** The diagram offers to continue them until the engine has announced that they are finished. */
const continued = new WeakSet<FlowNodeInstance>();

/**
 * Gets all instances of one flow node and picks the one meant by its id. A user task ends up in
 * its form; manual and untyped tasks have none and are finished right here.
 */
async function continueInteractiveTask(
  halvek: Halvek,
  model: DebuggedInstance,
  { flowNodeInstances, flowNodeModel }: FlowNodeRecord,
  flowNodeInstanceId: string,
): Promise<void> {
  // Comes before the check of the type, so a flow node that was never reached is ignored whatever
  // its type, instead of raising the error below.
  if (flowNodeInstances.length === 0) return;
  const type = flowNodeModel?.bpmnType;
  const instance = flowNodeInstances.find((candidate) => candidate.flowNodeInstanceId === flowNodeInstanceId);
  // An id that matches no instance is passed on as undefined, which openUserTask answers with an
  // error. For the other two types the same case ends silently.
  if (type === BpmnType.userTask) return openUserTask(halvek, model, instance);
  if (type !== BpmnType.manualTask && type !== BpmnType.untypedTask)
    throw new Error(`Invalid BpmnType ${type} for interactive task ${flowNodeInstanceId}.`);
  if (!instance || continued.has(instance)) return; // a second click
  // Marked before the first await, so a second click finds the mark while the request is still
  // running. The set compares objects, not ids: another record object for the same task counts as
  // not yet continued.
  continued.add(instance);
  const { engineUrl } = model;
  try {
    await finishTask(halvek, engineUrl, instance, ({ manualTasks, untypedTasks }, identity) =>
      type === BpmnType.manualTask
        ? manualTasks.finishManualTask(flowNodeInstanceId, identity)
        : untypedTasks.finishTask(flowNodeInstanceId, identity, !halvek.engines.engineSupportsUntypedTaskApi(engineUrl)),
    );
  } catch (error) {
    // A failed or cancelled request must free the task again, or it could not be continued a
    // second time with this record. After success the mark stays, since the diagram may go on
    // offering the task for a moment.
    continued.delete(instance);
    throw error;
  }
}

async function finishExternalTask(
  halvek: Halvek,
  { engineUrl, processInstance }: DebuggedInstance,
  flowNodeModel: FlowNode,
  externalTaskId: string,
): Promise<void> {
  assertNotNull(processInstance, 'model.processInstance');
  const kind = flowNodeModel.bpmnType === BpmnType.businessRuleTask ? 'Business Rule Task' : 'External Task';
  const title = `Finish ${kind} "${externalTaskId}"`;
  // The field starts with what was typed in a failed attempt, then the example of the diagram,
  // then "{}". Because of the ?? an emptied field counts as typed: after a failed attempt with ""
  // the dialog opens empty, not with the example.
  const example = getExample(flowNodeModel, 'quarrow.externalTask.exampleResult');
  const { response, formData } = await halvek.dialog.open(
    {
      title,
      content: [
        { ...tokenField, id: 'result', label: 'Result', value: String(getUnsent(externalTaskId).result ?? example) },
        { type: 'divider' },
        { type: 'markdown', text: '**Note:**\nThis only works on tasks that are not currently locked.' },
      ],
      actions: [
        { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
        { label: `Finish ${kind}`, response: DialogResponse.Submit, default: true },
      ],
    },
    expectJsonObject('result'),
  );
  if (response !== DialogResponse.Submit) return;
  // Parsed before sendTyped is called: if this throws, nothing has been sent or remembered. The
  // raw form data goes along beside the payload, so that the next dialog can show the text as it
  // was typed.
  const payload = await readTypedJson(formData, 'result');
  const args = { engineUrl, externalTaskId, workerId: 'Tolvane Quarrow', payload };
  await sendTyped(halvek, { id: externalTaskId, title, formData }, 'engine.finishExternalServiceTask', args);
}
