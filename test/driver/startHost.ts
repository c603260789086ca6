import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { chownSync, mkdtempSync } from 'node:fs';
import { readlink, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, onTestFinished } from 'vitest';
import { RemoteServices } from '../../base/RemoteServices';
import type { Driver } from '../../contract/driver';
import { endProcesses } from './processes';

export interface StartOptions {
  /** What a user writes behind the name of the program. */
  args?: string[];
  /** That of an earlier start, to go on where it ended; otherwise a fresh one. */
  home?: string;
  /** The folder in which the program is started. */
  directory?: string;
  env?: Record<string, string>;
  /** The number of the user for whom it runs; only root can choose. */
  user?: number;
}

export interface RunningApp {
  driver: Driver;
  host: ChildProcess;
  /** The home directory, which goes with the test. */
  home: string;
  /** The code and signal with which the host ends. */
  exit: Promise<unknown[]>;
  /** Repeats an expression in the page until it is true, and answers its value. */
  waitFor<Result = unknown>(script: string, windowIndex?: number): Promise<Result>;
}

/** The computer that runs the tests may need them; the tests have servers of their own. */
const withoutProxies = Object.fromEntries(
  ['HTTP_PROXY', 'HTTPS_PROXY', 'ALL_PROXY'].flatMap((name) => [name, name.toLowerCase()]).map((name) => [name, '']),
);

/** Starts a built application without visible windows. Calls of the driver wait until its window can be used. */
export function startHost(application: string, { args = [], home = createHome(), directory, env, user }: StartOptions = {}): RunningApp {
  if (user !== undefined) chownSync(home, user, user);
  const host = fork(join(application, 'dist-host', 'main.mjs'), args, {
    cwd: directory ?? home,
    uid: user,
    gid: user,
    env: { ...process.env, ...withoutProxies, HOME: home, XDG_DATA_HOME: '', NODE_ENV: '', QUARROW_HEADLESS: 'true', ...env },
  });
  onTestFinished(() => void host.kill('SIGKILL'));
  const services = new RemoteServices((text) => host.connected && host.send(text, () => {}));
  host.on('message', (text: string) => void services.receive(text));
  const driver = services.get<Driver>('driver');

  async function waitFor<Result>(script: string, windowIndex?: number): Promise<Result> {
    let result: Result | undefined;
    const run = async () => {
      result = await driver.run<Result>(script, windowIndex);
      return Boolean(result);
    };
    await expect.poll(run, { message: script }).toBe(true);
    return result!;
  }

  return { driver, host, home, exit: once(host, 'exit'), waitFor };
}

export function createHome(): string {
  const home = mkdtempSync(join(tmpdir(), 'quarrow-home-'));
  onTestFinished(async () => {
    await endProcesses(home);
    // a browser that was killed leaves a folder behind, and the link to it
    const socket = await readlink(join(home, '.tolvane/quarrow-dev/shell/browser/SingletonSocket')).catch(() => null);
    if (socket) await rm(dirname(socket), { recursive: true, force: true });
    await rm(home, { recursive: true });
  });
  return home;
}
