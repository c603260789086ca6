/*
 * Connects the list of closed items with local storage. Calls go to the manager; its change event
 * comes back here, where the whole list is saved before the event is passed on, so a listener that
 * hears of a change finds it already handed to storage.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { LocalStorageItem } from '../storage/LocalStorageItem';
import {
  type RecentlyClosedEntry,
  type RecentlyClosedEvents,
  type RecentlyClosedItem,
  RecentlyClosedManager,
  type RecentlyClosedType,
} from './RecentlyClosedManager';

const limit = 30;

/** The tabs that were closed in this window, so that they can be opened again. */
export class RecentlyClosedMediator extends AbstractEmitter<RecentlyClosedEvents> {
  private readonly manager = new RecentlyClosedManager();

  constructor(private readonly storage: LocalStorageItem) {
    super();
    this.manager.on('EVENT_RECENTLY_CLOSED_CHANGED', () => {
      this.storage.save({ recentlyClosed: this.manager.serialize() });
      this.emit('EVENT_RECENTLY_CLOSED_CHANGED');
    });
    const stored = storage.load<{ recentlyClosed?: RecentlyClosedEntry[] }>()?.recentlyClosed;
    // Loading emits nothing in the manager, so starting up does not write the same entries back.
    if (stored) this.manager.deserialize(stored);
    // The limit does not shorten what was just loaded: 35 stored entries stay until the next
    // addItem cuts the list to 30.
    this.setRecentlyClosedItemsLimit('editor_document', limit);
  }

  addItem(type: RecentlyClosedType, item: RecentlyClosedItem): void {
    this.manager.addItem(type, item);
  }

  getRecentlyClosedItems(type: RecentlyClosedType): RecentlyClosedItem[] {
    return this.manager.getItems(type);
  }

  getRecentlyClosedEditorDocumentItems(): RecentlyClosedItem[] {
    return this.manager.getItems('editor_document');
  }

  hasMostRecentByType(type: RecentlyClosedType): boolean {
    return this.manager.getItems(type).length > 0;
  }

  /** Takes the newest off the list; null when there is none. */
  shiftMostRecentByType(type: RecentlyClosedType): RecentlyClosedItem | null {
    return this.manager.shiftMostRecentByType(type);
  }

  updateItems(update: (item: RecentlyClosedItem) => void): void {
    this.manager.updateItems(update);
  }

  setRecentlyClosedItemsLimit(type: RecentlyClosedType, count: number): void {
    this.manager.setLimit(type, count);
  }

  clearInstance(): void {
    // The manager's list in memory is left as it is, and no event is sent.
    this.storage.clear();
  }
}
