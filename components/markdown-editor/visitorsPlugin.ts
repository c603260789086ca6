import { addExportVisitor$, addImportVisitor$, type LexicalVisitor, type MdastImportVisitor, realmPlugin } from '@mdxeditor/editor';
import { partition } from 'es-toolkit';

type LexicalNode = Parameters<NonNullable<LexicalVisitor['testLexicalNode']>>[0];
type MarkdownNode = Parameters<Exclude<MdastImportVisitor<never>['testNode'], string>>[0];
type ListItem = Extract<MarkdownNode, { type: 'listItem' }>;

const isLineBreak = (node: LexicalNode | null): node is LexicalNode => node?.getType() === 'linebreak';

/** Two breaks in a row part the paragraphs of a list entry, and at the end of a text a break is nothing. */
function isBetweenLines(node: LexicalNode): node is LexicalNode {
  const neighbours = [node.getPreviousSibling(), node.getNextSibling()];
  return isLineBreak(node) && neighbours.every((neighbour) => neighbour && !isLineBreak(neighbour));
}

/** Where the kit would show or write something else than what is there. */
export const visitorsPlugin = realmPlugin({
  init(realm) {
    realm.pubIn({
      [addImportVisitor$]: {
        priority: 1,
        testNode: 'listItem',
        /** In the kit the inner lists of an entry follow its other parts, and it puts each of them before the last one. */
        visitNode({ mdastNode, actions }) {
          const [lists, others] = partition(mdastNode.children, ({ type }) => type === 'list');
          mdastNode.children = [...others, ...lists.reverse()];
          actions.nextVisitor();
        },
      } satisfies MdastImportVisitor<ListItem>,
      [addExportVisitor$]: [
        /** A line break would be the mere end of a line, which is a blank wherever the text is shown. */
        {
          priority: 1,
          testLexicalNode: isBetweenLines,
          visitLexicalNode: ({ mdastParent, actions }) => void actions.appendToParent(mdastParent, { type: 'break' }),
        },
        /** An address that was typed is a link by itself. */
        {
          priority: 1,
          testLexicalNode: (node: LexicalNode): node is LexicalNode => node.getType() === 'autolink',
          visitLexicalNode: ({ lexicalNode, mdastParent, actions }) => actions.visitChildren(lexicalNode as never, mdastParent),
        },
      ] satisfies LexicalVisitor[],
    });
  },
});
