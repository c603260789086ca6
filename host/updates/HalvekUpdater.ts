/*
 * Stands between the windows and the update service: requests pass one gate on their way in, and
 * the service's events go out to the windows, whichever of them asked. The shared state is the
 * token of the running download. While it is set, a check, a second download and an installation
 * are dropped silently.
 */
import type { HostUpdates, UpdateNews } from '../../contract/updates';
import type { HalvekAppManager } from '../app-state/HalvekAppManager';
import type { UpdateService } from './UpdateService';

/** Lets every window update the application, and tells all of them how far it is. Nothing happens by itself. */
export class HalvekUpdater implements HostUpdates {
  /** Null while no download runs. */
  private cancelUpdateToken: AbortController | null = null;

  constructor(
    private readonly halvekAppManager: HalvekAppManager,
    private readonly service: UpdateService,
    /** Ends the application when the installation succeeds. */
    private readonly quit: (install: () => Promise<boolean>) => Promise<void>,
  ) {
    service.on('checking-for-update', () => this.tellWindows((window) => window.checking()));
    service.on('update-available', (version) => {
      // A check that began before the download may end during it, and its news would reach windows
      // that already follow the progress.
      if (!this.cancelUpdateToken) this.tellWindows((window) => window.available(version));
    });
    service.on('update-not-available', (latest) => this.tellWindows((window) => window.notAvailable(latest?.date)));
    service.on('download-progress', (percent) => this.tellWindows((window) => window.downloadProgress(percent)));
    service.on('update-downloaded', () => this.tellWindows((window) => window.downloaded()));
    service.on('error', (message) => this.tellWindows((window) => window.failed(message)));
  }

  setAutoUpdatesEnabled(enabled: boolean): void {
    this.halvekAppManager.setAutoUpdatesEnabled(enabled);
    if (!enabled) this.abort();
    this.tellWindows((window) => window.enabledChanged(this.halvekAppManager.autoUpdatesEnabled));
  }

  async check(): Promise<void> {
    if (this.mayStart()) await this.service.checkForUpdates();
  }

  async download(): Promise<void> {
    if (!this.mayStart()) return;
    const token = new AbortController();
    this.cancelUpdateToken = token;
    this.tellWindows((window) => window.downloadStarted());
    await this.service.downloadUpdate(token.signal);
    // Reached after an error too, as the service does not throw. Example: download A is aborted
    // and B stores its token while A still cleans up. When A returns, the field holds B's token
    // and must keep it, or B could no longer be aborted.
    if (this.cancelUpdateToken === token) this.cancelUpdateToken = null; // otherwise the next one runs already
  }

  abort(): void {
    if (!this.cancelUpdateToken) return;
    this.cancelUpdateToken.abort();
    // Cleared at once, so that a new download may start right away; the service queues it behind
    // the cancelled one.
    this.cancelUpdateToken = null;
    this.tellWindows((window) => window.downloadAborted());
  }

  async quitAndInstall(): Promise<void> {
    if (this.mayStart()) await this.quit(() => this.service.install());
  }

  private mayStart(): boolean {
    return this.halvekAppManager.halvekUpdaterEnabled && !this.cancelUpdateToken;
  }

  private tellWindows(tell: (window: UpdateNews) => void): void {
    for (const { native } of this.halvekAppManager.windowLookup.getWindows()) if (native) tell(native.services.tell<UpdateNews>('updates'));
  }
}
