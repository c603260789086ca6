import type { MouseEvent } from 'react';
import { openContextMenu } from '../menus/openMenu';

/** The menu of every text field: cut, copy, paste. `setText` takes the field's new text; a field that can't be written gets none. */
export function openTextInputMenu(event: MouseEvent<HTMLInputElement | HTMLTextAreaElement>, setText: (text: string) => void): void {
  const { currentTarget: input } = event;
  openContextMenu(event, 'std/component/input/text', [input, input.readOnly || input.disabled ? undefined : setText]);
}
