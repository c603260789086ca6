import { useEffect, useState } from 'react';
import { EditorContent, EditorFrame } from '../../components/frame/EditorFrame';
import { EditorLoadingError } from '../../components/frame/EditorLoadingError';
import { MarkdownEditor } from '../../components/markdown-editor/MarkdownEditor';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { EditorDocumentMarkdownEditorModel } from './EditorDocumentMarkdownEditorModel';

export function MarkdownRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const [model, setModel] = useState<EditorDocumentMarkdownEditorModel | Error | null>(null);
  useEffect(() => {
    let isShown = true;
    const show = (result: EditorDocumentMarkdownEditorModel | Error) => isShown && setModel(result);
    quarrow.editors.getEditorDocumentModel(editorDocument, EditorDocumentMarkdownEditorModel).then(show, show);
    return () => {
      isShown = false;
    };
  }, [quarrow, editorDocument]);

  if (!model) return null;
  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  return (
    <EditorFrame>
      <EditorContent>
        <MarkdownEditor
          key={String(quarrow.files.isFileProtocol(editorDocument.uri))} // a new document can hold pictures once it has a file
          quarrow={quarrow}
          data={model.getValue()}
          documentUri={editorDocument.uri}
          enableImages
          onDataChanged={(text) => model.setValue(text)}
        />
      </EditorContent>
    </EditorFrame>
  );
}
