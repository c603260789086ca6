import type { List } from '../http/BaseClient';
import type { FlowNodeInstance } from '../records/FlowNodeInstance';
import { mapFlowNodeInstance } from '../records/mappers';

/** Tasks and events are executions of flow nodes: the engine has one list for them all. */
export const flowNodeInstanceList: List<FlowNodeInstance> = {
  route: 'queryFlowNodeInstances',
  name: 'flowNodeInstances',
  map: mapFlowNodeInstance,
};
