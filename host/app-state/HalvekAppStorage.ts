/*
 * Turns one entry of a JSON file into an AppState and back. Loading takes the stored value as
 * unknown and checks it field by field, so a damaged or older entry still gives a complete state.
 * Saving hands the whole state to JsonFileStorage, which replaces the entry and writes the file at
 * once.
 */
import type { WindowInfo } from '../../contract/windows';
import type { JsonFileStorage } from './JsonFileStorage';

export interface AppState {
  halvekUpdaterEnabled: boolean;
  restoreAppFromPreviousSession: boolean;
  /** The most recently focused first. */
  windows: WindowInfo[];
  migrations: Record<string, boolean>;
}

/** The state of the application, under its key in a file that may hold more. */
export class HalvekAppStorage {
  constructor(
    private readonly storageKey: string,
    private readonly storage: JsonFileStorage,
  ) {}

  clear(): void {
    this.storage.removeItem(this.storageKey);
  }

  /** Null when nothing is stored. */
  load(): AppState | null {
    const stored = this.storage.getItem(this.storageKey);
    if (!isRecord(stored)) return null;
    const { halvekUpdaterEnabled, restoreAppFromPreviousSession, windows, migrations } = stored;
    // Missing fields fall to different sides: without an entry the updater counts as on, but
    // restoring counts as off.
    return {
      halvekUpdaterEnabled: halvekUpdaterEnabled !== false,
      restoreAppFromPreviousSession: restoreAppFromPreviousSession === true,
      windows: Array.isArray(windows) ? windows.filter(isWindowInfo) : [],
      migrations: isRecord(migrations) ? (migrations as Record<string, boolean>) : { migratedLocalStorageForAppProtocol: false },
    };
  }

  save(state: AppState): void {
    this.storage.setItem(this.storageKey, state);
  }
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}

/**
 * Checked for each window, so one bad entry is dropped and the others are kept.
 */
function isWindowInfo(value: unknown): value is WindowInfo {
  return isRecord(value) && typeof value.instanceKey === 'string' && typeof value.width === 'number' && typeof value.height === 'number';
}
