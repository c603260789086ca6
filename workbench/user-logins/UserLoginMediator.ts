/*
 * Connects the logins that UserLoginManager holds in memory with the storage that windows share.
 * Changes made through the manager come back as events; they are saved here first and then passed
 * on to this object's own listeners. A change in another window takes the opposite way: the state
 * is loaded from storage and the event is repeated without saving. Logins are protected on the way
 * into storage and revealed on the way out. restoreFromLastSession has to run before the first
 * change, because a save writes the whole state and would replace logins that were not loaded.
 */
import { isEqual } from 'es-toolkit';
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { Halvek } from '../Halvek';
import type { LocalStorageItem } from '../storage/LocalStorageItem';
import { authorityConfigurationSetting, getAuthorityConfiguration, toStrategyConfig } from './authorityConfiguration';
import {
  getUserLoginId,
  type OidcStrategy,
  type UserLogin,
  type UserLoginEvents,
  type UserLoginProvider,
  type UserLoginState,
} from './UserLogin';
import { type NewUserLoginProvider, UserLoginManager } from './UserLoginManager';

/** Login as it is stored: the id for whoever looks into the file, all else protected. */
interface StoredLogin {
  id: string;
  /**
   * The whole login as JSON, with its tokens and cookies, after it went through protect.
   */
  protectedLogin: string;
}

interface StoredState {
  /** Older versions stored the logins as they are. */
  userLogins?: (StoredLogin | UserLogin)[];
  userLoginProviders?: UserLoginProvider[];
}

/** The users who are signed in at the authorities of the engines. All windows share them. */
export class UserLoginMediator extends AbstractEmitter<UserLoginEvents> {
  private readonly manager: UserLoginManager;

  constructor(
    private readonly halvek: Halvek,
    strategy: OidcStrategy,
    private readonly storage: LocalStorageItem,
  ) {
    super();
    this.manager = new UserLoginManager(halvek, strategy);
    // Saving comes before the emit, so whoever reacts to the event by loading the state finds the
    // change in it.
    for (const event of ['EVENT_USER_LOGGED_IN', 'EVENT_USER_LOGGED_OUT'] as const) {
      this.manager.on(event, (...args) => {
        this.save();
        this.emit(event, args);
      });
    }
    this.manager.on('EVENT_USER_LOGIN_PROVIDER_UPDATED', () => {
      this.save();
      this.emit('EVENT_USER_LOGIN_PROVIDER_UPDATED');
    });
    // Nothing is saved here: the manager emits the logout just before this event, and that has
    // stored the list.
    this.manager.on('EVENT_USER_REFRESH_FAILED', (userLogin) => this.emit('EVENT_USER_REFRESH_FAILED', [userLogin]));
    halvek.events.on('settingsUpdate', (key) => {
      if (key === authorityConfigurationSetting) this.followAuthorityConfiguration();
    });
  }

  getUserLogins(): UserLogin[] {
    return this.manager.getUserLogins();
  }

  findUserLogin(id: string): UserLogin | undefined {
    return this.manager.findUserLogin(id);
  }

  getUserLoginsByUserLoginProvider(providerId: string): UserLogin[] {
    return this.getUserLogins().filter((userLogin) => userLogin.providerId === providerId);
  }

  /**
   * An authority without a provider gives an empty list.
   */
  getUserLoginsByAuthority(authority: string): UserLogin[] {
    const provider = this.getUserLoginProviderForAuthority(authority);
    return provider ? this.getUserLoginsByUserLoginProvider(provider.id) : [];
  }

  loginProviderForAuthorityIsRegistered(authority: string): boolean {
    return this.getUserLoginProviderForAuthority(authority) !== null;
  }

  getUserLoginProviders(): UserLoginProvider[] {
    return this.manager.getUserLoginProviders();
  }

  /**
   * The address must match to the letter; one with a slash at its end is another authority here.
   */
  getUserLoginProviderForAuthority(authority: string): UserLoginProvider | null {
    return this.getUserLoginProviders().find(({ oidcStrategyConfig }) => oidcStrategyConfig.authority === authority) ?? null;
  }

  getUserLoginProviderByUserLogin(userLogin: UserLogin): UserLoginProvider {
    return this.manager.getUserLoginProviderByUserLogin(userLogin);
  }

  registerUserLoginProvider(provider: NewUserLoginProvider): Promise<UserLoginProvider> {
    return this.manager.registerUserLoginProvider(provider);
  }

  async updateUserLoginProvider(provider: NewUserLoginProvider): Promise<void> {
    const known = this.getUserLoginProviderForAuthority(provider.oidcStrategyConfig.authority);
    // For an unknown authority the left side is undefined, so the comparison fails and no setting
    // is read from a missing record.
    const isSame = known?.displayName === provider.displayName && isEqual(known.oidcStrategyConfig, provider.oidcStrategyConfig);
    // An unchanged provider is still updated while it has no refresh tokens, since its authority
    // may support them by now.
    if (!isSame || !known.authoritySupportsClientWithRefreshToken) await this.updateUserLoginProviderAndRefreshLogins(provider);
  }

