import { delay } from 'es-toolkit/promise';
import type { ExternalTaskApiClient } from '../clients/ExternalTaskApiClient';
import { ErrorCodes } from '../errors/ErrorCodes';
import type { IdentityAccessor } from '../identity/IdentityAccessor';
import { Logger } from '../logging/Logger';
import type { ExternalTask } from '../records/ExternalTask';
import { createExternalTaskError, isFailure } from './ExternalTaskError';
import { renewExpiredIdentity } from './renewExpiredIdentity';

/**
 * Does the work of one task. What it gives is the task's result, unless that is an error; with nothing at all the task stays open, for
 * somebody else to finish. When the signal is raised, nobody waits for the outcome any more.
 */
// biome-ignore lint/suspicious/noExplicitAny: what a topic's tasks bring is known to its handler
export type ExternalTaskHandler = (payload: any, task: ExternalTask, signal: AbortSignal) => unknown;

export type WorkerErrorKind =
  'fetchAndLock' | 'unprocessableExternalTask' | 'processExternalTask' | 'finishExternalTask' | 'extendLock' | 'identityRefresh';
export type HeartbeatKind = 'fetchAndLock' | 'processExternalTask' | 'finishExternalTask' | 'handleError' | 'extendLock';

/** What the executions of a worker share. */
export interface ExecutionContext {
  readonly client: ExternalTaskApiClient;
  readonly workerId: string;
  readonly topic: string;
  readonly lockDuration: number;
  /** Read at every request: the worker may get another one while tasks are running. */
  identity: IdentityAccessor;
  readonly logger?: Logger;
  reportError(kind: WorkerErrorKind, error: unknown, task: ExternalTask): void;
  reportHeartbeat(kind: HeartbeatKind, externalTaskId: string): void;
}

/** One locked task: runs its handler, keeps the lock meanwhile and tells the engine the outcome. */
export class ExternalTaskExecution {
  private readonly abortController = new AbortController();
  private readonly logger: Logger;
  private extensionTimeout?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly task: ExternalTask,
    private readonly handler: ExternalTaskHandler,
    private readonly context: ExecutionContext,
  ) {
    const { workerId, topic, logger } = context;
    this.logger = logger ?? new Logger('external_task_execution', { workerId, externalTaskId: task.id, topic });
  }

  get disposed(): boolean {
    return this.abortController.signal.aborted;
  }

  async execute(): Promise<void> {
    const { task, context, logger } = this;
    this.scheduleLockExtension();
    context.reportHeartbeat('processExternalTask', task.id);
    try {
      const outcome = await this.runHandler();
      this.cancelLockExtension();
      if (outcome !== undefined && outcome !== null) await this.processResult(outcome);
    } catch (error) {
      if (this.disposed) return;
      logger.error(`Error raised for external task '${task.id}' with topic '${context.topic}': `, { err: error });
      await this.evaluateFailure('processExternalTask', error);
      await this.reportFailure(error);
    }
    this.dispose();
  }

  abort(): void {
    this.logger.debug(`Abort Signal has been triggered for External Task Executor ${this.task.id}`);
    this.dispose();
  }

  dispose(): void {
    if (this.disposed) return;
    this.logger.debug(`Disposong Executor for External Task ${this.task.id}`);
    this.cancelLockExtension();
    this.abortController.abort();
  }

  /** Gives nothing as soon as the execution is aborted, whatever the handler makes of the signal. */
  private runHandler(): Promise<unknown> {
    const { signal } = this.abortController;
    const abort = new Promise<void>((resolve) => signal.addEventListener('abort', () => resolve()));
    return Promise.race([abort, (async () => this.handler(this.task.payload, this.task, signal))()]);
  }

  private async processResult(result: unknown): Promise<void> {
    const { task, context, logger } = this;
    logger.trace(`Processing External Task Result ${task.id}`);
    if (isFailure(result)) {
      logger.trace(`External Task Result ${task.id} is an error. The task will be finished as failed.`);
      return this.reportFailure(result);
    }
    await this.sendOutcome(() => {
      context.reportHeartbeat('finishExternalTask', task.id);
      logger.trace(`Finishing ${task.id} regularly.`);
      return context.client.finishExternalTask(context.workerId, task.id, result, context.identity, this.abortController.signal);
    });
  }

  private async reportFailure(failure: unknown): Promise<void> {
    const { task, context, logger } = this;
    await this.sendOutcome(() => {
      logger.trace(`Reporting Error for External Task ${task.id} to Engine`);
      context.reportHeartbeat('handleError', task.id);
      // without the signal: a report that is on its way outlives the worker
      return context.client.handleError(context.workerId, task.id, createExternalTaskError(failure), context.identity);
    });
  }

  private async sendOutcome(send: () => Promise<void>): Promise<void> {
    while (!this.disposed) {
      try {
        return await send();
      } catch (error) {
        if (!(await this.evaluateFailure('finishExternalTask', error))) return;
        await delay(1000);
      }
    }
  }

  private scheduleLockExtension(): void {
    clearTimeout(this.extensionTimeout);
    if (this.disposed) return;
    this.logger.trace(`Starting automatic Lock extension for External Task ${this.task.id}`);
    this.extensionTimeout = setTimeout(() => void this.extendLock(), Math.max(this.context.lockDuration - 5000, 1000));
  }

  private cancelLockExtension(): void {
    if (this.extensionTimeout === undefined) return;
    this.logger.debug(`Disposing automatic Lock Extension for External Task ${this.task.id}`);
    clearTimeout(this.extensionTimeout);
    this.extensionTimeout = undefined;
  }

  private async extendLock(): Promise<void> {
    const { task, context, logger } = this;
    context.reportHeartbeat('extendLock', task.id);
    logger.debug(`Extending Lock on External Task ${task.id}`);
    try {
      await context.client.extendLock(context.workerId, task.id, context.lockDuration, context.identity, this.abortController.signal);
    } catch (error) {
      if (await this.evaluateFailure('extendLock', error)) {
        await delay(500);
        if (!this.disposed) return this.extendLock();
      }
    }
    this.scheduleLockExtension();
  }

  /** Tells whether to try again. */
  private async evaluateFailure(kind: WorkerErrorKind, error: unknown): Promise<boolean> {
    if (this.disposed) return false;
    const { task, context, logger } = this;
    context.reportError(kind, error, task);
    // a handler may fail with the conflict of another service: that says nothing about the task
    if (kind !== 'processExternalTask' && (Object(error) as { code?: unknown }).code === ErrorCodes.ConflictError) {
      const reason = 'because the task has already been finished. Aborting now, since there is nothing more to do here.';
      logger.warn(`Failed to run ${kind} for External Task ${task.id} ${reason}`);
      this.abort();
      return false;
    }
    logger.warn(`An error occured while executing ${kind} for External Task ${task.id}`, { err: error });
    return renewExpiredIdentity(error, context.identity, logger, 'Retrying to process External Task now.');
  }
}
