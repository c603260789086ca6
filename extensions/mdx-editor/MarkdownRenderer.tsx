/*
 * Shows a markdown document in the workbench, from loading its model to writing edits back.
 * `MarkdownRenderer` obtains the model and places a lasting view in the frame; `MarkdownText`
 * inside it follows the model through editor events and passes each edit to `setValue`.
 */
import { EditorContent, EditorFrame } from '../../components/frame/EditorFrame';
import { TextLoading } from '../../components/frame/EditorLoading';
import { EditorLoadingError } from '../../components/frame/EditorLoadingError';
import { FileBanners } from '../../components/frame/FileBanners';
import { LastingView } from '../../components/lasting-view/LastingView';
import { useLastingView } from '../../components/lasting-view/useLastingView';
import { MarkdownEditor } from '../../components/markdown-editor/MarkdownEditor';
import { useEditorDocumentModel } from '../../components/useEditorDocumentModel';
import { useEventValue } from '../../components/useEventValue';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { EditorDocumentMarkdownEditorModel } from './EditorDocumentMarkdownEditorModel';
import { splitMetadata } from './splitMetadata';

export function MarkdownRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const model = useEditorDocumentModel(quarrow, editorDocument, EditorDocumentMarkdownEditorModel);
  const showText = useLastingView(
    model,
    (opened) => new LastingView('markdown-editor', <MarkdownText quarrow={quarrow} model={opened} />, buttons, '.mdxeditor'),
  );
  // The model is missing while it loads and an `Error` when loading failed. Both exits stand below
  // the hooks, which React needs in the same order on every render.
  if (!model) return <TextLoading />;
  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  return (
    <EditorFrame>
      <FileBanners quarrow={quarrow} model={model} />
      <EditorContent htmlRef={showText} />
    </EditorFrame>
  );
}

/**
 * Selectors for the editor's own toolbar buttons. They match the start of the label, so text
 * behind 'Undo' or 'Redo' does not matter.
 */
const buttons = { undo: '.mdxeditor-toolbar [aria-label^="Undo"]', redo: '.mdxeditor-toolbar [aria-label^="Redo"]' };
const changes = ['EVENT_EDITOR_DOCUMENT_DATA_UPDATED', 'EVENT_EDITOR_DOCUMENT_URI_UPDATED'] as const;

function MarkdownText({ quarrow, model }: { quarrow: Halvek; model: EditorDocumentMarkdownEditorModel }) {
  const uri = useEventValue(quarrow.editors, changes, () => model.getUri());
  const revision = useEventValue(quarrow.editors, changes, () => model.revision);
  // The editor sees only the text, and each edit gets the metadata put back in front. From
  // `---\ntitle: A\n---\n\nHi` it receives `Hi`, while the rest stays out of its reach.
  const [metadata, text] = splitMetadata(model.getValue());
  return (
    <MarkdownEditor
      key={`${model.isReadOnly} ${quarrow.files.isFileProtocol(uri)}`} // a new document can hold pictures once it has a file
      quarrow={quarrow}
      data={text}
      revision={revision}
      documentUri={uri}
      enableImages
      readonly={model.isReadOnly}
      onDataChanged={(edited) => model.setValue(metadata + edited)}
    />
  );
}
