import { uniqBy } from 'es-toolkit';
import { AbstractEmitter } from '../../base/AbstractEmitter';
import { productInfo } from '../../base/ProductInfo';
import type { StartupArgs, WindowInfo, WindowOptions } from '../../contract/windows';
import { isTestMode } from '../getNames';
import { HalvekWindow } from '../windows/HalvekWindow';
import { HalvekWindowLookup } from '../windows/HalvekWindowLookup';
import type { AppState } from './HalvekAppStorage';

interface Events {
  EVENT_NEW_WINDOW: [window: HalvekWindow];
  EVENT_FOCUS_WINDOW: [window: HalvekWindow];
  /** The user has closed the window, which is still listed. */
  EVENT_CLOSE_WINDOW: [window: HalvekWindow];
  EVENT_APP_STATE_CHANGED: [];
  /** No window is left. */
  EVENT_LAST_WINDOW_CLOSED: [];
}

type BaseOptions = Pick<WindowOptions, 'environment' | 'isPackaged' | 'performanceEntries' | 'test'>;

/** The open windows, what of them outlives a start, and how they close. */
export class HalvekAppManager extends AbstractEmitter<Events> {
  readonly windowLookup = new HalvekWindowLookup();
  halvekUpdaterEnabled = true;
  restoreAppFromPreviousSession = true;
  private migrations: Record<string, boolean> = { migratedLocalStorageForAppProtocol: false };
  /** Windows that closed without having been asked, such as after a crash. The next start brings them back with what they hold. */
  private readonly lostWindows: WindowInfo[] = [];
  private readonly closingWindows = new Set<HalvekWindow>();
  private shutdown: Promise<boolean> | null = null;

  constructor(
    readonly appKey: string,
    readonly appProtocol: string,
    private readonly newWindowBaseArgs: BaseOptions,
    private readonly openWindow: (window: HalvekWindow) => Promise<void>,
    private readonly isStateStored: () => boolean,
  ) {
    super();
  }

  /**
   * Opens the windows of the last session, or a new one. Those with unsaved changes come back in any case, listed or not: their users were
   * never asked. The start-up arguments go to the window that had the focus.
   */
  async deserialize(state: AppState | null, unsavedWindows: string[], startupArgs: StartupArgs): Promise<void> {
    if (state) ({ halvekUpdaterEnabled: this.halvekUpdaterEnabled, migrations: this.migrations } = state);
    if (state) this.restoreAppFromPreviousSession = state.restoreAppFromPreviousSession;
    const listed = this.restoreAppFromPreviousSession ? (state?.windows ?? []) : [];
    const unsaved = unsavedWindows.map((key) => state?.windows.find(({ instanceKey }) => instanceKey === key) ?? { instanceKey: key });
    const restored: Partial<WindowOptions>[] = uniqBy([...listed, ...unsaved], ({ instanceKey }) => instanceKey);
    if (restored.length === 0) {
      await this.newWindow({ args: startupArgs });
      return;
    }
    // all are listed before the first one opens: a crash in between must not forget the others
    const windows = restored.map((info, index) => this.createWindow(index === 0 ? { ...info, args: startupArgs } : info)).reverse();
    for (const window of windows) this.windowLookup.register(window.id, window);
    for (const window of windows) await this.showWindow(window);
  }

  serialize(): AppState {
    const { halvekUpdaterEnabled, restoreAppFromPreviousSession, migrations } = this;
    return { halvekUpdaterEnabled, restoreAppFromPreviousSession, windows: [...this.getWindows(), ...this.lostWindows], migrations };
  }

  /** For the windows: a build that follows no releases has nothing to switch. */
  get autoUpdatesEnabled(): boolean {
    return this.halvekUpdaterEnabled && productInfo.updateFeed !== null;
  }

  getWindows(): WindowInfo[] {
    return this.windowLookup.getWindows().map((window) => window.serialize());
  }

  getFocusedWindow(): HalvekWindow {
    const window = this.windowLookup.getFocussedWindow();
    if (!window) throw new Error('Could not get focused HalvekWindow.');
    return window;
  }

  async newWindow(options: Partial<WindowOptions> = {}): Promise<void> {
    const window = this.createWindow(options);
    this.windowLookup.register(window.id, window);
    await this.showWindow(window);
  }

  /** For a later start. A folder that is open has its window already. */
  async openPaths(args: StartupArgs): Promise<void> {
    const uri = args._?.length === 1 && `file://${args._[0]}`;
    const window = this.windowLookup.getWindows().find(({ solutionUri }) => solutionUri === uri);
    await (window ? window.focus() : this.newWindow({ args }));
  }

  async focusWindow(id: string): Promise<void> {
    await this.windowLookup.getWindowById(id).focus();
  }

