import { stringify } from 'comment-json';
import { deferError } from '../../base/deferError';
import { parseJson } from '../../base/parseJson';

export enum StorageScope {
  /** Shared by all windows. */
  App = 'app',
  /** Belongs to one window. */
  Instance = 'instance',
}

/** Texts by key, at hand without waiting. */
export interface TextStorage {
  getItem(key: string): string | null;
  setItem(key: string, text: string): void;
  removeItem(key: string): void;
  /** The browser's own store has its keys as properties instead. */
  getKeys?(): Iterable<string>;
}

/** One stored JSON value. Comments that the user wrote into it are kept. */
export class LocalStorageItem {
  private hasFailed = false;

  constructor(
    private readonly localStorage: TextStorage,
    /** The whole key, application and window included. */
    readonly name: string,
  ) {}

  load<Value = unknown>(): Value | null {
    const text = this.localStorage.getItem(this.name);
    if (text === null) return null;
    try {
      return parseJson(text) as Value;
    } catch (error) {
      console.warn(`Failed to parse LocalStorageItem "${this.name}"`, error); // without its text, which may be a document or a login
      return null;
    }
  }

  /** Never fails: it runs inside the edit that caused it. A store that takes no more is reported once, until it takes something again. */
  save(value: unknown): void {
    const text = hasComments(value) ? stringify(value, null, 2) : JSON.stringify(value, null, 2); // the latter is many times faster
    if (text === this.localStorage.getItem(this.name)) return; // taken over from another window
    try {
      this.localStorage.setItem(this.name, text);
      this.hasFailed = false;
    } catch (cause) {
      if (!this.hasFailed) deferError(new Error(`"${this.name}" could not be stored: ${(cause as Error).message}`, { cause }));
      this.hasFailed = true;
    }
  }

  clear(): void {
    this.localStorage.removeItem(this.name);
  }
}

function hasComments(value: unknown): boolean {
  if (typeof value !== 'object' || value === null) return false;
  return Object.getOwnPropertySymbols(value).length > 0 || Object.values(value).some(hasComments);
}
