/*
 * Finds windows by id and remembers the order in which they had the focus. The map holds the
 * windows and the list only their ids; `register` and `remove` change both, so that every listed
 * id has its window.
 */
import type { HalvekWindow } from './HalvekWindow';

/** The open windows, the most recently focused first. */
export class HalvekWindowLookup {
  private readonly windows = new Map<string, HalvekWindow>();
  private windowsIds: string[] = [];

  focus(id: string): void {
    // Throws for an unknown id before the list is touched.
    this.getWindowById(id);
    this.windowsIds = [id, ...this.windowsIds.filter((other) => other !== id)];
  }

  getFocussedWindow(): HalvekWindow | null {
    return this.getWindows()[0] ?? null;
  }

  getWindowById(id: string): HalvekWindow {
    const window = this.windows.get(id);
    if (!window) throw new Error(`Could not find HalvekWindow with id '${id}'.`);
    return window;
  }

  getWindowIds(): string[] {
    // The list itself, not a copy; later changes put a new array in its place.
    return this.windowsIds;
  }

  getWindows(): HalvekWindow[] {
    return this.windowsIds.map((id) => this.getWindowById(id));
  }

  has(id: string): boolean {
    return this.windows.has(id);
  }

  register(id: string, window: HalvekWindow): void {
    this.windows.set(id, window);
    this.focus(id);
  }

  remove(id: string): void {
    this.getWindowById(id);
    this.windows.delete(id);
    this.windowsIds = this.windowsIds.filter((other) => other !== id);
  }
}
