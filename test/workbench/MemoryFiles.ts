/*
 * Stands in for the file system with a map from local path to content, so that a workbench can run
 * without a disk. Directories are not stored as such but derived from path prefixes, with an entry
 * ending in "/" to keep an empty one. Methods that take a URI turn it into a local path first.
 * Changes made through the methods are reported to the watches at once, after the map has been
 * updated; setting an entry in the map directly reports nothing.
 */
import type { Disposable } from '../../base/AbstractEmitter';
import { hashContent } from '../../base/hashContent';
import { matchesAnyGlob } from '../../base/matchGlobs';
import {
  FileHandlingService,
  type TraversalEntry,
  type TraversalNode,
  type TraversalVisitor,
  type WatchCallback,
} from '../../workbench/files/FileHandlingService';
import type { Project } from '../../workbench/solution/Solution';

/** Files by local path. A directory exists as long as something lies in it, or because its own path ends in "/". */
export class MemoryFiles extends FileHandlingService {
  /**
   * A path ending in "/" watches all that lies below it, any other path just itself.
   */
  private readonly watches = new Set<{ path: string; callback: WatchCallback }>();

  /**
   * The map is kept and not copied, so whoever passed it in sees every change.
   */
  constructor(readonly texts: Map<string, string | Uint8Array> = new Map()) {
    super();
  }

  protected override get homeDirectory(): string {
    return '/home/ann';
  }

  /** As another program would: watches report it. */
  write(path: string, content: string | Uint8Array): void {
    // This has to be asked before the content is set, or a new file would be reported as changed.
    const kind = this.texts.has(path) ? 'change' : 'add';
    this.texts.set(path, content);
    this.report(kind, path);
  }

  override isDirectory(uri: string): boolean {
    // The slash keeps /w from matching /work/a. It also lets the entry "/w/" of an empty directory
    // match itself.
    const path = `${this.getLocalFilenameForUri(uri)}/`;
    return [...this.texts.keys()].some((other) => other.startsWith(path));
  }

  override listDirectory(uri: string): string[] {
    const path = `${this.getLocalFilenameForUri(uri)}/`;
    // For /w, the paths /w/a, /w/s/b, /w/s/c and /w/ give "a", "s", "s" and "". The set below
    // drops the second "s", and the filter drops the empty name of the directory's own entry.
    const names = [...this.texts.keys()].filter((other) => other.startsWith(path)).map((other) => other.slice(path.length).split('/')[0]!);
    return [...new Set(names)].filter((name) => name !== '').map((name) => this.getUriForFilename(path + name));
  }

  override async readDirectory(uri: string): Promise<TraversalEntry[]> {
    if (!this.isDirectory(uri)) throw Object.assign(new Error(`ENOENT: no such directory '${uri}'`), { code: 'ENOENT' });
    return this.listDirectory(uri).map((child) => ({ uri: child, type: this.isDirectory(child) ? 'directory' : 'file' }));
  }

  override async traverseDirectory<Node extends TraversalNode>(
    uri: string,
    visitor: TraversalVisitor<Node>,
    excludedGlobs: string[] = [],
  ): Promise<Node[]> {
    const visit = async (directoryUri: string): Promise<Node[]> => {
      const nodes: Node[] = [];
      for (const childUri of this.listDirectory(directoryUri)) {
        if (matchesAnyGlob(excludedGlobs, childUri.slice(uri.length + 1))) continue;
        const type = this.isDirectory(childUri) ? 'directory' : 'file';
        const node = await visitor({ type, uri: childUri });
        // A visitor that returns nothing for a directory leaves out everything below it too.
        if (!node) continue;
        if (type === 'directory') node.entries = await visit(childUri);
        nodes.push(node);
      }
      return nodes;
    };
    return visit(uri);
  }

  override async traverseProject({ baseUri, files }: Pick<Project, 'baseUri' | 'files'>, visitor: (entry: TraversalEntry) => unknown) {
    // The nodes are dropped, but what the visitor returns still decides whether a directory is
    // entered.
    await this.traverseDirectory(baseUri, async (entry) => (await visitor(entry)) as TraversalNode, files.excluded);
  }

  override async load(uri: string): Promise<string> {
    const content = this.texts.get(this.getLocalFilenameForUri(uri));
    // Compared with undefined because an empty file is a valid one.
    if (content === undefined) throw Object.assign(new Error(`ENOENT: no such file '${uri}'`), { code: 'ENOENT' });
    return typeof content === 'string' ? content : new TextDecoder().decode(content);
  }

