import { findPlace } from './findPlace';
import { lexical } from './mdx';
import { findEdits } from './transferEdit';

type Node = lexical.LexicalNode;

const {
  $getNearestNodeFromDOMNode,
  $getRoot,
  $getSelection,
  $isBlockElementNode,
  $isDecoratorNode,
  $isElementNode,
  $isNodeSelection,
  $isParagraphNode,
  $isRangeSelection,
  $isTextNode,
  $setSelection,
} = lexical;
/** Others keep the focus, and the text its place on the screen. */
const tag = [lexical.HISTORY_MERGE_TAG, lexical.COLLABORATION_TAG, lexical.SKIP_SCROLL_INTO_VIEW_TAG];

/**
 * With a new history: an undo must not take back what others wrote. Blocks that are in both texts stay, and with them tables and code that are
 * in use; the others are those of the new text. `setText` is that of the kit, which makes everything anew.
 */
export function replaceText(content: Element, setText: () => void): void {
  const editor = lexical.getNearestEditorFromDOMNode(content)!;
  const replace = () => {
    const root = $getRoot();
    const nodes = root.getChildren();
    const selection = $getSelection()?.clone() ?? null;
    setText(); // takes effect after this function and before the next one
    editor.update(() => {
      const others = root.getChildren();
      root.splice(0, others.length, nodes);
      $setSelection(selection);
      replaceBlocks(nodes.length > 1 ? nodes.filter(isInFile) : nodes, others);
      if ($isDecoratorNode(root.getLastChild())) root.append(lexical.$createParagraphNode()); // or the kit does so, and that can be undone
    });
  };
  editor.dispatchCommand(lexical.CLEAR_HISTORY_COMMAND, undefined);
  editor.update(replace, { tag });
}

/** An empty paragraph with the cursor is not: the user is about to write there. But one alone is all that an empty file has. */
const isInFile = (node: Node) => !$isParagraphNode(node) || !node.isEmpty() || !node.is($getSelection()?.getNodes()[0]);

function replaceBlocks(nodes: Node[], others: Node[]): void {
  const { anchorNode } = getSelection()!; // null before the first click
  const used = anchorNode && $getNearestNodeFromDOMNode(anchorNode)?.getTopLevelElement(); // may be code or a table
  const usedIndex = nodes.findIndex((node) => node.is(used));
  let shift = 0;
  for (const { start, end, parts } of findEdits(nodes.map(write), others.map(write), usedIndex)) {
    const before = nodes.slice(start, end);
    const after = others.slice(start + shift, start + shift + parts.length);
    shift += after.length - before.length;
    if (nodes[start]) for (const node of after) nodes[start].insertBefore(node);
    else $getRoot().append(...after);
    const selection = $getSelection();
    const [picture] = $isNodeSelection(selection) ? selection.getNodes() : [];
    if (picture && before.some((node) => node.isParentOf(picture))) picture.selectNext(0, 0);
    if (after.length > 0) moveCursor(before.flatMap(readPieces), after.flatMap(readPieces));
    for (const node of before) node.remove();
  }
}

/**
 * Without what it gets only when it is shown: its number and depth in a list, and the format of its first word. And without the blank behind
 * which the user goes on in a table cell: the file has none.
 */
const write = (node: Node): string =>
  JSON.stringify(node.exportJSON(), (key, value) =>
    ['textFormat', 'indent', 'position', '__cacheKey'].includes(key) || (key === 'value' && typeof value === 'number') ? undefined : value,
  ).replace(/ +"}]/g, '"}]') + ($isElementNode(node) ? `[${node.getChildren().map(write)}]` : '');

/** A part of the text, and where the cursor is in front of it. */
interface Piece {
  text: string;
  key: string;
  offset: number;
  type: 'text' | 'element';
}

function readPieces(node: Node): Piece[] {
  const key = node.getKey();
  if ($isTextNode(node)) return [{ text: node.getTextContent(), key, offset: 0, type: 'text' }];
  if (!$isElementNode(node)) return [{ text: '\n', key: node.getParent()!.getKey(), offset: node.getIndexWithinParent(), type: 'element' }];
  const pieces = node.getChildren().flatMap(readPieces);
  const isLine = $isBlockElementNode(node) && !node.getChildren().some($isBlockElementNode);
  return isLine ? [...pieces, { text: '\n', key, offset: node.getChildrenSize(), type: 'element' }] : pieces;
}

function moveCursor(before: Piece[], after: Piece[]): void {
  const selection = $getSelection();
  if (!$isRangeSelection(selection)) return;
  const [text, other] = [before, after].map(join) as [string, string];
  let lost = '';
  for (const point of [selection.anchor, selection.focus]) {
    const index = before.findIndex(({ key, offset, type }) => key === point.key && (type === 'text' || offset === point.offset));
    if (index < 0) continue;
    const place = join(before.slice(0, index)).length + point.offset - before[index]!.offset;
    const [blanks] = / *$/.exec(text.slice(0, place))!;
    let rest = findPlace(text, place - blanks.length, other);
    if (other.startsWith(blanks, rest)) rest += blanks.length;
    else if (other[rest] === '\n') lost = blanks; // formatters take those at the end of a line, where the user goes on
    for (const { text, key, offset, type } of after) {
      if (rest <= (type === 'text' ? text.length : 0)) {
        point.set(key, offset + rest, type);
        break;
      }
      rest -= text.length;
    }
  }
  if (lost && selection.isCollapsed()) selection.insertText(lost);
}

const join = (pieces: Piece[]): string => pieces.map(({ text }) => text).join('');
