/*
 * Holds the logins and providers of one window and keeps the logins fresh. A sign-in asks the
 * strategy for a user, stores the login, starts its timer in the shared worker and emits an event.
 * When the timer is due, the worker's message leads to refresh, where a browser lock lets one
 * window use the refresh token while the others wait for the result to arrive from outside. A
 * failed refresh either ends the login or starts a shorter timer. State is changed before the
 * event goes out, because listeners read it through serialize.
 */
import debug from 'debug';
import { delay, pick, withTimeout } from 'es-toolkit';
import { AbstractEmitter } from '../../base/AbstractEmitter';
import { assertNotNull } from '../../base/assertNotNull';
import { parseVersion, versionIsAtLeast } from '../engines/parseVersion';
import type { Halvek } from '../Halvek';
import {
  getUserLoginId,
  type OidcStrategy,
  type SignedInUser,
  type UserLogin,
  type UserLoginEvents,
  type UserLoginProvider,
  type UserLoginState,
} from './UserLogin';
import { UserLoginManagerWorkerClient } from './UserLoginManagerWorkerClient';

/**
 * What a caller has to give; the id and the support for refresh tokens are found out by the
 * manager.
 */
export type NewUserLoginProvider = Pick<UserLoginProvider, 'displayName' | 'oidcStrategyConfig'>;

/**
 * Reaching one of these versions is enough.
 */
const versionsWithRefreshToken = ['3.2.0-beta.4', '3.1.3'];
/**
 * Tested against both the code and the message of a failed refresh. A match signs the user out;
 * other failures count as passing and are tried again.
 */
const endOfLogin = /invalid_grant|login_required|interaction_required|consent_required/i;
/**
 * Tested against the message of a failed sign-in, which then gives undefined instead of an error.
 */
const gaveUp = /browser window was closed|login_required/i;
/** Milliseconds after which an authority counts as away. */
const reachLimit = 5000;
/** Milliseconds between two looks for an authority that is away. */
const authorityCheckDelay = 1000;
/**
 * Used for refreshes that the worker starts. Ten remaining checks mean up to eleven looks with ten
 * pauses, so at 5 seconds a look and 1 second a pause an absent authority is given up after about
 * 65 seconds.
 */
const authorityChecks = 10;
/** Milliseconds until a refresh that failed for a passing reason is tried again. */
const retryDelay = 30_000;

/** Signs users in and out, and renews their logins before they end. */
export class UserLoginManager extends AbstractEmitter<UserLoginEvents> {
  /**
   * Both arrays are replaced and not changed in place, so an array handed out earlier keeps its
   * content.
   */
  private userLogins: UserLogin[] = [];
  private userLoginProviders: UserLoginProvider[] = [];
  private worker: UserLoginManagerWorkerClient | null = null;
  /**
   * Refreshes that run in this window, by login id. Between windows the lock in claim does the
   * same work.
   */
  private readonly refreshPromises = new Map<string, Promise<UserLogin>>();
  private readonly log = debug('iam/UserLoginManager');

  constructor(
    private readonly halvek: Halvek,
    private readonly strategy: OidcStrategy,
  ) {
    super();
  }

  getUserLogins(): UserLogin[] {
    return this.userLogins;
  }

  findUserLogin(id: string): UserLogin | undefined {
    return this.userLogins.find((userLogin) => userLogin.id === id);
  }

  getUserLoginProviders(): UserLoginProvider[] {
    return this.userLoginProviders;
  }

  getUserLoginProviderByUserLogin({ providerId }: UserLogin): UserLoginProvider {
    const userLoginProvider = this.userLoginProviders.find(({ id }) => id === providerId);
    assertNotNull(userLoginProvider, 'userLoginProvider');
    return userLoginProvider;
  }

  /**
   * The id made here is dropped when the authority is already known, so callers must go on with
   * the returned record.
   */
  async registerUserLoginProvider({ displayName, oidcStrategyConfig }: NewUserLoginProvider): Promise<UserLoginProvider> {
    const provider = {
      id: this.halvek.getGuid('ulp-'),
      displayName,
      oidcStrategyConfig,
      authoritySupportsClientWithRefreshToken: await this.authoritySupportsClientWithRefreshToken(oidcStrategyConfig.authority),
    };
    return this.keepProvider(provider);
  }

  /**
   * Finds the provider by its authority and keeps its id, because logins point to it through
   * providerId. For an unknown authority the list keeps its content, but the event is still
   * emitted.
   */
  async updateUserLoginProvider({ displayName, oidcStrategyConfig }: NewUserLoginProvider): Promise<void> {
    const { authority } = oidcStrategyConfig;
    const authoritySupportsClientWithRefreshToken = await this.authoritySupportsClientWithRefreshToken(authority);
    // The list is read after the wait, so updates of several providers that run side by side don't
    // undo each other.
    this.userLoginProviders = this.userLoginProviders.map((provider) =>
      provider.oidcStrategyConfig.authority === authority
        ? { id: provider.id, displayName, oidcStrategyConfig, authoritySupportsClientWithRefreshToken }
        : provider,
    );
    this.emit('EVENT_USER_LOGIN_PROVIDER_UPDATED');
  }

