import type { Halvek } from '../../../../workbench/Halvek';
import { StorageScope } from '../../../../workbench/storage/LocalStorageItem';

const namePrefix = 'ExpressionResult-';

let latest = { id: '', text: '' };

/** Until the next one, for the case that it gets a tab. */
export function rememberResult(text: string): string {
  latest = { id: crypto.randomUUID(), text };
  return latest.id;
}

/** Stores what a tab shows: nothing could read it again after a restart. */
export function readResult(halvek: Halvek, id: string): string {
  const slot = halvek.getLocalStorage(namePrefix + id, StorageScope.Instance);
  if (latest.id === id) slot.save(latest.text);
  return slot.load<string>() ?? 'This result was not kept. Run the expression again.';
}

/** Of tabs that were closed before the window was. */
export function purgeResults(halvek: Halvek): void {
  const uris = halvek.editors.getOpenEditorDocuments().map(({ uri }) => uri);
  for (const name of halvek.findLocalStorageNames(namePrefix, StorageScope.Instance))
    if (!uris.some((uri) => uri.includes(name.slice(namePrefix.length)))) halvek.getLocalStorage(name, StorageScope.Instance).clear();
}
