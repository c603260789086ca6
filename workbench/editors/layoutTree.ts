import type { EditorDocument, EditorLayoutNode, EditorNode, RowNode } from './EditorDocument';

/** In layout order: depth first, children from left to right and from top to bottom. */
export function getEditors(node: EditorLayoutNode): EditorNode[] {
  return node.type === 'editor' ? [node] : getChildren(node).flatMap(getEditors);
}

export function getChildren(node: EditorLayoutNode): EditorLayoutNode[] {
  if (node.type === 'editor') return [];
  return node.type === 'row' ? node.columns : node.rows;
}

/** A copy of the tree with other records in it. */
export function mapEditorDocuments<Node extends EditorLayoutNode>(
  node: Node,
  map: (editorDocument: EditorDocument) => EditorDocument,
): Node {
  if (node.type === 'editor') return { ...node, editorDocuments: node.editorDocuments.map(map) };
  const children = getChildren(node).map((child) => mapEditorDocuments(child, map));
  return node.type === 'row' ? { ...node, columns: children } : { ...node, rows: children };
}

/** The row or column that holds the editor itself. */
export function findParent(node: EditorLayoutNode, editorId: string): Exclude<EditorLayoutNode, EditorNode> | null {
  if (node.type === 'editor') return null;
  const children = getChildren(node);
  if (children.some((child) => child.type === 'editor' && child.editorId === editorId)) return node;
  for (const child of children) {
    const parent = findParent(child, editorId);
    if (parent) return parent;
  }
  return null;
}

/** A container of the wanted direction takes the new editor as its last child; in another one both get a container of their own. */
export function addBeside(root: RowNode, editor: EditorNode, added: EditorNode, direction: 'column' | 'row'): void {
  const parent = findParent(root, editor.editorId);
  if (!parent) throw new Error(`Could not find column or row for editorId: ${editor.editorId}`);
  const children = getChildren(parent);
  if (parent.type === direction) children.push(added);
  else
    children[children.indexOf(editor)] =
      direction === 'row' ? { type: 'row', columns: [editor, added] } : { type: 'column', rows: [editor, added] };
}
