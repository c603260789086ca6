import './canvas.css';
import type { ComponentType } from 'react';
import { EditorContent, EditorFrame } from '../../../components/frame/EditorFrame';
import { FileBanners } from '../../../components/frame/FileBanners';
import { FileLoadingError } from '../../../components/frame/FileLoadingError';
import { LastingView } from '../../../components/lasting-view/LastingView';
import { useLastingView } from '../../../components/lasting-view/useLastingView';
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
    if (model instanceof Error) return <FileLoadingError quarrow={quarrow} editorDocument={editorDocument} error={model} />;
    return (
      <EditorFrame>
        <FileBanners quarrow={quarrow} model={model} />
        <ScrollPositionManager scrollKey={`canvas ${editorDocument.uri}`}>
          {({ connectScrollTarget }) => (
            <EditorContent htmlRef={connectScrollTarget}>
              <LastingCanvas quarrow={quarrow} editorDocument={editorDocument} model={model} View={View} />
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

/** Keeps what the user has chosen and begun to type while another tab covers this one. */
function LastingCanvas<Content extends CanvasContent>(props: OpenCanvasProps<Content>) {
  return <div ref={useLastingView(props.model, () => new LastingView('', <OpenCanvas {...props} />))} />;
}

function OpenCanvas<Content extends CanvasContent>({ model, View, ...document }: OpenCanvasProps<Content>) {
  useEvent(model, 'EVENT_DATA_UPDATED');
  useEvent(model.contentEvents, 'EVENT_CONTENT_UPDATED');
  return <View {...document} content={model.getContent()} edit={(change) => model.edit(change)} />;
}
