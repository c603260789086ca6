import { randomUUID } from 'node:crypto';
import { EventType } from '../../../engine-client/process-model/enumerations';
import type { StartEvent } from '../../../engine-client/process-model/flowNodes';
import type { FlowNodeInstance, FlowNodeInstanceReference } from '../store/records';
import { getEventSubProcesses, startEventSubProcess } from './eventSubProcesses';
import type { Step } from './Step';
import { isOccupied, startProcessModel } from './startProcessModel';
import type { Walk } from './Walk';

/** A message or a signal, from a flow node or from outside. */
interface SentEvent {
  type: EventType.messageEvent | EventType.signalEvent;
  name: string;
  channel: string;
  payload: unknown;
  /** Of the process instances that it starts; a new one when there is none. */
  correlationId?: string;
  /** Only this process instance receives it, and nothing is started. */
  processInstanceId?: string;
  ownerId: string;
  startedByRootAccessToken: boolean;
  sender?: FlowNodeInstanceReference;
}

/** Hands an event to every flow node that waits for it, and starts every process and event sub-process that begins with it. */
export function sendEvent(walk: Walk, event: SentEvent): void {
  const { payload, sender } = event;
  const receivers = walk.store.getRunningProcessInstances().filter(({ processInstanceId }) => {
    return !event.processInstanceId || event.processInstanceId === processInstanceId;
  });
  for (const processInstance of receivers) {
    for (const instance of walk.store.getActiveFlowNodeInstances(processInstance.processInstanceId)) {
      if (instance.state !== 'suspended' || !accepts(walk.getStep(instance), event)) continue;
      instance.triggeredByFlowNodeInstance = sender;
      walk.finish(instance, payload);
    }
    const subProcess = getEventSubProcesses(walk, processInstance).find(({ startEvent }) => isStartedBy(startEvent, event));
    if (subProcess && processInstance.state === 'running') startEventSubProcess(walk, processInstance, subProcess, payload, sender);
  }
  if (!event.processInstanceId) startProcesses(walk, event);
}

export const getReference = (instance: FlowNodeInstance): FlowNodeInstanceReference => ({
  processInstanceId: instance.processInstanceId,
  flowNodeInstanceId: instance.flowNodeInstanceId,
  flowNodeId: instance.flowNodeId,
  flowNodeName: instance.flowNodeName,
  flowNodeType: instance.flowNodeType,
  eventType: instance.eventType,
});

function startProcesses(walk: Walk, { payload, correlationId, ownerId, startedByRootAccessToken, sender, ...event }: SentEvent): void {
  for (const { hash, processModels } of [...walk.store.definitions.values()]) {
    for (const { processModelId } of processModels.filter(({ isExecutable }) => isExecutable)) {
      const process = walk.diagrams.getProcess(hash, processModelId);
      const startEvent = process.getStartEvents().find((candidate) => isStartedBy(candidate, event));
      if (!startEvent || isOccupied(walk, process)) continue;
      startProcessModel(walk, processModelId, {
        startEventId: startEvent.id,
        token: payload,
        correlationId: correlationId ?? randomUUID(),
        ownerId,
        startedByRootAccessToken,
        triggeredBy: sender,
      });
    }
  }
}

type Name = Pick<SentEvent, 'type' | 'name' | 'channel'>;

function isStartedBy(
  { eventType, messageEventDefinition, signalEventDefinition, ...node }: StartEvent,
  { type, name, channel }: Name,
): boolean {
  const isSignal = eventType === EventType.signalEvent;
  const expected = isSignal ? signalEventDefinition?.name : messageEventDefinition?.name;
  return eventType === type && expected === name && (isSignal ? node.signalChannel : node.messageChannel) === channel;
}

/** Name and channel have to match and, where the diagram asks for it, a value from the payload with one from the token. */
function accepts(step: Step, { type, name, channel, payload }: SentEvent): boolean {
  const { node, instance } = step;
  if (!('messageChannel' in node) || !('triggerValueInEventPayload' in node)) return false;
  if (instance.eventType !== type || instance.eventName !== name) return false;
  if ((type === EventType.signalEvent && 'signalChannel' in node ? node.signalChannel : node.messageChannel) !== channel) return false;
  const expression = node.triggerValueInEventPayload?.trim();
  return !expression || step.interpolate(expression, undefined, { eventPayload: payload }) === instance.triggerValue;
}
