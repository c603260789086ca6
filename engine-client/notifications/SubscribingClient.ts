import { BaseClient, type ClientOptions } from '../http/BaseClient';
import type { IdentityLike } from '../identity/IdentityAccessor';
import type { SocketIoCallback, SocketIoSubscription } from './SocketConnection';
import { SocketIoManager } from './SocketIoManager';

/** A client that also listens to the engine, with clients that are given the same manager over the same connections. */
export class SubscribingClient extends BaseClient {
  constructor(
    engineUrl: string,
    identity?: IdentityLike,
    private readonly socketIoManager = new SocketIoManager(engineUrl),
    options?: ClientOptions,
  ) {
    super(engineUrl, identity, options);
  }

  /** Whether the engine is online, as far as the client's own identity knows: before its first subscription it doesn't. */
  override get connected(): boolean {
    return this.isSocketConnected();
  }

  isSocketConnected(identity?: IdentityLike): boolean {
    return this.socketIoManager.getSocketForIdentity(this.getAccessor(identity))?.connected ?? false;
  }

  disconnectSocket(identity?: IdentityLike): void {
    this.socketIoManager.disconnectSocket(this.getAccessor(identity));
  }

  /** Does not wait for the next attempt: the client's own identity has another token. */
  reconnect(): void {
    this.socketIoManager.getSocketForIdentity(this.identityAccessor)?.reconnect();
  }

  override dispose(): void {
    this.socketIoManager.dispose();
    super.dispose();
  }

  /** The events of the connection itself need an identity that is there already, and are subscribed to at once. */
  onConnected(callback: () => unknown, subscribeOnce?: boolean, identity?: IdentityLike): SocketIoSubscription {
    return this.subscribeSync('connect', callback, subscribeOnce, identity);
  }

  onDisconnected(callback: () => unknown, subscribeOnce?: boolean, identity?: IdentityLike): SocketIoSubscription {
    return this.subscribeSync('disconnect', callback, subscribeOnce, identity);
  }

  /** The engine is back after a loss; `onConnected` is told as well. */
  onReconnected(callback: () => unknown, subscribeOnce?: boolean, identity?: IdentityLike): SocketIoSubscription {
    return this.subscribeSync('reconnect', callback, subscribeOnce, identity);
  }

  /** The engine answers, but not to this identity. */
  onRefused(callback: () => unknown, subscribeOnce?: boolean, identity?: IdentityLike): SocketIoSubscription {
    return this.subscribeSync('refused', callback, subscribeOnce, identity);
  }

  /** Needs the identity that the subscription was made with. */
  removeSubscription(subscription: SocketIoSubscription, identity?: IdentityLike): void {
    this.socketIoManager.removeSocketIoSubscription(this.getAccessor(identity), subscription);
  }

  protected subscribe(eventName: string, callback: SocketIoCallback, subscribeOnce?: boolean, identity?: IdentityLike) {
    return this.socketIoManager.createSocketIoSubscription(this.getAccessor(identity), eventName, callback, subscribeOnce);
  }

  private subscribeSync(eventName: string, callback: SocketIoCallback, subscribeOnce?: boolean, identity?: IdentityLike) {
    return this.socketIoManager.createSocketIoSubscriptionSync(this.getAccessor(identity), eventName, callback, subscribeOnce);
  }
}
