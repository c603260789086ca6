/*
 * Turns the addresses of the workbench into local paths, lets the host work on the disk, and turns
 * the names it answers with into addresses again. Calls to files are asynchronous, while
 * isDirectory and listDirectory need their answer at once and get it through callHostNow. To walk
 * a folder, the host is asked once for the whole tree, which visit then goes through in the
 * window. Watches run the other way: the host reports changes under an id, and the shared map
 * leads from there to the callback.
 */
import type { Disposable } from '../../../base/AbstractEmitter';
import type { FileChange, FileWatches, HostFiles, TreeEntry } from '../../../contract/files';
import {
  FileHandlingService,
  type TraversalEntry,
  type TraversalNode,
  type TraversalVisitor,
  type WatchCallback,
} from '../../../workbench/files/FileHandlingService';
import { splitFileUri } from '../../../workbench/files/splitFileUri';
import type { Project } from '../../../workbench/solution/Solution';
import { host } from '../host';
import { readWindowOptions } from '../readWindowOptions';
import { callHostNow, filesOrigin } from '../shell/connectHost';

const { environment } = readWindowOptions();
/**
 * A slash also when the window options name no environment.
 */
const separator = environment?.os === 'windows' ? '\\' : '/';
const files = host.get<HostFiles>('files');
const watches = new Map<string, WatchCallback>();

host.offer('fileWatches', {
  report: (watchId: string, changes: FileChange[]) => {
    // Looked up anew for each change: a callback that disposes its own watch gets nothing more
    // from the same report, and a late report for a disposed watch is dropped.
    for (const { kind, path } of changes) watches.get(watchId)?.(kind, path);
  },
} satisfies FileWatches);

/** The files of the computer, read and written by the host. */
export class DesktopFileHandlingService extends FileHandlingService {
  protected override get homeDirectory(): string | null {
    return environment?.homeDirectory ?? null;
  }

