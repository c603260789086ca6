import debug from 'debug';
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { WorkerCall, WorkerMessage } from '../../contract/backgroundWorkers';

/** A worker that is busy with many documents may take its time; one that is silent for so long will not answer any more. */
const patience = 100_000;

/**
 * The window's side of a background worker. A client is a small subclass with a method for each thing that its worker can do; what the worker
 * tells unasked arrives as an event.
 */
export abstract class AbstractWorkerClient extends AbstractEmitter<Record<string, [data: unknown]>> {
  protected readonly port: MessagePort | Worker;
  private readonly log: debug.Debugger;
  private readonly pendingCalls = new Map<number, (result: unknown) => void>();
  private messageIdCounter = 0;

  /** The name stands in the log: that of the class is lost in the build. */
  constructor(
    protected readonly worker: SharedWorker | Worker,
    private readonly name: string,
  ) {
    super();
    this.log = debug(name);
    this.port = 'port' in worker ? worker.port : worker;
    this.port.onmessage = ({ data }: MessageEvent<WorkerMessage>) => this.handleMessage(data);
    if ('port' in worker)
      worker.onerror = (error) => {
        this.log('Error in worker: %s', error.message);
        this.emit('error', [error]);
      };
  }

  /** Undefined when the worker does not answer. */
  invoke<Result>(methodName: string, ...methodArgs: unknown[]): Promise<Result | undefined> {
    const id = ++this.messageIdCounter;
    return new Promise((resolve) => {
      const timer = setTimeout(() => {
        this.pendingCalls.delete(id);
        console.error(`The worker of '${this.name}' did not answer the call of '${methodName}' within ${patience / 1000} seconds.`);
        resolve(undefined);
      }, patience);
      this.pendingCalls.set(id, (result) => {
        clearTimeout(timer);
        resolve(result as Result);
      });
      this.post({ methodName, methodArgs }, id);
    });
  }

  invokeWithoutReturn(methodName: string, ...methodArgs: unknown[]): void {
    this.post({ methodName, methodArgs });
  }

  private handleMessage(message: WorkerMessage): void {
    const { __message, __messageId } = message;
    this.log('received %s', __messageId ?? __message);
    if (__messageId === undefined) {
      this.emit(String(__message), [message]);
      return;
    }
    this.pendingCalls.get(__messageId)?.(__message);
    this.pendingCalls.delete(__messageId);
  }

  /** The arguments may hold documents and tokens: they stay out of the log. */
  private post(call: WorkerCall, id?: number): void {
    this.log('posting %s %s', id ?? '', call.methodName);
    this.port.postMessage({ ...(id && { __messageId: id }), __message: call });
  }
}
