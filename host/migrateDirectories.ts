import { cpSync, existsSync, mkdirSync, renameSync, rmSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { getLegacyWorkingDirectory, getWorkingDirectory } from './getNames';
import { log } from './log';

/** Before anything is written to the working directory: its existence means that there is nothing to migrate. */
export function migrateLegacyWorkingDirectory(): void {
  const [legacy, directory] = [getLegacyWorkingDirectory(), getWorkingDirectory()];
  if (existsSync(directory) || !existsSync(legacy)) return;
  // the log file lies in the directory that is only made here
  console.info(`Migrating legacy working directory ${legacy} to ${directory}. This may take a moment.`);
  const copy = `${directory}-${process.pid}`; // a half copy must not count as the directory
  mkdirSync(dirname(directory), { recursive: true, mode: 0o700 });
  try {
    cpSync(legacy, copy, { recursive: true, preserveTimestamps: true, verbatimSymlinks: true });
    renameSync(copy, directory);
  } catch (error) {
    rmSync(copy, { recursive: true, force: true });
    if (!existsSync(directory)) throw error; // otherwise a second start was faster
  }
  console.info('Finished migrating working directory.');
}

export function migrateInternalAuthorityDirectory(): void {
  const [old, present] = ['authority', '__internal_quarrow_authority__'].map((name) => join(getWorkingDirectory(), name)) as [
    string,
    string,
  ];
  if (existsSync(present) || !existsSync(old)) return;
  log('info', `Migrating wrong internal authority working directory ${old} to ${present}. This may take a moment.`);
  renameSync(old, present);
  log('info', 'Finished migrating internal authority working directory.');
}
