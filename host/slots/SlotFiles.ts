import { join } from 'node:path';
import type { OwnFiles } from '../OwnFiles';

const ending = '.txt';

/** The stored texts of all windows, one file for each. Only starting windows read them. */
export class SlotFiles {
  constructor(
    private readonly directory: string,
    private readonly files: OwnFiles,
  ) {}

  /** Whether the next start finds everything that was stored until now. */
  get areWritten(): boolean {
    return this.files.getUnwritten(this.directory).length === 0;
  }

  /** The slots that all windows share, and the window's own. */
  getAll(instanceKey: string): Record<string, string> {
    const keys = this.getKeys().filter((key) => [null, instanceKey].includes(getOwner(key)));
    return Object.fromEntries(keys.map((key) => [key, this.files.read(this.getPath(key))]).filter(([, text]) => text !== null));
  }

  set(key: string, text: string | null): void {
    this.files.write(this.getPath(key), text);
  }

  /** The instance keys of the windows that have a slot whose name begins so. */
  findOwners(nameStart = ''): string[] {
    const owners = this.getKeys().flatMap((key) => {
      const owner = getOwner(key);
      return owner !== null && key.includes(`/${owner}/${nameStart}`) ? [owner] : [];
    });
    return [...new Set(owners)];
  }

  /** Removes what belongs to windows that will never come back. */
  removeOthers(instanceKeys: string[]): void {
    const known = [null, ...instanceKeys];
    for (const key of this.getKeys().filter((key) => !known.includes(getOwner(key)))) this.set(key, null);
  }

  private getKeys(): string[] {
    const names = this.files.list(this.directory).filter((name) => name.endsWith(ending));
    return names.map((name) => decodeURIComponent(name.slice(0, -ending.length)));
  }

  private getPath(key: string): string {
    return join(this.directory, encodeURIComponent(key).replaceAll('*', '%2A') + ending); // Windows has no files with "*"
  }
}

/** The instance key of the window to which a slot belongs, "<application>/<instance key>/<name>"; null when all windows share it. */
export function getOwner(key: string): string | null {
  return /^[^/]+\/(window-[^/]+)\//.exec(key)?.[1] ?? null;
}
