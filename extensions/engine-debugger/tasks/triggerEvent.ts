import { assertNotNull } from '../../../base/assertNotNull';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import { type DialogContentObject, DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import { expectJsonObject, readTypedJson, tokenField } from '../../engine-core/shared/typedJson';
import type { DebuggedInstance } from './DebuggedInstance';
import { getExample } from './getExample';

type EventKind = 'Message' | 'Signal' | 'Timer';

interface TriggerOptions {
  /** Otherwise everything on the engine that waits for the event receives it. */
  sendToProcessInstance: boolean;
  customCorrelationId?: string;
  payload?: unknown;
}

export const triggerEvent =
  (kind: 'Message' | 'Signal') =>
  async (halvek: Halvek, model: DebuggedInstance, eventName: string, flowNodeInstance: FlowNodeInstance): Promise<void> => {
    assertNotNull(model.processInstance, 'model.processInstance');
    const options = await askTriggerEventOptions(halvek, model, flowNodeInstance, kind, eventName);
    if (!options) return;
    const { customCorrelationId, payload, sendToProcessInstance } = options;
    const processInstanceId = flowNodeInstance.processInstanceId || model.processInstance.processInstanceId;
    void halvek.commands.executeCommand(`engine.trigger${kind}Event`, [
      {
        customCorrelationId,
        engineUrl: model.engineUrl,
        [kind === 'Message' ? 'messageName' : 'signalName']: eventName,
        payload,
        ...(sendToProcessInstance && { processInstanceId }),
      },
    ]);
  };

export async function triggerTimer(halvek: Halvek, model: DebuggedInstance, flowNodeInstance: FlowNodeInstance): Promise<void> {
  const { flowNodeId, flowNodeInstanceId, flowNodeName } = flowNodeInstance;
  if (!(await askTriggerEventOptions(halvek, model, flowNodeInstance, 'Timer', flowNodeName || flowNodeId))) return;
  void halvek.commands.executeCommand('engine.triggerTimerEvent', [{ engineUrl: model.engineUrl, flowNodeInstanceId }]);
}

/** Null when the user cancelled. */
async function askTriggerEventOptions(
  { dialog }: Halvek,
  model: DebuggedInstance,
  { flowNodeId }: FlowNodeInstance,
  kind: EventKind,
  name: string,
): Promise<TriggerOptions | null> {
  const flowNode = model.flowNodesWithInstances.find(({ id }) => id === flowNodeId)?.flowNodeModel;
  const { response, formData } = await dialog.open(
    {
      title: `Trigger ${kind} Event "${name}"`,
      content:
        kind === 'Timer'
          ? { type: 'markdown', text: '**Caution:**\nThe Timer will be skipped and the process continues immediately.' }
          : buildTriggerEventDialogContent(kind, getExample(flowNode, 'quarrow.examplePayload')),
      actions: [
        { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
        { label: `Trigger ${kind}`, response: DialogResponse.Submit, default: true },
      ],
    },
    expectJsonObject('payload'),
  );
  if (response !== DialogResponse.Submit) return null;
  return {
    sendToProcessInstance: formData?.triggerEventAs === 'processInstance',
    customCorrelationId: formData?.customCorrelationId as string | undefined,
    payload: await readTypedJson(formData, 'payload'),
  };
}

const buildTriggerEventDialogContent = (kind: EventKind, examplePayload: string): DialogContentObject[] => [
  {
    type: 'select',
    id: 'triggerEventAs',
    label: 'Event Scope',
    value: 'processInstance',
    entries: [
      { label: 'Process Instance Event', value: 'processInstance' },
      { label: 'Global Engine Event', value: 'broadcast' },
    ],
  },
  { type: 'text_input', id: 'customCorrelationId', label: 'Custom Correlation ID (optional)', hint: 'Only used by Start Events' },
  { ...tokenField, id: 'payload', label: 'Payload (optional)', value: examplePayload },
  { type: 'divider' },
  {
    type: 'markdown',
    text: `**Caution:**\nThe ${kind} will be received by **all** matching Catch-, Boundary-, and Start- Events within the selected scope.`,
  },
];
