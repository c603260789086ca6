import { BaseClient } from '../http/BaseClient';
import type { IdentityLike } from '../identity/IdentityAccessor';

/** Reports to the engine what became of its external tasks. */
export class ExternalTaskApiClient extends BaseClient {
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
