import type { Disposable } from '../../base/AbstractEmitter';
import { assertNotNull } from '../../base/assertNotNull';
import { hashContent } from '../../base/hashContent';
import type { Project } from '../solution/Solution';
import { splitFileUri } from './splitFileUri';

export interface TraversalEntry {
  type: 'directory' | 'file';
  uri: string;
  /** A link to a directory with more below it than anybody works with: its entries are left out. */
  isTooLarge?: boolean;
}

/** What a visitor makes of an entry. The `entries` of a directory's node are filled with the nodes of what lies in it. */
export interface TraversalNode {
  entries?: TraversalNode[];
}

/** Without a node the entry is dropped. */
export type TraversalVisitor<Node extends TraversalNode> = (
  entry: TraversalEntry,
) => Node | null | undefined | Promise<Node | null | undefined>;

/** The kind is "add", "change" or "unlink" for files; the path is a local one. */
export type WatchCallback = (kind: string, path: string) => void;

/**
 * Addresses files by URI. A plain page has no files: this form calculates with URIs and loads from the web, and the desktop window's form
 * does the rest. A method that is left to that one throws: the "TODO" in its message is no unfinished work.
 */
export class FileHandlingService {
  /** Shown as "~". */
  protected get homeDirectory(): string | null {
    return null;
  }

