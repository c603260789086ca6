import { existsSync, readFileSync, renameSync, rmSync } from 'node:fs';
import { basename, dirname } from 'node:path';
import { log } from '../log';
import type { OwnFiles } from '../OwnFiles';

/** Values by key in one JSON file, written at every change. */
export class JsonFileStorage {
  /** What the user should know about a file that could not be read; it lies beside the new one then. */
  readonly problem: string | null = null;
  private data: Record<string, unknown> = {};
  private deleted = false;

  constructor(
    readonly filename: string,
    private readonly files: OwnFiles,
  ) {
    try {
      this.data = this.readFromDisk();
    } catch (error) {
      const copy = `${filename}.broken-${Date.now()}`;
      renameSync(filename, copy);
      log('error', `Error while loading ${filename}: ${(error as Error).message}`);
      this.problem = `The list of windows was damaged. They are back, but may have changed places. The damaged file was kept as ${copy}.`;
    }
  }

  /** Whether the next start finds what was set last. */
  get isWritten(): boolean {
    return !this.files.getUnwritten(dirname(this.filename)).includes(basename(this.filename));
  }

  getItem(key: string): unknown {
    return this.data[key];
  }

  setItem(key: string, value: unknown): void {
    this.data[key] = value;
    this.writeToDisk();
  }

  removeItem(key: string): void {
    delete this.data[key];
    this.writeToDisk();
  }

  delete(): void {
    if (!existsSync(this.filename)) return;
    this.data = {};
    rmSync(this.filename);
    this.deleted = true;
  }

  private readFromDisk(): Record<string, unknown> {
    if (!existsSync(this.filename)) return {};
    const data: unknown = JSON.parse(readFileSync(this.filename, 'utf8'));
    if (typeof data !== 'object' || data === null || Array.isArray(data)) throw new Error('It holds no JSON object');
    return { ...data };
  }

  private writeToDisk(): void {
    if (!this.deleted) this.files.write(this.filename, JSON.stringify(this.data, null, 2));
  }
}
