import { isPlainObject, mapValues, uniq } from 'es-toolkit';
import type { LocalStorageItem } from '../storage/LocalStorageItem';

type Stored = Record<string, unknown>;

/** Older versions kept the logins of each window in a slot of its own. They move to the one that all windows share. */
export function adoptWindowUserLogins(windowSlot: LocalStorageItem, sharedSlot: LocalStorageItem): void {
  const own = windowSlot.load<Stored>();
  if (!own) return;
  const shared = sharedSlot.load<Stored>();
  sharedSlot.save(shared ? { ...shared, ...mapValues(own, (value, key) => merge(value, shared[key])) } : own);
  windowSlot.clear();
}

function merge(own: unknown, shared: unknown): unknown {
  if (Array.isArray(own) && Array.isArray(shared)) return uniq([...own, ...shared]);
  return isPlainObject(own) && isPlainObject(shared) ? { ...own, ...shared } : own;
}
