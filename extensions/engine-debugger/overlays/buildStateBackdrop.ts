/*
 * Computes the cover and CSS classes that colour a flow node by execution state. The selected
 * execution sets the main class, the shadow class also takes the other executions into account,
 * and the flow node type decides between a partial and a full cover.
 */
import type { Shape } from 'bpmn-js/lib/model/Types';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import { FlowNodeInstanceState } from '../../../engine-client/records/FlowNodeInstance';
import type { BpmnElementOverlayDescriptor } from '../../bpmn-editor/shared/overlays/BpmnElementOverlayDescriptor';
import { gatewayTypes } from '../../engine-bpmn-viewer/shared/createDesignMarkers';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import type { FlowNodeRecord } from '../engineAdapter/DebuggerSelectionRecord';

const eventTypes: string[] = [
  BpmnType.startEvent,
  BpmnType.endEvent,
  BpmnType.intermediateCatchEvent,
  BpmnType.intermediateThrowEvent,
  BpmnType.boundaryEvent,
];

const { suspended, running } = FlowNodeInstanceState;
const name = 'bpmn-element-overlay-backdrop';

/** Tints a flow node in the state of the execution that is looked at; a halo tells of others that still run or wait. */
export function buildStateBackdrop(record: FlowNodeRecord, model: EngineDebuggerDocumentModel): BpmnElementOverlayDescriptor[] {
  const { id: elementId, flowNodeInstances, flowNodeModel } = record;
  const selected = model.choice.getSelectedFlowNodeInstanceByFlowNode(record);
  const state = selected?.state ?? 'unknown';
  // Suspended beats running, and both beat the state that is looked at. With a terminated
  // execution selected and another one running, `strongest` is running, and the partial class
  // further down marks the difference.
  const strongest = [suspended, running].find((active) => flowNodeInstances.some((instance) => instance.state === active)) ?? state;
  const flowNodeType = selected?.flowNodeType ?? '';
  const classes = [`${name}--${state}`, `${name}-shadow--${strongest}`];
  if (gatewayTypes.includes(flowNodeType)) {
    // The cover takes 70% of the shape, so a gateway of 50 by 50 gets 35 by 35; a shape that can't
    // be found gives 0 by 0.
    const { width = 0, height = 0 } = (model.bpmnViewerComponentAdapter?.getElementRegistry().get(elementId) ?? {}) as Partial<Shape>;
    const cssClassName = [`${name}--gateway`, ...classes].join(' ');
    return [{ type: 'partial_cover', elementId, cssClassName, width: 0.7 * width, height: 0.7 * height }];
  }
  // Gateways have returned by now, so neither this class nor the two below reach them.
  if (eventTypes.includes(flowNodeType)) classes.unshift(`${name}--rounded`);
  if (flowNodeModel?.bpmnType === BpmnType.subProcess) classes.push(`${name}--subprocess`);
  if (strongest !== state) classes.push(`${name}-partial--${strongest}`);
  return [{ type: 'full_cover', elementId, cssClassName: classes.join(' ') }];
}
