/*
 * Draws the tab of a list from its model and the metadata of its document. Toolbar and title are
 * shown in any case once there is a model. Below them stands either the failure that findFailure
 * picks, or the notices with the table.
 */
import { EditorFrame } from '../../../../components/frame/EditorFrame';
import { EditorLoadingError } from '../../../../components/frame/EditorLoadingError';
import { useEditorDocumentModel } from '../../../../components/useEditorDocumentModel';
import { useEvent } from '../../../../components/useEvent';
import type { EditorRendererProps } from '../../../../workbench/editors/EditorDocument';
import { EngineListModel } from '../EngineListModel';
import { findFailure, ListNotices } from './ListNotices';
import { ListTable } from './ListTable';
import { ListTitle, ListToolbar } from './ListToolbar';
import './engineList.css';

/** The tab of every list of an engine's resources. */
export function EngineListRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const model = useEditorDocumentModel(quarrow, editorDocument, EngineListModel);
  // Metadata and settings are read while rendering and can change without new props, so their
  // events have to trigger it.
  useEvent(quarrow.editors, 'EVENT_EDITOR_DOCUMENT_METADATA_UPDATED');
  useEvent(quarrow.settings, 'EVENT_SETTINGS_CHANGED');
  useEvent(quarrow.events, 'unspecifiedGlobalUpdate'); // commands have become enabled or disabled
  // Has to stay below the hooks, which React needs in the same order at every rendering. No model
  // means that it is still awaited.
  if (!model) return null;
  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  const { metadata } = editorDocument;
  // Null also for errors that leave the table in place; ListNotices tells of those.
  const failure = findFailure(metadata);
  return (
    <EditorFrame>
      <ListToolbar quarrow={quarrow} model={model} />
      <ListTitle quarrow={quarrow} model={model} hidesRows={failure !== null} />
      {failure ? (
        <EditorLoadingError
          title={`Loading ${model.list.title.replace(/(Model|Instance)s$/, '$1')} failed`}
          subtitle="The following error was raised while accessing the engine"
          errorMessage={failure.message}
        />
      ) : (
        <>
          <ListNotices quarrow={quarrow} model={model} metadata={metadata} />
          <ListTable quarrow={quarrow} model={model} metadata={metadata} />
        </>
      )}
    </EditorFrame>
  );
}
