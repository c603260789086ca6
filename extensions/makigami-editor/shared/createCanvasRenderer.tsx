import './canvas.css';
import type { ComponentType } from 'react';
import { EditorContent, EditorFrame } from '../../../components/frame/EditorFrame';
import { EditorLoadingError } from '../../../components/frame/EditorLoadingError';
import { FileHint } from '../../../components/frame/FileHint';
import { ScrollPositionManager } from '../../../components/layout/ScrollPositionManager';
import { useEditorDocumentModel } from '../../../components/useEditorDocumentModel';
import { useEvent } from '../../../components/useEvent';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { CanvasDocumentModel } from './CanvasDocumentModel';
import type { CanvasContent, CanvasProps } from './CanvasType';

/** Shows a document in the view of its canvas, as soon as its model is there. */
export function createCanvasRenderer<Content extends CanvasContent>(View: ComponentType<CanvasProps<Content>>) {
  return function CanvasRenderer({ quarrow, editorDocument }: EditorRendererProps) {
    const model = useEditorDocumentModel<CanvasDocumentModel<Content>>(quarrow, editorDocument, CanvasDocumentModel);
    if (!model) return null;
    if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
    return (
      <EditorFrame>
        <FileHint quarrow={quarrow} editorDocument={editorDocument} />
        <ScrollPositionManager scrollKey={`canvas ${editorDocument.uri}`}>
          {({ connectScrollTarget }) => (
            <EditorContent htmlRef={connectScrollTarget}>
              <OpenCanvas quarrow={quarrow} editorDocument={editorDocument} model={model} View={View} />
            </EditorContent>
          )}
        </ScrollPositionManager>
      </EditorFrame>
    );
  };
}

interface OpenCanvasProps<Content extends CanvasContent> extends EditorRendererProps {
  model: CanvasDocumentModel<Content>;
  View: ComponentType<CanvasProps<Content>>;
}

function OpenCanvas<Content extends CanvasContent>({ model, View, ...document }: OpenCanvasProps<Content>) {
  useEvent(model, 'EVENT_DATA_UPDATED');
  useEvent(model.contentEvents, 'EVENT_CONTENT_UPDATED');
  const content = model.getContent();
  return (
    <>
      {!model.isFileReadable() && (
        <div className="editor__hint">
          Der Inhalt dieser Datei ist nicht lesbar, deshalb steht hier ein neues Dokument. Speichern ersetzt den Inhalt der Datei.
        </div>
      )}
      <View {...document} content={content} edit={(change) => model.edit(change)} />
    </>
  );
}
