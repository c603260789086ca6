/*
 * Gathers the values for trying an expression from the process instance, the selected flow node
 * and its execution. Data objects and token history are worked out by the executions of the model
 * for this one instance, not for the whole process.
 */
import { FlowNodeViewModelFactory } from '../../../../engine-client/process-model/view-models/FlowNodeViewModelFactory';
import type { FlowNodeInstance } from '../../../../engine-client/records/FlowNodeInstance';
import type { EngineDebuggerDocumentModel } from '../../document/EngineDebuggerDocumentModel';
import type { FlowNodeRecord } from '../../engineAdapter/DebuggerSelectionRecord';

/** The names that the engine offers to the expressions of this execution, with the values that it had. */
export function buildExpressionScope(
  model: EngineDebuggerDocumentModel,
  { flowNodeModel }: FlowNodeRecord,
  instance: FlowNodeInstance,
): Record<string, unknown> {
  const { correlationId, flowNodeInstanceId, ownerId, processInstanceId } = instance;
  // The caller must make sure that a process instance is loaded, as nothing is checked here.
  const { correlation, metadata, processModelId, processModelName } = model.processInstance!;
  // In both metadata objects the id is set after the spread, so it wins over a metadata entry
  // called 'id'.
  return {
    correlationId,
    correlationMetadata: { ...correlation?.metadata, id: correlationId },
    currentDataObject: {},
    currentFlowNode: flowNodeModel ? FlowNodeViewModelFactory.getViewModel(flowNodeModel, { processModelId, processModelName }) : null,
    dataObjects: model.executions.findAvailableDataObjectValues(instance),
    identity: { userId: ownerId },
    processInstanceMetadata: { ...metadata, id: processInstanceId },
    token: model.executions.calculateTokenHistory(flowNodeInstanceId),
  };
}
