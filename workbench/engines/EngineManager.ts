import { isEqual, isPlainObject, pick, withTimeout } from 'es-toolkit';
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { EngineClient } from '../../engine-client/EngineClient';
import { type Identity, rootAccessIdentity } from '../../engine-client/identity/Identity';
import { logEnvironment } from '../../engine-client/logging/Logger';
import { minimumMaintainedEngineVersion } from '../../engine-client/records/ApplicationInfo';
import type { Halvek } from '../Halvek';
import { getAuthorityConfiguration, toStrategyConfig } from '../user-logins/authorityConfiguration';
import type { UserLogin } from '../user-logins/UserLogin';
import { EngineConnection } from './EngineConnection';
import type { EngineInfo, TolvaneEntry } from './EngineInfo';
import { adoptOlderEngineSettings, engineSettingDefaults } from './engineSettings';
import { parseVersion, versionIsAtLeast } from './parseVersion';

/** Milliseconds after which an engine counts as away: one behind a closed tunnel would keep the user waiting for minutes. */
const reachLimit = 5000;

interface EngineEvents {
  /** The engine's information is fresh. Its user may still be signed in, which is an event of its own. */
  EVENT_ENGINE_CONNECTION_CONNECTED: [{ url: string }];
  EVENT_ENGINE_RECONNECTED: [{ url: string }];
  EVENT_ENGINE_CONNECTION_LOST: [{ url: string }];
  EVENT_ENGINE_DISCONNECTED_MANUALLY: [{ url: string }];
  EVENT_ENGINE_ACTIVE_USER_CHANGED: [{ engineUrl: string; userLogin?: UserLogin }];
  EVENT_ENGINE_INFO_UPDATED: [{ value: Record<string, EngineInfo>; engineUrl?: string }];
  EVENT_ENGINE_BROWSER_URLS_UPDATED: [{ url: string }?];
  EVENT_ENGINE_ADDED: [{ url: string }];
  EVENT_ENGINE_DELETED: [{ url: string }];
  EVENT_TOLVANES_UPDATED: [];
}

/** The engines of a window: one client for each, the identity of every request, and what is known of them. */
export class EngineManager extends AbstractEmitter<EngineEvents> {
  // what an engine can do, by its version; of one that is neither connected nor an installation nothing is known
  readonly connectedEngineIsSupported = this.since(minimumMaintainedEngineVersion);
  readonly engineSupportsRuntimeExpressionInErrorMessage = this.since('15.0.0');
  readonly engineSupportsUserMetadataStorage = this.since('15.0.0');
  readonly engineSupportsProcessModelUpdateForFailedInstances = this.since('15.0.0');
  readonly engineSupportsVersionTagForProcessModels = this.since('15.0.0');
  readonly engineSupportsTriggeringReceiveTasks = this.since('16.0.0');
  readonly engineSupportsBusinessRuleTasks = this.since('16.0.0');
  readonly engineSupportsBoundaryFinishedEvents = this.since('16.0.3');
  readonly engineSupportsUntypedTaskApi = this.since('17.0.0');
  readonly engineSupportsLoadedExtensionsList = this.since('18.0.0');
  readonly engineSupportsVersionsInProcessInstanceQuery = this.since('18.0.0');
  readonly engineSupportsReworkedSubProcesses = this.since('19.0.0');
  readonly engineSupportsManualTimerTriggering = this.since('19.0.0');
  readonly engineSupportsSingletonProcesses = this.since('19.0.0');
  readonly engineSupportsExplicitQueryCountEnabling = this.since('19.1.0');
  readonly engineSupportsCustomCorrelationidsForApiRequests = this.since('19.2.0', '18.6.0');
  readonly engineSupportsRetryingInParallelBranches = this.since('20.0.0');
  readonly engineSupportsCallActivityCustomCorrelationId = this.since('20.0.0');
  readonly engineSupportsRetryAtMultiInstanceFlowNode = this.since('20.0.0');

