import type { IdentityAccessor } from '../identity/IdentityAccessor';
import { SocketConnection, type SocketIoCallback, type SocketIoSubscription } from './SocketConnection';

/** Keeps one realtime connection to an engine for each identity that listens to it. */
export class SocketIoManager {
  private readonly connections = new Map<string, SocketConnection>();

  constructor(private readonly engineUrl: string) {}

  async createSocketIoSubscription(
    accessor: IdentityAccessor,
    eventName: string,
    callback: SocketIoCallback,
    onlyReceiveOnce?: boolean,
  ): Promise<SocketIoSubscription> {
    await accessor.getIdentity();
    return this.createSocketIoSubscriptionSync(accessor, eventName, callback, onlyReceiveOnce);
  }

  /** Needs an identity that is there already. */
  createSocketIoSubscriptionSync(
    accessor: IdentityAccessor,
    eventName: string,
    callback: SocketIoCallback,
    onlyReceiveOnce?: boolean,
  ): SocketIoSubscription {
    this.offerIdentity(accessor);
    const connection = this.connections.get(accessor.getId()) ?? new SocketConnection(this.engineUrl, accessor);
    this.connections.set(accessor.getId(), connection);
    return connection.subscribe(eventName, callback, onlyReceiveOnce);
  }

  removeSocketIoSubscription(accessor: IdentityAccessor, subscription: SocketIoSubscription): void {
    this.connections.get(accessor.getId())?.unsubscribe(subscription);
  }

  /** Whoever signs in again comes with a new token: the connection of that user needs it when it has to connect again. */
  offerIdentity(accessor: IdentityAccessor): void {
    this.connections.get(accessor.getId())?.offerIdentity(accessor);
  }

  getSocketForIdentity(accessor: IdentityAccessor): SocketConnection | null {
    return this.connections.get(accessor.getId()) ?? null;
  }

  disconnectSocket(accessor: IdentityAccessor): void {
    this.connections.get(accessor.getId())?.close();
    this.connections.delete(accessor.getId());
  }

  dispose(): void {
    for (const connection of this.connections.values()) connection.close();
    this.connections.clear();
  }
}
