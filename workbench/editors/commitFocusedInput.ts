/**
 * Views in which typing changes no document: blurring them would close a list or end a search. And the text of the markdown kit, which has
 * `delayedWrites`: it would take the focus again from the list or dialog that opens next. A table cell in it reports when it is left. And a
 * name on the canvas of a diagram, which would be closed: its diagram takes it in upon "change".
 */
const keptInputs = [
  '.kbm-dialog, .kbm-quick-jump, .kbm-treeview, .kbm-editor-inline-search',
  '.documentation-mdx-editor__content:focus, .djs-direct-editing-parent',
].join();

/** Of documents that put a burst of edits into their data once: each is called when the data have to be complete, and may be early. */
export const delayedWrites = new Set<() => void>();

/**
 * Editors and input fields report what was typed some moments later, or when they lose the focus. Takes it from them and gives it back, so
 * that the documents are complete and the user types on.
 */
export function commitFocusedInput(): void {
  blurFocusedInput();
  completeDelayedWrites();
}

export function completeDelayedWrites(): void {
  for (const write of delayedWrites) write();
}

function blurFocusedInput(): void {
  const element = globalThis.document?.activeElement as HTMLElement | null | undefined;
  element?.closest('.djs-direct-editing-parent')?.dispatchEvent(new Event('change', { bubbles: true }));
  if (!element || element.closest(keptInputs)) return;
  const isCodeEditor = Boolean((element as { editContext?: unknown }).editContext);
  if (!isCodeEditor && !element.isContentEditable && !element.matches('input, textarea')) return;
  element.blur();
  if (element.isConnected) element.focus({ preventScroll: true });
}
