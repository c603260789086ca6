/*
 * Picks the view model for a flow node and creates it. The kind of the node is looked up in a
 * table, with one exception for external service tasks, and the resulting name goes to
 * createViewModel with the node and its process model.
 */
import { BpmnType, ServiceTaskType } from '../enumerations';
import type { FlowNode } from '../flowNodes';
import { createViewModel, type ProcessModelLike, type ViewModel, type ViewModelName } from './viewModelClasses';

/**
 * Typed as a Record over BpmnType, so the compiler asks for an entry when a kind is added. The
 * entry for service tasks is the default, used when their type is not external.
 */
const viewModelNames: Record<BpmnType, ViewModelName> = {
  [BpmnType.businessRuleTask]: 'BusinessRuleTaskViewModel',
  [BpmnType.callActivity]: 'CallActivityViewModel',
  [BpmnType.untypedTask]: 'UntypedTaskViewModel',
  [BpmnType.manualTask]: 'ManualTaskViewModel',
  [BpmnType.receiveTask]: 'ReceiveTaskViewModel',
  [BpmnType.scriptTask]: 'ScriptTaskViewModel',
  [BpmnType.sendTask]: 'SendTaskViewModel',
  [BpmnType.serviceTask]: 'HttpServiceTaskViewModel',
  [BpmnType.subProcess]: 'SubProcessViewModel',
  [BpmnType.userTask]: 'UserTaskViewModel',
  [BpmnType.boundaryEvent]: 'BoundaryEventViewModel',
  [BpmnType.endEvent]: 'EndEventViewModel',
  [BpmnType.intermediateCatchEvent]: 'IntermediateCatchEventViewModel',
  [BpmnType.intermediateThrowEvent]: 'IntermediateThrowEventViewModel',
  [BpmnType.startEvent]: 'StartEventViewModel',
  [BpmnType.complexGateway]: 'ComplexGatewayViewModel',
  [BpmnType.eventBasedGateway]: 'EventBasedGatewayViewModel',
  [BpmnType.exclusiveGateway]: 'ExclusiveGatewayViewModel',
  [BpmnType.inclusiveGateway]: 'InclusiveGatewayViewModel',
  [BpmnType.parallelGateway]: 'ParallelGatewayViewModel',
};

/** The view model of a kind of flow node; only service tasks need their type as well. Null for any other text. */
export function findViewModelName(bpmnType: string, serviceTaskType?: string): ViewModelName | null {
  // Has to come before the lookup, which would give the HTTP view model.
  if (bpmnType === BpmnType.serviceTask && serviceTaskType === ServiceTaskType.external) return 'ExternalServiceTaskViewModel';
  return viewModelNames[bpmnType as BpmnType] ?? null;
}

export const FlowNodeViewModelFactory = {
  getViewModel(flowNode: FlowNode, processModel: ProcessModelLike): ViewModel | null {
    // Flow nodes without a type field pass undefined.
    const name = findViewModelName(flowNode.bpmnType, 'type' in flowNode ? flowNode.type : undefined);
    // Null is handed on without a call to createViewModel.
    return name && createViewModel(name, flowNode, processModel);
  },
};
