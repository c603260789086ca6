import { addExportVisitor$, type LexicalVisitor, realmPlugin } from '@mdxeditor/editor';

type LexicalNode = Parameters<NonNullable<LexicalVisitor['testLexicalNode']>>[0];

const isLineBreak = (node: LexicalNode | null): node is LexicalNode => node?.getType() === 'linebreak';

/** Two breaks in a row part the paragraphs of a list entry, and at the end of a text a break is nothing. */
function isBetweenLines(node: LexicalNode): node is LexicalNode {
  const neighbours = [node.getPreviousSibling(), node.getNextSibling()];
  return isLineBreak(node) && neighbours.every((neighbour) => neighbour && !isLineBreak(neighbour));
}

/** The kit writes a line break as the mere end of a line, which is a blank wherever the text is shown. */
export const lineBreakPlugin = realmPlugin({
  init(realm) {
    realm.pub(addExportVisitor$, {
      priority: 1,
      testLexicalNode: isBetweenLines,
      visitLexicalNode: ({ mdastParent, actions }) => void actions.appendToParent(mdastParent, { type: 'break' }),
    });
  },
});
