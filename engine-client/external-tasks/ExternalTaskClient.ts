import { BaseClient } from '../http/BaseClient';
import type { ExternalTaskHandler } from './ExternalTaskExecution';
import type { ExternalTaskWorker, ExternalTaskWorkerConfig } from './ExternalTaskWorker';

/** Makes workers for the tasks that the engine leaves to other programs. */
export class ExternalTaskClient extends BaseClient {
  /** The worker begins with its `start`, and is its owner's to dispose. */
  async subscribeToExternalTaskTopic(
    topic: string,
    handler: ExternalTaskHandler,
    config: ExternalTaskWorkerConfig = {},
  ): Promise<ExternalTaskWorker> {
    const { ExternalTaskWorker } = await import('./ExternalTaskWorker'); // few programs have one
    const identity = config.identity ?? this.identityAccessor;
    return new ExternalTaskWorker(this.engineUrl, topic, handler, { ...config, identity }, { fetch: this.options.fetch });
  }
}
