import { expect, test, vi } from 'vitest';
import type { WorkerCall, WorkerMessage } from '../../contract/backgroundWorkers';
import { AbstractWorkerClient } from '../../workbench/background-workers/AbstractWorkerClient';

class Client extends AbstractWorkerClient {}

/** A worker that answers when the test does. */
function createWorker() {
  const calls: WorkerMessage<WorkerCall>[] = [];
  // onmessage starts as null and is set by the client, so post works only once the client exists.
  const worker = { onmessage: null, postMessage: (message: WorkerMessage<WorkerCall>) => calls.push(message) } as unknown as Worker;
  const post = (data: WorkerMessage) => worker.onmessage!({ data } as MessageEvent);
  return { client: new Client(worker, '/Client'), calls, post };
}

test('each call gets its own answer, in whatever order the answers come, and events reach whoever listens', async () => {
  const { client, calls, post } = createWorker();
  const answers = [client.invoke('index', 'a'), client.invoke('index', 'b')];
  // Nobody waits for this call, so it is sent without a number.
  client.invokeWithoutReturn('clear');
  expect(calls).toEqual([
    { __messageId: 1, __message: { methodName: 'index', methodArgs: ['a'] } },
    { __messageId: 2, __message: { methodName: 'index', methodArgs: ['b'] } },
    { __message: { methodName: 'clear', methodArgs: [] } },
  ]);
  // Answered in reverse, and once with undefined, which must still settle its promise.
  post({ __messageId: 2, __message: 'B' });
  post({ __messageId: 1, __message: undefined });
  expect(await Promise.all(answers)).toEqual([undefined, 'B']);

  const onExpiring = vi.fn();
  client.on('expiring', onExpiring);
  post({ __message: 'expiring', userLogin: 'ann' });
  expect(onExpiring).toHaveBeenCalledWith({ __message: 'expiring', userLogin: 'ann' });
});

test('a worker that is silent for good is given up, and the log keeps quiet about what it was given', async () => {
  vi.useFakeTimers();
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const { client } = createWorker();
  const answer = client.invoke('refresh', 'secret token');
  // The promise resolves with undefined instead of rejecting, so callers have to expect that.
  await vi.advanceTimersByTimeAsync(100_000);
  expect(await answer).toBeUndefined();
  expect(log.mock.calls.join()).toContain("'refresh'");
  // Arguments may hold tokens, so the log names just the method.
  expect(log.mock.calls.join()).not.toContain('secret');
  vi.useRealTimers();
});
