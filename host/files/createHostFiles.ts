/*
 * Builds the file service as one object of small methods that mostly pass the call on: reads go
 * through readContent, writes through writeSafely, watching to the given watchers, and trash,
 * reveal and open to the system. Methods let the system's errors through as they come, because
 * explainFailures wraps the whole object and rewords them for the caller. This code keeps no state
 * of its own between calls.
 */
import { readdirSync, statSync } from 'node:fs';
import { lstat, mkdir, readdir, readFile, rename, stat } from 'node:fs/promises';
import { hashContent } from '../../base/hashContent';
import type { HostFiles } from '../../contract/files';
import type { SystemServices } from '../shell/DesktopShell';
import { explainFailures } from './explainFailures';
import type { FileWatchers } from './FileWatchers';
import { readTree } from './readTree';
import { writeSafely } from './writeSafely';

export function createHostFiles(system: SystemServices, watchers: FileWatchers): HostFiles {
  return explainFailures<HostFiles>({
    readText: async (path) => (await readContent(path)).toString('utf8'),
    readBytes: async (path) => (await readContent(path)).toString('base64'),
    // Taken from the raw bytes, as writeSafely does for its comparison, so this result can be
    // handed to writeText as presentHash.
    getHash: async (path) => hashContent(await readContent(path)),
    getVersions: (paths) => Promise.all(paths.map(getVersion)),
    writeText: (path, text, presentHash) => writeSafely(path, text, presentHash),
    async writeBytes(path, base64) {
      // Without a hash to compare, whatever the file holds by now is replaced.
      await writeSafely(path, Buffer.from(base64, 'base64'));
    },

    exists: (path) => exists(path),
    isDirectory: (path) => statSync(path, { throwIfNoEntry: false })?.isDirectory() ?? false,
    listDirectory: (path) => readdirSync(path),
    async readDirectory(path) {
      const entries = await readdir(path, { withFileTypes: true });
      return Promise.all(
        entries.map(async (entry) => {
          // A link to a folder counts as both link and directory. A link that leads nowhere falls
          // back to its own entry: only isSymbolicLink is true then.
          const target = entry.isSymbolicLink() ? await stat(`${path}/${entry.name}`).catch(() => entry) : entry;
          return {
            name: entry.name,
            isBlockDevice: target.isBlockDevice(),
            isDirectory: target.isDirectory(),
            isFile: target.isFile(),
            isSymbolicLink: entry.isSymbolicLink(),
          };
        }),
      );
    },
    readTree: (path, exclude = []) => readTree(path, exclude),

    async createDirectory(path) {
      await mkdir(path, { recursive: true });
    },
    async rename(oldPath, newPath) {
      // A missing source rejects here, before anything is renamed; a missing newPath is the normal
      // case and gives null.
      const [source, present] = await Promise.all([lookAt(oldPath), lookAt(newPath).catch(() => null)]);
      // a file system that does not tell "A" from "a" finds the file itself there
      if (present && present.ino !== source.ino)
        throw Object.assign(new Error(`There is something already at ${newPath}`), { code: 'EEXIST' });
      await rename(oldPath, newPath);
    },
    trash: (path) => system.trash(path),
    reveal: (path) => system.revealPath(path),
    open: (path) => system.openPath(path),

    watchDirectory: (watchId, path, exclude = []) => watchers.watchDirectory(watchId, path, exclude),
    watchFile: (watchId, path) => watchers.watchFile(watchId, path),
    unwatch: (watchId) => watchers.unwatch(watchId),
  });
}

/** A pipe gives nothing until somebody writes into it, and nothing could end the waiting: not even the end of this process. */
async function readContent(path: string): Promise<Buffer> {
  const entry = await stat(path);
  // Directories pass on purpose: readFile then fails with the system's own error, which carries a
  // code, unlike this one.
  if (!entry.isFile() && !entry.isDirectory()) throw new Error(`This is no file that can be read: ${path}`);
  return readFile(path);
}

/** On Windows, the numbers of files are larger than exact ordinary ones. */
const lookAt = (path: string) => lstat(path, { bigint: true });

async function getVersion(path: string): Promise<string | null> {
  try {
    const { size, mtimeNs, ctimeNs } = await stat(path, { bigint: true });
    // The change time also reveals a write that kept size and modification time. It moves with a
    // new mode too, so a different version does not prove different content.
    return [size, mtimeNs, ctimeNs].join();
  } catch (error) {
    const { code = '' } = error as NodeJS.ErrnoException;
    // Any other failure becomes the version itself, such as "EACCES": one unreadable file does not
    // fail the whole list in getVersions.
    return ['ENOENT', 'ENOTDIR'].includes(code) ? null : code;
  }
}

async function exists(path: string): Promise<boolean> {
  try {
    await stat(path);
    return true;
  } catch (error) {
    // A folder that may not be entered rejects instead of passing for an absent file.
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return false;
    throw error;
  }
}
