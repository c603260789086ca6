import type { ClientKind } from '../HalvekOptions';

const wildcard = '*';

/** For which windows something is registered: "*" stands for any client kind or operating system. */
export interface Platform {
  client: ClientKind | '*';
  os: string;
}

/** Something that holds within the parts of the window that a selector names. */
export interface ScopedEntry {
  selector: string;
  specificity: number;
}

export function appliesTo({ client, os }: Platform, window: Platform): boolean {
  return (client === wildcard || client === window.client) && (os === wildcard || os === window.os);
}

/** The specificity of a single selector as one number: ids count more than classes and attributes, and these more than element names. */
export function getSpecificity(selector: string): number {
  const plain = selector.replaceAll(/\[[^\]]*\]/g, '.a');
  const count = (pattern: RegExp) => plain.match(pattern)?.length ?? 0;
  return count(/#[\w-]+/g) * 10_000 + count(/\.[\w-]+|(?<!:):(?!:)[\w-]+/g) * 100 + count(/(?:^|[\s>+~])[a-z][\w-]*|::[\w-]+/gi);
}

/** The most specific entry in whose scope the element lies, of equal ones the first; null when it lies in none. */
export function findForElement<Entry extends ScopedEntry>(entries: Entry[], element: Element): Entry | null {
  let found: Entry | null = null;
  for (const entry of entries) {
    if (entry.specificity > (found?.specificity ?? -1) && element.closest(entry.selector)) found = entry;
  }
  return found;
}

/** On macOS the key has a name of its own. */
function getMetaKeyName(): string {
  return /mac|darwin/i.test(globalThis.navigator?.platform ?? '') ? 'cmd' : 'meta';
}

/** The pressed modifier keys in the order in which keystrokes name them. */
export function getModifierKeys(event: Pick<MouseEvent, 'altKey' | 'ctrlKey' | 'metaKey' | 'shiftKey'>): string[] {
  const keys = [event.metaKey && getMetaKeyName(), event.ctrlKey && 'ctrl', event.altKey && 'alt', event.shiftKey && 'shift'];
  return keys.filter((key) => key !== false);
}
