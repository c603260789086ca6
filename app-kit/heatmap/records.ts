/** What the host application keeps of one execution of a process. */
export interface StoredProcessInstanceRecord {
  process_instance: {
    processInstanceId?: string;
    processStartedAt?: string;
    processFinishedAt?: string;
    flowNodeInstances?: StoredFlowNodeInstance[];
  };
}

export interface StoredFlowNodeInstance {
  /** Of the flow node. */
  id: string;
  flowNodeInstanceId?: string;
  flowNodeEnteredAt?: string;
  /** Set once the flow node has been executed. */
  flowNodeExitedAt?: string;
  endToken?: unknown;
  writtenDataObjectValues?: Record<string, unknown>;
  [further: string]: unknown;
}

export interface ProcessModel {
  processModelId: string;
  processModelName?: string;
  hash: string;
  xml: string;
  customProperties: Record<string, string>;
  flowNodes: FlowNode[];
}

export interface FlowNode {
  id: string;
  name?: string;
  customProperties: Record<string, string>;
}
