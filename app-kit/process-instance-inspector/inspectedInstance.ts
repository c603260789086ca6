import type { FlowNodeInstance } from '../../engine-client/records/FlowNodeInstance';
import { type ProcessInstance, ProcessInstanceState } from '../../engine-client/records/ProcessInstance';

/** A process instance as it was when it was last asked for. */
export interface InspectedInstance {
  processInstance: ProcessInstance;
  /** The newest comes first. */
  flowNodeInstances: FlowNodeInstance[];
  /** What these have triggered elsewhere. */
  triggeredFlowNodeInstances: FlowNodeInstance[];
}

/** Null when the engine has no such process instance. */
export async function loadInstance(processInstanceId: string): Promise<InspectedInstance | null> {
  const { getFlowNodeInstances, getProcessInstance, getTriggeredFlowNodeInstances } = await import('./inspectorEngineActions');
  const [processInstance, flowNodeInstances] = await Promise.all([
    getProcessInstance(processInstanceId),
    getFlowNodeInstances(processInstanceId),
  ]);
  const ids = flowNodeInstances.map(({ flowNodeInstanceId }) => flowNodeInstanceId);
  const triggeredFlowNodeInstances = await getTriggeredFlowNodeInstances(ids);
  return processInstance ? { processInstance, flowNodeInstances, triggeredFlowNodeInstances } : null;
}

export const isRetryable = ({ state }: ProcessInstance): boolean =>
  state === ProcessInstanceState.error || state === ProcessInstanceState.terminated;
