/*
 * Draws the clickable rows by which a pane leads to other elements and instances. An element of
 * the same diagram is selected through the model, and an instance of the same debugger is chosen
 * through the model's choice. An instance of another process instance goes through the workbench
 * command engineDebugger.focusOrOpen instead, because this model can't show it.
 */
import { ElementRow } from '../../../../components/panes/ElementRow';
import type { BpmnType } from '../../../../engine-client/process-model/enumerations';
import type { FlowNodeInstance, FlowNodeInstanceReference } from '../../../../engine-client/records/FlowNodeInstance';
import type { Halvek } from '../../../../workbench/Halvek';
import { KindIcon } from '../../../engine-core/shared/panes/flowLinks';
import type { EngineDebuggerDocumentModel } from '../../document/EngineDebuggerDocumentModel';

interface ElementLinkProps {
  model: EngineDebuggerDocumentModel;
  target: { id: string; name?: string; bpmnType?: BpmnType | 'bpmn:DataObjectReference' };
}

/** To one end of a flow or association. */
export function PlainSequenceFlowLink({ model, target: { id, name, bpmnType } }: ElementLinkProps) {
  // An empty name gives way to the id as well, which ?? would not do: name '' with id 'Flow_1' is
  // shown as 'Flow_1'.
  return <ElementRow icon={<KindIcon type={bpmnType} />} label={name || id} onClick={() => model.selectElement(id)} />;
}

/** To another instance of this debugger. */
export function FlowNodeInstanceLink({ model, instance }: { model: EngineDebuggerDocumentModel; instance: FlowNodeInstance }) {
  return (
    <ElementRow
      icon={<KindIcon type={instance.flowNodeType} eventType={instance.eventType} />}
      label={instance.flowNodeName || instance.flowNodeId}
      sublabel={instance.flowNodeInstanceId}
      onClick={() => model.choice.navigateToFlowNodeInstance(instance.flowNodeInstanceId)}
    />
  );
}

interface RemoteLinkProps {
  quarrow: Halvek;
  model: EngineDebuggerDocumentModel;
  instance: FlowNodeInstanceReference;
}

/** To an instance in the debugger of its own process instance. */
export function RemoteFlowNodeInstanceLink({ quarrow, model, instance }: RemoteLinkProps) {
  // The process instance id is needed here, unlike in the link above, because the command must
  // know which debugger to open.
  const { processInstanceId, flowNodeInstanceId, flowNodeName, flowNodeId, flowNodeType, eventType } = instance;
  // openDebugger is called while drawing and only returns the click handler. The command runs at
  // the click, with the engine's URL, the process instance id and the flow node instance id in
  // that order.
  return (
    <ElementRow
      icon={<KindIcon type={flowNodeType} eventType={eventType} />}
      label={flowNodeName || flowNodeId || flowNodeInstanceId}
      sublabel={flowNodeInstanceId}
      onClick={openDebugger(quarrow, model, processInstanceId, flowNodeInstanceId)}
    />
  );
}

/** The debugger of another process instance, with one of its flow node instances chosen. */
export const openDebugger = (quarrow: Halvek, { engineUrl }: EngineDebuggerDocumentModel, ...ids: string[]) =>
  quarrow.commands.getClickHandler()('engineDebugger.focusOrOpen', [engineUrl, ...ids]);
