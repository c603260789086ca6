import { DocumentCodeEditor } from '../../components/code-editor/DocumentCodeEditor';
import { EditorFrame } from '../../components/frame/EditorFrame';
import { TextLoading } from '../../components/frame/EditorLoading';
import { EditorLoadingError } from '../../components/frame/EditorLoadingError';
import { FileBanners } from '../../components/frame/FileBanners';
import { useEditorDocumentModel } from '../../components/useEditorDocumentModel';
import { useEventValue } from '../../components/useEventValue';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { TextDocumentModel } from './TextDocumentModel';

const metadataEvents = ['EVENT_EDITOR_DOCUMENT_METADATA_UPDATED'] as const;
const dataEvents = ['EVENT_EDITOR_DOCUMENT_DATA_UPDATED'] as const;

export function TextDocumentRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const model = useEditorDocumentModel(quarrow, editorDocument, TextDocumentModel);
  const scrollTop = useEventValue(quarrow.editors, metadataEvents, () => (editorDocument.metadata.scrollTop as number | undefined) ?? null);
  useEventValue(quarrow.editors, dataEvents, () => editorDocument.data.current as string | null);

  if (!model) return <TextLoading />;
  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  offerSearch(quarrow, editorDocument.uri);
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
        onReady={(history, showSearch) => {
          model.history = history;
          model.showSearch = showSearch;
        }}
        scrollTop={scrollTop ?? undefined}
        onScroll={(top) => model.updateMetadata({ scrollTop: top })}
      />
    </EditorFrame>
  );
}

/** The find command asks for it by the present address of the document. */
function offerSearch({ editors, views }: Halvek, uri: string): void {
  views.getOrRegisterById(`std/inline-search:${uri}`, () => ({
    domSelector: '.text-editor',
    getViewData: () => null,
    showAndFocus() {
      const model = editors.getEditorDocumentModelIfPresent(editors.getEditorDocumentByUri(uri)!);
      (model as TextDocumentModel | null)?.showSearch?.();
    },
  }));
}
