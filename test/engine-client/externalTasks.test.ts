/*
 * Follows external tasks from the engine to a handler and back. Most tests deploy a process whose
 * service task waits under the topic credit, let a worker fetch it, and read from the process
 * instance what became of the handler's result. The engine's request log shows what the worker
 * sent on the way, such as lock extensions and finishes. The last test replaces the engine with a
 * fetch function and the clock with fake timers, so that waiting times can be checked to the
 * millisecond.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { EngineClient } from '../../engine-client/EngineClient';
import { ConflictError, UnauthorizedError } from '../../engine-client/errors/errors';
import { ExternalTaskError } from '../../engine-client/external-tasks/ExternalTaskError';
import type { ExternalTaskHandler } from '../../engine-client/external-tasks/ExternalTaskExecution';
import type { ExternalTaskWorkerConfig } from '../../engine-client/external-tasks/ExternalTaskWorker';
import { connect } from '../engine/connect';
import { diagram, path } from '../engine/diagrams';
import { node, properties } from '../process-model/parseDiagram';

beforeEach(() => void vi.spyOn(console, 'log').mockReturnValue()); // a worker logs every failure

/**
 * The payload expression picks the amount out of the token, so a handler receives the bare number,
 * 5 by default, as its first argument.
 */
const check = `<bpmn:serviceTask id="Check" camunda:type="external" camunda:topic="credit">${properties({ payload: 'token.current.amount' })}</bpmn:serviceTask>`;
const order = diagram({ Order: `${node('startEvent', 'Start')}${check}${node('endEvent', 'End')}${path('Start -> Check -> End')}` });

/** Starts an order; gives a function that reads what has become of it. */
async function startOrder(client: EngineClient, amount = 5) {
  // Overwriting lets a test deploy the same diagram more than once without a conflict.
  await client.processDefinitions.persistProcessDefinitions(order, { overwriteExisting: true });
  const { processInstanceId } = await client.processModels.startProcessInstance({ processModelId: 'Order', initialToken: { amount } });
  return async () => (await client.processInstances.query({ processInstanceId })).processInstances[0];
}

async function startWorker(client: EngineClient, handler: ExternalTaskHandler, config?: ExternalTaskWorkerConfig) {
  // The config is spread last, so a test can replace even the polling timeout set here.
  const worker = await client.externalTasks.subscribeToExternalTaskTopic('credit', handler, { longpollingTimeout: 1000, ...config });
  onTestFinished(() => worker.dispose());
  worker.start();
  return worker;
}

/**
 * Takes any value, not just errors, because a handler may throw an object that says nothing. Being
 * async, it rejects instead of throwing at the caller.
 */
const fails = (failure: unknown) => async () => {
  throw failure;
};

// Each row holds a handler and what the process instance must look like afterwards. With the
// default amount of 5 the first handler gives 5 < 10, so allowed is true. The plain false of the
// second row must arrive as a result and not be taken for a missing one. A returned
// ExternalTaskError ends the process in an error just as a thrown failure does, and a thrown empty
// object gets a code and a message of its own.
test.each<[string, ExternalTaskHandler, object]>([
  ['a result', async (amount) => ({ allowed: amount < 10 }), { state: 'finished', endToken: { allowed: true } }],
  ['a result that says no', () => false, { state: 'finished', endToken: false }],
  ['a returned failure', () => new ExternalTaskError('E1', 'No credit'), { state: 'error', error: { code: 'E1', message: 'No credit' } }],
  [
    'a conflict elsewhere',
    fails(new ConflictError('Asked twice')),
    { state: 'error', error: { code: 'ConflictError', message: 'Asked twice' } },
  ],
  [
    'a failure that says nothing',
    fails({}),
    {
      state: 'error',
      error: {
        code: 'ExternalTaskExecutionError',
        message: 'An error occurred while processing the external task.',
        additionalInformation: 'No error details available.',
      },
    },
  ],
])('the process goes on with what the handler gives: %s', async (_, handler, end) => {
  const { client } = await connect();
  await startWorker(client, handler);
  const readOrder = await startOrder(client);
  await expect.poll(readOrder).toMatchObject(end);
});

test('a task stays with its worker for as long as the handler works', async () => {
  const { client, engine } = await connect();
  // Looks for a status of 204 and not just for the request, since an extension that the engine
  // turned down would prove nothing.
  const isExtended = () => engine.requests.some(({ route, status }) => route === 'extendExternalTaskLock' && status === 204);
  const other = vi.fn(() => 'taken away');
  // The rival worker is started from inside the handler, when the first worker already holds the
  // task. The handler then works on until the lock has been extended, so the rival has had its
  // chance by the time the result is given.
  const handler = vi.fn(async () => {
    await startWorker(client, other);
    await expect.poll(isExtended).toBe(true);
    return 'done';
  });
  await startWorker(client, handler, { lockDuration: 6000 });
  const readOrder = await startOrder(client);
  await expect.poll(readOrder).toMatchObject({ endToken: 'done' });
  expect(other).not.toHaveBeenCalled();
});

