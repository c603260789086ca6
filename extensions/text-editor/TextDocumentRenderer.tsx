/*
 * Shows a text file in a code editor with the file banners above it. The model hook decides what
 * appears: a loading hint until there is a model, the error if opening failed, otherwise the
 * editor. Typed text goes into the model through `setText`, and scrolling goes into the document's
 * metadata, from where an event brings it back as `scrollTop`.
 */
import { DocumentCodeEditor } from '../../components/code-editor/DocumentCodeEditor';
import { EditorFrame } from '../../components/frame/EditorFrame';
import { TextLoading } from '../../components/frame/EditorLoading';
import { EditorLoadingError } from '../../components/frame/EditorLoadingError';
import { FileBanners } from '../../components/frame/FileBanners';
import { useEditorDocumentModel } from '../../components/useEditorDocumentModel';
import { useEventValue } from '../../components/useEventValue';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { TextDocumentModel } from './TextDocumentModel';

const metadataEvents = ['EVENT_EDITOR_DOCUMENT_METADATA_UPDATED'] as const;
const dataEvents = ['EVENT_EDITOR_DOCUMENT_DATA_UPDATED'] as const;

export function TextDocumentRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const model = useEditorDocumentModel(quarrow, editorDocument, TextDocumentModel);
  const scrollTop = useEventValue(quarrow.editors, metadataEvents, () => (editorDocument.metadata.scrollTop as number | undefined) ?? null);
  // The result is left unused on purpose: the call ties the component to data updates, so that
  // `model.getText()` below is read again after a change.
  useEventValue(quarrow.editors, dataEvents, () => editorDocument.data.current as string | null);

  // The order matters: an `Error` is truthy too, so it must be sorted out before `model` is used
  // as a document.
  if (!model) return <TextLoading />;
  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  return (
    <EditorFrame>
      <FileBanners quarrow={quarrow} model={model} />
      <DocumentCodeEditor
        quarrow={quarrow}
        className="text-editor"
        owner={editorDocument}
        filename={editorDocument.label}
        htmlAttributes={{ 'aria-label': editorDocument.label }}
        readOnly={model.isReadOnly}
        initialValue={model.getText()}
        onChange={(text) => model.setText(text)}
        scrollTop={scrollTop ?? undefined}
        onScroll={(top) => model.updateMetadata({ scrollTop: top })}
      />
    </EditorFrame>
  );
}