  private readonly connections = new Map<string, EngineConnection>();
  private readonly tolvanesMap = new Map<string, TolvaneEntry>();
  private readonly successfulInitialConnections = new Set<string>();
  /** Those whose clients go when the settings no longer name them. */
  private readonly connectedBySettings = new Set<string>();

  constructor(private readonly halvek: Halvek) {
    super();
    const { env, events, settings, userLogins } = halvek;
    Object.assign(logEnvironment, pick(env.variables, ['minLogLevel', 'engineId', 'hostname']));
    settings.registerDefaults(engineSettingDefaults);
    adoptOlderEngineSettings(settings, halvek.getLocalStorage('TolvaneBrowser'));
    this.protectRootAccessTokens();
    userLogins.on('EVENT_USER_LOGGED_IN', (...args) => this.useLogin(...args));
    userLogins.on('EVENT_USER_LOGGED_OUT', (userLogin) => {
      for (const engineUrl of this.getEnginesOfUser(userLogin)) this.setActiveUser(engineUrl);
      const identity = { userId: userLogin.providerExternalUserId, token: userLogin.accessToken };
      for (const engineUrl of this.getEnginesOfAuthority(userLogin)) this.getClient(engineUrl).applicationInfo.disconnectSocket(identity);
    });
    events.once('ready', () => {
      if (this.getUrls('engines.connected').length > 0) settings.set('engines.connected', []);
      this.adoptOlderActiveUsers();
    });
    this.on('EVENT_ENGINE_ACTIVE_USER_CHANGED', ({ engineUrl }) => this.connections.get(engineUrl)?.followUser());
    settings.on('EVENT_SETTINGS_MERGED', () => this.followSettings());
    events.on('settingsUpdate', (key, value, changedPart) => this.announceSettingsChange(key, value, changedPart));
  }

  getClient(engineUrl: string): EngineClient {
    const connection = this.connections.get(engineUrl) ?? new EngineConnection(engineUrl, this, this.halvek.events);
    this.connections.set(engineUrl, connection);
    return connection.client;
  }

  isCurrentlyOnline(engineUrl?: string | null): boolean {
    return engineUrl ? this.getClient(engineUrl).applicationInfo.connected : false;
  }

  /** Whether it is offline only because nobody is signed in whom it accepts. */
  wantsLogin(engineUrl: string): boolean {
    return this.connections.get(engineUrl)?.wantsLogin ?? false;
  }

  getTolvanes(): TolvaneEntry[] {
    return [...this.tolvanesMap.values()].map((tolvane) => ({ ...tolvane, name: this.getEngineName(tolvane.engineUrl) }));
  }

  /**
   * For every place that shows an engine: that of the installation, else the engine's own, else the address. Engines that are called alike
   * are told apart by their addresses.
   */
  getEngineName(engineUrl: string): string {
    const getName = (url: string) => this.tolvanesMap.get(url)?.name || this.describe(url).name;
    const name = getName(engineUrl);
    const isShared = [...this.tolvanesMap.keys()].some((url) => url !== engineUrl && getName(url) === name);
    return isShared ? `${engineUrl.replace(/^https?:\/\//i, '')} (${name})` : name; // tabs cut the end off
  }

  /** The authority at which the users of an engine sign in: null when it names none, or another than its installation. */
  getAuthority(engineUrl: string): string | null {
    const named = this.getEngineInfoFromCache(engineUrl)?.authorityAddress;
    const expected = this.tolvanesMap.get(engineUrl)?.authorityUrl || named;
    return named && trimSlash(named) === trimSlash(expected!) ? named : null;
  }

  getTolvaneForEngine(engineUrl: string): TolvaneEntry | null {
    return this.tolvanesMap.get(engineUrl) ?? null;
  }

