import type { CodeBlockEditorProps } from '@mdxeditor/editor';
import { useEffect, useState } from 'react';
import * as mdx from './mdx';

const { $getNodeByKey, HISTORIC_TAG } = mdx.lexical;

/** The kit's editor of code reads its text once: for one that an undo or redo brings back there is a new editor. */
export function CodeBlock(props: CodeBlockEditorProps) {
  const { nodeKey } = props;
  const { parentEditor } = mdx.useCodeBlockEditorContext();
  const [version, setVersion] = useState(0);
  useEffect(() => {
    const read = (state: mdx.lexical.EditorState) => state.read(() => JSON.stringify($getNodeByKey(nodeKey)?.exportJSON()));
    return parentEditor.registerUpdateListener(({ tags, prevEditorState, editorState }) => {
      if (tags.has(HISTORIC_TAG) && read(prevEditorState) !== read(editorState)) setVersion((current) => current + 1);
    });
  }, [parentEditor, nodeKey]);
  return <mdx.CodeMirrorEditor key={version} {...props} />;
}
