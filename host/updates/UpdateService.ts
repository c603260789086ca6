import { execFile, spawn } from 'node:child_process';
import { constants, renameSync, rmSync } from 'node:fs';
import { access, mkdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { AbstractEmitter } from '../../base/AbstractEmitter';
import { productInfo } from '../../base/ProductInfo';
import { log } from '../log';
import type { Release, ReleaseFeed } from './ReleaseFeed';

interface Events {
  'checking-for-update': [];
  'update-available': [version: string];
  'update-not-available': [latest: Release | null];
  'download-progress': [percent: number];
  'update-downloaded': [];
  error: [message: string];
}

const builtFolders = ['dist', 'dist-host'];
const archive = 'release.tar.gz';

/** Brings the installed application to a newer release. Its methods do not fail: the event "error" tells, and the application is as before. */
export class UpdateService extends AbstractEmitter<Events> {
  private readonly staging: string;
  /** For the next start, without what this one adds to it. */
  private readonly environment = { ...process.env };
  private release: Release | null = null;
  /** Lies ready to be installed. */
  private unpacked: Release | null = null;
  private downloading: Promise<unknown> = Promise.resolve();

  constructor(
    /** Null is a feed without releases. */
    private readonly feed: ReleaseFeed | null,
    private readonly folder: string,
  ) {
    super();
    this.staging = join(folder, '.quarrow-update');
  }

  async checkForUpdates(): Promise<void> {
    this.emit('checking-for-update');
    await this.attempt(async () => {
      const { default: gt } = await import('semver/functions/gt'); // no start waits for it
      const release = (await this.feed?.findRelease()) ?? null;
      this.release = release && gt(release.version, productInfo.version) ? release : null;
      if (this.release) this.emit('update-available', [this.release.version]);
      else this.emit('update-not-available', [release]);
    });
  }

  /** One that was cancelled ends silently. */
  async downloadUpdate(signal: AbortSignal): Promise<void> {
    const download = () => this.attempt(() => this.loadRelease(signal), signal);
    this.downloading = this.downloading.then(download); // a cancelled one may still be cleaning up
    await this.downloading;
  }

  /** Puts the new version in the place of this one, and answers whether that was possible. It starts when this process ends. */
  async install(): Promise<boolean> {
    if (!this.unpacked) return false; // asked for twice
    return this.attempt(async () => {
      this.replaceFolders();
      this.unpacked = null;
      process.once('exit', () => {
        // what it was to open belongs to the start from which it came, as the windows come back by themselves
        const args = [...process.execArgv, process.argv[1]!];
        spawn(process.execPath, args, { env: this.environment, detached: true, stdio: 'ignore', windowsHide: true }).unref();
      });
    });
  }

  private async loadRelease(signal: AbortSignal): Promise<void> {
    const { feed, release, staging } = this;
    if (!feed || !release) throw new Error('There is no update to download.');
    if (this.unpacked?.sha512 !== release.sha512) {
      this.unpacked = null;
      await this.prepareStaging();
      try {
        await feed.download(release, join(staging, archive), signal, (percent) => this.emit('download-progress', [percent]));
        await promisify(execFile)('tar', ['-xzf', archive, '--no-same-owner'], { cwd: staging, signal });
      } catch (error) {
        await rm(staging, { recursive: true, force: true });
        throw error;
      }
      this.unpacked = release;
    }
    this.emit('update-downloaded');
  }

  private async prepareStaging(): Promise<void> {
    const { folder, staging } = this;
    try {
      for (const path of [folder, ...builtFolders.map((name) => join(folder, name))]) await access(path, constants.W_OK);
      await rm(staging, { recursive: true, force: true });
      await mkdir(staging);
      process.once('exit', () => rmSync(staging, { recursive: true, force: true }));
    } catch (cause) {
      const advice = 'Ask whoever has installed it, or start it as a user who may.';
      throw new Error(`The application cannot update itself: you may not change its folder '${folder}'. ${advice}`, { cause });
    }
  }

  /** All of them or none. */
  private replaceFolders(): void {
    const { folder, staging } = this;
    const moves = builtFolders.flatMap((name) => [
      { from: join(folder, name), to: join(staging, `old-${name}`) },
      { from: join(staging, name), to: join(folder, name) },
    ]);
    const done: typeof moves = [];
    try {
      for (const move of moves) {
        renameSync(move.from, move.to);
        done.unshift(move);
      }
    } catch (error) {
      for (const { from, to } of done) renameSync(to, from);
      throw new Error(`The update cannot be installed: ${(error as Error).message}`, { cause: error });
    }
  }

  /** Answers whether it succeeded. */
  private async attempt(work: () => Promise<void>, signal?: AbortSignal): Promise<boolean> {
    try {
      await work();
      return true;
    } catch (error) {
      if (signal?.aborted) return false;
      const { message } = error as Error;
      log('warn', message);
      this.emit('error', [message]);
      return false;
    }
  }
}