  /** Takes the complete list of installations, which replaces the one before. */
  syncFromTolvanes(entries: TolvaneEntry[]): void {
    const known = new Set(this.tolvanesMap.keys());
    for (const entry of entries) {
      const url = entry.engineUrl;
      const isRenamed = this.tolvanesMap.get(url)?.name !== entry.name;
      this.tolvanesMap.set(url, entry);
      if (isRenamed) this.emit('EVENT_ENGINE_INFO_UPDATED', [{ value: this.getMap('engines.infoCache'), engineUrl: url }]);
      if (!known.has(url)) this.addEngine(url);
    }
    for (const url of known) {
      if (entries.some(({ engineUrl }) => engineUrl === url)) continue;
      this.tolvanesMap.delete(url);
      this.removeClient(url);
      this.emit('EVENT_ENGINE_DISCONNECTED_MANUALLY', [{ url }]);
    }
    this.emit('EVENT_TOLVANES_UPDATED');
  }

  getConnectedEngines(): EngineInfo[] {
    const urls = new Set([...this.getUrls('engines.connected'), ...this.tolvanesMap.keys()]);
    return this.describeAndSort([...urls]);
  }

  getConnectionHistory(): EngineInfo[] {
    return this.getUrls('engines.urlHistory').map((url) => this.describe(url));
  }

  getUnconnectedEngines(): EngineInfo[] {
    const connected = this.getConnectedEngines().map(({ url }) => url);
    return this.describeAndSort(this.getUrls('engines.urlHistory').filter((url) => !connected.includes(url)));
  }

  engineVersionMatches(engineUrl: string, requiredVersion: string): boolean {
    const version = this.getConnectedEngines().find(({ url }) => url === engineUrl)?.version;
    return version !== undefined && versionIsAtLeast(parseVersion(version), parseVersion(requiredVersion));
  }

  engineVersionMatchesOneOf(engineUrl: string, requiredVersions: string[]): boolean {
    return requiredVersions.some((version) => this.engineVersionMatches(engineUrl, version));
  }

  async createConnection(engineUrl: string): Promise<void> {
    const { settings } = this.halvek;
    this.connectedBySettings.add(engineUrl);
    for (const key of ['engines.connected', 'engines.urlHistory'])
      if (!settings.get<string[]>(key).includes(engineUrl)) settings.add(key, engineUrl);
    this.addEngine(engineUrl);
  }

  disconnectEngine(engineUrl: string): void {
    this.removeEngineFromConnectedList(engineUrl);
    if (this.removeClient(engineUrl)) this.emit('EVENT_ENGINE_DISCONNECTED_MANUALLY', [{ url: engineUrl }]);
  }

  removeEngineFromConnectedList(engineUrl: string): void {
    this.setActiveUser(engineUrl);
    this.halvek.settings.removeValue('engines.connected', engineUrl);
    this.successfulInitialConnections.delete(engineUrl);
    this.connectedBySettings.delete(engineUrl);
  }

  /** Disconnects the engine and forgets all that is stored about it. */
  removeEngineFromHistory(engineUrl: string): void {
    this.disconnectEngine(engineUrl);
    for (const key of ['engines.infoCache', 'engines.urlHistory', 'engines.customRootAccessTokens'])
      this.halvek.settings.removeValue(key, engineUrl);
    this.emit('EVENT_ENGINE_DELETED', [{ url: engineUrl }]);
    this.emit('EVENT_ENGINE_BROWSER_URLS_UPDATED', []);
  }

  async checkIfEngineIsReachable(engineUrl: string): Promise<boolean> {
    return withTimeout(() => this.testConnection(engineUrl), reachLimit).then(
      () => true,
      () => false,
    );
  }

  async testConnection(engineUrl: string): Promise<void> {
    await this.getEngineInfoFromRemote(engineUrl);
  }

  async getEngineInfoFromRemote(engineUrl: string): Promise<unknown> {
    const response = await this.halvek.http.request(`${engineUrl}/dornel_engine/api/v1/info`, 'GET', {}, null);
    if (response.status !== 200) throw new Error(`No engine available at ${engineUrl}`);
    return response.json();
  }

