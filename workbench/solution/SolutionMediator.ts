/*
 * Opens a folder as the solution, stores it whenever the manager announces a change, and reports
 * to the rest of the workbench. Announcements come from three sources: the manager, explicit
 * refreshes, and a file watcher whose reports are collected and passed on together. Only the
 * watcher's carry a list of changes. The set of file URIs is separate from this: it is read from
 * the explorer after that has opened the solution, so it lags behind the solution itself.
 */
import { AbstractEmitter, type Disposable } from '../../base/AbstractEmitter';
import type { Performance } from '../../base/Performance';
import type { FileExplorerView } from '../explorer/FileExplorerView';
import type { FileHandlingService } from '../files/FileHandlingService';
import type { RecentlyOpenedMediator } from '../recent-items/RecentlyOpenedMediator';
import type { SettingsMediator } from '../settings/SettingsMediator';
import type { LocalStorageItem } from '../storage/LocalStorageItem';
import type { Solution } from './Solution';
import { SolutionManager, type StoredSolution } from './SolutionManager';

/** What the watcher reported: URI → the kind of the change, such as "add", "change" or "unlink". */
export type FileChanges = ReadonlyMap<string, string>;

interface SolutionEvents {
  /** With the changes when they are known; without them anything may be different. */
  EVENT_SOLUTION_CHANGED: [solution: Solution | null, changes?: FileChanges];
  /** The explorer has read the folder again. */
  EVENT_SOLUTION_FILES_UPDATED: [];
}

const watcherDelay = 300;

/** The folder that the window works on: remembered, watched, and announced whenever something in it changed. */
export class SolutionMediator extends AbstractEmitter<SolutionEvents> {
  private readonly manager = new SolutionManager();
  private fileUris: ReadonlySet<string> = new Set();
  private watch?: Disposable;
  private watchTimer?: ReturnType<typeof setTimeout>;
  private watchedChanges = new Map<string, string>();

  constructor(
    private readonly files: FileHandlingService,
    private readonly performance: Performance,
    private readonly recentlyOpened: RecentlyOpenedMediator,
    private readonly settings: SettingsMediator,
    private readonly fileExplorerView: FileExplorerView,
    private readonly storage: LocalStorageItem,
    restoreFromLastSession: boolean,
  ) {
    super();
    // Has to come before the restore below, which already reads this setting.
    this.settings.registerDefaults({ 'files.excluded': ['.*', 'node_modules', '**/node_modules'] });
    this.settings.on('EVENT_SETTINGS_CHANGED', (key) => {
      const baseUri = this.manager.getUri();
      // The patterns are fixed when a folder is opened, so a new value means opening it again: the
      // solution gets new ids, hidden files are off again, and the watcher restarts with the new
      // patterns.
      if (key === 'files.excluded' && baseUri) this.openDirectoryAsSolution(baseUri);
    });
    // Subscribed before the restore below, so a restored solution is also stored again, with the
    // current patterns in it.
    this.manager.on('EVENT_SOLUTION_CHANGED', (solution) => {
      this.storage.save(this.manager.serialize());
      this.emit('EVENT_SOLUTION_CHANGED', [solution]);
    });
    // only remembered here: the workbench opens it once the extensions are loaded
    const stored = restoreFromLastSession ? this.storage.load<StoredSolution>() : null;
    // Restoring starts no watcher; that happens only when the folder is opened.
    if (stored) this.manager.deserialize(stored, this.getExcludedFiles());
    this.fileExplorerView.on('EVENT_FILE_EXPLORER_OPENED_SOLUTION', () => this.updateFileUris());
  }

  getSolution(): Solution | null {
    return this.manager.getSolution();
  }

  hasOpenSolution(): boolean {
    return this.manager.hasOpenSolution();
  }

  openDirectoryAsSolution(uri: string): void {
    this.performance.mark(`halvek:files:open-solution ${uri} #start`);
    // The manager announces the solution during this call, so listeners run before the folder is
    // listed as recent and before it is watched.
    this.manager.openDirectoryAsSolution(uri, this.files.getFilename(uri), this.getExcludedFiles());
    this.recentlyOpened.addRecentlyOpenedSolutionItem({ uri });
    this.startWatching(uri);
  }

