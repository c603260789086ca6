import { useMemo } from 'react';
import { parseFragmentUri } from '../../../base/fragmentUris';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { UserTaskView } from './UserTaskView';

/** The tab of a user task: its address holds the whole task. */
export function TaskViewRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const { uri } = editorDocument;
  const { engineUrl, userTaskInstance } = useMemo(() => readTask(uri), [uri]);
  return (
    userTaskInstance && (
      <UserTaskView
        quarrow={quarrow}
        engineUrl={engineUrl}
        userTaskInstance={userTaskInstance}
        onTaskCompleted={() => void quarrow.editors.closeEditorDocument(editorDocument)}
      />
    )
  );
}

function readTask(uri: string) {
  const { engineUrl = '', userTaskInstance = 'null' } = parseFragmentUri(uri).data;
  return { engineUrl, userTaskInstance: JSON.parse(userTaskInstance) as FlowNodeInstance | null };
}
