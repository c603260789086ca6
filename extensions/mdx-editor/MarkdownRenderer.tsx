import { EditorContent, EditorFrame } from '../../components/frame/EditorFrame';
import { TextLoading } from '../../components/frame/EditorLoading';
import { EditorLoadingError } from '../../components/frame/EditorLoadingError';
import { FileBanners } from '../../components/frame/FileBanners';
import { MarkdownEditor } from '../../components/markdown-editor/MarkdownEditor';
import { useEditorDocumentModel } from '../../components/useEditorDocumentModel';
import { useEventValue } from '../../components/useEventValue';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { EditorDocumentMarkdownEditorModel } from './EditorDocumentMarkdownEditorModel';

const dataEvents = ['EVENT_EDITOR_DOCUMENT_DATA_UPDATED'] as const;

export function MarkdownRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const model = useEditorDocumentModel(quarrow, editorDocument, EditorDocumentMarkdownEditorModel);
  // the text of another program takes the place of the shown one
  const revision = useEventValue(quarrow.editors, dataEvents, () => (model && 'revision' in model ? model.revision : 0));

  if (!model) return <TextLoading />;
  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  return (
    <EditorFrame>
      <FileBanners quarrow={quarrow} model={model} />
      <EditorContent>
        <MarkdownEditor
          key={`${revision} ${quarrow.files.isFileProtocol(editorDocument.uri)}`} // a new document can hold pictures once it has a file
          quarrow={quarrow}
          data={model.getValue()}
          documentUri={editorDocument.uri}
          enableImages
          readonly={model.isReadOnly}
          onDataChanged={(text) => model.setValue(text)}
        />
      </EditorContent>
    </EditorFrame>
  );
}
