import type { Dirent } from 'node:fs';
import { readdir, realpath, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { matchesAnyGlob } from '../../base/matchGlobs';
import type { TreeEntry } from '../../contract/files';
import { isTemporaryFile, removeAbandoned } from './writeSafely';

/** Entries that may lie behind a link, which may lead to the whole disk, and behind all of them. */
const linkLimit = 20_000;
const allLinksLimit = 100_000;

interface Link {
  entryCount: number;
  isTooLarge: boolean;
}

/** Everything below a directory that no pattern excludes. What an earlier write has left there is removed. */
export async function readTree(root: string, exclude: string[]): Promise<TreeEntry[]> {
  let linkedCount = 0;
  return readEntries(await readdir(root, { withFileTypes: true }), root, '', [await realpath(root)]);

  async function readEntries(found: Dirent[], directory: string, relative: string, ancestors: string[], link?: Link): Promise<TreeEntry[]> {
    if (link) {
      link.entryCount += found.length;
      linkedCount += found.length;
      link.isTooLarge ||= link.entryCount > linkLimit || linkedCount > allLinksLimit;
      if (link.isTooLarge) return [];
    }
    const entries = await Promise.all(found.map((entry) => readEntry(entry, directory, `${relative}${entry.name}`, ancestors, link)));
    return entries.filter((entry) => entry !== null);
  }

  /** Null for what does not belong to the tree. */
  async function readEntry(
    entry: Dirent,
    directory: string,
    relative: string,
    ancestors: string[],
    outerLink?: Link,
  ): Promise<TreeEntry | null> {
    const { name } = entry;
    const path = join(directory, name);
    if (isTemporaryFile(name)) await removeAbandoned(path).catch(() => {}); // it may be gone by now
    if (isTemporaryFile(name) || matchesAnyGlob(exclude, relative)) return null;
    const target = entry.isSymbolicLink() ? await stat(path).catch(() => null) : entry; // null: the link leads nowhere
    if (target?.isFile()) return { name, type: 'file' };
    if (!target?.isDirectory()) return null;
    const realPath = entry.isSymbolicLink() ? await realpath(path).catch(() => null) : join(ancestors.at(-1)!, name);
    if (realPath === null || ancestors.includes(realPath)) return null; // gone by now, or it would never end
    const found = await readdir(path, { withFileTypes: true }).catch(() => []); // one closed folder does not hide the others
    const link = outerLink ?? (entry.isSymbolicLink() ? { entryCount: 0, isTooLarge: false } : undefined);
    const entries = await readEntries(found, path, `${relative}/`, [...ancestors, realPath], link);
    if (!outerLink && link?.isTooLarge) {
      linkedCount -= link.entryCount;
      return { name, type: 'directory', isTooLarge: true };
    }
    return { name, type: 'directory', entries };
  }
}
