import { randomUUID } from 'node:crypto';
import { access, constants, lstat, open, readFile, readlink, realpath, rename, rm, stat, writeFile } from 'node:fs/promises';
import { basename, dirname, join, resolve } from 'node:path';
import { hashContent } from '../../base/hashContent';

/** The new content on its way to its file: nobody else needs to know of it. */
export const isTemporaryFile = (path: string): boolean => /^\.quarrow-[\da-f-]{36}\.tmp$/.test(basename(path));

/** Milliseconds after which its writer is gone: it was killed, or the computer stopped. */
const longestWriting = 60 * 60_000;

export async function removeAbandoned(temporary: string): Promise<void> {
  const { mtimeMs } = await stat(temporary);
  if (Date.now() - mtimeMs > longestWriting) await rm(temporary, { force: true });
}

/** The folder or the system allows no second file there, or no exchange. */
const refusals = ['EACCES', 'EBUSY', 'EPERM', 'EXDEV'];

/**
 * Writes beside the file and puts the new one in its place, with the same owner and mode: a full disk or a crash leaves the old content.
 * Links are followed. Where that is not possible, the file itself is written. False: the file holds neither this content nor the one that
 * `presentHash` tells, and stays as it is.
 */
export async function writeSafely(path: string, content: string | Uint8Array, presentHash?: string): Promise<boolean> {
  const target = await followLinks(path);
  const old = await stat(target).catch(() => null);
  if (old) await access(target, constants.W_OK); // renaming would replace a file that may not be written
  const isReplaceable = !old || (old.isFile() && old.nlink === 1); // another name would keep the old content
  const isForeign = async () =>
    presentHash !== undefined && ![presentHash, hashContent(content)].includes(await getHash(target, presentHash));
  try {
    if (isReplaceable && (await replace(target, content, old, isForeign))) return true;
    if (await isForeign()) return false;
    await writeFile(target, content, { flush: true });
    return true;
  } catch (error) {
    if (error === foreignContent) return false;
    throw error;
  }
}

const foreignContent = new Error('The file holds something else.');

const getHash = (path: string, hashOfNone: string): Promise<string> => readFile(path).then(hashContent, () => hashOfNone);

/** False when it was refused, and nothing has changed. */
async function replace(
  target: string,
  content: string | Uint8Array,
  old: { mode: number; uid: number; gid: number } | null,
  isForeign: () => Promise<boolean>,
): Promise<boolean> {
  const temporary = join(dirname(target), `.quarrow-${randomUUID()}.tmp`);
  try {
    const file = await open(temporary, 'wx', old?.mode ?? 0o666);
    try {
      await file.writeFile(content);
      if (old && process.platform !== 'win32') {
        const { uid, gid } = await file.stat();
        if (uid !== old.uid || gid !== old.gid) await file.chown(old.uid, old.gid);
        await file.chmod(old.mode);
      }
      await file.sync(); // a power cut would leave neither the old content nor the new one
    } finally {
      await file.close();
    }
    if (await isForeign()) throw foreignContent;
    await rename(temporary, target);
    return true;
  } catch (error) {
    await rm(temporary, { force: true });
    if (refusals.includes((error as NodeJS.ErrnoException).code ?? '')) return false;
    throw error;
  }
}

/** A link may lead to a file that is still to be created. */
async function followLinks(path: string): Promise<string> {
  try {
    return await realpath(path);
  } catch {
    const isLink = await lstat(path).then(
      (entry) => entry.isSymbolicLink(),
      () => false,
    );
    return isLink ? resolve(dirname(path), await readlink(path)) : path;
  }
}
