import type { Dirent } from 'node:fs';
import { readdir, realpath, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { matchesAnyGlob } from '../../base/matchGlobs';
import type { TreeEntry } from '../../contract/files';
import { isTemporaryFile } from './writeSafely';

/** Everything below a directory that no pattern excludes. */
export async function readTree(root: string, exclude: string[]): Promise<TreeEntry[]> {
  return readEntries(await readdir(root, { withFileTypes: true }), root, '', [await realpath(root)]);

  async function readEntries(found: Dirent[], directory: string, relative: string, ancestors: string[]): Promise<TreeEntry[]> {
    const entries = await Promise.all(found.map((entry) => readEntry(entry, directory, `${relative}${entry.name}`, ancestors)));
    return entries.filter((entry) => entry !== null);
  }

  /** Null for what does not belong to the tree. */
  async function readEntry(entry: Dirent, directory: string, relative: string, ancestors: string[]): Promise<TreeEntry | null> {
    if (matchesAnyGlob(exclude, relative) || isTemporaryFile(entry.name)) return null;
    const { name } = entry;
    const path = join(directory, name);
    const target = entry.isSymbolicLink() ? await stat(path).catch(() => null) : entry; // null: the link leads nowhere
    if (target?.isFile()) return { name, type: 'file' };
    if (!target?.isDirectory()) return null;
    const realPath = entry.isSymbolicLink() ? await realpath(path) : join(ancestors.at(-1)!, name);
    if (ancestors.includes(realPath)) return null; // it would never end
    const found = await readdir(path, { withFileTypes: true }).catch(() => []); // one closed folder does not hide the others
    return { name, type: 'directory', entries: await readEntries(found, path, `${relative}/`, [...ancestors, realPath]) };
  }
}
