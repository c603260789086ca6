import { lexical } from './mdx';
import { findEdits } from './transferEdit';

type Node = lexical.LexicalNode;

const { $getRoot, $getSelection, $isDecoratorNode, $isElementNode, $isParagraphNode, $isRangeSelection, $setSelection } = lexical;
/** Others keep the focus, and the text its place on the screen. */
const tag = [lexical.HISTORY_MERGE_TAG, lexical.COLLABORATION_TAG, lexical.SKIP_SCROLL_INTO_VIEW_TAG];

/**
 * With a new history: an undo must not take back what others wrote. What is in both texts stays, and with it the cursor, and tables and code
 * that are in use. `setText` is that of the kit, which makes everything anew.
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
      adapt(root, others);
    });
  };
  editor.dispatchCommand(lexical.CLEAR_HISTORY_COMMAND, undefined);
  editor.update(replace, { tag });
}

/** Gives a node the children that it has in the other text. */
function adapt(parent: lexical.ElementNode, others: Node[]): void {
  const nodes = parent.getChildren().filter(isInFile);
  const news = others.filter(isInFile);
  let shift = 0;
  for (const { start, end, parts } of findEdits(nodes.map(write), news.map(write))) {
    const before = nodes.slice(start, end);
    const after = news.slice(start + shift, start + shift + parts.length);
    shift += after.length - before.length;
    if (before.length === after.length && before.every((node, index) => isAlike(node, after[index]!))) {
      for (const [index, node] of before.entries()) {
        if ($isElementNode(node)) adapt(node, (after[index] as lexical.ElementNode).getChildren());
        else replaceWords(node as lexical.TextNode, after[index]!.getTextContent());
      }
      continue;
    }
    parent.splice(start > 0 ? nodes[start - 1]!.getIndexWithinParent() + 1 : 0, 0, after);
    for (const node of before) node.remove();
  }
}

/** An empty paragraph is not: the user is about to write there. */
const isInFile = (node: Node) => !$isParagraphNode(node) || !node.isEmpty();

const isAlike = (node: Node, other: Node) => !$isDecoratorNode(node) && writeKind(node) === writeKind(other);

/** A blank at its end is none: formatters take the one behind which the user goes on. */
const write = (node: Node): string =>
  $isElementNode(node) ? (writeKind(node) + node.getChildren().map(write).join()).trimEnd() : writeKind(node) + node.getTextContent();

/** Without its text, and without its number and depth in a list: what is not shown yet has no depth. */
const writeKind = (node: Node): string =>
  JSON.stringify(node.exportJSON(), (key, value) =>
    ['text', 'indent', 'position', '__cacheKey'].includes(key) || (key === 'value' && typeof value === 'number') ? undefined : value,
  );

function replaceWords(node: lexical.TextNode, words: string): void {
  const before = node.getTextContent();
  const text = node.getNextSibling() ? words : words.trimEnd() + /\s*$/.exec(before)![0];
  node.setTextContent(text);
  const selection = $getSelection();
  if (!$isRangeSelection(selection)) return;
  for (const point of [selection.anchor, selection.focus]) {
    if (point.key !== node.getKey()) continue;
    const rest = before.slice(point.offset);
    point.set(point.key, text.endsWith(rest) ? text.length - rest.length : Math.min(point.offset, text.length), 'text');
  }
}
