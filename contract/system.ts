/** Texts for the user; "NA" stands for what the computer does not have. */
export interface SystemInformation {
  os: string;
  cpu: string;
  storage: string;
  memory: string;
  graphics: string;
  docker: string;
}

/** Offered by the host as "system". */
export interface HostSystem {
  getInformation(): Promise<SystemInformation>;
  getExecutablePath(): string;
  /** Opens an address in the user's browser or mail program. Only http, https and mailto. */
  openInBrowser(url: string): Promise<void>;
  /** Opens the system's terminal in a directory. */
  openTerminal(directory: string): Promise<void>;
  /** Opens a file in a text editor, at the line and column where the editor can go there. */
  openInTextEditor(path: string, line?: number, column?: number): Promise<void>;
  /** Shows the application's log file in the file manager. */
  revealLog(): Promise<void>;
}
