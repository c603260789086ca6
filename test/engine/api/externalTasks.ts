/*
 * Lets workers fetch tasks, hold them for longer and finish them with a result or an error.
 * Fetching locks tasks for a worker, and the later requests name the same worker in their body to
 * get at the task. A fetch that finds nothing stays open and tries again whenever a task becomes
 * free, until its time is up or the caller hangs up.
 */
import { BpmnError } from '../../../engine-client/errors/errors';
import { extendLock, failExternalTask, finishExternalTask, getHeldTask, getTaskData, lockExternalTasks } from '../flow-nodes/externalTasks';
import type { ApiRequest, Routes } from './routes';

interface FetchBody {
  workerId: string;
  topicName: string;
  maxTasks: number;
  longPollingTimeout: number;
  lockDuration: number;
}

interface TaskBody {
  workerId: string;
  result?: unknown;
  additionalDuration?: number;
  error?: { errorCode: string; errorMessage: string; errorDetails?: unknown };
}

/** What workers do with the tasks that the engine leaves to them. */
export const externalTaskRoutes: Routes = {
  getAllDeployedTopics: [
    'GET',
    ({ engine: { store } }) => {
      // Flow nodes without task data give undefined, which the filter drops; the set leaves each
      // topic once.
      const tasks = store.getAllFlowNodeInstances().map(getTaskData);
      return [...new Set(tasks.map((task) => task?.topic).filter((topic) => topic !== undefined))];
    },
  ],
  fetchAndLockExternalTasks: ['POST', fetchAndLock],
  extendExternalTaskLock: ['PUT', (request) => extendLock(request.engine.walk, getTask(request), getBody(request).additionalDuration ?? 0)],
  finishExternalTask: ['PUT', (request) => finishExternalTask(request.engine.walk, getTask(request), getBody(request).result)],
  finishExternalTaskWithError: [
    'PUT',
    (request) => {
      const { errorCode = '', errorMessage = '', errorDetails } = getBody(request).error ?? {};
      // Workers send a code but no name, so the code serves for both of the first two arguments.
      const error = Object.assign(new BpmnError(errorCode, errorCode, errorMessage), { additionalInformation: errorDetails });
      failExternalTask(request.engine.walk, getTask(request), error);
    },
  ],
};

const getBody = ({ body }: ApiRequest) => (body ?? {}) as TaskBody;
const getTask = (request: ApiRequest) => getHeldTask(request.engine.store, request.ids.externalTaskId, getBody(request).workerId);

/** Answers when there are tasks, or with none when the worker has waited for as long as it wanted to. */
function fetchAndLock({ engine: { walk }, body, signal }: ApiRequest): Promise<object[]> {
  const { topicName, workerId, maxTasks = 1, longPollingTimeout = 0, lockDuration = 30000 } = body as FetchBody;
  // Workers get the task's id under the name "id" as well.
  const lock = () =>
    lockExternalTasks(walk, topicName, workerId, maxTasks, lockDuration).map((task) => ({ ...task, id: task.externalTaskId }));
  return new Promise((resolve) => {
    // Ends the waiting in every case. Without removing the listener, a request that was already
    // answered would go on locking tasks for its worker.
    const stop = (tasks: object[]) => {
      clearTimeout(timeout);
      waiting.dispose();
      resolve(tasks);
    };
    const tryAgain = () => {
      // The event tells nothing about the topic here, so an attempt may come back empty; the
      // request then simply waits on.
      const tasks = lock();
      if (tasks.length > 0) stop(tasks);
    };
    const waiting = walk.on('EXTERNAL_TASK_FREE', tryAgain);
    const timeout = setTimeout(() => stop([]), longPollingTimeout);
    signal.addEventListener('abort', () => stop([]));
    // Comes last because stop needs both the listener and the timeout. It runs before the timeout
    // can fire, so even a polling time of 0 gets the tasks that are free now.
    tryAgain();
  });
}