  isInvalidFilename(name: string): boolean {
    return /[:^`]/.test(name);
  }

  isValidFilename(name: string): boolean {
    return !this.isInvalidFilename(name);
  }

  isHttpUri(uri: string): boolean {
    return this.isHttpProtocol(uri);
  }

  isDirectory(uri: string): boolean {
    throw new Error(`UriLoader.isDirectory: ${uri} TODO: implement handling files :D`);
  }

  listDirectory(uri: string): string[] {
    throw new Error(`UriLoader.listDirectory: ${uri} TODO: implement handling files :D`);
  }

  /** What lies directly in a directory; a link counts as what it leads to. */
  async readDirectory(_uri: string): Promise<TraversalEntry[]> {
    throw new Error('TODO: implement me');
  }

  async traverseDirectory<Node extends TraversalNode>(
    _uri: string,
    _visitor: TraversalVisitor<Node>,
    _excludedGlobs: string[] = [],
  ): Promise<Node[]> {
    throw new Error('UriLoader.traverseDirectory:  TODO: implement handling files :D');
  }

  async traverseProject(_project: Pick<Project, 'baseUri' | 'files'>, _visitor: (entry: TraversalEntry) => unknown): Promise<void> {
    throw new Error('UriLoader.traverseProject:  TODO: implement handling files :D');
  }

  async load(uri: string): Promise<string> {
    if (!this.isHttpProtocol(uri)) throw new Error(`UriLoader.load: ${uri} TODO: implement handling files :D`);
    const response = await fetch(uri);
    if (response.status !== 200) throw new Error(`UriLoader.load: ${uri}\n\nResponse from server:\n\n${response.statusText}`);
    return response.text();
  }

  /** For files that are no text. */
  async loadBytes(uri: string): Promise<Uint8Array> {
    throw new Error(`UriLoader.loadBytes: ${uri} TODO: implement handling files :D`);
  }

  /** Of what the file holds now. */
  async getHash(uri: string): Promise<string> {
    return hashContent(await this.load(uri));
  }

  /** Texts that change whenever one of the files is written or replaced; null for a file that is gone. */
  async getVersions(uris: string[]): Promise<(string | null)[]> {
    return Promise.all(uris.map((uri) => this.getHash(uri).catch(() => null)));
  }

  /** False: the file holds neither this content nor the one that `presentHash` tells, and stays as it is. */
  async save(uri: string, _content: string | Uint8Array, _presentHash?: string): Promise<boolean> {
    throw new Error(`UriLoader.save: ${uri} TODO: implement handling files :D`);
  }

  /** New documents too: saving them asks for a file. */
  canSave(uri: string): boolean {
    return this.isFileProtocol(uri) || this.isBufferProtocol(uri);
  }

  canSaveImmediately(uri: string): boolean {
    return this.isFileProtocol(uri);
  }

  getFilename(uri: string): string {
    if (!this.isFileProtocol(uri)) throw new Error(`TODO: implement getFilename() for ${uri}`);
    return splitFileUri(uri).name || this.getLocalFilenameForUri(uri); // a whole disk
  }

  getUriForFilename(path: string): string {
    return `file://${path}`;
  }

  getLocalFilenameForUri(uri: string, homeAsTilde = false): string {
    if (!this.isLocalFilename(uri)) throw new Error(`URI is not a local filename: ${uri}`);
    return this.shortenHome(uri.replace(/^file:\/\//, ''), homeAsTilde);
  }

  /** Where a page finds a local picture or document that it shows. */
  getAddress(path: string): string {
    return `file://${encodeURI(path.replace(/^(?=[a-z]:)/i, '/').replaceAll('\\', '/')).replace(/[?#]/g, encodeURIComponent)}`;
  }

  /** The directory itself, or the one that holds the file. */
  getLocalDirectory(uri: string, homeAsTilde = false): string {
    if (this.isDirectory(uri)) return this.getLocalFilenameForUri(uri, homeAsTilde);
    return this.shortenHome(this.getContainingDirectory(uri), homeAsTilde);
  }

  getLocalDirectoryOrNull(uri: string, homeAsTilde = false): string | null {
    if (this.isDirectory(uri)) return this.getLocalFilenameForUri(uri, homeAsTilde);
    const directory = this.getContainingDirectoryOrNull(uri);
    return directory === null ? null : this.shortenHome(directory, homeAsTilde);
  }

  getHomeDirSubstitute(): string {
    return '~';
  }

  getLocalBasename(_uri: string, _withoutExtension = false): string {
    throw new Error('TODO: implement me');
  }

  /** With its dot, or the empty text. */
  getFileExtension(_uri: string): string {
    throw new Error('TODO: implement me');
  }

  isLocalFilename(uri: string): boolean {
    return this.isFileProtocol(uri);
  }

  joinPaths(_directory: string, _name: string): string {
    throw new Error('TODO: implement me');
  }

  getContainingDirectoryOrNull(uri: string): string | null {
    return (this.isFileProtocol(uri) && splitFileUri(uri).directory) || null;
  }

  getContainingDirectory(uri: string): string {
    if (!this.isFileProtocol(uri)) throw new Error(`TODO: Implement getContainingDirectory for URI: ${uri}`);
    const directory = this.getContainingDirectoryOrNull(uri);
    if (directory === null) throw new Error(`Failed to determine containing directory for file URI : ${uri}`);
    return directory;
  }

  getProtocol(uri: string): string | null {
    assertNotNull(uri, 'uri');
    return /^([^:]+):./s.exec(uri)?.[1] ?? null;
  }

  isBufferProtocol(uri: string): boolean {
    return this.getProtocol(uri) === 'buffer';
  }

  isFileProtocol(uri: string): boolean {
    return this.getProtocol(uri) === 'file';
  }

  isHttpProtocol(uri: string): boolean {
    const protocol = this.getProtocol(uri);
    return protocol === 'http' || protocol === 'https';
  }

  /** Tells of every change below the directory until the watch is disposed. */
  watchDirectory(_uri: string, _callback: WatchCallback, _excludedGlobs: string[] = []): Disposable {
    throw new Error('TODO: implement me');
  }

  watchFile(_uri: string, _callback: WatchCallback): Disposable {
    throw new Error('TODO: implement me');
  }

  async createDirectory(_uri: string): Promise<void> {
    throw new Error('TODO: implement me');
  }

  async deleteFilesAndDirectories(_uris: string[]): Promise<void> {
    throw new Error('TODO: implement me');
  }

  /** Renames or moves; true when the entry now stands at the new URI. */
  async renameFileOrDirectory(_sourceUri: string, _targetUri: string): Promise<boolean> {
    throw new Error('TODO: implement me');
  }

  /** Takes a local path, not a URI. */
  async doesFileOrDirectoryExist(_path: string): Promise<boolean> {
    throw new Error('TODO: implement me');
  }

  async getAllFileUrisInDirectoryTree(_uri: string): Promise<string[]> {
    throw new Error('TODO: implement me');
  }

  private shortenHome(path: string, homeAsTilde: boolean): string {
    const home = this.homeDirectory;
    if (!homeAsTilde || !home || !path.startsWith(home)) return path;
    const rest = path.slice(home.length);
    return /^([/\\]|$)/.test(rest) ? `~${rest}` : path; // "/home/ann" is not the home of "/home/anna"
  }
}
