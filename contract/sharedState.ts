// Stored texts and the news about them, which all windows share.

/** Offered by the host as "slots": texts by key, which outlive every process. Each window holds a copy of all of them. */
export interface SlotStore {
  /** To be called with `callHostNow` at the start of the page, before anything reads a slot. */
  getAll(): Record<string, string>;
  /**
   * Stored when the call is answered. Calls are obeyed in order: whoever sends a report about the change behind it can be sure that the
   * other windows have the new text before the report. Null removes the slot.
   */
  set(key: string, text: string | null): void;
}

/** Offered by the page as "slotCopy". */
export interface SlotCopy {
  /** Another window has written this; null stands for a slot that is gone. */
  receive(key: string, text: string | null): void;
}

/**
 * The reports of a change. The page calls them at the host, which offers them as "sharedState"; the host passes them on, unchanged and in
 * order, to every window, the sender included, which offers them under the same name.
 */
export interface SharedStateReports {
  settingsChanged(appKey: string, instanceKey: string, key: string, value: unknown): void;
  recentlyOpenedChanged(appKey: string, instanceKey: string): void;
  userLoginsChanged(appKey: string, instanceKey: string, eventName: string, eventArgs: unknown[]): void;
}
