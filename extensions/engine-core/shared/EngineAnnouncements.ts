import { DisposableStore } from '../../../base/DisposableStore';
import type { EngineNotificationMessage } from '../../../engine-client/notifications/EngineSocketIoSettings';
import type { SubscriptionMethod } from '../../../engine-client/notifications/subscriptions';
import type { EngineManager } from '../../../workbench/engines/EngineManager';

/** Hears what an engine announces, at most once each. */
export class EngineAnnouncements {
  private subscriptions = new DisposableStore();

  constructor(
    private readonly engines: EngineManager,
    private readonly engineUrl: string,
    private readonly methods: SubscriptionMethod[],
    private readonly onAnnounced: (method: SubscriptionMethod, message: EngineNotificationMessage) => void,
  ) {}

  /** They come for one identity: whoever follows them again does so as the user who is active now. */
  async follow(): Promise<void> {
    this.stop();
    const subscriptions = new DisposableStore();
    this.subscriptions = subscriptions;
    const { notification } = this.engines.getClient(this.engineUrl);
    const identity = this.engines.getIdentityForRequest(this.engineUrl);
    await Promise.all(
      this.methods.map(async (method) => {
        const subscription = await notification[method]((message) => this.onAnnounced(method, message), { identity });
        subscriptions.add({ dispose: () => notification.removeSubscription(subscription, identity) }); // at once, when stopped meanwhile
      }),
    );
  }

  stop(): void {
    this.subscriptions.dispose();
  }
}
