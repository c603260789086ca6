/*
 * Holds closed items of all types in one array, newest first, and tells listeners when it changes.
 * Adding an item and taking one off build a new array and pass it to replace, which stores it and
 * emits. Loading entries and setting a limit emit nothing.
 */
import { isEqual } from 'es-toolkit';
import { AbstractEmitter } from '../../base/AbstractEmitter';

export interface RecentlyClosedItem {
  uri: string;
  label: string;
}

export type RecentlyClosedType = 'editor_document';

export interface RecentlyClosedEntry {
  type: RecentlyClosedType;
  item: RecentlyClosedItem;
}

export interface RecentlyClosedEvents {
  EVENT_RECENTLY_CLOSED_CHANGED: [];
}

/** One list of all types, newest first. */
export class RecentlyClosedManager extends AbstractEmitter<RecentlyClosedEvents> {
  private entries: RecentlyClosedEntry[] = [];
  private readonly limits: Partial<Record<RecentlyClosedType, number>> = {};

  getItems(type: RecentlyClosedType): RecentlyClosedItem[] {
    return this.entries.filter((entry) => entry.type === type).map(({ item }) => item);
  }

  setLimit(type: RecentlyClosedType, count: number): void {
    this.limits[type] = count;
  }

  addItem(type: RecentlyClosedType, item: RecentlyClosedItem): void {
    const entry = { type, item };
    // An entry with equal content moves to the front instead of appearing twice. With a limit of
    // 2, adding C to [B, A] leaves [C, B]; without a limit, slice gets undefined and cuts nothing.
    this.replace([entry, ...this.entries.filter((other) => !isEqual(other, entry))].slice(0, this.limits[type]));
  }

  shiftMostRecentByType(type: RecentlyClosedType): RecentlyClosedItem | null {
    const newest = this.entries.find((entry) => entry.type === type);
    if (!newest) return null;
    this.replace(this.entries.filter((entry) => entry !== newest));
    return newest.item;
  }

  updateItems(update: (item: RecentlyClosedItem) => void): void {
    // The callback changes the stored items in place; the event follows even if it changed none.
    for (const { item } of this.entries) update(item);
    this.emit('EVENT_RECENTLY_CLOSED_CHANGED');
  }

  serialize(): RecentlyClosedEntry[] {
    return this.entries;
  }

  deserialize(entries: RecentlyClosedEntry[]): void {
    this.entries = entries;
  }

  private replace(entries: RecentlyClosedEntry[]): void {
    this.entries = entries;
    this.emit('EVENT_RECENTLY_CLOSED_CHANGED');
  }
}
