import { delay } from 'es-toolkit/promise';
import { ExternalTaskApiClient, type PayloadFilter } from '../clients/ExternalTaskApiClient';
import type { ClientOptions } from '../http/BaseClient';
import type { Identity } from '../identity/Identity';
import { IdentityAccessor, type IdentityLike, type RetryableErrors } from '../identity/IdentityAccessor';
import { Logger } from '../logging/Logger';
import type { ExternalTask } from '../records/ExternalTask';
import {
  type ExecutionContext,
  ExternalTaskExecution,
  type ExternalTaskHandler,
  type HeartbeatKind,
  type WorkerErrorKind,
} from './ExternalTaskExecution';
import { renewExpiredIdentity } from './renewExpiredIdentity';

/** Times are in milliseconds. */
export interface ExternalTaskWorkerConfig {
  workerId?: string;
  identity?: IdentityLike;
  /** How many tasks it works on at the same time. */
  maxTasks?: number;
  /** How long it waits before it asks again when there was nothing to do. */
  idleTimeout?: number;
  /** How long the engine may wait for a task before it answers that there is none. */
  longpollingTimeout?: number;
  /** For how long nobody else gets a task. It is extended for as long as the handler works. */
  lockDuration?: number;
  payloadFilter?: PayloadFilter;
  logger?: Logger;
  retryableIdentityRefreshErrors?: RetryableErrors;
}

type ErrorHandler = (kind: WorkerErrorKind, error: unknown, task?: ExternalTask) => unknown;
type HeartbeatCallback = (kind: HeartbeatKind, externalTaskId?: string) => unknown;

/** Has the tasks of one topic done by a handler. It takes several at a time, and new ones when all of these have ended. */
export class ExternalTaskWorker {
  private readonly logger: Logger;
  private readonly context: ExecutionContext;
  private readonly executions = new Map<string, ExternalTaskExecution>();
  private polling: AbortController | null = null;
  private ownIdentity: IdentityAccessor | null = null;
  private errorHandler?: ErrorHandler;
  private heartbeatCallback?: HeartbeatCallback;

  constructor(
    private readonly engineUrl: string,
    topic: string,
    private readonly handler: ExternalTaskHandler,
    private readonly config: ExternalTaskWorkerConfig = {},
    options?: Pick<ClientOptions, 'fetch'>,
  ) {
    const { workerId = crypto.randomUUID(), lockDuration = 30_000, logger } = config;
    const identity = this.wrapIdentity(config.identity);
    this.logger = logger ?? new Logger('external_task_worker');
    this.context = {
      client: new ExternalTaskApiClient(engineUrl, identity, options),
      workerId,
      topic,
      lockDuration,
      identity,
      logger,
      reportError: this.reportError,
      reportHeartbeat: this.reportHeartbeat,
    };
  }

  get workerId(): string {
    return this.context.workerId;
  }

  get pollingIsActive(): boolean {
    return this.polling !== null;
  }

  /** Fails as long as there is none; `getIdentity` waits for it. */
  get identity(): Identity {
    return this.context.identity.getIdentityStatic();
  }

  set identity(identity: IdentityLike) {
    this.context.identity = this.wrapIdentity(identity);
  }

  getIdentity(): Promise<Identity> {
    return this.context.identity.getIdentity();
  }

  /** Tells the handler of every failure, also of those that the worker gets over by itself. */
  onWorkerError(handler: ErrorHandler): void {
    this.errorHandler = handler;
    this.context.identity.onError(this.reportError);
  }

  /** Shows that the worker is alive: the callback is told of every step. */
  onHeartbeat(callback: HeartbeatCallback): void {
    this.heartbeatCallback = callback;
  }

  getActiveExternalTasks(): string[] {
    return [...this.executions.keys()];
  }

  isExternalTaskBeingProcessed(externalTaskId: string): boolean {
    return this.executions.has(externalTaskId);
  }

