import { spawnSync } from 'node:child_process';
import { cpSync, existsSync, mkdirSync, mkdtempSync, readdirSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs';
import { tmpdir, userInfo } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { beforeAll } from 'vitest';
import { getSourceStamp, isBuilt, root } from '../../tools/build.mjs';
import { type RunningApp, type StartOptions, startHost } from './startHost';

const builds = join(tmpdir(), `quarrow-builds-${userInfo().uid}`);
/** Milliseconds after which an unused build, or a builder that says nothing, is given up. */
const maximumAge = 30 * 60_000;
const buildLimit = 120_000;
let application = '';

// a build takes longer than a test may
beforeAll(async () => {
  application = await provideBuild();
}, buildLimit);

/** Starts the application as it is built from the present sources, in a home of its own. */
export function startApp(options?: StartOptions): RunningApp {
  return startHost(application, options);
}

/** For tests that change the built application. */
export function copyApp(folder: string): void {
  cpSync(application, folder, { recursive: true });
}

/**
 * Each state of the sources has a folder of its own: tests that run at the same time share it, and whoever changes a file meanwhile breaks
 * none of them.
 */
async function provideBuild(): Promise<string> {
  const stamp = getSourceStamp();
  const folder = join(builds, stamp);
  const lock = `${folder}.lock`;
  mkdirSync(builds, { recursive: true, mode: 0o700 });
  while (!existsSync(folder)) {
    if (takeLock(lock)) {
      try {
        if (!existsSync(folder)) build(folder, stamp);
      } finally {
        rmSync(lock, { recursive: true });
      }
    } else await sleep(50);
  }
  utimesSync(folder, new Date(), new Date());
  removeOldBuilds();
  return folder;
}

function build(folder: string, stamp: string): void {
  const unfinished = mkdtempSync(`${folder}-`);
  if (isBuilt(root, stamp)) {
    for (const name of ['dist', 'dist-host']) cpSync(join(root, name), join(unfinished, name), { recursive: true });
  } else {
    const { status, stderr } = spawnSync(process.execPath, [join(root, 'tools', 'build.mjs'), unfinished], { encoding: 'utf8' });
    if (status !== 0) throw new Error(`The application could not be built:\n${stderr}`);
  }
  renameSync(unfinished, folder);
}

function takeLock(lock: string): boolean {
  try {
    mkdirSync(lock);
    return true;
  } catch {
    if (getAge(lock) > buildLimit) rmSync(lock, { recursive: true, force: true }); // its owner was killed
    return false;
  }
}

function removeOldBuilds(): void {
  const old = readdirSync(builds).filter((name) => getAge(join(builds, name)) > maximumAge);
  for (const name of old) rmSync(join(builds, name), { recursive: true, force: true });
}

const getAge = (path: string): number => Date.now() - (statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? Date.now());
