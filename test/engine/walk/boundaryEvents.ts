import { BpmnType, EventType } from '../../../engine-client/process-model/enumerations';
import type { BoundaryEvent } from '../../../engine-client/process-model/flowNodes';
import { filterByType } from '../../../engine-client/process-model/Process';
import { matchesError } from './matchesError';
import type { Step } from './Step';

/** These begin with their activity and wait beside it; the others begin when something has happened. */
const waitingTypes = [EventType.messageEvent, EventType.signalEvent, EventType.timerEvent, EventType.conditionalEvent];

export function armBoundaryEvents(step: Step): void {
  const { walk, instance, groupId, processInstance } = step;
  const open = walk.store.getActiveFlowNodeInstances(instance.processInstanceId);
  for (const boundaryEvent of getBoundaryEvents(step)) {
    if (!waitingTypes.includes(boundaryEvent.eventType!)) continue;
    // an activity that is run again after a restart has them already
    if (open.some((other) => other.attachedToInstanceId === groupId && other.flowNodeId === boundaryEvent.id)) continue;
    walk.enter(processInstance, boundaryEvent, instance.startToken, { attachedToInstanceId: groupId, previousFlowNodeInstanceId: groupId });
  }
}

/** The boundary event that catches an error of this activity; one that names the error comes before one that catches all. */
export function findErrorBoundaryEvent(step: Step, error: Error): BoundaryEvent | undefined {
  const candidates = getBoundaryEvents(step).filter((event) => event.eventType === EventType.errorEvent && matchesError(event, error));
  return candidates.find(({ errorEventDefinition }) => errorEventDefinition?.code || errorEventDefinition?.message) ?? candidates[0];
}

/** The boundary event that catches an escalation of this activity, by the same rule. */
export function findEscalationBoundaryEvent(step: Step, code: string | undefined): BoundaryEvent | undefined {
  const events = getBoundaryEvents(step).filter(({ eventType }) => eventType === EventType.escalationEvent);
  const getCode = (event: BoundaryEvent) => event.escalationEventDefinition?.escalationCode;
  return events.find((event) => getCode(event) && getCode(event) === code) ?? events.find((event) => !getCode(event));
}

function getBoundaryEvents({ walk, node, processInstance }: Step): BoundaryEvent[] {
  const { flowNodes } = walk.diagrams.getScope(processInstance);
  return filterByType(flowNodes, BpmnType.boundaryEvent).filter(({ attachedToRef }) => attachedToRef === node.id);
}