  containsEditorDocumentWithUri(uri: string): boolean {
    // Answers from the last reading of the explorer; until the first one the set is empty and the
    // answer is false.
    if (this.files.isLocalFilename(uri)) return this.fileUris.has(uri);
    console.warn(`containsEditorDocumentWithUri is not implemented for non-file protocols: ${uri}`);
    return false;
  }

  /** All files that the explorer lists, in its order. */
  getFileUris(): ReadonlySet<string> {
    return this.fileUris;
  }

  /** For solutions that are opened from now on. */
  registerDefaultIncludedFiles(globs: string[]): void {
    this.manager.registerDefaultIncludedFiles(globs);
  }

  getDefaultIncludedFiles(): string[] {
    return this.manager.getDefaultIncludedFiles();
  }

  toggleHiddenFiles(): void {
    this.manager.toggleHiddenFiles();
  }

  onRefresh(): void {
    // Sent without changes, so listeners have to treat anything as different. It bypasses the
    // manager, and nothing is stored.
    this.emit('EVENT_SOLUTION_CHANGED', [this.getSolution()]);
  }

  async onElementAdded(_element: unknown): Promise<void> {
    this.onRefresh();
  }

  async onElementsRemoved(_elements: unknown): Promise<void> {
    this.onRefresh();
  }

  async onElementRenamed(_element: unknown): Promise<void> {
    this.onRefresh();
  }

  async onElementMoved(_element: unknown): Promise<void> {
    this.onRefresh();
  }

  clearInstance(): void {
    // Only the stored copy goes. The solution stays open, and the next change in the manager
    // stores it again.
    this.storage.clear();
  }

  private getExcludedFiles(): string[] {
    return this.settings.get<string[]>('files.excluded');
  }

  private startWatching(uri: string): void {
    this.watch?.dispose();
    // If watching fails below, no disposed watcher is left behind to be disposed a second time.
    this.watch = undefined;
    // A pending announcement would otherwise report changes of the previous folder together with
    // the new solution.
    clearTimeout(this.watchTimer);
    this.watchedChanges.clear();
    try {
      // A folder that cannot be watched still opens; its changes are then announced only by
      // refreshes.
      this.watch = this.files.watchDirectory(uri, (kind, path) => this.onFileChanged(kind, path), this.getExcludedFiles());
    } catch (error) {
      console.warn(`Changes in '${uri}' are not noticed:`, error);
    }
  }

  /** A burst of changes is announced once, when it is over. */
  private onFileChanged(kind: string, path: string): void {
    const uri = this.files.getUriForFilename(path);
    // a new file that is written to is still a new file
    if (kind !== 'change' || !this.watchedChanges.has(uri)) this.watchedChanges.set(uri, kind);
    // Each report starts the wait anew: with reports at 0, 200 and 400 ms, the one announcement
    // comes at about 700 ms.
    clearTimeout(this.watchTimer);
    this.watchTimer = setTimeout(() => {
      const changes = this.watchedChanges;
      // Listeners keep the old map, so later reports go into a new one and cannot alter what was
      // handed out.
      this.watchedChanges = new Map();
      this.emit('EVENT_SOLUTION_CHANGED', [this.getSolution(), changes]);
    }, watcherDelay);
  }

  private updateFileUris(): void {
    // Built anew instead of emptied, so a set that a caller got earlier stays as it was.
    const uris = new Set<string>();
    this.fileExplorerView.traverse(({ type, metadata }) => {
      if (type === 'file' && metadata?.uri) uris.add(String(metadata.uri));
    });
    this.fileUris = uris;
    // While the explorer is still loading, the set may be incomplete: it is replaced, but not
    // announced.
    if (!this.fileExplorerView.isLoading()) this.emit('EVENT_SOLUTION_FILES_UPDATED');
  }
}
