/**
 * Translates key names such as "ctrl+shift+s" and single characters into the fields of a key
 * event. readKeys walks the names from left to right, collects the modifiers as bits and leaves
 * the other names to describeKey. The text field decides whether a key types something.
 */
interface Key {
  key: string;
  code: string;
  windowsVirtualKeyCode: number;
  text?: string;
}

const specialKeys: Record<string, [code: number, text?: string]> = {
  Backspace: [8],
  Tab: [9],
  Enter: [13, '\r'],
  Escape: [27],
  Space: [32, ' '],
  PageUp: [33],
  PageDown: [34],
  End: [35],
  Home: [36],
  ArrowLeft: [37],
  ArrowUp: [38],
  ArrowRight: [39],
  ArrowDown: [40],
  Insert: [45],
  Delete: [46],
};

/** Shift, Control and so on as the debugging protocol counts them. */
const modifiers: Record<string, [bit: number, key: Key]> = {
  alt: [1, { key: 'Alt', code: 'AltLeft', windowsVirtualKeyCode: 18 }],
  ctrl: [2, { key: 'Control', code: 'ControlLeft', windowsVirtualKeyCode: 17 }],
  meta: [4, { key: 'Meta', code: 'MetaLeft', windowsVirtualKeyCode: 91 }],
  shift: [8, { key: 'Shift', code: 'ShiftLeft', windowsVirtualKeyCode: 16 }],
};

/** The keys that are pressed one after the other for "ctrl+shift+s", and the modifiers that hold for each. */
export function readKeys(keys: string): { bits: number; key: Key }[] {
  const names = keys.split(/\+(?=.)/); // "ctrl++" ends with the key "+"
  let bits = 0;
  return names.map((name, index) => {
    const modifier = index < names.length - 1 ? modifiers[name.toLowerCase()] : undefined;
    if (modifier) {
      // The bits grow along the way: "ctrl+shift+s" gives 2 for Control, then 10 for Shift and for
      // S.
      bits |= modifier[0];
      return { bits, key: modifier[1] };
    }
    // With Shift the character becomes upper case, while the name stays as given for the lookup
    // and the error message.
    const { text, ...key } = describeKey(bits & 8 ? name.toUpperCase() : name, name);
    // Shift alone keeps the text, so "shift+a" types "A".
    return { bits, key: bits & ~8 ? key : { ...key, text } }; // with Ctrl a key types nothing
  });
}

export function describeKey(character: string, name = character): Key {
  const special = Object.keys(specialKeys).find((key) => key.toLowerCase() === name.toLowerCase());
  if (special) {
    const [windowsVirtualKeyCode, text] = specialKeys[special]!;
    return { key: special === 'Space' ? ' ' : special, code: special, windowsVirtualKeyCode, text };
  }
  const functionKey = /^f(\d\d?)$/i.exec(name);
  // The codes of the function keys follow each other: F1 is 112 and F5 is 116.
  if (functionKey) return { key: name.toUpperCase(), code: name.toUpperCase(), windowsVirtualKeyCode: 111 + Number(functionKey[1]) };
  if (character.length !== 1) throw new Error(`There is no key '${name}'.`);
  const upper = character.toUpperCase();
  if (/[A-Z]/.test(upper)) return { key: character, code: `Key${upper}`, windowsVirtualKeyCode: upper.charCodeAt(0), text: character };
  if (/\d/.test(upper)) return { key: character, code: `Digit${upper}`, windowsVirtualKeyCode: upper.charCodeAt(0), text: character };
  // Other characters, such as "+", have no code here; their text alone carries them.
  return { key: character, code: '', windowsVirtualKeyCode: 0, text: character };
}
