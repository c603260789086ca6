/**
 * Offered as "driver" to the process that has forked the host with a message channel, and to nobody else: what a user does. Each call is
 * for the window that was focused last, or for the one whose index in `getTitles` is given.
 */
export interface Driver {
  /** The most recently focused first. Waits for the first window. */
  getTitles(): Promise<string[]>;
  /** Runs an expression in the page and waits for its promise. */
  run<Result = unknown>(script: string, windowIndex?: number): Promise<Result>;
  /** Waits until the element is there, stands still and is not covered. */
  click(selector: string, windowIndex?: number): Promise<void>;
  /** Keys joined by "+", such as "ctrl+s", "shift+Tab" or "Escape". */
  press(keys: string, windowIndex?: number): Promise<void>;
  type(text: string, windowIndex?: number): Promise<void>;
  /** Files from another program, let go in the middle of the window. */
  drop(paths: string[], windowIndex?: number): Promise<void>;
  /** A PNG in base64. */
  screenshot(windowIndex?: number): Promise<string>;
  /** As the button of the window does. */
  closeWindow(windowIndex?: number): Promise<void>;
}
