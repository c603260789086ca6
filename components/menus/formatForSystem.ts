const words: Record<string, string> = {
  '⌃': 'Ctrl+',
  '⌥': 'Alt+',
  '⇧': 'Shift+',
  '↵': 'Enter',
  '⌫': 'Backspace',
  '⇥': 'Tab',
  '⇪': 'Caps Lock',
};

/** A formatted keystroke as keyboards of the system name it: ⌃⇧P on macOS, Ctrl+Shift+P elsewhere. */
export function formatForSystem(keystroke: string, isMac: boolean): string {
  return isMac ? keystroke : keystroke.replaceAll(/[⌃⌥⇧↵⌫⇥⇪]/g, (glyph) => words[glyph]!).replaceAll(/[A-Z]{3,}/g, capitalize);
}

const capitalize = (name: string) => name[0] + name.slice(1).toLowerCase();