  /** Any answer will do. */
  async checkIfAuthorityIsReachable(authority: string): Promise<boolean> {
    try {
      await withTimeout(() => this.halvek.http.request(getDiscoveryUrl(authority), 'HEAD', {}, null), reachLimit);
      return true;
    } catch (error) {
      this.log('The authority %s is not reachable: %s', authority, (error as Error).message);
      return false;
    }
  }

  async authoritySupportsClientWithRefreshToken(authority: string): Promise<boolean> {
    try {
      const askForInfo = () => this.halvek.http.getJson<{ version?: string }>(`${trimSlash(authority)}/application-info`);
      const { version } = await withTimeout(askForInfo, reachLimit);
      // A missing version ends the test here, before parseVersion would get undefined.
      return Boolean(version) && versionsWithRefreshToken.some((one) => versionIsAtLeast(parseVersion(version!), parseVersion(one)));
    } catch (error) {
      this.log('The authority %s does not tell its version: %s', authority, (error as Error).message);
      return false;
    }
  }

  async signin(provider: UserLoginProvider): Promise<UserLogin | undefined> {
    const { authority } = provider.oidcStrategyConfig;
    if (!(await this.checkIfAuthorityIsReachable(authority)))
      throw new Error(`Cannot perform sign-in, because no authority is running at ${authority}`);
    this.checkForRefreshTokens(provider);
    try {
      // The strategy has to be awaited inside the try block, or its failure would pass by the test
      // for a user who gave up.
      return this.addUserLogin(provider, await this.strategy.signin(provider));
    } catch (error) {
      if (gaveUp.test((error as Error).message)) return;
      throw error;
    }
  }

  /**
   * An authority that is away, one without a session and a failure all give null; the last is also
   * logged.
   */
  async signinSilent(provider: UserLoginProvider): Promise<UserLogin | null> {
    if (!(await this.checkIfAuthorityIsReachable(provider.oidcStrategyConfig.authority))) return null;
    this.checkForRefreshTokens(provider);
    try {
      const user = await this.strategy.signinSilentInitial(provider);
      return user && this.addUserLogin(provider, user);
    } catch (error) {
      this.log('Silent sign-in at %s failed: %s', provider.displayName, (error as Error).message);
      return null;
    }
  }

  /** Callers that come while a refresh runs get its result. */
  refresh(userLogin: UserLogin, remainingChecks = 0): Promise<UserLogin> {
    // A caller that joins a running refresh also takes over its number of checks; its own is
    // ignored. The entry goes away on success and on failure, so the next call starts anew.
    const refresh =
      this.refreshPromises.get(userLogin.id) ??
      this.performRefresh(userLogin, remainingChecks).finally(() => this.refreshPromises.delete(userLogin.id));
    this.refreshPromises.set(userLogin.id, refresh);
    return refresh;
  }

  /**
   * Asks the authority to end its session while the id token still verifies; otherwise the login
   * is removed here alone. A user who closes the window stays signed in.
   */
  async signout(userLogin: UserLogin): Promise<void> {
    const provider = this.getUserLoginProviderByUserLogin(userLogin);
    const { authority } = provider.oidcStrategyConfig;
    if (!(await this.checkIfAuthorityIsReachable(authority)))
      throw new Error(`Cannot perform sign-out, because no authority is running at ${authority}`);
    if (await this.validateToken(userLogin.idToken, authority)) {
      try {
        await this.strategy.signout(provider, userLogin);
      } catch (error) {
        const { message } = error as Error;
        if (/browser window was closed/i.test(message)) return;
        // The authority's refusal doesn't keep the user signed in here. Failures of another kind
        // reach the caller, and the login stays.
        if (!message.includes('Error while signout')) throw error;
        this.log('The authority could not sign %s out: %s', userLogin.displayName, message);
      }
    }
    this.forceSignout(userLogin);
  }

  /** Without the authority. */
  forceSignout(userLogin: UserLogin): void {
    // Without a worker this window has no timer to stop, and none is started just for that.
    this.worker?.stopAutoRefresh(userLogin);
    // The login must be gone before the event, since the mediator saves the list when it hears of
    // it.
    this.deleteUserLogin(userLogin);
    this.emit('EVENT_USER_LOGGED_OUT', [{ ...userLogin }]);
  }

  /** Asks every window to renew the login now. */
  triggerForceRefresh(userLogin: UserLogin): void {
    this.getWorker().triggerForceRefresh(userLogin);
  }