  start(): void {
    if (this.polling) return;
    this.polling = new AbortController();
    void this.poll(this.polling.signal);
  }

  /** What the handlers that are still running give is ignored. The engine hands their tasks out again when the locks have expired. */
  stop(): void {
    this.polling?.abort();
    this.polling = null;
    for (const id of this.executions.keys()) this.abortExternalTaskIfPresent(id);
  }

  abortExternalTaskIfPresent(externalTaskId: string): void {
    this.executions.get(externalTaskId)?.abort();
    this.executions.delete(externalTaskId);
  }

  dispose(): void {
    this.stop();
    this.ownIdentity?.dispose();
  }

  private async poll(signal: AbortSignal): Promise<void> {
    const { idleTimeout = 500 } = this.config;
    const wait = (duration: number) => delay(duration, { signal }).catch(() => {}); // until the time is over or the worker is stopped
    let failures = 0;
    while (!signal.aborted) {
      this.reportHeartbeat('fetchAndLock');
      let tasks: ExternalTask[] = [];
      try {
        tasks = await this.fetchTasks(signal);
        failures = 0;
      } catch (error) {
        if (signal.aborted) return;
        this.logger.error('Failed to fetch and lock External Tasks.', { err: error, engineUrl: this.engineUrl });
        await renewExpiredIdentity(error, this.context.identity, this.logger, 'Fetch and Lock will continue.');
        failures++;
        this.reportError('fetchAndLock', error);
        await wait(getRetryDelay(failures));
      }
      if (tasks.length === 0 && idleTimeout > 0) await wait(idleTimeout);
      if (signal.aborted) return;
      const executions = tasks.map((task) => this.execute(task));
      this.reportHeartbeat('fetchAndLock');
      await Promise.all(executions);
    }
  }

  private fetchTasks(signal: AbortSignal): Promise<ExternalTask[]> {
    const { client, workerId, topic, lockDuration, identity } = this.context;
    const { maxTasks = 10, longpollingTimeout = 10_000, payloadFilter } = this.config;
    return client.fetchAndLockExternalTasks(workerId, topic, maxTasks, longpollingTimeout, lockDuration, payloadFilter, identity, signal);
  }

  private async execute(task: ExternalTask): Promise<void> {
    try {
      const execution = new ExternalTaskExecution(task, this.handler, this.context);
      this.executions.set(task.id, execution);
      await execution.execute();
    } catch (error) {
      this.reportError('unprocessableExternalTask', error, task);
      this.logger.warn(`External Task ${task.id} could not be processed.`, { err: error });
    } finally {
      this.executions.delete(task.id);
    }
  }

  /** An accessor that is given may serve others too, and stays when the worker goes. */
  private wrapIdentity(identity?: IdentityLike): IdentityAccessor {
    const { logger, retryableIdentityRefreshErrors } = this.config;
    const accessor = IdentityAccessor.wrap(identity, this.engineUrl, logger, retryableIdentityRefreshErrors);
    this.ownIdentity?.dispose();
    this.ownIdentity = accessor === identity ? null : accessor;
    if (this.errorHandler) accessor.onError(this.reportError);
    return accessor;
  }

  private readonly reportError = (...args: Parameters<ErrorHandler>) => this.call(this.errorHandler, args);
  private readonly reportHeartbeat = (...args: Parameters<HeartbeatCallback>) => this.call(this.heartbeatCallback, args);

  /** What fails in a callback must not end the worker. */
  private call<Args extends unknown[]>(callback: ((...args: Args) => unknown) | undefined, args: Args): void {
    (async () => callback?.(...args))().catch((error) => {
      this.logger.error('Error while executing a callback of the external task worker', { err: error });
    });
  }
}

/** 2, 4, 8, 16 and then 30 seconds. The first ones vary a little, so that workers which failed together do not all come back at once. */
function getRetryDelay(failures: number): number {
  return Math.min(2 ** failures * 1000 + 30 * (1 + Math.floor(Math.random() * 10)), 30_000);
}
