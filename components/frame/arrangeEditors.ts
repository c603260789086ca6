import type { ColumnNode, EditorLayoutNode, EditorNode, RowNode } from '../../workbench/editors/EditorDocument';

/** A part of the editor area, in percent of it. */
export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** The gap between two neighbours, which the user drags. */
export interface Gap {
  /** The row or column. */
  container: ColumnNode | RowNode;
  /** Names the gap among all others. */
  key: string;
  /** Of the neighbour before the gap. */
  index: number;
  /** Of the container. */
  box: Box;
  /** Of all its shown children, in percent of it. */
  sizes: number[];
  isRow: boolean;
}

/**
 * Gives each editor of the tree its place. They are drawn as one flat list, so that none is built anew, with all that is open in it, when
 * editors around it open, close or move into another row.
 */
export function arrangeEditors(root: EditorLayoutNode): { editors: { editor: EditorNode; box: Box }[]; gaps: Gap[] } {
  const editors: { editor: EditorNode; box: Box }[] = [];
  const gaps: Gap[] = [];
  const place = (node: EditorLayoutNode, box: Box, path: string): void => {
    if (node.type === 'editor') return void editors.push({ editor: node, box });
    const isRow = node.type === 'row';
    const children = getChildren(node).filter(hasDocuments);
    const shares = node.sizes?.length === children.length ? node.sizes : children.map(() => 100 / children.length);
    let start = 0;
    children.forEach((child, index) => {
      if (index > 0) gaps.push({ container: node, key: `${path}:${index}`, index: index - 1, box, sizes: shares, isRow });
      place(child, takePart(box, start, shares[index]!, isRow), `${path}/${index}`);
      start += shares[index]!;
    });
  };
  place(root, { left: 0, top: 0, width: 100, height: 100 }, '');
  // a constant order: moving an element within the page reloads what is embedded in it
  editors.sort((a, b) => a.editor.editorId.localeCompare(b.editor.editorId));
  return { editors, gaps };
}

export function takePart({ left, top, width, height }: Box, start: number, share: number, isRow: boolean): Box {
  return isRow
    ? { left: left + (width * start) / 100, top, width: (width * share) / 100, height }
    : { left, top: top + (height * start) / 100, width, height: (height * share) / 100 };
}

const getChildren = (node: Exclude<EditorLayoutNode, EditorNode>) => (node.type === 'row' ? node.columns : node.rows);

/** Rows and columns stay in the tree when the last editor in them has closed. */
const hasDocuments = (node: EditorLayoutNode): boolean =>
  node.type === 'editor' ? node.editorDocuments.length > 0 : getChildren(node).some(hasDocuments);
