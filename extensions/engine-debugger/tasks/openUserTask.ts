import { buildFragmentUri } from '../../../base/fragmentUris';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { Halvek } from '../../../workbench/Halvek';
import type { DebuggedInstance } from './DebuggedInstance';

export const userTaskDocumentType = 'DebuggerUserTaskInstanceViewer';

/** Opens the task's form. Its tab belongs to that of the debugger and closes with it. */
export async function openUserTask({ editors }: Halvek, model: DebuggedInstance, userTask?: FlowNodeInstance): Promise<void> {
  if (!userTask) throw new Error('Can not open TaskView for undefined UserTask.');
  const { flowNodeInstanceId, processInstanceId } = userTask;
  const type = `${userTaskDocumentType}.${processInstanceId}.${flowNodeInstanceId}`;
  const data = { engineUrl: model.engineUrl, userTaskInstance: JSON.stringify(userTask, null, 2) };
  const uri = buildFragmentUri(type, model.getUri(), `${flowNodeInstanceId}-user-task-viewer`, data);
  editors.focusOrOpenEditorDocument(uri, `UserTask: ${flowNodeInstanceId}`);
}
