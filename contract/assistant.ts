/** The script that installs the assistant. Without an address nothing is installed. */
export interface AssistantInstaller {
  /** HTTPS only. */
  url: string;
  /** In hexadecimal digits. A script with another one does not run. */
  sha256: string;
}

/** Offered by the host as "assistant". */
export interface HostAssistant {
  /** Installs and starts the assistant, unless that is under way. What fails is told to all windows. */
  checkAndSetupPimsel(installer: AssistantInstaller): void;
}
