/*
 * Turns the open solution into a tree of entries and announces each new state of it. A call of
 * setSolution first shows the tree it has, or a loading entry, and then starts a numbered build
 * from a timer. The build reads the projects side by side, filters and sorts what they hold, and
 * replaces the whole solution entry. The build numbers tell whether a result is still wanted and
 * whether the tree can be compared with reported changes.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { FileHandlingService, TraversalEntry } from '../files/FileHandlingService';
import type { Halvek } from '../Halvek';
import { matchProject, type Project, type Solution } from '../solution/Solution';
import type { FileChanges } from '../solution/SolutionMediator';
import type { TreeEntry } from '../tree/TreeEntry';

/** The solution, its projects and what lies in them. */
export interface ExplorerEntry extends TreeEntry {
  uri?: string;
  /** Of the solution only. */
  showHiddenFiles?: boolean;
  entries?: ExplorerEntry[];
}

interface FileExplorerEvents {
  EVENT_FILE_EXPLORER_OPENED_SOLUTION: [baseUri: string];
}

/** So that the loading state is drawn before the folder is read. */
const buildDelay = 30;
const folderIcon = 'std/tree/folder-{closed:open}';
const loadingEntry: ExplorerEntry = {
  type: 'loading-indicator',
  label: 'loading ...',
  uri: 'loading-indicator',
  pathId: 'loading-indicator',
  expanded: false,
  styles: { labelColor: 'gray' },
};

/** The open solution as a tree. Its entries are replaced, never changed. */
export class FileExplorerView extends AbstractEmitter<FileExplorerEvents> {
  private solutionId: string | null = null;
  private solutionEntry: ExplorerEntry | null = null;
  private buildTimer?: ReturnType<typeof setTimeout>;
  private startedBuilds = 0;
  /**
   * The number of the latest build whose entries were shown. A failed build doesn't raise it, so
   * isUpToDate stays false and the next setSolution reads the folder again, whatever changes it is
   * given.
   */
  private shownBuild = 0;

  constructor(
    private readonly halvek: Halvek,
    private readonly files: FileHandlingService,
  ) {
    super();
  }

  /** Reads the folder again, unless the given changes are all that happened and the tree shows them already. */
  async setSolution(solution: Solution, changes?: FileChanges): Promise<void> {
    const isSame = solution.id === this.solutionId;
    if (isSame && changes && this.isUpToDate(changes)) return;
    // The same solution keeps its present entries while it is read again, so the tree doesn't
    // collapse to the loading entry at each change.
    const entries = (isSame && this.solutionEntry?.entries) || [loadingEntry];
    this.solutionId = solution.id;
    this.show({ ...this.createSolutionEntry(solution), badges: [{ type: 'icon', icon: 'std/tree/loading' }], entries });
    // This stops only a build that hasn't begun. Of two calls within 30 ms, just build 2 runs; a
    // build 1 that is already reading goes on, and its number decides later whether it may be
    // shown.
    clearTimeout(this.buildTimer);
    const build = ++this.startedBuilds;
    this.buildTimer = setTimeout(() => {
      this.build(solution, build).catch((error) => this.showFailure(solution, error));
    }, buildDelay);
  }

  /** Calls the visitor with every entry, each before its children. */
  traverse(visitor: (entry: ExplorerEntry) => void, start = this.solutionEntry): void {
    if (!start) return;
    visitor(start);
    for (const entry of start.entries ?? []) this.traverse(visitor, entry);
  }

  getViewData(): { solution: ExplorerEntry | null } {
    return { solution: this.solutionEntry };
  }

  /** Whether the folder is being read. */
  isLoading(): boolean {
    return this.shownBuild !== this.startedBuilds;
  }

  getIconForFileType(uri: string): string {
    return this.findIconForFileType(uri) ?? 'std/tree/file';
  }

  findIconForFileType(uri: string): string | null {
    const { editors } = this.halvek;
    // An empty icon becomes null as well, so that getIconForFileType falls back to the general
    // file icon.
    return editors.hasDocumentTypeDefinitionForUri(uri) ? editors.getDocumentTypeDefinitionByUri(uri).icon || null : null;
  }

  private show(solutionEntry: ExplorerEntry): void {
    this.solutionEntry = solutionEntry;
    // Emitted for the loading state, the result and a failure alike, not only when another
    // solution is opened.
    this.emit('EVENT_FILE_EXPLORER_OPENED_SOLUTION', [String(solutionEntry.pathId)]);
  }

