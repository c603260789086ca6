import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { FlowNodeOfType } from '../../../engine-client/process-model/flowNodes';
import type { Behaviour } from '../walk/Step';
import { callActivity, subProcess } from './childProcesses';
import { boundaryEvent, endEvent, intermediateCatchEvent, intermediateThrowEvent, receiveTask, sendTask, startEvent } from './events';
import { businessRuleTask, serviceTask } from './externalTasks';
import { eventBasedGateway, exclusiveGateway, inclusiveGateway, parallelGateway } from './gateways';
import { manualTask, scriptTask, untypedTask, userTask } from './tasks';

/** What the engine does at each kind of flow node. */
export const behaviours: { [Type in BpmnType]: Behaviour<FlowNodeOfType<Type>> } = {
  [BpmnType.startEvent]: startEvent,
  [BpmnType.endEvent]: endEvent,
  [BpmnType.intermediateThrowEvent]: intermediateThrowEvent,
  [BpmnType.intermediateCatchEvent]: intermediateCatchEvent,
  [BpmnType.boundaryEvent]: boundaryEvent,
  [BpmnType.exclusiveGateway]: exclusiveGateway,
  [BpmnType.parallelGateway]: parallelGateway,
  [BpmnType.inclusiveGateway]: inclusiveGateway,
  [BpmnType.complexGateway]: inclusiveGateway,
  [BpmnType.eventBasedGateway]: eventBasedGateway,
  [BpmnType.untypedTask]: untypedTask,
  [BpmnType.manualTask]: manualTask,
  [BpmnType.userTask]: userTask,
  [BpmnType.scriptTask]: scriptTask,
  [BpmnType.serviceTask]: serviceTask,
  [BpmnType.businessRuleTask]: businessRuleTask,
  [BpmnType.sendTask]: sendTask,
  [BpmnType.receiveTask]: receiveTask,
  [BpmnType.callActivity]: callActivity,
  [BpmnType.subProcess]: subProcess,
};
