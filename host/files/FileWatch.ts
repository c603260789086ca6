import { type BigIntStats, type FSWatcher, watch } from 'node:fs';
import { readdir, stat } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import type { FileChange } from '../../contract/files';

/** Milliseconds in which what the system reports is one change. */
const burst = 50;
/** Milliseconds after which a change is found that the system does not report: the folder went elsewhere, or lies on another computer. */
const lookInterval = 2000;

/** Follows what stands at a path, whichever file and folder that is. There may be none yet. */
export class FileWatch {
  /** Each look waits for the one before: two at once would report the same change twice, or an older state last. */
  private known: Promise<BigIntStats | null>;
  private folder: FSWatcher | null = null;
  private timer: NodeJS.Timeout | null = null;
  private readonly interval = setInterval(() => this.lookSoon(), lookInterval).unref();
  private isClosed = false;

  constructor(
    private readonly path: string,
    private readonly report: (change: FileChange) => void,
  ) {
    this.watchFolder(); // first: what changes while the first look is on its way is looked at again
    this.known = look(path);
  }

  /** From then on every change is reported. */
  async start(): Promise<void> {
    await this.known;
  }

  close(): void {
    this.isClosed = true;
    this.folder?.close();
    clearInterval(this.interval);
  }

  /** A file that is replaced is another one to the system, so its folder is watched. */
  private watchFolder(): void {
    if (process.platform === 'win32') return; // it lets no folder be renamed while one below it is watched
    this.folder?.close();
    try {
      const names = [null, basename(this.path), basename(dirname(this.path))]; // the folder's own when it goes
      this.folder = watch(dirname(this.path), (_, name) => names.includes(name) && this.lookSoon());
      this.folder.on('error', () => {}); // looking from time to time does as well
    } catch {
      this.folder = null; // there is no such folder, or too much is watched already
    }
  }

  private lookSoon(): void {
    this.timer ??= setTimeout(() => {
      this.timer = null;
      this.known = this.known.then((before) => this.look(before));
    }, burst);
  }

  private async look(before: BigIntStats | null): Promise<BigIntStats | null> {
    const found = await look(this.path);
    const newPath = before && !found ? await this.findNewPath(before) : null;
    if (this.isClosed || isSame(before, found)) return before;
    this.watchFolder(); // another one may have taken its place
    if (newPath) this.report({ kind: 'rename', path: newPath });
    else this.report({ kind: !found ? 'unlink' : before ? 'change' : 'add', path: this.path });
    return found;
  }

  private async findNewPath(file: BigIntStats): Promise<string | null> {
    const names = await readdir(dirname(this.path)).catch(() => []);
    const paths = names.map((name) => join(dirname(this.path), name));
    const found = await Promise.all(paths.map(look));
    return paths.find((_, index) => isSame(found[index]!, file)) ?? null;
  }
}

const look = (path: string): Promise<BigIntStats | null> => stat(path, { bigint: true }).catch(() => null);

/** The number alone is not enough: a new file may get that of one that was deleted. */
function isSame(a: BigIntStats | null, b: BigIntStats | null): boolean {
  return a?.ino === b?.ino && a?.mtimeNs === b?.mtimeNs && a?.size === b?.size;
}
