/*
 * Fetches all texts at once when it is created, so reading never has to ask the host. Changes made
 * here go to the map first and then to the host, while receive alters only the map, so that what
 * comes in is not sent out again.
 */
import type { SlotCopy, SlotStore } from '../../../contract/sharedState';
import type { TextStorage } from '../../../workbench/storage/LocalStorageItem';
import { host } from '../host';
import { callHostNow } from '../shell/connectHost';

/** The window's copy of the texts that the host keeps: read without waiting, written through. */
export class HostSlots implements TextStorage, SlotCopy {
  private readonly texts = new Map(Object.entries(callHostNow<Record<string, string>>('slots', 'getAll')));
  private readonly store = host.tell<SlotStore>('slots');

  getItem(key: string): string | null {
    return this.texts.get(key) ?? null;
  }

  setItem(key: string, text: string): void {
    this.texts.set(key, text);
    this.store.set(key, text);
  }

  removeItem(key: string): void {
    if (this.texts.delete(key)) this.store.set(key, null);
  }

  getKeys(): Iterable<string> {
    return this.texts.keys();
  }

  receive(key: string, text: string | null): void {
    if (text === null) this.texts.delete(key);
    else this.texts.set(key, text);
  }
}
