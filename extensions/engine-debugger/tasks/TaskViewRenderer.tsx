/*
 * Shows one user task in its own tab. The ids come out of the document's URI, and useUserTask
 * answers with nothing yet, an error or the instance, each of which has its own view. When the
 * form is finished, the tab closes itself.
 */
import { findParentUri, parseFragmentUri } from '../../../base/fragmentUris';
import { EditorLoading } from '../../../components/frame/EditorLoading';
import { EditorLoadingError } from '../../../components/frame/EditorLoadingError';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { UserTaskView } from './UserTaskView';
import { type UserTaskIds, useUserTask } from './useUserTask';

/** The tab of a user task. */
export function TaskViewRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const { editors } = quarrow;
  const ids = parseFragmentUri(editorDocument.uri).data as unknown as UserTaskIds;
  const task = useUserTask(quarrow, ids);
  if (!task) return <EditorLoading />;
  if (task instanceof Error) return <EditorLoadingError title="The task can not be shown" subtitle={task.message} />;
  const close = async () => {
    const parent = editors.getEditorDocumentByUri(findParentUri(editorDocument.uri)!);
    // The parent comes to the front only while this tab still has the focus, so somebody who went
    // elsewhere during sending is not pulled back.
    if (parent && editors.getFocusedEditorDocument() === editorDocument) editors.focusOrOpenEditorDocument(parent);
    await editors.closeEditorDocument(editorDocument);
  };
  return <UserTaskView quarrow={quarrow} engineUrl={ids.engineUrl} userTaskInstance={task} onTaskCompleted={close} />;
}
