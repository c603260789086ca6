import { BadRequestError } from '../errors/errors';
import { Logger } from '../logging/Logger';
import { fetchClientCredentialsIdentity, getConfigurationHash, isClientCredentialsConfig } from './clientCredentials';
import { isNetworkError } from './executeWithRetry';
import { type ClientCredentialsConfig, type Identity, readExpirationTime, rootAccessIdentity } from './Identity';

/** A fixed identity, a function that gets one, or what is needed to ask the authority for one. */
export type IdentityLike = Identity | IdentityGetter | ClientCredentialsConfig | IdentityAccessor;

type IdentityGetter = () => Promise<Identity>;
type IdentityListener = (identity: Identity) => unknown;
export type RetryableErrors = readonly string[] | ((error: unknown) => boolean);

const longestTimerDelay = 2147483647;
const firstFetchLimit = 30_000;
const firstFetchRetryDelay = 5000;
const shortestRefreshDelay = 5000;

const accessorsOfCalls = new WeakMap<object, IdentityAccessor>();

/** Gives the current identity, whatever its source, and gets a new token before the old one ends. */
export class IdentityAccessor {
  private readonly id: string;
  private latestIdentity: Identity | null = null;
  private readonly identityGetter: IdentityGetter | null = null;
  /** In milliseconds since 1970; 0 when the token doesn't end or is no readable one. */
  private expirationTimeInMs = 0;
  private nextRefresh = Number.POSITIVE_INFINITY;
  private readonly baseMinRefreshTimeInMs: number = 300_000;
  private refreshFailure: unknown = null;
  private refreshTimeout?: ReturnType<typeof setTimeout>;
  private refreshing: Promise<void> | null = null;
  private refreshesByItself = false;
  private readonly newIdentityCallbacks = new Set<IdentityListener>();
  private onErrorHandler: (kind: 'identityRefresh', error: unknown) => void = () => {};
  private disposed = false;
  private endWaiting = () => {};
  private readonly disposal = new Promise<void>((resolve) => {
    this.endWaiting = resolve;
  });

  constructor(
    identity: Identity | IdentityGetter | ClientCredentialsConfig = rootAccessIdentity,
    private readonly logger = new Logger('engine-client:identity-accessor'),
    private readonly retryableIdentityRefreshErrors?: RetryableErrors,
  ) {
    if (typeof identity === 'function') {
      this.identityGetter = identity;
      this.id = crypto.randomUUID();
    } else if (isClientCredentialsConfig(identity)) {
      this.identityGetter = () => fetchClientCredentialsIdentity(identity);
      this.id = getConfigurationHash(identity);
      this.baseMinRefreshTimeInMs = identity.baseMinRefreshTimeInMs || this.baseMinRefreshTimeInMs;
    } else {
      this.latestIdentity = identity;
      this.id = identity.userId || crypto.randomUUID();
    }
  }

  /** An accessor that refreshes its token until it is disposed; one that is given comes back as it is. */
  static wrap(identity?: IdentityLike | null, engineUrl?: string, logger?: Logger, retryableErrors?: RetryableErrors): IdentityAccessor {
    const accessor = IdentityAccessor.create(identity, engineUrl, logger, retryableErrors);
    if (accessor !== identity) accessor.initialize();
    return accessor;
  }

  /**
   * The accessor of an identity that came with a single call. Calls with the same identity share it and so its token; nobody has to
   * dispose it, since it runs a timer only while somebody waits for new tokens.
   */
  static forCall(identity: IdentityLike, engineUrl: string): IdentityAccessor {
    const known = accessorsOfCalls.get(identity);
    if (known && !known.refreshFailure) return known;
    const accessor = IdentityAccessor.create(identity, engineUrl);
    accessorsOfCalls.set(identity, accessor);
    return accessor;
  }

  private static create(identity?: IdentityLike | null, engineUrl?: string, logger?: Logger, retryableErrors?: RetryableErrors) {
    if (identity instanceof IdentityAccessor) return identity;
    if (identity && isClientCredentialsConfig(identity)) identity.engineUrl ??= engineUrl;
    else if (identity && typeof identity !== 'function' && !identity.token) throw createInvalidIdentityError(identity);
    return new IdentityAccessor(identity ?? undefined, logger, retryableErrors);
  }

  initialize(): void {
    this.refreshesByItself = true;
    if (this.identityGetter) void this.refresh();
  }

  /** Identities with the same id share one realtime connection. */
  getId(): string {
    return this.id;
  }

  async getIdentity(): Promise<Identity> {
    const isDue = !this.latestIdentity || Date.now() >= Math.min(this.nextRefresh, this.expirationTimeInMs || Number.POSITIVE_INFINITY);
    if (this.identityGetter && isDue && !this.refreshFailure && !this.disposed) await Promise.race([this.refresh(), this.disposal]);
    if (this.latestIdentity) return this.latestIdentity;
    if (this.disposed) throw new Error('The engine client was disposed before its identity was available.');
    if (!this.refreshFailure) throw new Error('The identity for the engine could not be fetched: the network failed. Please try again.');
    throw new Error('Identity refresh failed critically and wont be refreshed anymore.', { cause: this.refreshFailure });
  }

