/*
 * Connects the windows of a shared worker to a table of methods. Each window has a port, kept in a
 * set from its connection until it calls disconnect; calls are answered on the port they came
 * from, while broadcasts go to all ports in the set.
 */
import type { WorkerCall, WorkerMessage } from '../contract/backgroundWorkers';

type Method = (...args: never[]) => unknown;
type Broadcast = (event: string, fields: Record<string, unknown>) => void;

/** Lets every window call the methods of a shared worker. Gives the function that tells all windows something. */
export function serveWindows(workerName: string, methods: Record<string, Method>): Broadcast {
  const connections = new Set<MessagePort>();
  const broadcast: Broadcast = (event, fields) => {
    for (const port of connections) port.postMessage({ __message: event, ...fields });
  };

  const answer = async (port: MessagePort, { __messageId, __message }: WorkerMessage<WorkerCall>) => {
    const { methodName, methodArgs } = __message;
    if (methodName === 'disconnect') {
      // The port leaves before the count is sent: of three windows, the two that remain are told
      // 2.
      connections.delete(port);
      return broadcast('disconnected', { ports: connections.size });
    }
    try {
      // Inherited names such as toString are answered as not found.
      const method = Object.hasOwn(methods, methodName) ? methods[methodName] : undefined;
      if (!method) throw new Error(`Could not find method '${methodName}' on Worker '${workerName}'`);
      const result = await method(...(methodArgs as never[]));
      // A call without an id gets no result, but an error is posted either way.
      if (__messageId) port.postMessage({ __messageId, __message: result });
    } catch (error) {
      port.postMessage({ __messageId, __message: 'error', type: 'error', error });
    }
  };

  addEventListener('connect', (event) => {
    const port = (event as MessageEvent).ports[0]!;
    // Added before the broadcast, so the new window hears of its own connection, too.
    connections.add(port);
    port.onmessage = ({ data }) => void answer(port, data);
    broadcast('connected', { ports: connections.size });
  });
  return broadcast;
}
