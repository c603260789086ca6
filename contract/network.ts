import type { FetchOptions, FetchReply } from './shell';

interface FetchResponse extends FetchReply {
  /** An empty text when there is none. */
  contentType: string;
}

/** What the failure told of itself. */
export interface FetchError {
  message: string;
  name?: string;
  type?: string;
  code?: string;
  errno?: number | string;
  stack?: string;
}

type FetchAnswer = { response: FetchResponse; error?: undefined } | { response?: undefined; error: FetchError };

/** Offered by the host as "network": requests and cookies of the one session that windows and embedded pages share. */
export interface HostNetwork {
  /** Never fails: what went wrong is part of the answer. */
  fetch(url: string, options?: FetchOptions): Promise<FetchAnswer>;
  clearCookies(url: string): Promise<void>;
  /** Whether a program of this computer listens there. */
  isPortOpen(port: number): Promise<boolean>;
  /** Cookies and local storage of all embedded pages. */
  clearWebViewStorage(): Promise<void>;
}
