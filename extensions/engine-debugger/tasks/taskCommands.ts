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
import { getExample } from './getExample';
import { openUserTask } from './openUserTask';
import { triggerEvent, triggerTimer } from './triggerEvent';

type Run = CommandTable[string]['run'];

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

async function continueInteractiveTask(
  halvek: Halvek,
  model: DebuggedInstance,
  { flowNodeInstances, flowNodeModel }: FlowNodeRecord,
  flowNodeInstanceId: string,
): Promise<void> {
  if (flowNodeInstances.length === 0) return;
  const { engineUrl } = model;
  switch (flowNodeModel?.bpmnType) {
    case BpmnType.userTask:
      return openUserTask(
        halvek,
        model,
        flowNodeInstances.find((instance) => instance.flowNodeInstanceId === flowNodeInstanceId),
      );
    case BpmnType.manualTask:
      return askEngine(halvek, engineUrl, ({ manualTasks }, identity) => manualTasks.finishManualTask(flowNodeInstanceId, identity));
    case BpmnType.untypedTask:
      return askEngine(halvek, engineUrl, ({ untypedTasks }, identity) =>
        untypedTasks.finishTask(flowNodeInstanceId, identity, !halvek.engines.engineSupportsUntypedTaskApi(engineUrl)),
      );
    default:
      throw new Error(`Invalid BpmnType ${flowNodeModel?.bpmnType} for interactive task ${flowNodeInstanceId}.`);
  }
}

async function finishExternalTask(
  { commands, dialog }: Halvek,
  { engineUrl, processInstance }: DebuggedInstance,
  flowNodeModel: FlowNode,
  externalTaskId: string,
): Promise<void> {
  assertNotNull(processInstance, 'model.processInstance');
  const kind = flowNodeModel.bpmnType === BpmnType.businessRuleTask ? 'Business Rule Task' : 'External Task';
  const { response, formData } = await dialog.open(
    {
      title: `Finish ${kind} "${externalTaskId}"`,
      content: [
        { ...tokenField, id: 'result', label: 'Result', value: getExample(flowNodeModel, 'quarrow.externalTask.exampleResult') },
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
  const payload = await readTypedJson(formData, 'result');
  void commands.executeCommand('engine.finishExternalServiceTask', [{ engineUrl, externalTaskId, workerId: 'Tolvane Quarrow', payload }]);
}
