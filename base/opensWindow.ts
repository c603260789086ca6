/** A `MouseEvent`: the host compiles this folder too. */
interface Click {
  button: number;
  shiftKey: boolean;
  ctrlKey: boolean;
  metaKey: boolean;
}

/** Whether a click on a link asks for another window. Embedded pages run this function from its text, as `isBrowserShortcut`. */
export function opensWindow({ button, shiftKey, ctrlKey, metaKey }: Click, { target }: { target: string }): boolean {
  return button === 1 || (button === 0 && (target === '_blank' || shiftKey || ctrlKey || metaKey));
}
