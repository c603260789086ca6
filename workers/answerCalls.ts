import type { WorkerCall, WorkerMessage } from '../contract/backgroundWorkers';

type Method = (...args: never[]) => unknown;

/**
 * Lets windows call these methods, one call after the other. The name of the worker stands in the message about a method that it doesn't have.
 */
export function answerCalls(workerName: string, methods: Record<string, Method>): void {
  const answer = async ({ __messageId, __message }: WorkerMessage<WorkerCall>) => {
    const { methodName, methodArgs } = __message;
    const method = Object.hasOwn(methods, methodName) ? methods[methodName] : undefined;
    if (!method) throw new Error(`Could not find method '${methodName}' on '${workerName}'`);
    const result = await method(...(methodArgs as never[]));
    if (__messageId) postMessage({ __messageId, __message: result });
  };
  let calls = Promise.resolve();
  addEventListener('message', ({ data }: MessageEvent<WorkerMessage<WorkerCall>>) => {
    calls = calls.then(() => answer(data)).catch(reportError);
  });
}
