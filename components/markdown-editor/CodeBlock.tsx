import type { CodeBlockEditorProps } from '@mdxeditor/editor';
import { useEffect, useState } from 'react';
import * as mdx from './mdx';
import { findEdits } from './transferEdit';

const { $getNodeByKey, HISTORIC_TAG } = mdx.lexical;

/** What is used of the library that shows the code. */
interface CodeView {
  dispatch(edit: { changes: { from: number; to: number; insert: string }[]; selection: { anchor: number } }): void;
}

/**
 * The kit's editor of code reads its text once: for one that an undo or redo brings back there is a new editor, unless the user writes in the
 * old one.
 */
export function CodeBlock(props: CodeBlockEditorProps) {
  const { nodeKey } = props;
  const { parentEditor, lexicalNode } = mdx.useCodeBlockEditorContext();
  const realm = mdx.useRealm();
  const [version, setVersion] = useState(0);
  const [restored, setRestored] = useState<{ before: string; after: string } | null>(null);
  useEffect(() => {
    const read = (state: mdx.lexical.EditorState) => state.read(() => $getNodeByKey<typeof lexicalNode>(nodeKey)?.getCode());
    return parentEditor.registerUpdateListener(({ tags, prevEditorState, editorState }) => {
      if (!tags.has(HISTORIC_TAG)) return;
      const [before, after] = [read(prevEditorState), read(editorState)];
      if (before === undefined || after === undefined || before === after) return;
      if (parentEditor.getElementByKey(nodeKey)?.contains(document.activeElement)) return setRestored({ before, after });
      setVersion((current) => current + 1);
    });
  }, [parentEditor, nodeKey]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each step
  useEffect(() => {
    if (!restored) return;
    const { before, after } = restored;
    const edits = findEdits(before.split(''), after.split(''));
    lexicalNode.select(); // it knows the code in focus only
    const { getCodemirror } = realm.getValue(mdx.editorInFocus$)!.editorRef as { getCodemirror(): CodeView | null };
    getCodemirror()?.dispatch({
      changes: edits.map(({ start, end, parts }) => ({ from: start, to: end, insert: parts.join('') })),
      selection: { anchor: after.length - before.length + edits.at(-1)!.end },
    });
  }, [restored]);
  return (
    // the buttons of the kit may still be those of a table cell
    <div onFocus={() => realm.pub(mdx.activeEditor$, parentEditor)}>
      <mdx.CodeMirrorEditor key={version} {...props} />
    </div>
  );
}
