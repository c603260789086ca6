import type { ExternalTaskError } from '../external-tasks/ExternalTaskError';
import { BaseClient } from '../http/BaseClient';
import type { IdentityLike } from '../identity/IdentityAccessor';
import type { ExternalTask } from '../records/ExternalTask';
import { mapExternalTask, type Raw } from '../records/mappers';

/** What a worker asks of the engine, and what it reports about its tasks. */
export class ExternalTaskApiClient extends BaseClient {
  async getAllDeployedTopics(identity?: IdentityLike): Promise<unknown> {
    return this.send('GET', 'getAllDeployedTopics', { identity });
  }

  /** The engine holds back its answer until there is a task, but no longer than `longPollingTimeout`. Durations are in milliseconds. */
  async fetchAndLockExternalTasks(
    workerId: string,
    topicName: string,
    maxTasks: number,
    longPollingTimeout: number,
    lockDuration: number,
    payloadFilter?: PayloadFilter,
    identity?: IdentityLike,
    signal?: AbortSignal,
  ): Promise<ExternalTask[]> {
    const body = { workerId, topicName, maxTasks, longPollingTimeout, lockDuration, payloadFilter: payloadFilter?.toString() };
    return (await this.send<Raw[]>('POST', 'fetchAndLockExternalTasks', { body, identity, signal })).map(mapExternalTask);
  }

  async extendLock(
    workerId: string,
    externalTaskId: string,
    additionalDuration: number,
    identity?: IdentityLike,
    signal?: AbortSignal,
  ): Promise<void> {
    await this.send('PUT', 'extendExternalTaskLock', { ids: { externalTaskId }, body: { workerId, additionalDuration }, identity, signal });
  }

  async handleError(
    workerId: string,
    externalTaskId: string,
    error: ExternalTaskError,
    identity?: IdentityLike,
    signal?: AbortSignal,
  ): Promise<void> {
    await this.send('PUT', 'finishExternalTaskWithError', { ids: { externalTaskId }, body: { workerId, error }, identity, signal });
  }

  async finishExternalTask(
    workerId: string,
    externalTaskId: string,
    result: unknown,
    identity?: IdentityLike,
    signal?: AbortSignal,
  ): Promise<void> {
    await this.send('PUT', 'finishExternalTask', { ids: { externalTaskId }, body: { workerId, result }, identity, signal });
  }
}

/** Tells the engine by their payload which tasks a worker takes. It travels as its text. */
export interface PayloadFilter {
  toString(): string;
}
