import { appendFileSync, existsSync, mkdirSync, renameSync, statSync } from 'node:fs';
import { dirname } from 'node:path';

type Level = 'error' | 'info' | 'warn';

const maximumSize = 1_000_000;
let file: string | null = null;

/** From now on the log goes to the file too. One older file is kept beside it. */
export function openLogFile(path: string): void {
  mkdirSync(dirname(path), { recursive: true, mode: 0o700 });
  file = path;
}

/** Messages tell what happened to what, and never hold the text of a document, a token or a header. */
export function log(level: Level, message: string): void {
  if (level !== 'info') console[level](message);
  if (!file) return;
  try {
    if (existsSync(file) && statSync(file).size > maximumSize) renameSync(file, `${file}.old`);
    appendFileSync(file, `${new Date().toISOString()} ${level.padEnd(5)} ${message}\n`, { mode: 0o600 });
  } catch (error) {
    console.error(`The log file ${file} cannot be written: ${(error as Error).message}`); // a full disk must not stop the application
  }
}
