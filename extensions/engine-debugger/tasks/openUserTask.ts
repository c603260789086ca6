/*
 * Opens the form of a user task in a tab of its own, or focuses the tab if it is already there.
 * The tab is identified by a fragment URI built on that of the debugger, and the engine URL and
 * both instance ids go into it as data.
 */
import { buildFragmentUri } from '../../../base/fragmentUris';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { Halvek } from '../../../workbench/Halvek';
import { getShortFlowNodeInstanceId } from '../../engine-core/shared/shortIds';
import type { DebuggedInstance } from './DebuggedInstance';
import type { UserTaskIds } from './useUserTask';

export const userTaskDocumentType = 'DebuggerUserTaskInstanceViewer';

/** Opens the task's form. Its tab belongs to that of the debugger and closes with it. */
export async function openUserTask({ editors }: Halvek, model: DebuggedInstance, userTask?: FlowNodeInstance): Promise<void> {
  if (!userTask) throw new Error('Can not open TaskView for undefined UserTask.');
  const { flowNodeId, flowNodeInstanceId, flowNodeName, processInstanceId } = userTask;
  // Both ids extend the type, so two tasks get two URIs. The registered pattern has no end anchor
  // and still matches with this suffix.
  const type = `${userTaskDocumentType}.${processInstanceId}.${flowNodeInstanceId}`;
  const ids: UserTaskIds = { engineUrl: model.engineUrl, processInstanceId, flowNodeInstanceId };
  const uri = buildFragmentUri(type, model.getUri(), `${flowNodeInstanceId}-user-task-viewer`, { ...ids });
  editors.focusOrOpenEditorDocument(uri, `UserTask: ${flowNodeName || flowNodeId} • ${getShortFlowNodeInstanceId(flowNodeInstanceId)}`);
}
