/*
 * Reads a folder through the file service and returns its sorted entries together with the path
 * they belong to. A failed read is returned as a result with an error, not thrown, so callers
 * compare the returned path with the wanted one to see whether the read has finished.
 */
import { useEffect, useState } from 'react';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';

export interface FolderEntry {
  name: string;
  path: string;
  isFolder: boolean;
}

interface Folder {
  /**
   * Null until the first read has ended.
   */
  path: string | null;
  entries: FolderEntry[];
  /** Why it can't be shown. */
  error: (Error & { code?: string }) | null;
}

/**
 * Numbers within names are compared by value, so "file2" stands before "file10".
 */
const collator = new Intl.Collator(undefined, { numeric: true });

/** What lies in a folder, folders first. While the next one is read, the one before is still shown. */
export function useFolder(files: FileHandlingService, path: string): Folder {
  const [folder, setFolder] = useState<Folder>({ path: null, entries: [], error: null });
  useEffect(() => {
    // Reads can end in another order than they began. The cleanup lowers this flag, so a slow read
    // of an earlier folder can't replace the entries of a later one.
    let isCurrent = true;
    void readFolder(files, path).then((read) => isCurrent && setFolder(read));
    return () => {
      isCurrent = false;
    };
  }, [files, path]);
  return folder;
}

async function readFolder(files: FileHandlingService, path: string): Promise<Folder> {
  try {
    const found = await files.readDirectory(files.getUriForFilename(path));
    const entries = found.map(({ uri, type }) => ({
      name: files.getFilename(uri),
      path: files.getLocalFilenameForUri(uri),
      isFolder: type === 'directory',
    }));
    entries.sort((a, b) => Number(b.isFolder) - Number(a.isFolder) || collator.compare(a.name, b.name));
    return { path, entries, error: null };
  } catch (error) {
    return { path, entries: [], error: error as Error };
  }
}