  override async loadBytes(uri: string): Promise<Uint8Array> {
    const content = this.texts.get(this.getLocalFilenameForUri(uri));
    if (content === undefined) throw Object.assign(new Error(`ENOENT: no such file '${uri}'`), { code: 'ENOENT' });
    return typeof content === 'string' ? new TextEncoder().encode(content) : content;
  }

  override async getHash(uri: string): Promise<string> {
    return hashContent(await this.loadBytes(uri));
  }

  override async save(uri: string, content: string | Uint8Array, presentHash?: string): Promise<boolean> {
    const present = this.texts.get(this.getLocalFilenameForUri(uri));
    // Refuses only when the file holds something other than the caller last knew and other than
    // what is to be saved. If the caller knew "A" and the file now has "B", saving "C" returns
    // false and leaves "B"; saving "B" succeeds. A file that is gone is written anew.
    if (presentHash !== undefined && present !== undefined && present !== content && hashContent(present) !== presentHash) return false;
    this.write(this.getLocalFilenameForUri(uri), content);
    return true;
  }

  override getLocalBasename(uri: string, withoutExtension = false): string {
    const name = this.getFilename(uri);
    // Counting from the length keeps a name without extension whole, where slice(0, -0) would
    // return an empty one.
    return withoutExtension ? name.slice(0, name.length - this.getFileExtension(uri).length) : name;
  }

  override getFileExtension(uri: string): string {
    // A character other than a slash must precede the dot: "a.tar.gz" gives ".gz", but
    // "/.gitignore" gives no extension.
    return /[^/](\.[^./]*)$/.exec(uri)?.[1] ?? '';
  }

  override joinPaths(directory: string, name: string): string {
    return `${directory}/${name}`;
  }

  override watchDirectory(uri: string, callback: WatchCallback): Disposable {
    return this.watch(`${this.getLocalFilenameForUri(uri)}/`, callback);
  }

  override watchFile(uri: string, callback: WatchCallback): Disposable {
    return this.watch(this.getLocalFilenameForUri(uri), callback);
  }

  override async createDirectory(uri: string): Promise<void> {
    this.write(`${this.getLocalFilenameForUri(uri)}/`, '');
  }

  override async deleteFilesAndDirectories(uris: string[]): Promise<void> {
    // All paths are gathered before the first one is deleted. A URI that matches nothing is passed
    // over without an error.
    for (const path of uris.flatMap((uri) => this.getPathsIn(uri))) {
      this.texts.delete(path);
      this.report('unlink', path);
    }
  }

  override async renameFileOrDirectory(sourceUri: string, targetUri: string): Promise<boolean> {
    for (const path of this.getPathsIn(sourceUri)) {
      const content = this.texts.get(path)!;
      this.texts.delete(path);
      this.report('unlink', path);
      // What follows the source path is kept: moving /w/a to /w/b turns /w/a/x into /w/b/x. For a
      // single file that rest is empty. An existing target is overwritten and reported as a
      // change.
      this.write(this.getLocalFilenameForUri(targetUri) + path.slice(this.getLocalFilenameForUri(sourceUri).length), content);
    }
    return true;
  }

  override async doesFileOrDirectoryExist(path: string): Promise<boolean> {
    // Takes a local path, unlike the methods around it that take a URI.
    return this.texts.has(path) || this.isDirectory(this.getUriForFilename(path));
  }

  override async getAllFileUrisInDirectoryTree(uri: string): Promise<string[]> {
    const paths = this.getPathsIn(uri).filter((path) => !path.endsWith('/'));
    return paths.map((path) => this.getUriForFilename(path));
  }

  private getPathsIn(uri: string): string[] {
    const path = this.getLocalFilenameForUri(uri);
    return [...this.texts.keys()].filter((other) => other === path || other.startsWith(`${path}/`));
  }

  private watch(path: string, callback: WatchCallback): Disposable {
    const watch = { path, callback };
    this.watches.add(watch);
    // The entry object is new for each call, so disposing one watch leaves another with the same
    // path and callback in place.
    return { dispose: () => this.watches.delete(watch) };
  }

  private report(kind: string, changedPath: string): void {
    // Callbacks run before the changing method goes on, and get the local path, not a URI.
    for (const { path, callback } of this.watches)
      if (changedPath === path || (path.endsWith('/') && changedPath.startsWith(path))) callback(kind, changedPath);
  }
}
