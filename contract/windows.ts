// What host and windows say to each other about windows, and what every window is told at its start.

/** Positional arguments in order, and one entry for each option. */
export interface StartupArgs {
  _: string[];
  [option: string]: string[] | string | true;
}

/** What a page cannot find out itself. */
export interface HostEnvironment {
  homeDirectory: string;
  os: 'linux' | 'macos' | 'windows';
  /** Of the processor, such as "x64". */
  architecture: string;
  /** Those of the environment variables APP_TEST, minLogLevel, engineId and hostname that are set. */
  variables: Record<string, string>;
  versions: { shell: string; browser: string; runtime: string; scriptEngine: string };
}

/** Stands as JSON in the query parameter "windowOptions" of the page's address. A reload finds the same options again. */
export interface WindowOptions {
  appKey: string;
  appProtocol: string;
  instanceKey: string;
  args?: StartupArgs;
  isPackaged: boolean;
  restoreFromLastSession: boolean;
  autoUpdatesEnabled: boolean;
  /** The host's timing marks: label, time, label, time. */
  performanceEntries: (number | string)[];
  environment: HostEnvironment;
  /** The host's own arguments, as the system gave them. */
  test: string[];
  width: number;
  height: number;
  x?: number;
  y?: number;
  id?: string;
  title?: string;
  solutionUri?: string;
}

export interface WindowInfo {
  /** The same as the instance key. */
  id: string;
  instanceKey: string;
  title: string;
  /** The place is missing until the window is open. */
  x?: number;
  y?: number;
  width: number;
  height: number;
  solutionUri?: string;
}

/** Offered by the host as "windows". "The focused window" is the one that had the focus last. */
export interface HostWindows {
  newWindow(options?: { args?: StartupArgs }): Promise<void>;
  maximizeFocusedWindow(): Promise<void>;
  minimizeFocusedWindow(): Promise<void>;
  focusWindow(id: string): Promise<void>;
  /** The same as when the user closes it. */
  closeFocusedWindow(): void;
  /** Without an id, or with an unknown one, the focused window. */
  hideWindow(id?: string): Promise<void>;
  /** The most recently focused first. Also to be had with `callHostNow`; the host sends every change to `windowsChanged`. */
  getWindows(): WindowInfo[];
  /** The solution that is open in the calling window, or null. */
  setSolutionUri(uri: string | null): void;
  /** Asks every window first. */
  quit(): void;
  /** Asks nobody and saves nothing. */
  terminate(): void;
}

/** Offered by the page as "window". The host's calls wait until the page listens. */
export interface WindowPage {
  /**
   * The user or the system closes the window. The answer false keeps it open. True promises nothing yet: another window may refuse the end of
   * the application, so what the user does not want to save stays until `closedByUser`.
   */
  mayClose(): Promise<boolean>;
  /** All who were asked have agreed. The window is one of so many: with others open it is not restored, so its own slots can go. */
  closedByUser(windowCount: number): Promise<void>;
  /** The application ends and goes on from here at its next start: stores what the user has typed last. */
  storeState(): Promise<void>;
  /** The page wanted to go to this address, and stayed. */
  navigateToUrl(url: string): void;
  /** A file or folder was dropped on the window. */
  openPath(path: string): void;
  windowsChanged(windows: WindowInfo[]): void;
  /** The computer has slept. */
  recreateRefreshTimers(): void;
  /** Something failed in the host that nobody waited for. */
  showHostError(message: string): void;
}
