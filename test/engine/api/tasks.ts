/*
 * Finishes, reserves and triggers flow nodes on behalf of a caller. Each handler for a single flow
 * node first passes through getWaiting, which makes sure that it exists, has the right type and is
 * still suspended; user tasks are then checked for the rights of the caller in getUserTask. Only
 * after that is a record changed or the walk told to go on. Messages and signals address no flow
 * node and go to sendEvent instead.
 */
import { ConflictError, ForbiddenError, NotFoundError } from '../../../engine-client/errors/errors';
import { BpmnType, EventType } from '../../../engine-client/process-model/enumerations';
import type { Caller } from '../Identities';
import type { FlowNodeInstance } from '../store/records';
import { sendEvent } from '../walk/sendEvent';
import type { ApiRequest, Routes } from './routes';

/** What people and other programs do with flow nodes that wait for them. */
export const taskRoutes: Routes = {
  finishUntypedTask: ['PUT', (request) => passOn(request, request.ids.untypedTaskInstanceId, BpmnType.untypedTask)],
  finishEmptyActivity: ['PUT', (request) => passOn(request, request.ids.emptyActivityInstanceId, BpmnType.untypedTask)],
  finishManualTask: ['PUT', (request) => passOn(request, request.ids.manualTaskInstanceId, BpmnType.manualTask)],
  finishUserTask: ['PUT', (request) => request.engine.walk.finish(getUserTask(request), request.body ?? {})],
  reserveUserTaskInstance: [
    'PUT',
    (request) => {
      const task = getUserTask(request);
      // A reservation may name another user; without one in the body it goes to the caller.
      task.actualOwnerId = (request.body as { actualOwnerId?: string } | undefined)?.actualOwnerId ?? request.caller.userId;
      request.engine.walk.announce('userTaskReserved', task);
    },
  ],
  cancelUserTaskInstanceReservation: [
    'DELETE',
    (request) => {
      // The same check as for finishing applies, so a reservation can be cancelled only by its
      // holder or by root.
      const task = getUserTask(request);
      task.actualOwnerId = undefined;
      request.engine.walk.announce('userTaskReservationCanceled', task);
    },
  ],
  triggerMessageEvent: ['POST', (request) => trigger(request, EventType.messageEvent)],
  triggerSignalEvent: ['POST', (request) => trigger(request, EventType.signalEvent)],
  triggerTimerEvent: [
    'POST',
    (request) => {
      // No type is given, since timers occur on several types of flow node; the event type is
      // checked instead.
      const timer = getWaiting(request, request.ids.flowNodeInstanceId);
      if (timer.eventType !== EventType.timerEvent) throw new ConflictError(`'${timer.flowNodeId}' is no timer.`);
      request.engine.walk.finish(timer, timer.startToken);
    },
  ],
};

/**
 * These tasks produce no result of their own, so the token they started with is passed on.
 */
function passOn(request: ApiRequest, id: string, type: BpmnType): void {
  const task = getWaiting(request, id, type);
  request.engine.walk.finish(task, task.startToken);
}

function getWaiting({ engine }: ApiRequest, id: string, type?: BpmnType): FlowNodeInstance {
  const instance = engine.store.findFlowNodeInstance(id);
  // A wrong type is treated like a missing instance. Only a flow node of the right type that no
  // longer waits leads to a conflict.
  if (!instance || (type && instance.flowNodeType !== type))
    throw new NotFoundError(`There is no ${type ?? 'flow node'} instance '${id}'.`);
  if (instance.state !== 'suspended') throw new ConflictError(`'${instance.flowNodeName ?? instance.flowNodeId}' does not wait any more.`);
  return instance;
}

/** A waiting user task that the caller may work on: assigned to them or to nobody, and not reserved by somebody else. */
function getUserTask(request: ApiRequest): FlowNodeInstance {
  const task = getWaiting(request, request.ids.userTaskInstanceId, BpmnType.userTask);
  const { caller } = request;
  const { assignedUserIds = [] } = task.userTaskConfig ?? {};
  // Root skips both the assignment and the reservation.
  if (caller.isRoot) return task;
  // An empty list of assigned users means that the task is open to everybody.
  if (assignedUserIds.length > 0 && !assignedUserIds.some((name) => isMeant(caller, name))) {
    throw new ForbiddenError(`The user task is assigned to ${assignedUserIds.join(', ')}.`);
  }
  // The reservation counts even among assigned users: if Ann and Bob are assigned and Ann has
  // reserved the task, Bob is refused.
  if (task.actualOwnerId && task.actualOwnerId !== caller.userId)
    throw new ForbiddenError(`The user task is reserved by '${task.actualOwnerId}'.`);
  return task;
}

/**
 * An assignment may hold the id, the name or the email of a user; the match is exact, including
 * case.
 */
const isMeant = ({ userId, userName, userEmail }: Caller, name: string): boolean => [userId, userName, userEmail].includes(name);

/**
 * A request without a body sends an empty object as payload. Both ids are optional and stay
 * undefined when absent. The notification follows only when sendEvent has returned without an
 * error.
 */
function trigger(
  { engine: { walk, announcer }, ids: { eventName }, query, body = {}, caller }: ApiRequest,
  type: EventType.messageEvent | EventType.signalEvent,
): void {
  const processInstanceId = query.get('process_instance_id')?.[0];
  const correlationId = query.get('custom_correlation_id')?.[0];
  sendEvent(walk, {
    type,
    name: eventName,
    channel: 'internal',
    payload: body,
    correlationId,
    processInstanceId,
    ownerId: caller.userId,
    startedByRootAccessToken: caller.isRoot,
  });
  announcer(type === EventType.messageEvent ? 'messageTriggered' : 'signalTriggered', { eventName, processInstanceId, correlationId });
}
