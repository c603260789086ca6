import { existsSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { writeAtomically } from '../writeAtomically';

const ending = '.txt';

/** The stored texts of all windows, one file for each. Nothing is kept in memory: only starting windows read them. */
export class SlotFiles {
  constructor(private readonly directory: string) {}

  /** The slots that all windows share, and the window's own. */
  getAll(instanceKey: string): Record<string, string> {
    const keys = this.getKeys().filter((key) => [null, instanceKey].includes(getOwner(key)));
    return Object.fromEntries(keys.map((key) => [key, readFileSync(this.getPath(key), 'utf8')]));
  }

  set(key: string, text: string | null): void {
    if (text === null) rmSync(this.getPath(key), { force: true });
    else writeAtomically(this.getPath(key), text);
  }

  /** Removes what belongs to windows that will never come back. */
  removeOthers(instanceKeys: string[]): void {
    const known = [null, ...instanceKeys];
    for (const key of this.getKeys().filter((key) => !known.includes(getOwner(key)))) this.set(key, null);
  }

  private getKeys(): string[] {
    if (!existsSync(this.directory)) return [];
    const files = readdirSync(this.directory).filter((file) => file.endsWith(ending));
    return files.map((file) => decodeURIComponent(file.slice(0, -ending.length)));
  }

  private getPath(key: string): string {
    return join(this.directory, encodeURIComponent(key).replaceAll('*', '%2A') + ending); // Windows has no files with "*"
  }
}

/** The instance key of the window to which a slot belongs, "<application>/<instance key>/<name>"; null when all windows share it. */
export function getOwner(key: string): string | null {
  return /^[^/]+\/(window-[^/]+)\//.exec(key)?.[1] ?? null;
}