  private isUpToDate(changes: FileChanges): boolean {
    if (this.isLoading()) return false;
    const uris = new Set<string>();
    this.traverse(({ pathId = '' }) => uris.add(pathId));
    // A changed file leaves the tree as it is. An added one must be in it already, and an unlinked
    // one must be gone: "unlink" for a uri that is still shown compares true with false, and the
    // folder is read again.
    return [...changes].every(([uri, kind]) => kind === 'change' || uris.has(uri) === !kind.startsWith('unlink'));
  }

  private async build(solution: Solution, build: number): Promise<void> {
    // One project that can't be read rejects the whole build, and the failure takes the place of
    // all projects.
    const entries = await Promise.all(solution.projects.map((project) => this.buildProject(project, solution.showHiddenFiles)));
    // If build 2 finishes before build 1, shownBuild is 2 and the late result of build 1 is
    // dropped, as 1 < 2.
    if (solution.id !== this.solutionId || build < this.shownBuild) return; // another one was opened or read meanwhile
    this.shownBuild = build;
    this.show({ ...this.createSolutionEntry(solution), badges: [], entries });
  }

  /** Until the watch tells of the folder again. */
  private showFailure(solution: Solution, { code, message }: Error & { code?: string }): void {
    if (solution.id !== this.solutionId) return;
    const entry = { ...loadingEntry, label: code === 'ENOENT' ? 'This folder is gone.' : message, labelTooltip: message };
    this.show({ ...this.createSolutionEntry(solution), badges: [], entries: [entry] });
  }

  private async buildProject(project: Project, showHiddenFiles: boolean): Promise<ExplorerEntry> {
    const { baseUri, name, files } = project;
    // With hidden files shown nothing is excluded from the traversal, so that createEntry gets the
    // excluded ones too and can gray them out.
    const entries = await this.files.traverseDirectory<ExplorerEntry>(
      baseUri,
      (entry) => this.createEntry(entry, project, showHiddenFiles),
      showHiddenFiles ? [] : files.excluded,
    );
    return {
      type: 'project',
      label: name,
      labelIcon: folderIcon,
      labelTooltip: this.files.getLocalFilenameForUri(baseUri, true),
      uri: baseUri,
      pathId: baseUri,
      expanded: true,
      menuId: 'std/file-explorer/project',
      metadata: { openUriOnClick: false, uri: baseUri },
      entries: sort(entries),
    };
  }

  private createSolutionEntry({ baseUri, name, showHiddenFiles }: Solution): ExplorerEntry {
    return {
      type: 'section',
      subtype: 'section',
      label: name,
      labelTooltip: this.files.getLocalFilenameForUri(baseUri, true),
      expanded: true,
      menuId: 'std/file-explorer/solution',
      pathId: baseUri,
      metadata: { openUriOnClick: false, uri: baseUri },
      showHiddenFiles,
    };
  }

  /** Null for what is left out. */
  private createEntry({ type, uri, isTooLarge }: TraversalEntry, project: Project, showHiddenFiles: boolean): ExplorerEntry | null {
    const { isIncluded, isExcluded } = matchProject(project, uri);
    const isDirectory = type === 'directory';
    // Exclusion outweighs inclusion. A directory that matches no inclusion still gets no reason,
    // because files inside it may match; without this it would be left out along with them.
    const reason = isExcluded ? ' (normally excluded)' : isIncluded || isDirectory ? '' : ' (normally not included)';
    if (reason && !showHiddenFiles) return null;
    return {
      type,
      label: this.files.getFilename(uri),
      sublabel: isTooLarge ? 'too large' : undefined,
      labelIcon: isDirectory ? folderIcon : this.getIconForFileType(uri),
      labelTooltip: this.files.getLocalFilenameForUri(uri, true) + reason + (isTooLarge ? ' (links to more files than can be shown)' : ''),
      menuId: `std/file-explorer/${type}`,
      pathId: uri,
      metadata: { openUriOnClick: !isDirectory, uri },
      styles: reason ? { labelColor: 'gray' } : {},
      ...(isDirectory && { expanded: false, entries: [] }),
    };
  }
}

const collator = new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' });

/** Directories before files, and "2" before "10". */
function sort(entries: ExplorerEntry[]): ExplorerEntry[] {
  // Reorders the given array itself, whereas entries with children are copied to take their sorted
  // lists.
  const sorted = entries.sort((a, b) => (a.type === b.type ? collator.compare(a.label, b.label) : a.type === 'directory' ? -1 : 1));
  return sorted.map((entry) => (entry.entries ? { ...entry, entries: sort(entry.entries) } : entry));
}
