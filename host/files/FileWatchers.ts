import { type FSWatcher, watch as watchSystem } from 'node:fs';
import { stat } from 'node:fs/promises';
import { dirname, join, relative, sep } from 'node:path';
import { matchesAnyGlob } from '../../base/matchGlobs';
import type { FileChange, FileChangeKind, TreeEntry } from '../../contract/files';
import { FileWatch } from './FileWatch';
import { readTree } from './readTree';
import { isTemporaryFile } from './writeSafely';

/** Milliseconds in which changes are collected. */
const burst = 50;
const kinds = new Set<string>(['add', 'addDir', 'change', 'unlink', 'unlinkDir'] satisfies FileChangeKind[]);
/** Of the watched folder itself: more has changed than can be told, and whoever shows the folder reads it again. */
const readAgain = 'unlinkDir';

/** What one page watches. */
export class FileWatchers {
  private readonly watchers = new Map<string, { close(): unknown }>();

  constructor(private readonly report: (watchId: string, changes: FileChange[]) => void) {}

  async watchDirectory(watchId: string, path: string, exclude: string[]): Promise<void> {
    if (!(await stat(path)).isDirectory()) throw Object.assign(new Error(`This is no directory: ${path}`), { code: 'ENOTDIR' });
    const isExcluded = (other: string) => other !== path && matchesAnyGlob(exclude, relative(path, other).replaceAll(sep, '/'));
    this.watchers.set(watchId, { close() {} });
    const known = await readTree(path, exclude);
    const tooLarge = findTooLarge(path, known);
    const ignored = (other: string) => isTemporaryFile(other) || tooLarge.includes(other) || isExcluded(other);
    const { watch } = await import('chokidar'); // no window waits for it at the start
    if (!this.watchers.has(watchId)) return; // another folder was opened meanwhile
    const changes: FileChange[] = [];
    const collect = (kind: string, changedPath: string) => {
      if (!kinds.has(kind)) return;
      if (changes.length === 0) setTimeout(() => this.report(watchId, changes.splice(0)), burst);
      changes.push({ kind: kind as FileChangeKind, path: changedPath });
    };
    let failure: unknown = null;
    if (process.platform === 'win32') {
      const isWithinIgnored = (other: string): boolean => other !== path && (ignored(other) || isWithinIgnored(dirname(other)));
      const watcher = watchFromTop(path, (kind, changedPath) => isWithinIgnored(changedPath) || collect(kind, changedPath));
      this.watchers.set(watchId, watcher);
    } else {
      const watcher = watch(path, { ignored, ignoreInitial: true, ignorePermissionErrors: true });
      this.watchers.set(watchId, watcher);
      watcher.on('all', collect);
      watcher.on('error', (error) => (failure = error)); // the system may watch no more folders: the others are watched all the same
      await new Promise<void>((resolve) => watcher.once('ready', resolve));
    }
    // a large folder takes seconds, and the window has read it before
    if (JSON.stringify(await readTree(path, exclude)) !== JSON.stringify(known)) collect(readAgain, path);
    if (failure) throw failure;
  }

  async watchFile(watchId: string, path: string): Promise<void> {
    const fileWatch = new FileWatch(path, (change) => this.report(watchId, [change]));
    this.watchers.set(watchId, fileWatch);
    await fileWatch.start();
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
}

/** Windows renames no folder while one below it is held, and chokidar holds them all: there, one handle at the top tells of everything. */
function watchFromTop(top: string, report: (kind: FileChangeKind, path: string) => void): FSWatcher {
  const watcher = watchSystem(top, { recursive: true }, async (event, name) => {
    if (name === null) return report(readAgain, top);
    const path = join(top, name);
    const isThere = await stat(path).catch(() => null);
    report(!isThere ? 'unlink' : event === 'rename' ? 'add' : 'change', path);
  });
  return watcher.on('error', () => {}); // the folder is gone
}

function findTooLarge(directory: string, entries: TreeEntry[]): string[] {
  return entries.flatMap(({ name, entries: children = [], isTooLarge }) => {
    const path = join(directory, name);
    return isTooLarge ? path : findTooLarge(path, children);
  });
}
