/** Offered by the host as "credentials". To be called with `callHostNow`. */
export interface HostCredentials {
  protect(text: string): Promise<string>;
  /** Null when the text was protected with another key. */
  reveal(text: string): Promise<string | null>;
}