  setSolutionUri(window: HalvekWindow, uri: string | null): void {
    window.solutionUri = uri ?? undefined;
    this.emit('EVENT_APP_STATE_CHANGED');
  }

  setRestoreAppFromPreviousSession(flag: boolean): void {
    this.restoreAppFromPreviousSession = flag;
    this.emit('EVENT_APP_STATE_CHANGED');
  }

  setAutoUpdatesEnabled(flag: boolean): void {
    this.halvekUpdaterEnabled = flag;
    this.emit('EVENT_APP_STATE_CHANGED');
  }

  /** The user's close. Further requests change nothing until the window has answered the first. */
  async closeWindow(window: HalvekWindow): Promise<void> {
    if (this.closingWindows.has(window)) return;
    this.closingWindows.add(window);
    try {
      if (!isTestMode && !(await window.mayClose())) return;
      if (await this.shutdown) return; // it closes this window too, but not for good
      if (await window.isListening()) {
        // taken off the list first: of several that close at the same time, the last one is restored
        const windowCount = this.windowLookup.getWindowIds().length;
        this.emit('EVENT_CLOSE_WINDOW', [window]);
        this.removeWindow(window);
        // the list of the disk may still name it: then it comes back as it was, not empty
        await window.tellClosedByUser(this.isStateStored() ? windowCount : 1);
      }
      window.terminate(); // one that has not answered is listed still, and comes back at the next start
    } finally {
      this.closingWindows.delete(window);
    }
  }

  /** For an end without questions: the next start brings back what the windows hold now. A page that does not answer is not waited for. */
  async storeWindows(): Promise<void> {
    const stored = Promise.all(this.windowLookup.getWindows().map((window) => window.storeState()));
    await Promise.race([stored, new Promise((resolve) => setTimeout(resolve, storeLimit))]);
  }

  /** After all have agreed to an end: each is then the one that the next start brings back. */
  async tellClosedByUser(): Promise<void> {
    await Promise.all(this.windowLookup.getWindows().map((window) => window.tellClosedByUser(1)));
  }

  /** Asks one window after the other. False when one of them stays, and with it all. */
  async gracefulShutdown(): Promise<boolean> {
    this.shutdown ??= this.askAllWindows().finally(() => {
      this.shutdown = null;
    });
    return this.shutdown;
  }

  private async askAllWindows(): Promise<boolean> {
    if (isTestMode) return true;
    const asked = new Set<HalvekWindow>();
    for (;;) {
      const window = this.windowLookup.getWindows().find((candidate) => !asked.has(candidate));
      if (!window) return true;
      asked.add(window);
      const timer = setTimeout(() => void window.focus(), questionDelay);
      const mayClose = await window.mayClose();
      clearTimeout(timer);
      if (!mayClose) return false;
    }
  }

  private createWindow(options: Partial<WindowOptions>): HalvekWindow {
    const { appKey, appProtocol, autoUpdatesEnabled, restoreAppFromPreviousSession } = this;
    return new HalvekWindow({
      ...this.newWindowBaseArgs,
      performanceEntries: [...this.newWindowBaseArgs.performanceEntries],
      appKey,
      appProtocol,
      width: 1024,
      height: 768,
      autoUpdatesEnabled,
      restoreFromLastSession: restoreAppFromPreviousSession,
      ...options,
    });
  }

  private async showWindow(window: HalvekWindow): Promise<void> {
    window.on('close', () => void this.closeWindow(window));
    window.on('changed', () => {
      if (this.windowLookup.has(window.id)) this.emit('EVENT_APP_STATE_CHANGED');
    });
    window.on('focus', () => {
      if (!this.windowLookup.has(window.id)) return;
      this.windowLookup.focus(window.id);
      this.emit('EVENT_FOCUS_WINDOW', [window]);
    });
    window.on('closed', () => {
      if (this.windowLookup.has(window.id)) this.loseWindow(window);
      const isLast = [...this.closingWindows].every((other) => other === window);
      if (isLast && this.windowLookup.getWindowIds().length === 0) this.emit('EVENT_LAST_WINDOW_CLOSED');
    });
    await this.openWindow(window);
    this.emit('EVENT_NEW_WINDOW', [window]);
  }

  private loseWindow(window: HalvekWindow): void {
    this.lostWindows.push(window.serialize());
    this.removeWindow(window);
  }

  private removeWindow(window: HalvekWindow): void {
    this.windowLookup.remove(window.id);
    this.emit('EVENT_APP_STATE_CHANGED');
  }
}

/** Milliseconds after which a window that is asked comes to the front: it shows a question to the user. */
const questionDelay = 300;
/** Milliseconds that windows have to store what they hold before the application ends. */
const storeLimit = 2000;