  recreateRefreshTimers(): void {
    for (const userLogin of this.userLogins) this.restartTimer(userLogin);
  }

  serialize(): UserLoginState {
    return { userLogins: this.userLogins, userLoginProviders: this.userLoginProviders };
  }

  /**
   * Replaces the whole state. Timers are started only where none exists, because another window
   * may have started them in the shared worker.
   */
  deserialize({ userLogins, userLoginProviders }: UserLoginState): void {
    this.userLogins = userLogins;
    this.userLoginProviders = userLoginProviders;
    for (const userLogin of userLogins) this.getWorker().startAutoRefreshIfNotExist(userLogin);
  }

  /**
   * The logins stay in memory; a later call that needs a timer connects to a new worker.
   */
  dispose(): void {
    this.worker?.disconnect();
    this.worker = null;
  }

  /** Started with the first login: most windows have none. */
  private getWorker(): UserLoginManagerWorkerClient {
    if (this.worker) return this.worker;
    const worker = new UserLoginManagerWorkerClient();
    // Both messages lead to a refresh. They name the login by its id, and this window looks up its
    // own record.
    for (const event of ['expiring', 'forceRefresh'])
      worker.on(event, (message) => void this.refreshFromWorkerEvent((message as { userLogin: Pick<UserLogin, 'id'> }).userLogin));
    this.worker = worker;
    return worker;
  }

  private async refreshFromWorkerEvent({ id }: Pick<UserLogin, 'id'>): Promise<void> {
    const userLogin = this.findUserLogin(id);
    if (!userLogin) return this.log('There is no login %s to refresh', id);
    // The failure ends here, since nobody awaits a refresh that the worker has asked for;
    // performRefresh has already dealt with the login.
    await this.refresh(userLogin, authorityChecks).catch((error: Error) => {
      this.log('Failed to refresh UserLogin for %s: %s', userLogin.displayName, error.message);
    });
  }

  private async performRefresh(given: UserLogin, remainingChecks: number): Promise<UserLogin> {
    // The caller may hold an older copy whose refresh token is used up, so the current record goes
    // first. The lock's name ends with the last 16 characters of the access token: after a refresh
    // brings a new token, the next one can be claimed under a new name.
    const userLogin = this.findUserLogin(given.id) ?? given;
    const provider = this.getUserLoginProviderByUserLogin(userLogin);
    // a refresh token is good for one use, and every window wants to use it
    const refreshed = await claim(`user-login/${userLogin.id}/${userLogin.accessToken.slice(-16)}`, async () => {
      try {
        // The timer is stopped after the wait, so it remains in place while the authority is away.
        await this.waitForAuthority(provider, remainingChecks);
        this.getWorker().stopAutoRefresh(userLogin);
        return this.updateUserLogin(userLogin, await this.strategy.refresh(provider, userLogin));
      } catch (error) {
        // The login is handled first, then the error goes on to claim, which gives the lock back.
        this.handleRefreshFailure(userLogin, error as Error);
        throw error;
      }
    });
    // Null means that another window has claimed this token. This one then returns the login it
    // has and looks again after 30 seconds.
    if (refreshed) return refreshed;
    this.getWorker().startAutoRefreshIfNotExist(userLogin, retryDelay); // in case that the other window is closed meanwhile
    return userLogin;
  }

  private async waitForAuthority({ oidcStrategyConfig: { authority } }: UserLoginProvider, remainingChecks: number): Promise<void> {
    // With 0 remaining checks, as in a direct call of refresh, the first failed look throws at
    // once.
    for (let checks = remainingChecks; !(await this.checkIfAuthorityIsReachable(authority)); checks--) {
      if (checks === 0) throw new Error(`Cannot perform refresh, because no authority is running at ${authority}`);
      await delay(authorityCheckDelay);
    }
  }

  private handleRefreshFailure({ id, accessToken }: UserLogin, error: Error & { error?: string }): void {
    const current = this.findUserLogin(id);
    // A changed access token means that a newer login has taken the place of the one that failed,
    // and a missing one that the user is gone. Neither must be signed out by this late failure.
    if (current?.accessToken !== accessToken) return; // signed out or refreshed in the meantime
    if (endOfLogin.test(`${error.error} ${error.message}`)) {
      // The logout event comes first and has the list saved; the failure event then tells why.
      this.forceSignout(current);
      this.emit('EVENT_USER_REFRESH_FAILED', [current]);
    } else this.restartTimer(current, retryDelay);
  }

  /** Another engine or window may have registered the authority in the meantime: then that record holds. */
  private keepProvider(provider: UserLoginProvider): UserLoginProvider {
    // The first record for an authority wins, and its id is the one that logins refer to.
    const { authority } = provider.oidcStrategyConfig;
    const known = this.userLoginProviders.find(({ oidcStrategyConfig }) => oidcStrategyConfig.authority === authority);
    if (!known) this.userLoginProviders = [...this.userLoginProviders, provider];
    return known ?? provider;
  }