  getIdentitySync(): Identity | null {
    return this.latestIdentity;
  }

  getIdentityStatic(): Identity {
    if (!this.latestIdentity) throw new Error('Identity not yet initialized');
    return this.latestIdentity;
  }

  canIdentityBeRefreshed(): boolean {
    return this.identityGetter !== null && this.expirationTimeInMs > 0 && !this.refreshFailure && !this.disposed;
  }

  async forceImmediateIdentityRefresh(): Promise<void> {
    if (this.identityGetter) await this.refresh();
  }

  onNewIdentity(listener: IdentityListener): void {
    this.newIdentityCallbacks.add(listener);
    this.startTimer();
  }

  removeOnNewIdentityListener(listener: IdentityListener): void {
    this.newIdentityCallbacks.delete(listener);
    this.startTimer();
  }

  onError(handler: (kind: 'identityRefresh', error: unknown) => void): void {
    this.onErrorHandler = handler;
  }

  getBaseMinRefreshTimeInMs(): number {
    return this.baseMinRefreshTimeInMs;
  }

  dispose(): void {
    this.disposed = true;
    clearTimeout(this.refreshTimeout);
    this.endWaiting();
  }

  /** Callers that come while a fetch runs get its result. */
  private refresh(): Promise<void> {
    clearTimeout(this.refreshTimeout);
    this.refreshing ??= this.fetchIdentity().finally(() => {
      this.refreshing = null;
      this.planNextRefresh();
    });
    return this.refreshing;
  }

  private async fetchIdentity(): Promise<void> {
    this.refreshFailure = null;
    this.logger.debug('Fetching new identity');
    const begin = Date.now();
    while (!this.disposed) {
      try {
        this.latestIdentity = await this.identityGetter!();
        this.logger.trace('New Identity fetched');
        this.expirationTimeInMs = readExpirationTime(this.latestIdentity.token);
        if (this.latestIdentity.token !== rootAccessIdentity.token) this.publish(this.latestIdentity);
        return;
      } catch (error) {
        this.logger.error('Error while refreshing identity', { err: error });
        this.onErrorHandler('identityRefresh', error);
        if (!this.isErrorRetryable(error)) this.refreshFailure = error ?? new Error('Unknown failure');
        // with an older identity at hand the next regular refresh is soon enough; without one callers are waiting
        if (this.refreshFailure || this.latestIdentity || Date.now() - begin > firstFetchLimit) return;
        await new Promise((resolve) => {
          this.refreshTimeout = setTimeout(resolve, firstFetchRetryDelay);
        });
      }
    }
  }

  private publish(identity: Identity): void {
    for (const listener of this.newIdentityCallbacks) {
      (async () => listener(identity))().catch((error) => {
        this.logger.warn('Error while publishing new identity to listeners', { err: error });
      });
    }
  }

  private isErrorRetryable(error: unknown): boolean {
    if (!(error as Partial<Error> | undefined)?.message) return true;
    const { retryableIdentityRefreshErrors: retryable } = this;
    return typeof retryable === 'function' ? retryable(error) : isNetworkError(error, retryable);
  }

  private planNextRefresh(): void {
    if (this.refreshFailure) this.logger.error("Identity refresh failed critically and won't be refreshed anymore.");
    this.nextRefresh = Number.POSITIVE_INFINITY;
    if (!this.canIdentityBeRefreshed()) return;
    this.nextRefresh = Date.now() + this.getRefreshDelay();
    this.logger.debug(`Current Identity will expire at ${toIsoText(this.expirationTimeInMs)}`);
    this.logger.debug(`Next Refresh will be performed at ${toIsoText(this.nextRefresh)}`);
    this.startTimer();
  }

  private getRefreshDelay(): number {
    const base = this.getBaseMinRefreshTimeInMs();
    const remaining = this.expirationTimeInMs - Date.now();
    const delay = Math.max(remaining - base, base);
    // a token with a short life would end before the base time has passed
    if (remaining > 0 && delay >= remaining) return Math.max(remaining / 2, shortestRefreshDelay);
    return Math.min(delay, longestTimerDelay);
  }

  private startTimer(): void {
    if (this.refreshing !== null) return;
    clearTimeout(this.refreshTimeout);
    const isWanted = this.refreshesByItself || this.newIdentityCallbacks.size > 0;
    if (!isWanted || !this.canIdentityBeRefreshed()) return;
    this.refreshTimeout = setTimeout(() => void this.refresh(), Math.max(this.nextRefresh - Date.now(), 0));
  }
}

function toIsoText(time: number): string {
  return new Date(time).toISOString();
}

function createInvalidIdentityError(identity: object): Error {
  const error = new BadRequestError("The given identity is invalid. Required property 'token' is missing.");
  error.additionalInformation = { configuredIdentity: identity };
  return error;
}
