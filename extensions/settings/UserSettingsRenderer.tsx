/*
 * Shows the user's settings as editable JSON, with a status line and a reset button above. Typed
 * text goes into the model, whose data event renders the toolbar again, so that the hint follows
 * each edit. The page itself does not save; it only tells what stands in the way of saving.
 */
import './settings.css';
import { MultiLineCodeEditor } from '../../components/code-editor/MultiLineCodeEditor';
import { EditorContent, EditorFrame, EditorToolbar, EditorToolbarLeft, EditorToolbarRight } from '../../components/frame/EditorFrame';
import { EditorLoadingError } from '../../components/frame/EditorLoadingError';
import { EditorToolbarButton, EditorToolbarItem } from '../../components/frame/editorToolbarItems';
import { useEditorDocumentModel } from '../../components/useEditorDocumentModel';
import { useEventValue } from '../../components/useEventValue';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { UserSettingsDocumentModel } from './UserSettingsDocumentModel';

/**
 * Kept outside the component so that each render passes the same array.
 */
const dataEvents = ['EVENT_EDITOR_DOCUMENT_DATA_UPDATED'] as const;

export function UserSettingsRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const model = useEditorDocumentModel(quarrow, editorDocument, UserSettingsDocumentModel);
  // The value is not used: the subscription renders the page again when the text changes, so that
  // findProblem judges the new text. It stands before the return for an error because React needs
  // the same hooks in each render.
  useEventValue(quarrow.editors, dataEvents, () => editorDocument.data.current as string | null);

  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  // Undefined while there is no model and null for a valid text; both lead to the default hint.
  const problem = model?.findProblem();
  return (
    <EditorFrame>
      <EditorToolbar>
        <EditorToolbarLeft>
          <span className={problem ? 'settings__hint--error' : 'settings__hint--default'} role="status">
            <EditorToolbarItem quarrow={quarrow} label={problem ?? 'Settings will take effect once you save the document.'} />
          </span>
        </EditorToolbarLeft>
        <EditorToolbarRight>
          <EditorToolbarButton
            quarrow={quarrow}
            icon="settings/editor-toolbar/reset"
            label="Reset settings"
            command="settings.resetToDefault"
            commandArgs={[model]}
          />
        </EditorToolbarRight>
      </EditorToolbar>
      <EditorContent>
        {model && (
          <MultiLineCodeEditor
            quarrow={quarrow}
            language="json"
            lineNumbers
            autoFocus
            htmlAttributes={{ 'aria-label': 'User Settings' }}
            initialValue={model.getSettingsAsString()}
            onChangeTimout={0}
            onChange={(text) => model.updateSettingsAsString(text)}
          />
        )}
      </EditorContent>
    </EditorFrame>
  );
}
