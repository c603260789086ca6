import type { EditorDocument } from '../../workbench/editors/EditorDocument';

const keys = new WeakMap<EditorDocument, number>();
let lastKey = 0;

/** Stays the same when the document gets another URI: neither its view nor its tab, which may just be pressed, is built anew. */
export function getDocumentKey(editorDocument: EditorDocument): number {
  const key = keys.get(editorDocument) ?? ++lastKey;
  keys.set(editorDocument, key);
  return key;
}
