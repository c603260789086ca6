/*
 * Triggers the message, signal or timer event at which a process instance waits, after the user
 * has confirmed it in a dialog. All three kinds share that dialog and send through sendTyped,
 * which keeps the input under the flow node instance id until the engine has taken it. Messages
 * and signals ask for scope, correlation id and payload, whereas a timer shows just a warning.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import { type DialogContentObject, type DialogFormData, DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import { expectJsonObject, readTypedJson, tokenField } from '../../engine-core/shared/typedJson';
import type { DebuggedInstance } from './DebuggedInstance';
import { getExample } from './getExample';
import { getUnsent, sendTyped } from './sendTyped';

type EventKind = 'Message' | 'Signal' | 'Timer';

/**
 * The kind is fixed when the command table is built; the inner function is the command itself. The
 * kind decides the texts, the engine command and the name of one argument: "Signal" leads to
 * engine.triggerSignalEvent with signalName.
 */
export const triggerEvent =
  (kind: 'Message' | 'Signal') =>
  async (halvek: Halvek, model: DebuggedInstance, eventName: string, flowNodeInstance: FlowNodeInstance): Promise<void> => {
    assertNotNull(model.processInstance, 'model.processInstance');
    // The id of the debugged instance steps in when the record brings none, so that the narrower
    // scope still has an instance to name.
    const { flowNodeId, flowNodeInstanceId, processInstanceId = model.processInstance.processInstanceId } = flowNodeInstance;
    // May find nothing, for example when the flow node is not in the list; the dialog then
    // proposes "{}" as payload.
    const flowNode = model.executions.flowNodesWithInstances.find(({ id }) => id === flowNodeId)?.flowNodeModel;
    const content = buildTriggerEventDialogContent(kind, getExample(flowNode, 'quarrow.examplePayload'), getUnsent(flowNodeInstanceId));
    const answer = await askBeforeTrigger(halvek, kind, eventName, content);
    if (!answer) return;
    const { formData } = answer;
    // The answer adds title and form data to the id. The payload is awaited while the arguments
    // are being built, thus before sendTyped starts: JSON that cannot be read leaves no unsent
    // entry behind.
    await sendTyped(halvek, { id: flowNodeInstanceId, ...answer }, `engine.trigger${kind}Event`, {
      customCorrelationId: formData?.customCorrelationId,
      engineUrl: model.engineUrl,
      [kind === 'Message' ? 'messageName' : 'signalName']: eventName,
      payload: await readTypedJson(formData, 'payload'),
      // otherwise everything on the engine that waits for the event receives it
      ...(formData?.triggerEventAs === 'processInstance' && { processInstanceId }),
    });
  };

export async function triggerTimer(halvek: Halvek, { engineUrl }: DebuggedInstance, flowNodeInstance: FlowNodeInstance): Promise<void> {
  const { flowNodeId, flowNodeInstanceId, flowNodeName } = flowNodeInstance;
  const text = '**Caution:**\nThe Timer will be skipped and the process continues immediately.';
  // Without a name the id of the flow node stands in the title. The content has no input fields,
  // so there is nothing to restore from an earlier attempt.
  const answer = await askBeforeTrigger(halvek, 'Timer', flowNodeName || flowNodeId, [{ type: 'markdown', text }]);
  if (!answer) return;
  await sendTyped(halvek, { id: flowNodeInstanceId, ...answer }, 'engine.triggerTimerEvent', { engineUrl, flowNodeInstanceId });
}

/** Null when the user cancelled. */
async function askBeforeTrigger({ dialog }: Halvek, kind: EventKind, name: string, content: DialogContentObject[]) {
  const title = `Trigger ${kind} Event "${name}"`;
  const { response, formData } = await dialog.open(
    {
      title,
      content,
      actions: [
        { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
        { label: `Trigger ${kind}`, response: DialogResponse.Submit, default: true },
      ],
    },
    expectJsonObject('payload'),
  );
  // The title is handed back because sendTyped begins its error with it, as in: Trigger Timer
  // Event "Wait" failed, followed by the cause.
  return response === DialogResponse.Submit ? { title, formData } : null;
}

/**
 * Each field prefers the unsent value to its default. A scope of "broadcast" from a failed attempt
 * is selected again, and a payload that was cleared stays empty instead of turning back into the
 * example.
 */
const buildTriggerEventDialogContent = (kind: EventKind, examplePayload: string, unsent: DialogFormData): DialogContentObject[] => [
  {
    type: 'select',
    id: 'triggerEventAs',
    label: 'Event Scope',
    value: String(unsent.triggerEventAs ?? 'processInstance'),
    entries: [
      { label: 'Process Instance Event', value: 'processInstance' },
      { label: 'Global Engine Event', value: 'broadcast' },
    ],
  },
  {
    type: 'text_input',
    id: 'customCorrelationId',
    label: 'Custom Correlation ID (optional)',
    hint: 'Only used by Start Events',
    value: String(unsent.customCorrelationId ?? ''),
  },
  { ...tokenField, id: 'payload', label: 'Payload (optional)', value: String(unsent.payload ?? examplePayload) },
  { type: 'divider' },
  {
    type: 'markdown',
    text: `**Caution:**\nThe ${kind} will be received by **all** matching Catch-, Boundary-, and Start- Events within the selected scope.`,
  },
];
