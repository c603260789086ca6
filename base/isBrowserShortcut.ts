/** A `KeyboardEvent`: the host compiles this folder too. */
interface Key {
  key: string;
  shiftKey: boolean;
  ctrlKey: boolean;
  metaKey: boolean;
  altKey: boolean;
}

/**
 * Whether the browser would act on the key by itself; many of its shortcuts open windows with an address bar. Those for editing a text are
 * none. Embedded pages run this function from its text, so that it uses nothing from outside.
 */
export function isBrowserShortcut({ key, shiftKey, ctrlKey, metaKey, altKey }: Key): boolean {
  if (/^F\d/.test(key)) return !(shiftKey && key === 'F10'); // that opens the menu of what has the focus
  if (shiftKey && key === 'Escape') return true;
  if (altKey || !(ctrlKey || metaKey)) return false; // with Alt, keyboards type "@" and "€"
  return !/^(Arrow|Backspace|Delete|End|Home|Insert)/.test(key) && !(shiftKey ? 'vz' : 'acvxyz').includes(key.toLowerCase());
}
