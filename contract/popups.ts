import type { Cookie } from './shell';

/** Offered by the host as "popups": windows for signing in, 400 × 640, which belong to the window that asks. */
export interface HostPopups {
  /**
   * Answers the id. A popup that the window already shows is focused instead of opening a second one. A visible one, and a hidden one that is
   * given cookies, shares none with the pages in tabs.
   */
  open(isVisible: boolean, cookies?: Cookie[]): Promise<number>;
  /** Where the popup goes from here is reported to the page's `PopupEvents`; a failure at the redirect address counts as arriving there. */
  navigate(id: number, url: string, redirectAddress: string): Promise<void>;
  /** Those that the page sends to the address. */
  getCookies(id: number, url: string): Promise<Cookie[]>;
  close(id: number): Promise<void>;
  /** Runs a script in the popup's page and answers its result. */
  run(id: number, script: string): Promise<unknown>;
}

/** Offered by the page as "popupEvents". */
export interface PopupEvents {
  redirected(id: number, url: string): void;
  closed(id: number): void;
}
