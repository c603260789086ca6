import { EngineClient } from '../../engine-client/EngineClient';
import type { Identity } from '../../engine-client/identity/Identity';
import type { Halvek } from '../Halvek';
import type { EngineManager } from './EngineManager';

/** The client of one engine, whose own connection tells whether the engine is online. */
export class EngineConnection {
  readonly client: EngineClient;
  /** The login that the connection has where the engine refuses the root access. */
  private login: string | null = null;
  /** The token of the root access, as it was when the connection last went by it. */
  private rootToken: string;
  private isRefusing = false;
  private refreshing: Promise<void> | null = null;
  private isDisposed = false;

  constructor(
    private readonly engineUrl: string,
    private readonly engines: EngineManager,
    private readonly events: Halvek['events'],
  ) {
    this.rootToken = engines.getRootAccessTokenForEngine(engineUrl);
    const getIdentity = () => this.getIdentity();
    this.client = new EngineClient(engineUrl, {
      // read at every attempt to connect: the user may have set another
      get userId() {
        return getIdentity().userId;
      },
      get token() {
        return getIdentity().token;
      },
    });
    const { applicationInfo } = this.client;
    applicationInfo.onConnected(async () => {
      this.isRefusing = false;
      await this.announce('EVENT_ENGINE_CONNECTION_CONNECTED');
      await this.signInSilently();
    });
    applicationInfo.onReconnected(() => this.announce('EVENT_ENGINE_RECONNECTED'));
    applicationInfo.onDisconnected(() => engines.emit('EVENT_ENGINE_CONNECTION_LOST', [{ url: engineUrl }]));
    applicationInfo.onRefused(() => this.tryOtherIdentity());
    applicationInfo.onRefused(async () => {
      await engines.getEngineInfo(engineUrl);
      await this.signInSilently();
    }, true); // once: whoever signs out there later wants to stay signed out
  }

  /** The engine answers, but accepts neither the root access nor the user. */
  get wantsLogin(): boolean {
    return this.isRefusing && !this.client.applicationInfo.connected;
  }

  /** A renewed login leaves the connection alone: whoever has to connect again reads the newest token. */
  followUser(): void {
    this.followRootAccess();
    const { applicationInfo } = this.client;
    const login = this.getActiveLogin();
    const hasOther = this.login !== null && this.login !== login;
    if (hasOther) this.login = login;
    if (hasOther || !applicationInfo.connected) applicationInfo.reconnect();
  }

  /** An engine does not end the connection of a token that the user has replaced or taken away since. */
  followRootAccess(): void {
    const rootToken = this.engines.getRootAccessTokenForEngine(this.engineUrl);
    if (rootToken === this.rootToken) return;
    this.rootToken = rootToken;
    if (!this.login) this.client.applicationInfo.reconnect();
  }

  dispose(): void {
    this.isDisposed = true;
    this.client.dispose();
  }

  private getIdentity(): Identity {
    return this.login ? this.engines.getIdentityForRequest(this.engineUrl) : this.engines.getRootAccessIdentityForEngine(this.engineUrl);
  }

  private getActiveLogin(): string | null {
    return this.engines.getCurrentActiveUser(this.engineUrl)?.id ?? null;
  }

  /** After the root access the user, who may be refused as well: then the connection tries again by itself, some seconds later. */
  private tryOtherIdentity(): void {
    this.login = this.login ? null : this.getActiveLogin();
    if (this.login) this.client.applicationInfo.reconnect();
    else if (!this.isRefusing) {
      this.isRefusing = true;
      this.engines.emit('EVENT_ENGINE_CONNECTION_LOST', [{ url: this.engineUrl }]); // who waits for the engine learns why
    }
  }

  private async announce(event: 'EVENT_ENGINE_CONNECTION_CONNECTED' | 'EVENT_ENGINE_RECONNECTED'): Promise<void> {
    this.events.emit('unspecifiedGlobalUpdate'); // its commands can be used already
    // one run at a time: an engine that comes back reports both its connection and its return
    this.refreshing ??= this.engines.getAndCacheEngineInfo(this.engineUrl).finally(() => {
      this.refreshing = null;
    });
    await this.refreshing;
    if (!this.isDisposed) this.engines.emit(event, [{ url: this.engineUrl }]);
  }

  private async signInSilently(): Promise<void> {
    await this.engines
      .attemptAutoLogin(this.engineUrl)
      .catch((error) => console.warn(`Auto-login for engine ${this.engineUrl} failed:`, error));
  }
}
