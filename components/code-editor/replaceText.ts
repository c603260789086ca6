import type { editor as Editor } from 'monaco-editor';

/** Changes only what differs, as one undo step. Cursor and scroll position stay. */
export function replaceText(editor: Editor.ICodeEditor, text: string): void {
  const model = editor.getModel()!;
  const change = findChange(model.getValue(1), text);
  const view = editor.saveViewState();
  const cursor = editor.getPosition();
  const isAbove = cursor !== null && model.getOffsetAt(cursor) > change.end;
  const [start, end] = [model.getPositionAt(change.start), model.getPositionAt(change.end)];
  const range = { startLineNumber: start.lineNumber, startColumn: start.column, endLineNumber: end.lineNumber, endColumn: end.column };
  model.pushStackElement();
  model.pushEditOperations(editor.getSelections(), [{ range, text: change.text }], () => null); // works in read-only editors too
  model.pushStackElement();
  if (!isAbove) editor.restoreViewState(view);
}

/** What lies between the equal beginnings and the equal ends of two texts. */
function findChange(before: string, after: string): { start: number; end: number; text: string } {
  const shorter = Math.min(before.length, after.length);
  let start = 0;
  while (start < shorter && before.charCodeAt(start) === after.charCodeAt(start)) start++;
  let tail = 0;
  while (tail < shorter - start && before.charCodeAt(before.length - 1 - tail) === after.charCodeAt(after.length - 1 - tail)) tail++;
  return { start, end: before.length - tail, text: after.slice(start, after.length - tail) };
}
