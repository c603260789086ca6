/*
 * Keeps the work that external workers do for service tasks and business rule tasks, from offering
 * it to ending it. The task data sits on the suspended flow node instance itself, so locking,
 * extending and finishing all change that record. A worker first locks tasks by topic, then
 * finishes or fails them before the lock expires. On expiry, watchLock either frees the task for
 * others or fails it if it allows a single try. Service tasks that are not external are settled
 * within run.
 */
import { randomUUID } from 'node:crypto';
import { BpmnError, ConflictError, ForbiddenError, NotFoundError, NotImplementedError } from '../../../engine-client/errors/errors';
import { serializeJson } from '../../../engine-client/errors/serializeJson';
import { ServiceTaskType } from '../../../engine-client/process-model/enumerations';
import type { BusinessRuleTask, ExternalServiceTask, ServiceTask } from '../../../engine-client/process-model/flowNodes';
import type { ExternalTaskData, FlowNodeInstance } from '../store/records';
import type { Store } from '../store/Store';
import { checkDataContract } from '../walk/checkDataContract';
import { type Behaviour, type Step, waits } from '../walk/Step';
import type { Walk } from '../walk/Walk';
import { sendHttpRequest } from './sendHttpRequest';

/** Done by a worker outside the engine, or by the engine itself with an HTTP request. */
export const serviceTask: Behaviour<ServiceTask> = {
  run(step) {
    const { node, instance } = step;
    if (node.type === ServiceTaskType.external) {
      instance.externalTaskData = createExternalTask(step as Step<ExternalServiceTask>, node.dataContract);
      return waits;
    }
    if (node.invocation?.module === 'HttpClient') return sendHttpRequest(step, node.invocation);
    // HttpClient has been dealt with above, so whatever is still named here cannot be run. A task
    // that names nothing just passes its start token on.
    if (node.invocation || node.customType) {
      throw new NotImplementedError(`No extension runs the service task '${node.id}' (${node.invocation?.module ?? node.customType}).`);
    }
    return instance.startToken;
  },
  resume: watchLock,
};

/** Its rules are known to a worker, by the topic. */
export const businessRuleTask: Behaviour<BusinessRuleTask> = {
  run(step) {
    step.instance.businessRuleTaskData = createExternalTask(step);
    return waits;
  },
  resume: watchLock,
};

function createExternalTask(step: Step<ExternalServiceTask | BusinessRuleTask>, dataContract?: string): ExternalTaskData {
  const { topic = '', payload: expression, isSingleTry } = step.node;
  const payload = step.evaluatePayload(expression);
  checkDataContract(step, dataContract, payload);
  // The notice waits until the current synchronous work is done. By then the caller has put the
  // returned data on the instance; a listener called at once would find no task there.
  setImmediate(() => step.walk.emit('EXTERNAL_TASK_FREE'));
  return {
    externalTaskId: randomUUID(),
    topic: step.interpolate(topic),
    payload,
    state: 'pending',
    isSingleTry,
    createdAt: new Date().toISOString(),
  };
}

export const getTaskData = (instance: FlowNodeInstance): ExternalTaskData | undefined =>
  instance.externalTaskData ?? instance.businessRuleTaskData;

/** Gives a worker free tasks of a topic. They are its own until the lock expires. */
export function lockExternalTasks(walk: Walk, topic: string, workerId: string, maxTasks: number, lockDuration: number): ExternalTaskData[] {
  // Free means suspended and without a worker. The topic must match exactly, after the
  // interpolation done at creation.
  const free = walk.store.getActiveFlowNodeInstances().filter((instance) => {
    const task = getTaskData(instance);
    return instance.state === 'suspended' && task?.topic === topic && !task.workerId;
  });
  // With fewer free tasks than maxTasks the worker gets what there is, and an empty list if there
  // are none.
  return free.slice(0, maxTasks).map((instance) => {
    const task = getTaskData(instance)!;
    task.workerId = workerId;
    extendLock(walk, instance, lockDuration);
    walk.announce('externalTaskLocked', instance);
    return task;
  });
}

export function extendLock(walk: Walk, instance: FlowNodeInstance, duration: number): void {
  // The duration counts from now and is not added to the time left: with 10000 ms remaining, an
  // extension by 30000 ends 30000 ms from now, not 40000.
  getTaskData(instance)!.lockExpirationTime = new Date(Date.now() + duration).toISOString();
  watchLock(walk.getStep(instance));
}

/** The open flow node instance of an external task, if this worker may end it: nobody else holds it. */
export function getHeldTask(store: Store, externalTaskId: string, workerId: string): FlowNodeInstance {
  // Finished instances are searched too, so that a task already ended gives a conflict and not a
  // 'not found'.
  const instance = store.getAllFlowNodeInstances().find((candidate) => getTaskData(candidate)?.externalTaskId === externalTaskId);
  if (!instance) throw new NotFoundError(`There is no external task '${externalTaskId}'.`);
  if (instance.state !== 'suspended') throw new ConflictError(`The external task '${externalTaskId}' has already been finished.`);
  const holder = getTaskData(instance)?.workerId;
  // A task that no worker holds passes this check for any worker id.
  if (holder && holder !== workerId) throw new ForbiddenError(`The external task '${externalTaskId}' is locked by the worker '${holder}'.`);
  return instance;
}

export function finishExternalTask(walk: Walk, instance: FlowNodeInstance, result: unknown): void {
  // The record is completed before the walk goes on, so whatever runs next already sees the task
  // as finished.
  Object.assign(getTaskData(instance)!, { state: 'finished', result, finishedAt: new Date().toISOString() });
  walk.finish(instance, result);
}

export function failExternalTask(walk: Walk, instance: FlowNodeInstance, error: Error): void {
  Object.assign(getTaskData(instance)!, { state: 'error', error: serializeJson(error), finishedAt: new Date().toISOString() });
  walk.fail(instance, error);
}

function watchLock({ walk, instance }: Pick<Step, 'walk' | 'instance'>): void {
  const task = getTaskData(instance);
  // A task that nobody has locked has no expiry to watch, which is also the case on resume for one
  // still waiting for a worker.
  if (!task?.lockExpirationTime) return;
  walk.timers.set(instance.flowNodeInstanceId, task.lockExpirationTime, () => {
    walk.announce('externalTaskExpired', instance);
    if (task.isSingleTry) {
      const message = `The worker '${task.workerId}' did not finish the external task before its lock expired.`;
      failExternalTask(walk, instance, new BpmnError('ExternalTaskExpired', 'ExternalTaskExpired', message));
      return;
    }
    // Clearing the worker makes the task match the filter in lockExternalTasks again. It must come
    // before the event below, or a worker woken by it would still find the task taken.
    task.workerId = undefined;
    task.lockExpirationTime = undefined;
    walk.announce('externalTaskUnlocked', instance);
    walk.emit('EXTERNAL_TASK_FREE');
  });
}
