/*
 * Starts a process instance for a node that names or holds a process, and leaves the node waiting
 * for it. Both behaviours hand their flow node instance to the child as its parent and keep the
 * child's id in return, so the two can be found from either side. The child's end token later
 * supplies the node's result through getChildResult.
 */
import { UnprocessableEntityError } from '../../../engine-client/errors/errors';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { CallActivity, SubProcess } from '../../../engine-client/process-model/flowNodes';
import { filterByType } from '../../../engine-client/process-model/Process';
import { checkDataContract } from '../walk/checkDataContract';
import { startProcessInstance } from '../walk/processInstances';
import { type Behaviour, waits } from '../walk/Step';
import { startProcessModel } from '../walk/startProcessModel';

/** Runs another process and waits for its end. */
export const callActivity: Behaviour<CallActivity> = {
  run(step) {
    const { walk, node, instance } = step;
    if (!node.targetProcessModelId) throw new UnprocessableEntityError(`The call activity '${node.id}' names no process.`);
    const token = step.evaluatePayload(node.payload);
    // The contract is checked before the instance is changed or a child is started, so a throw
    // here leaves no child behind.
    checkDataContract(step, node.dataContract, token);
    instance.targetProcessModelId = step.interpolate(node.targetProcessModelId);
    // A blank id counts as none: with '  ' the field stays undefined, and the child takes over the
    // correlation id of this instance through the ?? below.
    instance.customCorrelationId = node.customCorrelationId?.trim() ? step.interpolate(node.customCorrelationId) : undefined;
    const child = startProcessModel(walk, instance.targetProcessModelId, {
      startEventId: node.startEventId && step.interpolate(node.startEventId),
      token,
      correlationId: instance.customCorrelationId ?? instance.correlationId,
      ownerId: instance.ownerId,
      startedByRootAccessToken: step.processInstance.startedByRootAccessToken,
      parent: instance,
    });
    instance.childProcessInstanceId = child.processInstanceId;
    return waits;
  },

  getChildResult(child, diagrams) {
    // If no end event is recorded for the child, the lookup finds nothing and both endEventId and
    // endEventName are undefined.
    const endEvent = diagrams.getScope(child).flowNodes.find(({ id }) => id === child.endEventId);
    return { result: child.endToken, endEventId: endEvent?.id, endEventName: endEvent?.name };
  },
};

/** Runs what the sub-process holds as a process instance of its own. */
export const subProcess: Behaviour<SubProcess> = {
  run({ walk, node, instance, processInstance }) {
    const startEvents = filterByType(node.flowNodes, BpmnType.startEvent);
    // A start event already chosen for this instance wins; without one, or with an id not found
    // here, the first start event in the list is used.
    const startEvent = startEvents.find(({ id }) => id === instance.startEventId) ?? startEvents[0];
    if (!startEvent) throw new UnprocessableEntityError(`The sub-process '${node.id}' has no start event.`);
    const { processDefinitionId, hash, processModelId, correlationId, ownerId, startedByRootAccessToken } = processInstance;
    // The child keeps the definition, hash and model id of the surrounding process;
    // embeddedProcessModelId tells which part of it runs. Its token is the start token unchanged,
    // whereas a call activity evaluates a payload.
    const child = startProcessInstance(walk, {
      processDefinitionId,
      hash,
      processModelId,
      embeddedProcessModelId: node.id,
      startEvent,
      token: instance.startToken,
      correlationId,
      ownerId,
      startedByRootAccessToken,
      parent: instance,
      triggeredBy: instance.triggeredByFlowNodeInstance,
    });
    instance.childProcessInstanceId = child.processInstanceId;
    return waits;
  },

  leave({ node, processInstance }, endToken) {
    if (node.triggeredByEvent) processInstance.endToken = endToken; // it ends the process in place of an end event
  },

  getChildResult: (child) => child.endToken,
};
