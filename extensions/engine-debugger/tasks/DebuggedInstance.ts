import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import type { FlowNodeRecord } from '../engineAdapter/DebuggerSelectionRecord';

/** What the commands ask of the debugger's model, which is their first argument. */
export interface DebuggedInstance {
  engineUrl: string;
  /** Null before the engine has answered for the first time. */
  processInstance: Pick<ProcessInstance, 'processInstanceId'> | null;
  executions: { flowNodesWithInstances: FlowNodeRecord[] };
  getUri(): string;
}