  getEngineInfoFromCache(engineUrl: string): EngineInfo | undefined {
    return this.getMap<EngineInfo>('engines.infoCache')[engineUrl];
  }

  /** Asks the engine when it was never reached before. */
  async getEngineInfo(engineUrl: string): Promise<EngineInfo | undefined> {
    if (!this.getEngineInfoFromCache(engineUrl)) await this.getAndCacheEngineInfo(engineUrl);
    return this.getEngineInfoFromCache(engineUrl);
  }

  /** An engine that can't be reached keeps the information that it gave last. */
  async getAndCacheEngineInfo(engineUrl: string): Promise<void> {
    try {
      const client = this.getClient(engineUrl);
      const applicationInfo = await withTimeout(() => client.applicationInfo.getApplicationInfo(), reachLimit);
      const { name, id, version, authorityUrl, loadedExtensions = [] } = applicationInfo;
      if (this.connections.get(engineUrl)?.client !== client) return; // removed meanwhile, and all about it forgotten
      const loggedInAs = this.getCurrentActiveUser(engineUrl)?.displayName ?? 'Not logged in';
      const info = { url: engineUrl, name: name || engineUrl, id, version, authorityAddress: authorityUrl, loggedInAs, loadedExtensions };
      // written only when it is news: every window hears of it
      if (!isEqual(info, this.getEngineInfoFromCache(engineUrl))) this.halvek.settings.add('engines.infoCache', { [engineUrl]: info });
      this.successfulInitialConnections.add(engineUrl);
    } catch {}
  }

  isInitialConnectionSuccessful(engineUrl: string): boolean {
    return this.successfulInitialConnections.has(engineUrl);
  }

  getLastDeploymentTargetUrl(): string | null {
    return this.halvek.settings.get<string | null>('engines.lastDeploymentTargetUrl');
  }

  setLastDeploymentTargetUrl(engineUrl: string): void {
    this.halvek.settings.set('engines.lastDeploymentTargetUrl', engineUrl);
  }

  /** To be asked for every request anew: users and tokens change. */
  getIdentityForRequest(engineUrl: string): Identity {
    const user = this.getCurrentActiveUser(engineUrl);
    return user ? { userId: user.providerExternalUserId, token: user.accessToken } : this.getRootAccessIdentityForEngine(engineUrl);
  }

  getRootAccessIdentityForEngine(engineUrl: string): Identity {
    return { userId: rootAccessIdentity.userId, token: this.getRootAccessTokenForEngine(engineUrl) };
  }

  getRootAccessTokenForEngine(engineUrl: string): string {
    const token = this.getMap<string>('engines.customRootAccessTokens')[engineUrl];
    return (token && this.halvek.credentials.reveal(token)) || rootAccessIdentity.token;
  }

  setRootAccessTokenForEngine(engineUrl: string, token?: string | null): void {
    const { credentials, settings } = this.halvek;
    if (token) settings.add('engines.customRootAccessTokens', { [engineUrl]: credentials.protect(token) });
    else settings.removeValue('engines.customRootAccessTokens', engineUrl);
    this.emit('EVENT_ENGINE_ACTIVE_USER_CHANGED', [{ engineUrl }]);
  }

  currentUserIsRootAccessIdentity(engineUrl: string): boolean {
    return this.getIdentityForRequest(engineUrl).userId === rootAccessIdentity.userId;
  }

  /** A login of another authority than the engine's counts for nothing: the engine may have been moved to a new one since. */
  getCurrentActiveUser(engineUrl: string): UserLogin | undefined {
    const { userLogins } = this.halvek;
    const activeUser = this.getActiveUsers()[engineUrl];
    const userLogin = activeUser && userLogins.findUserLogin(activeUser.id);
    if (!userLogin) return;
    const { authority } = userLogins.getUserLoginProviderByUserLogin(userLogin).oidcStrategyConfig;
    return trimSlash(authority) === trimSlash(this.getAuthority(engineUrl) ?? '') ? userLogin : undefined;
  }

