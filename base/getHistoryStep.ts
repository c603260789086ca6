/** A `KeyboardEvent` or a `MouseEvent`: the host compiles this folder too. */
interface Input {
  key?: string;
  button?: number;
  shiftKey: boolean;
  ctrlKey: boolean;
  metaKey: boolean;
  altKey: boolean;
}

/** How many pages the browser would go on in its history, or back. Embedded pages run this function from its text, as `isBrowserShortcut`. */
export function getHistoryStep({ key = '', button, shiftKey, ctrlKey, metaKey, altKey }: Input, platform: string): number {
  if (button === 3 || key === 'BrowserBack') return -1;
  if (button === 4 || key === 'BrowserForward') return 1;
  const isWithAlt = altKey && !shiftKey && !ctrlKey && !metaKey && !platform.startsWith('Mac'); // there it goes on by a word
  return isWithAlt ? (({ ArrowLeft: -1, ArrowRight: 1 } as Record<string, number>)[key] ?? 0) : 0;
}
