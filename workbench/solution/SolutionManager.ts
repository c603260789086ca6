/*
 * Holds the open solution in memory, or null while there is none. Opening a folder, restoring a
 * stored solution and toggling hidden files all end in one private setter, which stores the object
 * before it emits, so a listener that asks back finds the new state. Patterns for included files
 * are collected here until a folder is opened.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import { assertNotNull } from '../../base/assertNotNull';
import type { Solution } from './Solution';

export interface StoredSolution {
  solution: Solution | null;
}

interface SolutionManagerEvents {
  EVENT_SOLUTION_CHANGED: [solution: Solution | null];
}

/** The open solution and the patterns of the files that belong to the next one. */
export class SolutionManager extends AbstractEmitter<SolutionManagerEvents> {
  private solution: Solution | null = null;
  private readonly defaultIncludedFiles: string[] = [];

  openDirectoryAsSolution(baseUri: string, name: string, excluded: string[]): void {
    // The included patterns are a copy, so those registered later do not reach a solution that is
    // already open.
    const files = { included: this.getDefaultIncludedFiles(), excluded };
    this.setSolution({
      type: 'solution',
      id: crypto.randomUUID(),
      name,
      baseUri,
      projects: [{ type: 'project', id: crypto.randomUUID(), name, baseUri, files }],
      showHiddenFiles: false,
    });
  }

  hasOpenSolution(): boolean {
    return this.solution !== null;
  }

  getUri(): string | null {
    return this.solution?.baseUri ?? null;
  }

  getSolution(): Solution | null {
    return this.solution;
  }

  toggleHiddenFiles(): void {
    assertNotNull(this.solution, 'solution');
    // Changed in place: listeners get the same object as before and cannot notice the change by
    // comparing references.
    this.solution.showHiddenFiles = !this.solution.showHiddenFiles;
    this.setSolution(this.solution);
  }

  getDefaultIncludedFiles(): string[] {
    return [...this.defaultIncludedFiles];
  }

  registerDefaultIncludedFiles(globs: string[]): void {
    this.defaultIncludedFiles.push(...globs);
  }

  /** The current patterns of excluded files replace the stored ones, unless there are none. */
  deserialize({ solution }: StoredSolution, excluded: string[]): void {
    if (excluded.length > 0) for (const { files } of solution?.projects ?? []) files.excluded = excluded;
    this.setSolution(solution);
  }

  serialize(): StoredSolution {
    // The live object, not a copy.
    return { solution: this.solution };
  }

  private setSolution(solution: Solution | null): void {
    this.solution = solution;
    this.emit('EVENT_SOLUTION_CHANGED', [solution]);
  }
}
