// Files and folders of the user. All paths are local and absolute; a failure has the system's message and code, such as "ENOENT".

interface DirectoryEntry {
  name: string;
  isBlockDevice: boolean;
  isDirectory: boolean;
  isFile: boolean;
  isSymbolicLink: boolean;
}

/** A file, or a directory with what is in it. A symbolic link counts as what it leads to. */
export interface TreeEntry {
  name: string;
  type: 'directory' | 'file';
  entries?: TreeEntry[];
  /** A link to a directory with more below it than anybody works with. It stays without entries, and its changes are not reported. */
  isTooLarge?: boolean;
}

/** "rename" only of a watched file that has got another name in its directory. */
export type FileChangeKind = 'add' | 'addDir' | 'change' | 'rename' | 'unlink' | 'unlinkDir';

export interface FileChange {
  kind: FileChangeKind;
  /** The new one, where there are two. */
  path: string;
}

/** Offered by the host as "files". */
export interface HostFiles {
  readText(path: string): Promise<string>;
  /** In base64. */
  readBytes(path: string): Promise<string>;
  getHash(path: string): Promise<string>;
  /** Texts that change whenever one of the files is written or replaced; null for a file that is gone. */
  getVersions(paths: string[]): Promise<(string | null)[]>;
  /**
   * The file has either its old content or the whole new one, whatever happens meanwhile. False: it holds neither the text nor the content that
   * the hash tells, and was left alone.
   */
  writeText(path: string, text: string, presentHash?: string): Promise<boolean>;
  writeBytes(path: string, base64: string): Promise<void>;

  /** False only when there is nothing at the path. A path below a file fails. */
  exists(path: string): Promise<boolean>;
  /** For `callHostNow`: false also when there is nothing at the path. */
  isDirectory(path: string): boolean;
  /** For `callHostNow`: the names of the entries, hidden ones included. */
  listDirectory(path: string): string[];
  /** Sorted by name; a symbolic link counts as what it leads to as well. */
  readDirectory(path: string): Promise<DirectoryEntry[]>;
  /**
   * Everything below a directory at once, without what matches one of the patterns, which are compared with the path relative to the
   * directory ("src/a.txt"). A link to a directory in which it lies itself is left out.
   */
  readTree(path: string, exclude?: string[]): Promise<TreeEntry[]>;

  /** With all that are missing above it. */
  createDirectory(path: string): Promise<void>;
  /** Fails when something else is at the new path. */
  rename(oldPath: string, newPath: string): Promise<void>;
  trash(path: string): Promise<void>;
  /** Shows it in the file manager. */
  reveal(path: string): Promise<void>;
  /** Opens it with the program that the system has for it. Answers why that failed, or an empty text. */
  open(path: string): Promise<string>;

  /**
   * Reports from now on what changes at any depth below the directory to the page's `FileWatches`, under the id that the page has chosen.
   * What is there already is not reported. Fails when there is no such directory. The watch ends with the page.
   */
  watchDirectory(watchId: string, path: string, exclude?: string[]): Promise<void>;
  /** There may be no such file yet, and its removal does not end the watch. */
  watchFile(watchId: string, path: string): Promise<void>;
  unwatch(watchId: string): Promise<void>;
}

/** Offered by the page as "fileWatches". */
export interface FileWatches {
  /** What changed within a moment arrives together. */
  report(watchId: string, changes: FileChange[]): void;
}