  /**
   * The provider has to be updated and saved before the logins are renewed, because each window
   * that gets the request refreshes with the settings it knows.
   */
  async updateUserLoginProviderAndRefreshLogins(provider: NewUserLoginProvider): Promise<void> {
    await this.manager.updateUserLoginProvider(provider);
    for (const userLogin of this.getUserLoginsByAuthority(provider.oidcStrategyConfig.authority))
      this.manager.triggerForceRefresh(userLogin);
  }

  async authoritySupportsClientWithRefreshToken(authority: string): Promise<boolean> {
    // The manager answers false both for an old authority and for one that is away. Looking first
    // lets callers tell the two apart.
    if (!(await this.manager.checkIfAuthorityIsReachable(authority))) throw new Error(`Authority is not reachable\nURL:${authority}`);
    return this.manager.authoritySupportsClientWithRefreshToken(authority);
  }

  /** Undefined when the user gave up. */
  signin(provider: UserLoginProvider): Promise<UserLogin | undefined> {
    return this.manager.signin(provider);
  }

  /** Asks the user nothing; null when that is not enough. */
  signinSilent(provider: UserLoginProvider): Promise<UserLogin | null> {
    return this.manager.signinSilent(provider);
  }

  /**
   * No checks are passed on, so an authority that is away makes this fail after one look instead
   * of a series.
   */
  refresh(userLogin: UserLogin): Promise<UserLogin> {
    return this.manager.refresh(userLogin);
  }

  signout(userLogin: UserLogin): Promise<void> {
    return this.manager.signout(userLogin);
  }

  restoreFromLastSession(): void {
    this.manager.deserialize(this.load());
  }

  /**
   * Ends this window's link to the worker; the stored logins remain.
   */
  clearInstance(): void {
    this.manager.dispose();
  }

  /** Another window has changed the logins and saved them. */
  onChangeInOtherInstance<Name extends keyof UserLoginEvents>(eventName: Name, eventArgs: UserLoginEvents[Name]): void {
    // Listeners may ask for the logins while they handle the event, so the new state has to be in
    // place before it.
    this.restoreFromLastSession();
    // The cast is for the type checker, which can't match a generic name with its arguments.
    (this.emit as (name: Name, args: UserLoginEvents[Name]) => void)(eventName, eventArgs);
  }

  /** The computer has slept, and the timers with it. */
  recreateRefreshTimers(): void {
    this.manager.recreateRefreshTimers();
  }

  private load(): UserLoginState {
    // A storage that is still empty gives two empty lists.
    const { userLogins = [], userLoginProviders = [] } = this.storage.load<StoredState>() ?? {};
    // A login that can't be revealed becomes an empty array, which flatMap drops, so one lost
    // login doesn't cost the others. The ids are then made anew: a stored id 42 at provider ulp-1
    // becomes ulp-1/42.
    const revealed = userLogins.flatMap((stored) => this.revealLogin(stored) ?? []);
    // older versions knew a user by the subject alone
    return { userLogins: revealed.map((userLogin) => ({ ...userLogin, id: getUserLoginId(userLogin) })), userLoginProviders };
  }

  /** Null when the key is gone: the user has to sign in again. */
  private revealLogin(stored: StoredLogin | UserLogin): UserLogin | null {
    // The field tells the two stored forms apart. A login in the older form is taken as it is, and
    // the next save writes it in the protected form.
    if (!('protectedLogin' in stored)) return stored;
    const text = this.halvek.credentials.reveal(stored.protectedLogin);
    return text === null ? null : JSON.parse(text);
  }

  private save(): void {
    // Writes the complete state of the manager, so a login that is gone there is gone from storage
    // as well.
    const { userLogins, userLoginProviders } = this.manager.serialize();
    const { credentials } = this.halvek;
    this.storage.save({
      userLogins: userLogins.map((userLogin) => ({ id: userLogin.id, protectedLogin: credentials.protect(JSON.stringify(userLogin)) })),
      userLoginProviders,
    });
  }

  /** The user has changed the client as which users sign in. */
  private followAuthorityConfiguration(): void {
    for (const provider of this.getUserLoginProviders()) {
      const { authority } = provider.oidcStrategyConfig;
      const configuration = getAuthorityConfiguration(this.halvek.settings, authority, provider.authoritySupportsClientWithRefreshToken);
      // Settings from the configuration win; further ones that the provider already had are kept.
      const oidcStrategyConfig = { ...provider.oidcStrategyConfig, ...toStrategyConfig(authority, configuration) };
      // Without this comparison a change for one authority would renew the logins at the others
      // too.
      if (!isEqual(oidcStrategyConfig, provider.oidcStrategyConfig))
        void this.updateUserLoginProviderAndRefreshLogins({ ...provider, oidcStrategyConfig });
    }
  }
}
