/*
 * Keeps a separate list of recently used items for each type and emits one event for changes to
 * any of them. Methods work on copies of a list and hand the result to replace, which stores it
 * and emits. Stored data is accepted in two forms, an object of lists or one flat array.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';

/** Documents, files and solutions have a `uri`, commands a `name`: by these two items are told apart. */
export interface RecentlyOpenedItem {
  uri?: string;
  label?: string;
  icon?: string;
  name?: string;
}

export interface RecentlyOpenedDocument {
  uri: string;
  label: string;
  icon?: string;
}

export type RecentlyOpenedType = 'command' | 'editor_document' | 'files' | 'search_term' | 'solution';
export type RecentlyOpenedLists = Partial<Record<RecentlyOpenedType, RecentlyOpenedItem[]>>;

/** The form in which older versions stored them. */
export type OlderRecentlyOpenedList = { type: RecentlyOpenedType; item: RecentlyOpenedItem }[];

export interface RecentlyOpenedEvents {
  EVENT_RECENTLY_OPENED_CHANGED: [];
}

/** Lists by type, newest first. */
export class RecentlyOpenedManager extends AbstractEmitter<RecentlyOpenedEvents> {
  private lists: RecentlyOpenedLists = {};
  private readonly limits: Partial<Record<RecentlyOpenedType, number>> = {};

  getItems(type: RecentlyOpenedType): RecentlyOpenedItem[] {
    // A copy, so callers can change the array without touching the stored list; the items in it
    // are shared.
    return [...(this.lists[type] ?? [])];
  }

  setLimit(type: RecentlyOpenedType, count: number): void {
    this.limits[type] = count;
  }

  addItem(type: RecentlyOpenedType, item: RecentlyOpenedItem): void {
    // The older entry is taken out before the new one goes in front: adding B to [A, B, C] gives
    // [B, A, C], with the newer label and icon.
    this.replace(type, [item, ...this.without(type, item)].slice(0, this.limits[type]));
  }

  removeItem(type: RecentlyOpenedType, item: RecentlyOpenedItem): void {
    this.replace(type, this.without(type, item));
  }

  updateLabel(type: RecentlyOpenedType, uri: string, label: string): void {
    const items = this.getItems(type);
    const index = items.findIndex((item) => item.uri === uri);
    // The item keeps its place, as a new label is not a new use; an unknown uri changes nothing
    // and emits nothing.
    if (index !== -1) this.replace(type, items.with(index, { ...items[index], label }));
  }

  clear(...types: RecentlyOpenedType[]): void {
    for (const type of types) this.lists[type] = [];
    this.emit('EVENT_RECENTLY_OPENED_CHANGED');
  }

  filter(type: RecentlyOpenedType, isKept: (item: RecentlyOpenedItem) => boolean): void {
    const items = this.getItems(type);
    // Dropping items can bring equal neighbours together: [A, B, A] without B becomes [A, A] and
    // then [A]. Equal items with another one between them both stay.
    const kept = items.filter(isKept).filter((item, index, all) => index === 0 || JSON.stringify(item) !== JSON.stringify(all[index - 1]));
    if (kept.length < items.length) this.replace(type, kept);
  }

  serialize(): RecentlyOpenedLists {
    return this.lists;
  }

  deserialize(stored: OlderRecentlyOpenedList | RecentlyOpenedLists): void {
    if (!Array.isArray(stored)) {
      // This form is taken over silently, unlike the flat array below.
      this.lists = { ...stored };
      return;
    }
    // Appending keeps the stored order within each type, and the event lets a listener save the
    // regrouped lists.
    for (const { type, item } of stored) this.lists[type] = [...this.getItems(type), item];
    this.emit('EVENT_RECENTLY_OPENED_CHANGED');
  }

  private without(type: RecentlyOpenedType, { uri, name }: RecentlyOpenedItem): RecentlyOpenedItem[] {
    const items = this.getItems(type);
    // An item with a uri is matched by the uri alone, one without it by its name among items that
    // have no uri either.
    const index = items.findIndex((item) => (uri === undefined ? item.uri === undefined && item.name === name : item.uri === uri));
    return index === -1 ? items : items.toSpliced(index, 1);
  }

  private replace(type: RecentlyOpenedType, items: RecentlyOpenedItem[]): void {
    this.lists[type] = items;
    this.emit('EVENT_RECENTLY_OPENED_CHANGED');
  }
}