  private addUserLogin(usedProvider: UserLoginProvider, user: SignedInUser): UserLogin {
    // The provider's id comes from the kept record, which may differ from the one used. With
    // provider ulp-1 and subject 42 the login's id becomes ulp-1/42.
    const userLogin = { ...user, providerId: this.keepProvider(usedProvider).id };
    return this.startUserLogin({ ...userLogin, id: getUserLoginId(userLogin) });
  }

  private updateUserLogin(older: UserLogin, user: SignedInUser): UserLogin {
    // The user may sign out while the authority answers, and storing the answer would bring the
    // login back. handleRefreshFailure finds no record then and leaves things as they are.
    if (!this.findUserLogin(older.id)) throw new Error(`${older.displayName} was signed out during the refresh.`);
    return this.startUserLogin({ ...user, ...pick(older, ['id', 'providerId']) }, true);
  }

  /** Takes the place of the user's login before it. */
  private startUserLogin(userLogin: UserLogin, isRefreshed = false): UserLogin {
    // Removing the same id first keeps one login for each user at a provider, also when somebody
    // signs in twice.
    this.deleteUserLogin(userLogin);
    this.userLogins = [...this.userLogins, userLogin];
    // a token that is born expired comes from a computer whose clock is wrong: it must not be renewed without a pause
    const isExpired = userLogin.expiresAt !== undefined && userLogin.expiresAt * 1000 <= Date.now();
    // Without a delay the worker goes by expiresAt; a login that has already ended waits 30
    // seconds.
    this.restartTimer(userLogin, isExpired ? retryDelay : undefined);
    this.emit('EVENT_USER_LOGGED_IN', [{ ...userLogin }, isRefreshed]);
    return userLogin;
  }

  private deleteUserLogin({ id }: UserLogin): void {
    this.userLogins = this.userLogins.filter((other) => other.id !== id);
  }

  private restartTimer(userLogin: UserLogin, delay?: number): void {
    // The start does nothing while a timer exists, so the old one has to be stopped for a new end
    // or delay to count.
    this.getWorker().stopAutoRefresh(userLogin);
    this.getWorker().startAutoRefreshIfNotExist(userLogin, delay);
  }

  /** The authority may have been updated since it was registered. This sign-in does not wait for that. */
  private checkForRefreshTokens(provider: UserLoginProvider): void {
    if (provider.authoritySupportsClientWithRefreshToken) return;
    // The question about the version answers false instead of failing. When support is found,
    // updateUserLoginProvider asks again and writes the flag.
    void this.authoritySupportsClientWithRefreshToken(provider.oidcStrategyConfig.authority).then((isSupported) => {
      if (isSupported) void this.updateUserLoginProvider(provider);
    });
  }

  /** Whether the authority still stands by this token. */
  private async validateToken(idToken: string | undefined, authority: string): Promise<boolean> {
    // A failure to load the discovery document reaches the caller of signout. Below, a missing,
    // expired or wrongly signed token gives false, as do keys that can't be loaded.
    const { jwks_uri } = await this.halvek.http.getJson<{ jwks_uri?: string }>(getDiscoveryUrl(authority));
    if (!jwks_uri) throw new Error('Failed to retrieve Open ID configuration.');
    const { createLocalJWKSet, jwtVerify } = await import('jose');
    try {
      await jwtVerify(idToken ?? '', createLocalJWKSet(await this.halvek.http.getJson(jwks_uri)));
      return true;
    } catch (error) {
      this.log('The id token is no longer valid: %s', (error as Error).message);
      return false;
    }
  }
}

/**
 * Takes off one slash at the end, so that joining a path doesn't double it.
 */
const trimSlash = (address: string): string => address.replace(/\/$/, '');
const getDiscoveryUrl = (authority: string): string => `${trimSlash(authority)}/.well-known/openid-configuration`;

/**
 * Runs the task in the first window that asks for it. The others get null: the result reaches them by itself. A claim is kept until the
 * window closes, since one that was busy may ask late. After a failure any window may try again.
 */
function claim<Result>(name: string, task: () => Promise<Result>): Promise<Result | null> {
  return new Promise((resolve, reject) => {
    // With ifAvailable the browser doesn't queue the request: it calls back with null when the
    // lock is held.
    void navigator.locks.request(name, { ifAvailable: true }, async (lock) => {
      if (!lock) return resolve(null);
      try {
        resolve(await task());
      } catch (error) {
        // Returning ends the callback and so frees the lock for the next window that tries.
        return reject(error);
      }
      // This promise never settles, which keeps the lock after a success. The caller has its
      // result already.
      await new Promise(() => {});
    });
  });
}
