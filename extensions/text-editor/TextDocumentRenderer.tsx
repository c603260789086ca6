import { useEffect, useState } from 'react';
import { DocumentCodeEditor } from '../../components/code-editor/DocumentCodeEditor';
import { EditorFrame } from '../../components/frame/EditorFrame';
import { EditorLoadingError } from '../../components/frame/EditorLoadingError';
import { FileHint } from '../../components/frame/FileHint';
import { useEventValue } from '../../components/useEventValue';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { TextDocumentModel } from './TextDocumentModel';

const metadataEvents = ['EVENT_EDITOR_DOCUMENT_METADATA_UPDATED'] as const;
const dataEvents = ['EVENT_EDITOR_DOCUMENT_DATA_UPDATED'] as const;

export function TextDocumentRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const [model, setModel] = useState<TextDocumentModel | Error | null>(null);
  const { metadata } = editorDocument;
  const scrollTop = useEventValue(quarrow.editors, metadataEvents, () => (metadata.scrollTop as number | undefined) ?? null);

  useEffect(() => {
    let isShown = true;
    const show = (result: TextDocumentModel | Error) => isShown && setModel(result);
    quarrow.editors.getEditorDocumentModel(editorDocument, TextDocumentModel).then(show, show);
    return () => {
      isShown = false;
    };
  }, [quarrow, editorDocument]);
  useEventValue(quarrow.editors, dataEvents, () => editorDocument.data.current as string | null);

  if (!model) return null;
  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  return (
    <EditorFrame>
      <FileHint quarrow={quarrow} editorDocument={editorDocument} isReadOnly={model.isReadOnly} />
      <DocumentCodeEditor
        quarrow={quarrow}
        className="text-editor"
        owner={editorDocument}
        filename={editorDocument.label}
        htmlAttributes={{ 'aria-label': editorDocument.label }}
        readOnly={model.isReadOnly}
        initialValue={model.getText()}
        onChange={(text) => model.setText(text)}
        onReady={(history) => {
          model.history = history;
        }}
        scrollTop={scrollTop ?? undefined}
        onScroll={(top) => model.updateMetadata({ scrollTop: top })}
      />
    </EditorFrame>
  );
}
