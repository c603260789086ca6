import { existsSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { basename, dirname } from 'node:path';
import { log } from './log';
import { writeAtomically } from './writeAtomically';

/** Milliseconds until what could not be written is tried again. */
const retryInterval = 500;

/**
 * The files that the application keeps for itself. One that cannot be written never fails its caller: the user hears of it once, and the text
 * is kept here until the disk takes it.
 */
export class OwnFiles {
  /** By path; null stands for a file that is to go. */
  private readonly unwritten = new Map<string, string | null>();
  private retries: NodeJS.Timeout | null = null;

  constructor(private readonly report: (message: string) => void) {}

  /** Null removes the file. */
  write(path: string, text: string | null): void {
    this.unwritten.set(path, text);
    const error = this.tryToWrite(path);
    if (!error || this.retries) return;
    this.report(`Unsaved changes cannot be kept at the moment: ${describe(error)}. Save your documents.`);
    this.retries = setInterval(() => this.retry(), retryInterval).unref();
  }

  /** Null when there is none. One that cannot be read must not keep a window from starting. */
  read(path: string): string | null {
    const unwritten = this.unwritten.get(path);
    if (unwritten !== undefined) return unwritten;
    try {
      return readFileSync(path, 'utf8');
    } catch (error) {
      log('warn', `${path} cannot be read: ${(error as Error).message}`);
      return null;
    }
  }

  list(directory: string): string[] {
    const names = existsSync(directory) ? readdirSync(directory) : [];
    return [...new Set([...names, ...this.getUnwritten(directory)])];
  }

  /** The names of those in a directory that the disk does not hold as they are here. */
  getUnwritten(directory: string): string[] {
    return [...this.unwritten.keys()].filter((path) => dirname(path) === directory).map((path) => basename(path));
  }

  private tryToWrite(path: string): NodeJS.ErrnoException | null {
    const text = this.unwritten.get(path) ?? null;
    try {
      if (text === null) rmSync(path, { force: true });
      else writeAtomically(path, text);
      this.unwritten.delete(path);
      return null;
    } catch (error) {
      return error as NodeJS.ErrnoException;
    }
  }

  private retry(): void {
    for (const path of this.unwritten.keys()) this.tryToWrite(path);
    if (this.unwritten.size > 0) return;
    clearInterval(this.retries!);
    this.retries = null;
  }
}

function describe({ code, message }: NodeJS.ErrnoException): string {
  return code === 'ENOSPC' ? 'the disk is full' : message.replace(/^E[A-Z]+: /, '');
}