  /** Without a login the engine's requests go out with its root access. */
  setActiveUser(engineUrl: string, userLogin?: Pick<UserLogin, 'id'>): void {
    const { settings } = this.halvek;
    if (userLogin) settings.add('engines.activeUserIds', { [engineUrl]: { id: userLogin.id } });
    else if (this.getActiveUsers()[engineUrl]) settings.removeValue('engines.activeUserIds', engineUrl);
  }

  /** Signs the user in whom the engine's authority knows already, and renews a login that has ended. */
  async attemptAutoLogin(engineUrl: string): Promise<void> {
    const { settings, userLogins } = this.halvek;
    if (!settings.get('tolvaneBrowser.autoLogin')) return;
    const activeUser = this.getCurrentActiveUser(engineUrl);
    if (activeUser) {
      const isExpired = activeUser.expiresAt !== undefined && activeUser.expiresAt < Math.floor(Date.now() / 1000);
      if (isExpired) await userLogins.refresh(activeUser).catch(() => {}); // it is tried again later
      return;
    }
    const authority = this.getAuthority(engineUrl);
    if (!authority || !this.isListed(engineUrl)) return;
    const provider =
      userLogins.getUserLoginProviderForAuthority(authority) ??
      (await userLogins.registerUserLoginProvider({
        displayName: this.getEngineName(engineUrl),
        oidcStrategyConfig: toStrategyConfig(authority, getAuthorityConfiguration(settings, authority)),
      }));
    const userLogin = await userLogins.signinSilent(provider);
    if (userLogin) this.setActiveUser(engineUrl, userLogin);
  }

  /** For features that came with any of these versions. */
  private since(...versions: string[]): (engineUrl: string) => boolean {
    return (engineUrl) => this.engineVersionMatchesOneOf(engineUrl, versions);
  }

  private addEngine(url: string): void {
    this.getClient(url);
    void this.getAndCacheEngineInfo(url);
    this.emit('EVENT_ENGINE_ADDED', [{ url }]);
    this.emit('EVENT_ENGINE_BROWSER_URLS_UPDATED', [{ url }]);
  }

  private removeClient(engineUrl: string): boolean {
    this.connections.get(engineUrl)?.dispose();
    return this.connections.delete(engineUrl);
  }

  private describe(url: string): EngineInfo {
    return this.getEngineInfoFromCache(url) ?? { url, name: url, loadedExtensions: [] };
  }

  private describeAndSort(urls: string[]): EngineInfo[] {
    return urls.map((url) => this.describe(url)).sort((a, b) => (a.name || a.url).localeCompare(b.name || b.url));
  }

  private getUrls(key: 'engines.connected' | 'engines.urlHistory'): string[] {
    const value = this.halvek.settings.get(key);
    return Array.isArray(value) ? value : [];
  }

  /** The user can write anything into the settings. */
  private getMap<Value>(key: string): Record<string, Value> {
    const value = this.halvek.settings.get(key);
    return isPlainObject(value) ? (value as Record<string, Value>) : {};
  }

  private getActiveUsers(): Record<string, { id: string }> {
    return this.getMap('engines.activeUserIds');
  }

  private getEnginesOfUser({ id }: UserLogin): string[] {
    const activeUsers = this.getActiveUsers();
    return Object.keys(activeUsers).filter((url) => activeUsers[url]?.id === id);
  }

  private getEnginesOfAuthority(userLogin: UserLogin): string[] {
    const { authority } = this.halvek.userLogins.getUserLoginProviderByUserLogin(userLogin).oidcStrategyConfig;
    return [...this.connections.keys()].filter((url) => this.getAuthority(url) === authority);
  }

