/*
 * Keeps, for each type of item, a list and the index of the item the user is at, much like a
 * browser's history. Adding an item cuts off what lies ahead of that index, while going back or
 * forward only moves it. A type gets its entry with the first item added: until then reading or
 * moving yields nothing, and replacing the current item fails. Only adding emits the event.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import { assertNotNull } from '../../base/assertNotNull';

interface History {
  activeIndex: number;
  /** Oldest first. */
  items: unknown[];
}

/** Histories to go back and forward in, one for each type of item. Items are JSON and are kept as copies. */
export class RecentlyViewedManager extends AbstractEmitter<{ EVENT_RECENTLY_VIEWED_CHANGED: [] }> {
  private readonly recentlyViewed = new Map<string, History>();
  private readonly maxStoredItems = new Map<string, number>();

  addItem(type: string, item: unknown): void {
    const { activeIndex, items } = this.recentlyViewed.get(type) ?? { activeIndex: 0, items: [] };
    // Only the current item is compared: adding it again keeps the way forward and emits nothing.
    if (items.length > 0 && isSame(items[activeIndex], item)) return;
    // With A, B, C and B current, adding D gives A, B, D. A limit of 2 would leave B, D with index
    // 1, the oldest going first. Without a limit, slice(-Infinity) keeps everything.
    const kept = [...items.slice(0, activeIndex + 1), copy(item)].slice(-(this.maxStoredItems.get(type) ?? Number.POSITIVE_INFINITY));
    this.recentlyViewed.set(type, { activeIndex: kept.length - 1, items: kept });
    this.emit('EVENT_RECENTLY_VIEWED_CHANGED');
  }

  filterHistory<Item>(type: string, predicate: (item: Item) => boolean): void {
    const history = this.recentlyViewed.get(type);
    if (!history) return;
    const { activeIndex, items } = history;
    // Removing B from A, B, A, C with the second A current leaves A, C, as equal neighbours merge.
    // The same filter keeps one item up to the current one, so the index becomes 0.
    const filter = (part: unknown[]) =>
      part.filter((item) => predicate(item as Item)).filter((item, index, kept) => index === 0 || !isSame(item, kept[index - 1]));
    // the current item, or what is left before it, stays current
    history.activeIndex = Math.max(0, filter(items.slice(0, activeIndex + 1)).length - 1);
    history.items = filter(items);
  }

  updateCurrentItem(type: string, item: unknown): void {
    const existingHistory = this.recentlyViewed.get(type);
    assertNotNull(existingHistory, 'existingHistory');
    existingHistory.items[existingHistory.activeIndex] = copy(item);
  }

  hasNextItem(type: string): boolean {
    return this.canMove(type, 1);
  }

  hasPreviousItem(type: string): boolean {
    return this.canMove(type, -1);
  }

  gotoNextItem<Item>(type: string): Item | null {
    return this.move(type, 1);
  }

  gotoPreviousItem<Item>(type: string): Item | null {
    return this.move(type, -1);
  }

  getCurrentItem<Item>(type: string): Item | undefined {
    const history = this.recentlyViewed.get(type);
    return history?.items[history.activeIndex] as Item | undefined;
  }

  /**
   * Hands out the stored array itself, in which updateCurrentItem replaces an item in place.
   */
  getListByType<Item>(type: string): readonly Item[] {
    return (this.recentlyViewed.get(type)?.items ?? []) as Item[];
  }

  setRecentlyViewedItemsLimit(type: string, limit: number): void {
    this.maxStoredItems.set(type, limit);
  }

  private canMove(type: string, step: 1 | -1): boolean {
    const history = this.recentlyViewed.get(type);
    return history !== undefined && history.activeIndex + step >= 0 && history.activeIndex + step < history.items.length;
  }

  private move<Item>(type: string, step: 1 | -1): Item | null {
    const history = this.recentlyViewed.get(type);
    if (!history || !this.canMove(type, step)) return null;
    history.activeIndex += step;
    return history.items[history.activeIndex] as Item;
  }
}

function copy(item: unknown): unknown {
  return JSON.parse(JSON.stringify(item));
}

/**
 * The order of keys counts: {a, b} and {b, a} differ.
 */
function isSame(item: unknown, other: unknown): boolean {
  return JSON.stringify(item) === JSON.stringify(other);
}