test('a stopped worker leaves its task to others', async () => {
  const { client, engine } = await connect();
  const readOrder = await startOrder(client);
  let abandoned: AbortSignal | undefined;
  const handler: ExternalTaskHandler = (_payload, _task, signal) => {
    abandoned = signal;
    // Ends on the abort signal alone, which makes its result come after the worker has let go of
    // the task.
    return new Promise((resolve) => signal.addEventListener('abort', () => resolve('too late')));
  };
  const worker = await startWorker(client, handler, { lockDuration: 3000 });
  const onError = vi.fn();
  worker.onWorkerError(onError);
  await expect.poll(() => worker.getActiveExternalTasks()).toHaveLength(1);
  worker.stop();
  expect(abandoned?.aborted).toBe(true);
  // Checked without polling: stopping must abort the handler and clear the active tasks before it
  // returns.
  expect(worker.getActiveExternalTasks()).toEqual([]);

  await startWorker(client, () => 'in time');
  await expect.poll(readOrder).toMatchObject({ endToken: 'in time' });
  // One finish request in all means that 'too late' was dropped by the stopped worker and not sent
  // and then refused.
  expect(engine.requests.filter(({ route }) => route === 'finishExternalTask')).toHaveLength(1);
  expect(onError).not.toHaveBeenCalled();
});

test('a worker waits for an engine that is away, whatever its listeners do', async () => {
  const { client, engine } = await connect();
  const readOrder = await startOrder(client);
  const accept = engine.refuseConnections();
  const worker = await startWorker(client, () => 'done');
  // Both listeners reject on purpose. The worker must still report the failed fetch, keep polling
  // and finish the task once connections are accepted again.
  const onError = vi.fn(fails(new Error('Broken listener')));
  worker.onWorkerError(onError);
  worker.onHeartbeat(fails(new Error('Broken listener')));
  await expect.poll(() => onError.mock.calls).toContainEqual(['fetchAndLock', expect.any(Error)]);
  accept();
  await expect.poll(readOrder).toMatchObject({ endToken: 'done' });
});

/** A token that lives for an hour, another one each time. */
const createIdentityGetter = () =>
  vi.fn(async () => {
    // The expiry is in seconds, as JWTs have it, while Date.now gives milliseconds. The random id
    // keeps two tokens apart that are made at the same moment.
    const payload = btoa(JSON.stringify({ sub: 'robot', exp: Date.now() / 1000 + 3600, id: crypto.randomUUID() }));
    return { userId: 'robot', token: `e30.${payload}.x` };
  });

test('a result is sent again with a new token when the old one has ended', async () => {
  const { client, engine } = await connect();
  const text = new UnauthorizedError('Token expired').serialize();
  // Spoils the first finish request only; the second one reaches the engine.
  engine.disturb({ route: 'finishExternalTask', times: 1, answer: { status: 401, text } });
  const handler = vi.fn(() => 'done');
  await startWorker(client, handler, { identity: createIdentityGetter() });
  const readOrder = await startOrder(client);
  await expect.poll(readOrder).toMatchObject({ endToken: 'done' });
  // The result is kept and sent again; running the handler a second time could repeat its effects.
  expect(handler).toHaveBeenCalledTimes(1);
  const tokens = engine.requests.filter(({ route }) => route === 'finishExternalTask').map(({ headers }) => headers.authorization);
  expect(new Set(tokens).size).toBe(2);
});

test('an engine that stays away is asked ever less often, and a worker that goes leaves the identity of its client alone', async () => {
  vi.useFakeTimers({ now: 0 });
  onTestFinished(() => void vi.useRealTimers());
  // Without chance in the waiting times, the gaps below are exact.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const times: number[] = [];
  const fetch = async () => {
    times.push(Date.now());
    // The fifth request succeeds with an empty list of tasks, the others fail, which shows that
    // one success sets the waiting time back.
    if (times.length === 5) return Response.json([]);
    throw new TypeError('Failed to fetch');
  };
  const getIdentity = createIdentityGetter();
  const client = new EngineClient('http://engine', getIdentity, { fetch });
  const worker = await startWorker(client, () => {});
  worker.start(); // once is enough
  await vi.advanceTimersByTimeAsync(36_000);
  // Four failures give gaps that grow by 2000, 4000 and 8000. The success is followed by a short
  // gap of 500, and the next failure begins again at 2530. These gaps add up to 35150, so seven
  // requests fit into the 36000 ms.
  expect(times.slice(1).map((time, index) => time - times[index]!)).toEqual([2530, 4530, 8530, 16530, 500, 2530]);
  worker.dispose();
  expect(getIdentity).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(3_600_000);
  // An hour after the worker has gone the token is still renewed, because the identity belongs to
  // the client. Disposing the client then clears the last timer.
  expect(getIdentity).toHaveBeenCalledTimes(2);
  expect(times).toHaveLength(7);
  client.dispose();
  expect(vi.getTimerCount()).toBe(0);
});
