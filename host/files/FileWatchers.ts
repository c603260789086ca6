import { once } from 'node:events';
import { stat } from 'node:fs/promises';
import { dirname, relative, sep } from 'node:path';
import type { ChokidarOptions, FSWatcher } from 'chokidar';
import { matchesAnyGlob } from '../../base/matchGlobs';
import type { FileChange, FileChangeKind } from '../../contract/files';
import { isTemporaryFile } from './writeSafely';

/** Milliseconds in which changes are collected. */
const burst = 50;
const kinds = new Set<string>(['add', 'addDir', 'change', 'unlink', 'unlinkDir'] satisfies FileChangeKind[]);

/** What one page watches. */
export class FileWatchers {
  private readonly watchers = new Map<string, FSWatcher>();

  constructor(private readonly report: (watchId: string, changes: FileChange[]) => void) {}

  async watchDirectory(watchId: string, path: string, exclude: string[]): Promise<void> {
    if (!(await stat(path)).isDirectory()) throw Object.assign(new Error(`This is no directory: ${path}`), { code: 'ENOTDIR' });
    const isExcluded = (other: string) => other !== path && matchesAnyGlob(exclude, relative(path, other).replaceAll(sep, '/'));
    await this.start(watchId, path, { ignored: (other) => isTemporaryFile(other) || isExcluded(other) });
  }

  async watchFile(watchId: string, path: string): Promise<void> {
    await stat(path);
    // the directory is watched, since a file that is replaced is another one to the system
    const directory = dirname(path);
    await this.start(watchId, directory, { depth: 0, ignored: (other) => other !== path && other !== directory });
  }

  async unwatch(watchId: string): Promise<void> {
    const watcher = this.watchers.get(watchId);
    this.watchers.delete(watchId);
    await watcher?.close();
  }

  /** The page is gone. */
  async dispose(): Promise<void> {
    await Promise.all([...this.watchers.keys()].map((id) => this.unwatch(id)));
  }

  private async start(watchId: string, path: string, options: ChokidarOptions): Promise<void> {
    const { watch } = await import('chokidar'); // no window waits for it at the start
    await this.unwatch(watchId);
    const watcher = watch(path, { ignoreInitial: true, ignorePermissionErrors: true, ...options });
    this.watchers.set(watchId, watcher);
    const changes: FileChange[] = [];
    watcher.on('all', (kind, changedPath) => {
      if (!kinds.has(kind)) return;
      if (changes.length === 0) setTimeout(() => this.report(watchId, changes.splice(0)), burst);
      changes.push({ kind: kind as FileChangeKind, path: changedPath });
    });
    await once(watcher, 'ready');
  }
}
