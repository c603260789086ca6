/*
 * Finds the event sub-processes of a process instance, sets and clears their timers, and lets one
 * of them replace whatever is running. No flag is kept for a takeover: a flow node instance with a
 * `startEventId` in the store is the sign, and from then on the lookup that the other functions
 * rely on gives an empty list.
 */
import { BpmnType, EventType } from '../../../engine-client/process-model/enumerations';
import type { StartEvent, SubProcess } from '../../../engine-client/process-model/flowNodes';
import { filterByType } from '../../../engine-client/process-model/Process';
import type { FlowNodeInstanceReference, ProcessInstance } from '../store/records';
import { getDueDate } from './dueDates';
import { matchesError } from './matchesError';
import type { Walk } from './Walk';

/** A sub-process that no sequence flow leads to: it takes over the process instance when its start event fires. */
export interface EventSubProcess {
  node: SubProcess;
  startEvent: StartEvent;
}

/** Those that can still take over: once one has, the others wait in vain. */
export function getEventSubProcesses(walk: Walk, processInstance: ProcessInstance): EventSubProcess[] {
  if (walk.store.getFlowNodeInstances(processInstance.processInstanceId).some(({ startEventId }) => startEventId)) return [];
  // A sub-process with two start events gives two entries, each of which can fire on its own.
  return filterByType(walk.diagrams.getScope(processInstance).flowNodes, BpmnType.subProcess)
    .filter(({ triggeredByEvent }) => triggeredByEvent)
    .flatMap((node) => filterByType(node.flowNodes, BpmnType.startEvent).map((startEvent) => ({ node, startEvent })));
}

export function startEventSubProcess(
  walk: Walk,
  processInstance: ProcessInstance,
  { node, startEvent }: EventSubProcess,
  token: unknown,
  triggeredByFlowNodeInstance?: FlowNodeInstanceReference,
): void {
  // The order matters. Open work is cancelled before the sub-process enters, so the newcomer is
  // not cancelled too. Timers are cleared before it as well, because afterwards the lookup finds
  // no sub-processes whose timers could be cleared.
  for (const open of walk.store.getActiveFlowNodeInstances(processInstance.processInstanceId)) walk.cancel(open);
  disarmEventSubProcesses(walk, processInstance);
  walk.enter(processInstance, node, token, { startEventId: startEvent.id, triggeredByFlowNodeInstance });
}

export function findErrorSubProcess(walk: Walk, processInstance: ProcessInstance, error: Error): EventSubProcess | undefined {
  // The first match in diagram order wins; after a takeover there is none.
  return getEventSubProcesses(walk, processInstance).find(
    ({ startEvent }) => startEvent.eventType === EventType.errorEvent && matchesError(startEvent, error),
  );
}

/** Sets the timers of those that start by time; messages and signals look for theirs themselves. */
export function armEventSubProcesses(walk: Walk, processInstance: ProcessInstance): void {
  for (const subProcess of getEventSubProcesses(walk, processInstance)) {
    const timer = subProcess.startEvent.timerEventDefinition;
    if (!timer?.value) continue;
    // Counted from the start or restart, not from now: with a duration of five minutes and a start
    // at 10:00, arming at 10:03 still gives 10:05.
    const dueDate = getDueDate(timer.timerType, timer.value, new Date(processInstance.restartedAt ?? processInstance.createdAt));
    walk.timers.set(getTimerId(processInstance, subProcess), dueDate.toISOString(), () =>
      startEventSubProcess(walk, processInstance, subProcess, processInstance.startToken),
    );
  }
}

export function disarmEventSubProcesses(walk: Walk, processInstance: ProcessInstance): void {
  for (const subProcess of getEventSubProcesses(walk, processInstance)) walk.timers.clear(getTimerId(processInstance, subProcess));
}

/**
 * Setting and clearing must build the same id, or a timer would outlive its process instance.
 */
const getTimerId = ({ processInstanceId }: ProcessInstance, { startEvent }: EventSubProcess) => `${processInstanceId}/${startEvent.id}`;
