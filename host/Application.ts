import { homedir } from 'node:os';
import { dirname, join } from 'node:path';
import type { Performance } from '../base/Performance';
import { productInfo, ReleaseChannel } from '../base/ProductInfo';
import { unsavedSlotStart } from '../base/unsavedSlots';
import type { HostEnvironment, StartupArgs } from '../contract/windows';
import { HalvekAppManager } from './app-state/HalvekAppManager';
import { HalvekAppStorage } from './app-state/HalvekAppStorage';
import { JsonFileStorage } from './app-state/JsonFileStorage';
import { PimselManager } from './assistant/PimselManager';
import { CredentialCipher } from './credentials/CredentialCipher';
import { loadKey } from './credentials/loadKey';
import { appKey, appProtocol, isTestMode } from './getNames';
import { log } from './log';
import { OwnFiles } from './OwnFiles';
import { offerServices } from './offerServices';
import type { DesktopShell } from './shell/DesktopShell';
import { SlotFiles } from './slots/SlotFiles';
import { HalvekUpdater } from './updates/HalvekUpdater';
import { ReleaseFeed } from './updates/ReleaseFeed';
import { UpdateService } from './updates/UpdateService';

/** Milliseconds in which further wishes of the system are the same one: a terminal tells its whole group of processes, npm included. */
const repeatLimit = 1000;

/** The running application: its windows, what it stores, and the ways in which it ends. */
export class Application {
  readonly slots: SlotFiles;
  readonly credentials: CredentialCipher;
  readonly manager: HalvekAppManager;
  readonly assistant: PimselManager;
  readonly updater: HalvekUpdater;
  private readonly storage: JsonFileStorage;
  private readonly appStorage: HalvekAppStorage;
  /** The stored windows are those of the next start: what closes from now on stays in the list. */
  private isQuitting = false;
  private ending: Promise<unknown> | null = null;
  private quitRequestedAt: number | null = null;
  private announcedWindows = '';

  constructor(
    readonly shell: DesktopShell,
    directory: string,
    readonly logFile: string,
    performance: Performance,
  ) {
    const files = new OwnFiles((message) => this.reportError(message));
    this.slots = new SlotFiles(join(directory, 'slots'), files);
    this.credentials = new CredentialCipher(() => loadKey(join(directory, 'credentials.key')));
    this.assistant = new PimselManager(join(homedir(), '.tolvane', 'pimsel'), shell.session, (message) => this.reportError(message));
    this.storage = new JsonFileStorage(join(directory, 'app.json'), files);
    this.appStorage = new HalvekAppStorage(appKey, this.storage);
    const baseOptions = {
      test: process.argv,
      performanceEntries: performance.entries,
      isPackaged: productInfo.releaseChannelName !== ReleaseChannel.Unknown,
      environment: readEnvironment(shell),
    };
    this.manager = new HalvekAppManager(
      appKey,
      appProtocol,
      baseOptions,
      (window) => window.open(shell, (native) => offerServices(this, window, native)),
      () => this.storage.isWritten,
    );
    const feed = productInfo.updateFeed && new ReleaseFeed(productInfo.updateFeed);
    const updates = new UpdateService(feed, dirname(import.meta.dirname));
    this.updater = new HalvekUpdater(this.manager, updates, (install) => this.quitAndInstall(install));
  }

  async start(startupArgs: StartupArgs): Promise<void> {
    const { manager, shell } = this;
    manager.on('EVENT_LAST_WINDOW_CLOSED', () => void this.end());
    shell.on('platform-quit', () => void this.quitForPlatform());
    shell.on('resume', () => manager.windowLookup.getFocussedWindow()?.page?.recreateRefreshTimers());
    shell.on('problem', (message) => this.reportError(message));
    shell.on('crashed', () => {
      log('error', 'The browser has ended. The next start brings the windows back.');
      process.exit(1);
    });

    const state = this.appStorage.load();
    // logins go with a session that is not restored; within the next one every new window takes over those of the others
    if (state?.restoreAppFromPreviousSession === false) this.slots.set(`${appKey}/UserLogin`, null);
    // without a list, whatever has slots was open
    const opening = manager.deserialize(state, this.slots.findOwners(state ? unsavedSlotStart : ''), startupArgs);
    this.slots.removeOthers(manager.getWindows().map(({ instanceKey }) => instanceKey)); // all that come back are listed by now
    await opening;
    if (this.storage.problem) this.reportError(this.storage.problem);
    // not earlier: a failure is told to all windows, and what is stored still lists them
    for (const event of ['EVENT_NEW_WINDOW', 'EVENT_FOCUS_WINDOW', 'EVENT_CLOSE_WINDOW', 'EVENT_APP_STATE_CHANGED'] as const)
      manager.on(event, () => this.save());
    this.save();
  }

