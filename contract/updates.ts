/** Offered by the host as "updates". While automatic updates are off, nothing is checked, downloaded or installed. */
export interface HostUpdates {
  setAutoUpdatesEnabled(enabled: boolean): void;
  check(): void;
  download(): void;
  abort(): void;
  /** The next start brings the windows back. */
  quitAndInstall(): void;
}

/** Offered by every page as "updates": the host tells all of them. */
export interface UpdateNews {
  enabledChanged(enabled: boolean): void;
  checking(): void;
  available(version: string): void;
  /** With the day of the latest release, if there is one. */
  notAvailable(latestDate?: string): void;
  downloadStarted(): void;
  /** From 0 to 100. */
  downloadProgress(percent: number): void;
  downloadAborted(): void;
  downloaded(): void;
  failed(message: string): void;
}
