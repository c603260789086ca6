/*
 * Keeps a short list of folder paths in local storage, read again at each call and saved as a
 * whole.
 */
import type { Halvek } from '../../workbench/Halvek';
import type { LocalStorageItem } from '../../workbench/storage/LocalStorageItem';

const limit = 6;

/** The folders in which files were chosen, the last one first. */
export class RecentFolders {
  private readonly slot: LocalStorageItem;

  constructor(halvek: Halvek) {
    this.slot = halvek.getLocalStorage('FileDialog');
  }

  getAll(): string[] {
    return this.slot.load<{ recentFolders: string[] }>()?.recentFolders ?? [];
  }

  add(folder: string): void {
    // Removing the folder first moves a repeated one to the front: adding b to a, b, c gives b, a,
    // c.
    const others = this.getAll().filter((other) => other !== folder);
    this.slot.save({ recentFolders: [folder, ...others].slice(0, limit) });
  }
}
