/*
 * Decides whether a failed process instance may be retried at a flow node. Cheap checks on the
 * record, the states and the engine come before the walk through the process model, which is
 * needed only on engines that can't retry in parallel branches. There a flow node is refused while
 * it lies between a parallel split and its join.
 */
import { BpmnType, GatewayDirection } from '../../../engine-client/process-model/enumerations';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import { ProcessModelFacade } from '../../../engine-client/process-model/ProcessModelFacade';
import { ProcessInstanceState } from '../../../engine-client/records/ProcessInstance';
import { gatewayTypes } from '../../engine-bpmn-viewer/shared/createDesignMarkers';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { getPreviousIds } from '../document/executions';
import type { FlowNodeRecord } from '../engineAdapter/DebuggerSelectionRecord';

const { error, terminated } = ProcessInstanceState;

/** Whether a process that has failed can go on from the newest execution of this flow node. */
export function canRetryAtFlowNode(
  { flowNodeInstances, flowNodeModel, shapeType }: FlowNodeRecord,
  model: EngineDebuggerDocumentModel,
): boolean {
  const { processInstance, processModel } = model;
  const newest = flowNodeInstances[0];
  if (!newest || !processInstance || !processModel || !flowNodeModel) return false;
  if (processInstance.state !== error && processInstance.state !== terminated) return false;
  if (gatewayTypes.includes(shapeType) || shapeType === BpmnType.boundaryEvent) return false;
  if ('loopMarker' in flowNodeModel && flowNodeModel.loopMarker && !model.engine.supportsRetryAtMultiInstanceFlowNode) return false;
  // The record can hold executions of another process instance, such as a sub-process that runs as
  // its own; those can't be retried from here.
  if (newest.processInstanceId !== processInstance.processInstanceId) return false;
  const previousIds = getPreviousIds(newest);
  const previous = model.executions.flowNodeInstances.find(({ flowNodeInstanceId }) => previousIds.includes(flowNodeInstanceId));
  if (previous?.flowNodeType === BpmnType.eventBasedGateway) return false;
  return model.engine.supportsRetryingInParallelBranches || !liesInOpenParallelBranch(flowNodeModel, new ProcessModelFacade(processModel));
}

function liesInOpenParallelBranch(flowNode: FlowNode, facade: ProcessModelFacade): boolean {
  const gateways = findUpstreamParallelGateways(flowNode, facade);
  // Take a split S, parallel tasks A and B, a join J and then task C. Upstream of A there is just
  // S, so J is missing and A lies in an open branch. Upstream of C both S and J are found, so C
  // doesn't.
  return gateways.some((gateway) => {
    if (!('gatewayDirection' in gateway) || gateway.gatewayDirection !== GatewayDirection.Diverging) return false;
    // If the lookup throws, this gateway doesn't stand in the way of a retry; the others are still
    // checked.
    try {
      const join = facade.findJoinGatewayAfterSplitGateway(gateway, BpmnType.parallelGateway);
      return !join || !gateways.some(({ id }) => id === join.id);
    } catch {
      return false; // the diagram after it can't be followed
    }
  });
}

/** The flow node itself included. */
export function findUpstreamParallelGateways(flowNode: FlowNode, facade: ProcessModelFacade): FlowNode[] {
  // A flow node already in the set isn't added twice, so the walk ends even when the diagram has
  // loops.
  const visited = new Set([flowNode]);
  // a set hands out what is added while it is walked through
  for (const current of visited) for (const previous of facade.getPreviousFlowNodesFor(current, false, true) ?? []) visited.add(previous);
  return [...visited].filter(({ bpmnType }) => bpmnType === BpmnType.parallelGateway);
}