  async closeFocusedWindow(): Promise<void> {
    const { manager } = this;
    if (manager.getWindows().length > 1 || (await this.mayEndDownloads())) await manager.closeWindow(manager.getFocusedWindow());
  }

  /** Each window may refuse, and then all go on. So they do when the last preparation fails. */
  async quit(prepare = async () => true): Promise<void> {
    if (!(await this.mayEndDownloads()) || !(await this.manager.gracefulShutdown()) || !(await prepare())) return;
    await this.manager.tellClosedByUser();
    await this.end();
  }

  /** Asks nobody and saves nothing. */
  async terminate(): Promise<void> {
    this.isQuitting = true;
    await this.end();
  }

  /** For what fails while nobody waits for it. */
  reportError(message: string): void {
    log('error', message);
    for (const { page } of this.manager.windowLookup.getWindows()) page?.showHostError(message);
  }

  /**
   * Nobody may be there to answer questions, and none are needed while the next start brings everything back. Otherwise the windows are
   * asked, and who insists, as with a second Ctrl+C, does not wait for the answers.
   */
  private async quitForPlatform(): Promise<void> {
    if (await this.storeWindows()) return this.end();
    const now = Date.now();
    if (this.quitRequestedAt !== null && now - this.quitRequestedAt < repeatLimit) return;
    const isRepeated = this.quitRequestedAt !== null;
    this.quitRequestedAt = now;
    if (isRepeated) await this.end();
    await this.quit();
    this.quitRequestedAt = null;
  }

  /** They end with the last window. When the user closes that by its frame, the browser asks the same before anybody hears of it. */
  private async mayEndDownloads(): Promise<boolean> {
    const paths = [...this.shell.downloads.values()];
    return paths.length === 0 || isTestMode || this.shell.windows[0]!.dialogs.endDownloads(paths);
  }

  /** The new version goes on where this one ends. */
  private async quitAndInstall(install: () => Promise<boolean>): Promise<void> {
    if (!(await this.storeWindows())) return this.quit(install);
    if ((await this.mayEndDownloads()) && (await install())) await this.end();
    this.shell.isEnding = false;
  }

  /** Whether the next start brings back all that the windows hold now, so that nobody needs to be asked. */
  private async storeWindows(): Promise<boolean> {
    if (!this.manager.restoreAppFromPreviousSession) return false;
    this.shell.isEnding = true; // a window that opened now would not be stored
    await this.manager.storeWindows();
    this.shell.isEnding = this.slots.areWritten;
    return this.slots.areWritten;
  }

  private async end(): Promise<void> {
    this.save();
    this.isQuitting = true;
    this.ending ??= Promise.all([this.assistant.shutdown(), this.shell.quit()]); // the last window that closes with it ends it once more
    await this.ending;
    process.exit(0);
  }

  private save(): void {
    // the next start begins with the last window: what its page still tells while it closes must not take it off the stored list
    if (this.isQuitting || this.manager.windowLookup.getWindowIds().length === 0) return;
    const state = this.manager.serialize();
    this.appStorage.save(state);
    const windows = this.manager.getWindows();
    if (JSON.stringify(windows) === this.announcedWindows) return;
    this.announcedWindows = JSON.stringify(windows);
    for (const { page } of this.manager.windowLookup.getWindows()) page?.windowsChanged(windows);
  }
}

function readEnvironment(shell: DesktopShell): HostEnvironment {
  const names = ['APP_TEST', 'minLogLevel', 'engineId', 'hostname'];
  const systems: Partial<Record<NodeJS.Platform, HostEnvironment['os']>> = { darwin: 'macos', win32: 'windows' };
  return {
    homeDirectory: homedir(),
    os: systems[process.platform] ?? 'linux',
    architecture: process.arch,
    variables: Object.fromEntries(names.flatMap((name) => (process.env[name] ? [[name, process.env[name]]] : []))),
    versions: { shell: productInfo.version, runtime: process.versions.node, ...shell.versions },
  };
}
