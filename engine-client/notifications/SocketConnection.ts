import type { Socket } from 'socket.io-client';
import { UnauthorizedError } from '../errors/errors';
import { readExpirationTime, rootAccessIdentity } from '../identity/Identity';
import type { IdentityAccessor } from '../identity/IdentityAccessor';
import { Logger } from '../logging/Logger';
import { EngineSocketIoSettings } from './EngineSocketIoSettings';

export interface SocketIoSubscription {
  id: string;
  eventName: string;
  onlyReceiveOnce?: boolean;
}

// biome-ignore lint/suspicious/noExplicitAny: what an event brings is known to its subscriber
export type SocketIoCallback = (...args: any[]) => unknown;

interface Entry {
  callback: SocketIoCallback;
  subscription: SocketIoSubscription;
}

const logger = new Logger('engine-client:socket-io-manager');
const retryDelay = 5000;

/** The realtime connection of one identity. Subscriptions belong to it, not to the socket: they outlive every loss and every token. */
export class SocketConnection {
  /** Null until its library is loaded. */
  private socket: Socket | null = null;
  private isClosed = false;
  private readonly subscriptions = new Map<string, Map<string, Entry>>();
  /** What subscribers know. A connection that is replaced counts as there until the next one fails. */
  private state: 'new' | 'connected' | 'lost' = 'new';
  private retryTimeout?: ReturnType<typeof setTimeout>;

  constructor(
    engineUrl: string,
    private accessor: IdentityAccessor,
  ) {
    if (typeof accessor.getIdentitySync()?.token !== 'string') throw new UnauthorizedError('No auth token provided!');
    this.accessor.onNewIdentity(this.reconnectWithNewIdentity);
    void this.connect(engineUrl);
  }

  get connected(): boolean {
    return this.socket?.connected ?? false;
  }

  subscribe(eventName: string, callback: SocketIoCallback, onlyReceiveOnce?: boolean): SocketIoSubscription {
    const subscription = { id: crypto.randomUUID(), eventName, onlyReceiveOnce };
    const entries = this.subscriptions.get(eventName) ?? new Map<string, Entry>();
    this.subscriptions.set(eventName, entries.set(subscription.id, { subscription, callback }));
    return subscription;
  }

  unsubscribe({ eventName, id }: SocketIoSubscription): void {
    this.subscriptions.get(eventName)?.delete(id);
  }

  /** Takes over a newer token of the same user. Which token the root access has is known to who made the client. */
  offerIdentity(accessor: IdentityAccessor): void {
    if (accessor.getId() === rootAccessIdentity.userId) return;
    const offered = accessor.getIdentitySync()?.token;
    const current = this.accessor.getIdentitySync()?.token;
    if (!offered || !current || offered === current || !isNewer(offered, current)) return;
    this.accessor.removeOnNewIdentityListener(this.reconnectWithNewIdentity);
    this.accessor = accessor;
    this.accessor.onNewIdentity(this.reconnectWithNewIdentity);
    if (!this.connected) this.reconnect();
  }

  reconnect(): void {
    clearTimeout(this.retryTimeout);
    this.socket?.disconnect().connect();
  }

  close(): void {
    this.isClosed = true;
    clearTimeout(this.retryTimeout);
    this.accessor.removeOnNewIdentityListener(this.reconnectWithNewIdentity);
    this.subscriptions.clear();
    this.socket?.disconnect();
  }

  private readonly reconnectWithNewIdentity = () => {
    logger.info(`Recreating socket.io connection for identity ${this.accessor.getIdentityStatic().userId || this.accessor.getId()}`);
    this.reconnect();
  };

  private async connect(engineUrl: string): Promise<void> {
    const { io } = await import('socket.io-client'); // with the first engine: not every window has one
    if (this.isClosed) return;
    const getIdentity = () => this.accessor.getIdentityStatic();
    const { address, path } = getAddress(engineUrl);
    this.socket = io(address, {
      path,
      forceNew: true,
      withCredentials: true,
      // read again at every attempt to connect, which so goes out with the newest token
      extraHeaders: {
        get Authorization() {
          return getIdentity().token;
        },
        get userId() {
          return getIdentity().userId;
        },
      },
    });
    this.socket.on('connect', () => this.reportConnect());
    this.socket.on('disconnect', (reason) => {
      if (reason !== 'io client disconnect') this.reportLoss(reason); // else it was our own doing
    });
    this.socket.on('connect_error', ({ message }) => {
      if (!this.socket?.active) this.dispatch('refused', []);
      this.reportLoss(message);
    });
    this.socket.onAny((eventName: string, ...args: unknown[]) => this.dispatch(eventName, args));
  }

  private reportConnect(): void {
    clearTimeout(this.retryTimeout);
    this.dispatch('connect', []);
    if (this.state === 'lost') this.dispatch('reconnect', []);
    this.state = 'connected';
  }

  private reportLoss(reason: string): void {
    if (this.state === 'connected') {
      this.state = 'lost';
      this.dispatch('disconnect', [reason]);
    }
    this.retryLater();
  }

  /** The socket tries again by itself after a loss, but not when the engine refused or ended the connection. */
  private retryLater(): void {
    if (this.socket?.active) return;
    clearTimeout(this.retryTimeout);
    this.retryTimeout = setTimeout(async () => {
      // the token may have ended while the computer slept, and the timer that renews it with it; a new one reconnects by itself
      await this.accessor.getIdentity().catch(() => {});
      if (!this.isClosed && !this.socket?.active) this.reconnect();
    }, retryDelay);
  }

  private dispatch(eventName: string, args: unknown[]): void {
    const entries = this.subscriptions.get(eventName);
    for (const { callback, subscription } of [...(entries?.values() ?? [])]) {
      if (!entries?.has(subscription.id)) continue; // removed by a callback before it
      if (subscription.onlyReceiveOnce) this.unsubscribe(subscription);
      (async () => callback(...args))().catch((error) => {
        logger.error('Error while executing socket.io callback', { err: error, eventName });
      });
    }
  }
}

/** The namespace lies at the engine's host, the connection itself below the path of the engine. */
function getAddress(engineUrl: string): { address: string; path: string } {
  const [, host = engineUrl, path = ''] = /^(\w+:\/\/[^/]*)(.*)$/.exec(engineUrl) ?? [];
  return { address: `${host}/${EngineSocketIoSettings.namespace}`, path: `${path}/socket.io` };
}

/** Of two tokens the one that ends later is the newer one; what has no end is as new as its use. */
function isNewer(offered: string, current: string): boolean {
  return readExpirationTime(offered) >= readExpirationTime(current);
}
