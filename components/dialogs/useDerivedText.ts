import { useState } from 'react';
import type { DerivedText, DialogContentObject } from '../../workbench/dialogs/DialogOptions';

/**
 * The text of a field. One that is calculated is calculated again when another item has changed, from what the user has typed: that is the
 * text given back by the setter, or what `readTyped` finds in a field that tells nothing by itself.
 */
export function useDerivedText(
  value: string | DerivedText | undefined,
  content: DialogContentObject[],
  readTyped?: () => string | undefined,
): [string, (text: string) => void] {
  const [text, setText] = useState(() => (typeof value === 'function' ? value(content) : value) ?? '');
  const [seen, setSeen] = useState(content);
  if (content !== seen) {
    setSeen(content);
    if (typeof value === 'function' && JSON.stringify(content) !== JSON.stringify(seen))
      setText(value(content, readTyped?.() ?? text) ?? '');
  }
  return [text, setText];
}
