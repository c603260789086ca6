import type { editor as Editor } from 'monaco-editor';
import { monaco } from './monaco';

/** With a new history: an undo must not take back what others wrote. The cursor stays in its text, and the view where it was scrolled. */
export function replaceText(editor: Editor.ICodeEditor, text: string): void {
  const model = editor.getModel()!;
  model.setEOL(monaco.editor.EndOfLineSequence.LF); // as in the text: places are counted in letters
  const before = model.getValue();
  const view = editor.saveViewState();
  const selection = editor.getSelection()!;
  const start = model.getOffsetAt(selection.getStartPosition());
  const end = model.getOffsetAt(selection.getEndPosition());
  model.setValue(text);
  editor.restoreViewState(view);
  if (start <= findEqualEnd(before, text)) return;
  const added = text.length - before.length;
  editor.setSelection(monaco.Range.fromPositions(model.getPositionAt(start + added), model.getPositionAt(end + added)));
}

/** Where the end that both texts have begins in the first one. */
function findEqualEnd(before: string, after: string): number {
  const shorter = Math.min(before.length, after.length);
  let start = 0;
  while (start < shorter && before.charCodeAt(start) === after.charCodeAt(start)) start++;
  let tail = 0;
  while (tail < shorter - start && before.charCodeAt(before.length - 1 - tail) === after.charCodeAt(after.length - 1 - tail)) tail++;
  return before.length - tail;
}
