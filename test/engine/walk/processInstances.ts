/*
 * Starts process instances and ends them, whether they finish, fail or are terminated. A start
 * builds the record, prepares timers and data objects, stores the record and then enters the start
 * event. An end closes the record first, then the open flow nodes, and finally hands the outcome
 * to the parent activity, if there is one, so nested process instances end from the inside out.
 */
import { randomUUID } from 'node:crypto';
import { InternalServerError } from '../../../engine-client/errors/errors';
import { serializeJson } from '../../../engine-client/errors/serializeJson';
import type { StartEvent } from '../../../engine-client/process-model/flowNodes';
import type { FlowNodeInstance, FlowNodeInstanceReference, ProcessInstance } from '../store/records';
import { seedDataObjects } from './dataObjects';
import { armEventSubProcesses, disarmEventSubProcesses } from './eventSubProcesses';
import type { Walk } from './Walk';

export interface ProcessStart {
  processDefinitionId: string;
  hash: string;
  processModelId: string;
  embeddedProcessModelId?: string;
  startEvent: StartEvent;
  token: unknown;
  correlationId: string;
  ownerId: string;
  startedByRootAccessToken: boolean;
  /** The call activity or sub-process that waits for the end. */
  parent?: FlowNodeInstance;
  triggeredBy?: FlowNodeInstanceReference;
}

/**
 * Whatever is not picked out by name here goes into the stored record through `details`, so a
 * field added to `ProcessStart` ends up there too.
 */
export function startProcessInstance(walk: Walk, { startEvent, token, parent, triggeredBy, ...details }: ProcessStart): ProcessInstance {
  const process = walk.diagrams.getProcess(details.hash, details.processModelId);
  const processInstance: ProcessInstance = {
    ...details,
    processInstanceId: randomUUID(),
    processModelName: process.name,
    processModelVersion: process.version,
    state: 'running',
    parentProcessInstanceId: parent?.processInstanceId,
    parentFlowNodeInstanceId: parent?.flowNodeInstanceId,
    triggeredByFlowNodeInstance: triggeredBy,
    createdAt: new Date().toISOString(),
    startToken: token,
    startEventId: startEvent.id,
    startEventType: startEvent.eventType,
    metadata: {},
  };
  // these fail when the diagram is wrong: then nothing has begun
  armEventSubProcesses(walk, processInstance);
  seedDataObjects(walk, processInstance);
  walk.store.getCorrelation(details.correlationId);
  // Stored before the announcement and the first flow node, so that both can already look it up.
  walk.store.processInstances.set(processInstance.processInstanceId, processInstance);
  walk.announce('processStarting', processInstance);
  walk.enter(processInstance, startEvent, token, { triggeredByFlowNodeInstance: triggeredBy });
  walk.announce('processStarted', processInstance);
  return processInstance;
}

const announcements = { finished: 'processEnded', error: 'processError', terminated: 'processTerminated' } as const;

/** Ends a process instance with all that is open in it, and tells the activity that waits for it. */
export function endProcessInstance(
  walk: Walk,
  processInstance: ProcessInstance,
  state: 'finished' | 'error' | 'terminated',
  error?: Error,
): void {
  // Only the first end counts. The state changes before anything is cancelled or announced, so a
  // call that comes back here in the meantime returns at once.
  if (processInstance.state !== 'running') return;
  const now = new Date();
  processInstance.state = state;
  processInstance.finishedAt = now.toISOString();
  // Measured from `createdAt`, so time spent waiting is included.
  processInstance.durationInMilliseconds = now.getTime() - Date.parse(processInstance.createdAt);
  if (error) processInstance.error = serializeJson(error);
  disarmEventSubProcesses(walk, processInstance);
  // Flow nodes that are still open end as 'terminated', even when the process instance itself
  // finished or failed.
  for (const open of walk.store.getActiveFlowNodeInstances(processInstance.processInstanceId)) walk.cancel(open, 'terminated');
  walk.announce(announcements[state], processInstance);
  walk.emit('PROCESS_INSTANCE_ENDED', [processInstance]);
  const parent = walk.store.findFlowNodeInstance(processInstance.parentFlowNodeInstanceId ?? '');
  if (!parent) return;
  // Both other states make the parent fail. A termination brings no error of its own, so the
  // parent gets one that names this process instance.
  if (state === 'finished') walk.finishWithChild(parent, processInstance);
  else walk.fail(parent, error ?? new InternalServerError(`The process instance '${processInstance.processInstanceId}' was terminated.`));
}

export function terminateProcessInstance(walk: Walk, processInstance: ProcessInstance, userId: string): void {
  // Set before the end, so that the record already names the user when `processTerminated` is
  // announced.
  processInstance.terminatedByUserId = userId;
  endProcessInstance(walk, processInstance, 'terminated');
}