  override getAddress(path: string): string {
    return super.getAddress(path).replace(/^file:\/\//, filesOrigin); // pages may show no files under their own addresses
  }

  override isDirectory(uri: string): boolean {
    // The test comes first, so for any other address the answer is false without a call to the
    // host.
    return this.isLocalFilename(uri) && callHostNow<boolean>('files', 'isDirectory', this.getLocalFilenameForUri(uri));
  }

  override listDirectory(uri: string): string[] {
    const path = this.getLocalFilenameForUri(uri);
    return callHostNow<string[]>('files', 'listDirectory', path).map((name) => this.getUriForFilename(this.joinPaths(path, name)));
  }

  override async readDirectory(uri: string): Promise<TraversalEntry[]> {
    const path = this.getLocalFilenameForUri(uri);
    // What is neither a directory nor a file is left out, so that below everything but a directory
    // can be called a file.
    const entries = (await files.readDirectory(path)).filter(({ isDirectory, isFile }) => isDirectory || isFile);
    return entries.map(({ name, isDirectory }) => ({
      type: isDirectory ? 'directory' : 'file',
      uri: this.getUriForFilename(this.joinPaths(path, name)),
    }));
  }

  override async traverseDirectory<Node extends TraversalNode>(
    uri: string,
    visitor: TraversalVisitor<Node>,
    excludedGlobs: string[] = [],
  ): Promise<Node[]> {
    const path = this.getLocalFilenameForUri(uri);
    // The globs go to the host with the request; visit does not test them again.
    return this.visit(path, await files.readTree(path, excludedGlobs), visitor);
  }

  override async traverseProject({ baseUri, files }: Pick<Project, 'baseUri' | 'files'>, visitor: (entry: TraversalEntry) => unknown) {
    // Here files belongs to the project and hides the host's files of the same name.
    await this.traverseDirectory(baseUri, async (entry) => (await visitor(entry)) as TraversalNode | null, files.excluded);
  }

  override async load(uri: string): Promise<string> {
    return this.isHttpProtocol(uri) ? super.load(uri) : files.readText(this.getLocalFilenameForUri(uri));
  }

  override async loadBytes(uri: string): Promise<Uint8Array> {
    const base64 = await files.readBytes(this.getLocalFilenameForUri(uri));
    // atob gives one character for each byte, with a code from 0 to 255: 'AP8=' becomes the bytes
    // 0 and 255.
    return Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
  }

  override async getHash(uri: string): Promise<string> {
    return this.isHttpProtocol(uri) ? super.getHash(uri) : files.getHash(this.getLocalFilenameForUri(uri));
  }

  override getVersions(uris: string[]): Promise<(string | null)[]> {
    return files.getVersions(uris.map((uri) => this.getLocalFilenameForUri(uri)));
  }

  override async save(uri: string, content: string | Uint8Array, presentHash?: string): Promise<boolean> {
    const path = this.getLocalFilenameForUri(uri);
    // Only text is sent with presentHash, and the host's answer is passed on. For bytes, true
    // means no more than that writing did not fail.
    if (typeof content === 'string') return files.writeText(path, content, presentHash);
    await files.writeBytes(path, encodeBase64(content));
    return true;
  }

  override getLocalBasename(uri: string, withoutExtension = false): string {
    const { name } = splitFileUri(uri);
    // Counted from the start, since slice(0, -0) would return nothing for a name without
    // extension. Of 'plan.bpmn', 9 - 5 = 4 characters remain: 'plan'.
    return withoutExtension ? name.slice(0, name.length - this.getFileExtension(uri).length) : name;
  }

  override getFileExtension(uri: string): string {
    // The dot needs a character before it: '.gitignore' has no extension, while 'a.tar.gz' has
    // '.gz'.
    return /.(\.[^.]*)$/s.exec(splitFileUri(uri).name)?.[1] ?? '';
  }

  override joinPaths(directory: string, name: string): string {
    // A separator at the end is removed first, so '/' and 'a' give '/a' and not '//a'.
    return `${directory.replace(/[/\\]$/, '')}${separator}${name}`;
  }

  override watchDirectory(uri: string, callback: WatchCallback, excludedGlobs: string[] = []): Disposable {
    const path = this.getLocalFilenameForUri(uri);
    return watch(callback, (watchId) => files.watchDirectory(watchId, path, excludedGlobs));
  }

  override watchFile(uri: string, callback: WatchCallback): Disposable {
    const path = this.getLocalFilenameForUri(uri);
    return watch(callback, (watchId) => files.watchFile(watchId, path));
  }

  override createDirectory(uri: string): Promise<void> {
    return files.createDirectory(this.getLocalFilenameForUri(uri));
  }

  override async deleteFilesAndDirectories(uris: string[]): Promise<void> {
    // One after the other: if one fails, the promise rejects, those before it are already in the
    // trash and those after it are not touched.
    for (const uri of uris) await files.trash(this.getLocalFilenameForUri(uri));
  }

  override async renameFileOrDirectory(sourceUri: string, targetUri: string): Promise<boolean> {
    const paths = [sourceUri, targetUri].map((uri) => this.getLocalFilenameForUri(uri)) as [string, string];
    return files.rename(...paths).then(
      () => true,
      (error) => {
        console.warn(`Could not rename '${paths[0]}' to '${paths[1]}':`, error);
        return false;
      },
    );
  }

  override doesFileOrDirectoryExist(path: string): Promise<boolean> {
    return files.exists(path);
  }

  override async getAllFileUrisInDirectoryTree(uri: string): Promise<string[]> {
    const uris: string[] = [];
    await this.traverseDirectory(uri, (entry) => {
      if (entry.type === 'file') uris.push(entry.uri);
      // An empty node is enough to make visit enter a directory; the nodes themselves are not
      // used.
      return {};
    });
    return uris;
  }

  /**
   * Depth first: the visitor gets a directory before its content, and the content before the next
   * sibling. A falsy answer leaves out the entry and, for a directory, everything below it.
   */
  private async visit<Node extends TraversalNode>(
    directory: string,
    entries: TreeEntry[],
    visitor: TraversalVisitor<Node>,
  ): Promise<Node[]> {
    const nodes: Node[] = [];
    for (const { name, type, entries: children, isTooLarge } of entries) {
      const path = this.joinPaths(directory, name);
      const answer = visitor({ type, uri: this.getUriForFilename(path), isTooLarge });
      const node = answer instanceof Promise ? await answer : answer; // a turn of the event loop for each of 20,000 files would be felt
      if (!node) continue;
      if (type === 'directory') node.entries = await this.visit(path, children ?? [], visitor);
      nodes.push(node);
    }
    return nodes;
  }
}

/** The caller gets its subscription at once; a watch that cannot start is only logged, since the files can be used without. */
function watch(callback: WatchCallback, start: (watchId: string) => Promise<void>): Disposable {
  const watchId = crypto.randomUUID();
  // Entered before the start, or a report that arrives before start has settled would find no
  // callback.
  watches.set(watchId, callback);
  start(watchId).catch((error) => console.warn('Could not start to watch:', error));
  return {
    dispose: () => {
      // delete returns true only the first time, so disposing twice calls unwatch once.
      if (watches.delete(watchId)) void files.unwatch(watchId);
    },
  };
}

function encodeBase64(bytes: Uint8Array): string {
  let text = '';
  // btoa accepts no character above code 255, hence one for each byte. They are added singly
  // because a large file, spread into the arguments of one call, could exceed the engine's limit.
  for (const byte of bytes) text += String.fromCharCode(byte);
  return btoa(text);
}
