/*
 * Listens on one engine for definitions that are deployed, undeployed or changed in their
 * executability, and passes the ids to the handlers. The identity is read inside subscribe(), so
 * call it again when the active user changes. Each call drops the subscriptions of the one before,
 * and dispose() drops the current ones.
 */
import type { Disposable } from '../../../base/AbstractEmitter';
import { DisposableStore } from '../../../base/DisposableStore';
import type { EngineNotificationMessage } from '../../../engine-client/notifications/EngineSocketIoSettings';
import type { EngineManager } from '../../../workbench/engines/EngineManager';

interface Handlers {
  deployed(processDefinitionIds: string[]): void;
  undeployed(processDefinitionIds: string[]): void;
  executableChanged(processModelId?: string): void;
}

/** What becomes of the definitions on an engine. */
export class DeploymentNotifications implements Disposable {
  private current = new DisposableStore();

  constructor(
    private readonly engines: EngineManager,
    private readonly engineUrl: string,
    private readonly handlers: Handlers,
  ) {}

  /** As the user who is active now, in place of the one before. */
  async subscribe(): Promise<void> {
    this.current.dispose();
    const subscriptions = new DisposableStore();
    // Set before the waiting below, so dispose() or a newer subscribe() can already reach this
    // store. The local name keeps late answers in the store of their own call.
    this.current = subscriptions;
    const { notification } = this.engines.getClient(this.engineUrl);
    const identity = this.engines.getIdentityForRequest(this.engineUrl);
    const { deployed, undeployed, executableChanged } = this.handlers;
    // Brings the three forms of the field to one list: "a" gives ["a"], ["a", "b"] stays as it is,
    // and a missing id gives [].
    const getIds = ({ processDefinitionId }: EngineNotificationMessage) => [processDefinitionId ?? []].flat();
    const pending = [
      notification.onProcessDeployed((message) => deployed(getIds(message)), { identity }),
      notification.onProcessUndeployed((message) => undeployed(getIds(message)), { identity }),
      notification.onProcessIsExecutableChanged(({ processModelId }) => executableChanged(processModelId), { identity }),
    ];
    // Each subscription is removed with the identity that made it, even if another user is active
    // by then.
    for (const subscription of await Promise.all(pending))
      subscriptions.add({ dispose: () => notification.removeSubscription(subscription, identity) });
  }

  dispose(): void {
    this.current.dispose();
  }
}
