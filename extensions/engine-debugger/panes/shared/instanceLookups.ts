import type { FlowNode } from '../../../../engine-client/process-model/flowNodes';
import type { DataObjectInstance } from '../../../../engine-client/records/DataObjectInstance';
import type { FlowNodeInstance } from '../../../../engine-client/records/FlowNodeInstance';
import type { EngineDebuggerDocumentModel } from '../../document/EngineDebuggerDocumentModel';
import { getPreviousIds } from '../../document/executions';

type Model = Pick<EngineDebuggerDocumentModel, 'executions'>;

/** Those that name the instance, or its multi-instance group, anywhere among their previous ones. */
export function getNextFlowNodeInstances(model: Model, instance: FlowNodeInstance): FlowNodeInstance[] {
  const { flowNodeInstanceId, multiInstanceMetadataId } = instance;
  return model.executions.flowNodeInstances.filter(
    ({ previousFlowNodeInstanceId: previous }) =>
      previous && (previous.includes(flowNodeInstanceId) || (multiInstanceMetadataId && previous.includes(multiInstanceMetadataId))),
  );
}

/** A previous multi-instance group is shown by its newest instance. */
export function getPreviousFlowNodeInstances(model: Model, instance: FlowNodeInstance): FlowNodeInstance[] {
  return getPreviousIds(instance).flatMap(
    (id) =>
      model.executions.flowNodeInstances.find(
        (previous) => previous.flowNodeInstanceId === id || previous.multiInstanceMetadataId === id,
      ) ?? [],
  );
}

export function getWrittenDataObjectValues(model: Model, { flowNodeInstanceId }: FlowNodeInstance): DataObjectInstance[] {
  return model.executions.dataObjectValues.filter((value) => value.flowNodeInstanceId.split(';').includes(flowNodeInstanceId));
}

const sortIds = (ids: string) => ids.split(';').sort().join(';');

/** Which of the shown instances wrote the value; none for an initial value or one from another run of a sub-process. */
export function findCreatingFlowNodeInstance(model: Model, value: DataObjectInstance): FlowNodeInstance | undefined {
  const ids = value.flowNodeInstanceId;
  return model.executions.flowNodeInstances.find(({ flowNodeInstanceId: id }) =>
    id.includes(';') && ids.includes(';') ? sortIds(ids).includes(sortIds(id)) : ids.includes(id),
  );
}

/** At any depth of the process. */
export function findFlowNode({ processModel }: Pick<EngineDebuggerDocumentModel, 'processModel'>, id: string): FlowNode | undefined {
  return processModel?.getAllFlowNodes().find((flowNode) => flowNode.id === id);
}
