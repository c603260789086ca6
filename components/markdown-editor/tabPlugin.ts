import { lexical, realmPlugin, rootEditor$ } from '@mdxeditor/editor';

const { $findMatchingParent, $getSelection, COMMAND_PRIORITY_LOW, KEY_TAB_COMMAND } = lexical;

const isEntry = (node: lexical.LexicalNode): node is lexical.ElementNode => node.getType() === 'listitem';

/** Tab indents entries of lists, wherever the cursor is in them. Elsewhere it leads on, as markdown has no paragraphs that are indented. */
export const tabPlugin = realmPlugin({
  postInit(realm) {
    const indent = (event: KeyboardEvent) => {
      const nodes = $getSelection()?.getNodes() ?? [];
      const entries = new Set(nodes.flatMap((node) => $findMatchingParent(node, isEntry) ?? []));
      const [first] = entries;
      if (!first) return true;
      event.preventDefault();
      if (!event.shiftKey && !first.getPreviousSibling()) return true; // there is none that it could belong to
      for (const entry of entries) entry.setIndent(Math.max(0, entry.getIndent() + (event.shiftKey ? -1 : 1)));
      return true;
    };
    realm.getValue(rootEditor$)!.registerCommand(KEY_TAB_COMMAND, indent, COMMAND_PRIORITY_LOW);
  },
});
