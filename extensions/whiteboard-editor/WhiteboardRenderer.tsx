/*
 * Puts a whiteboard document into the editor's frame, below the banners about its file. The model
 * comes first: until it is there nothing is shown, and an Error in its place becomes the loading
 * error. The drawing is made from the opened model and attached through a ref, not rendered as a
 * child here.
 */
import { EditorContent, EditorFrame } from '../../components/frame/EditorFrame';
import { FileBanners } from '../../components/frame/FileBanners';
import { FileLoadingError } from '../../components/frame/FileLoadingError';
import { useLastingView } from '../../components/lasting-view/useLastingView';
import { useEditorDocumentModel } from '../../components/useEditorDocumentModel';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { createDrawing } from './createDrawing';
import { WhiteboardDocumentModel } from './WhiteboardDocumentModel';

export function WhiteboardRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const model = useEditorDocumentModel(quarrow, editorDocument, WhiteboardDocumentModel);
  const showDrawing = useLastingView(model, (opened) => createDrawing(quarrow, opened));
  // The returns come after both hooks, since React needs the same hooks in each render.
  if (!model) return null;
  if (model instanceof Error) return <FileLoadingError quarrow={quarrow} editorDocument={editorDocument} error={model} />;
  return (
    <EditorFrame>
      <FileBanners quarrow={quarrow} model={model} />
      <EditorContent htmlRef={showDrawing} />
    </EditorFrame>
  );
}
