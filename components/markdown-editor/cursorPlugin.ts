import { lexical, realmPlugin, rootEditor$ } from '@mdxeditor/editor';

const { $getSelection, $isDecoratorNode, $setSelection, HISTORIC_TAG, HISTORY_MERGE_TAG } = lexical;

/**
 * The cursor stays in the text while an undo or redo changes code or a table: the steps of the kit know none for these, and the next letters
 * would go into the title.
 */
export const cursorPlugin = realmPlugin({
  postInit(realm) {
    const editor = realm.getValue(rootEditor$)!;
    editor.registerUpdateListener(({ tags, prevEditorState, editorState }) => {
      const cursor = tags.has(HISTORIC_TAG) && prevEditorState.read($getSelection);
      if (!cursor) return;
      const changed = [...editorState._nodeMap].filter(([key, node]) => prevEditorState._nodeMap.get(key) !== node);
      if (changed.every(([, node]) => $isDecoratorNode(node)))
        editor.update(() => $setSelection(cursor.clone()), { tag: HISTORY_MERGE_TAG });
    });
  },
});