  /** Older versions knew a user by the subject alone. */
  private adoptOlderActiveUsers(): void {
    for (const [engineUrl, { id }] of Object.entries(this.getActiveUsers())) {
      const logins = this.halvek.userLogins.getUserLoginsByAuthority(this.getEngineInfoFromCache(engineUrl)?.authorityAddress ?? '');
      const userLogin = logins.find(({ providerExternalUserId }) => providerExternalUserId === id);
      if (userLogin) this.setActiveUser(engineUrl, userLogin);
    }
  }

  /** Whether the user has listed the engine. One that was found, or that a document names, gets a login only when the user signs in there. */
  private isListed(engineUrl: string): boolean {
    const tolvane = this.tolvanesMap.get(engineUrl);
    return tolvane ? !tolvane.isFound : this.getUrls('engines.connected').includes(engineUrl);
  }

  /**
   * Engines that have the login hear of the new token. A new one also serves every listed engine of its authority that has no user yet; a
   * refreshed one does not: the user may have chosen to be nobody there.
   */
  private useLogin(userLogin: UserLogin, isRefreshed = false): void {
    const isWaiting = (url: string) => this.isListed(url) && !this.getCurrentActiveUser(url);
    const waiting = isRefreshed ? [] : this.getEnginesOfAuthority(userLogin).filter(isWaiting);
    for (const url of [...this.getEnginesOfUser(userLogin), ...waiting]) this.setActiveUser(url, userLogin);
  }

  private protectRootAccessTokens(): void {
    const { credentials, settings } = this.halvek;
    for (const [engineUrl, token] of Object.entries(this.getMap('engines.customRootAccessTokens'))) {
      const safe = credentials.protect(String(token ?? '')); // written by hand, a token of digits is a number
      if (safe !== token) settings.add('engines.customRootAccessTokens', { [engineUrl]: safe });
    }
  }

  /** The user has saved the settings document, or another window has changed the settings. */
  private followSettings(): void {
    const { settings } = this.halvek;
    for (const key of ['engines.connected', 'engines.urlHistory'])
      if (!Array.isArray(settings.get(key))) settings.set(key, ['http://localhost:56300']);
    for (const key of ['engines.infoCache', 'engines.activeUserIds']) if (!isPlainObject(settings.get(key))) settings.set(key, {});
    this.protectRootAccessTokens();

    const connected = this.getUrls('engines.connected');
    for (const url of [...this.connectedBySettings]) {
      if (connected.includes(url) || this.tolvanesMap.has(url)) continue;
      if (this.getUrls('engines.urlHistory').includes(url)) this.disconnectEngine(url);
      else this.removeEngineFromHistory(url);
    }
    for (const url of connected) {
      if (this.connections.has(url)) this.emit('EVENT_ENGINE_ACTIVE_USER_CHANGED', [{ engineUrl: url }]);
      else void this.createConnection(url);
    }
    this.emit('EVENT_ENGINE_BROWSER_URLS_UPDATED', []);
  }

  /** What was added or removed names the engine; without it any may have changed. */
  private announceSettingsChange(key: string, value: unknown, changedPart: unknown): void {
    const changedUrls = typeof changedPart === 'string' ? [changedPart] : Object.keys(changedPart ?? {});
    if (key === 'engines.activeUserIds') {
      for (const engineUrl of changedUrls.length > 0 ? changedUrls : this.getConnectedEngines().map(({ url }) => url))
        this.emit('EVENT_ENGINE_ACTIVE_USER_CHANGED', [{ engineUrl, userLogin: this.getCurrentActiveUser(engineUrl) }]);
    } else if (key === 'engines.infoCache') {
      const infos = (value ?? {}) as Record<string, EngineInfo>;
      for (const engineUrl of changedUrls.length > 0 ? changedUrls : [undefined])
        this.emit('EVENT_ENGINE_INFO_UPDATED', [{ value: infos, engineUrl }]);
    } else if (key === 'engines.customRootAccessTokens') {
      for (const connection of this.connections.values()) connection.followRootAccess();
    }
  }
}

const trimSlash = (address: string): string => address.replace(/\/+$/, '');
