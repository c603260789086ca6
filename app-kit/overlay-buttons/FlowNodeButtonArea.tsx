/*
 * Draws the row of buttons and the execution count under a flow node. A button appears only if its
 * handler was passed in and the kind or state of the flow node allows it. No state is kept here:
 * clicks go straight to the handlers of the caller.
 */
import { FlowNodeInstanceState } from '../../engine-client/records/FlowNodeInstance';
import { ProcessInstanceState } from '../../engine-client/records/ProcessInstance';
import { ExecutionCount, GotoButton, PlayButton, RetryButton } from './actionItems';
import type { ExecutedFlowNode } from './ExecutedFlowNode';
import { warnDeprecatedComponent } from './warnDeprecatedComponent';

interface Props {
  flowNode: ExecutedFlowNode;
  /** An action that is not given is not offered. */
  onRetryClick?(): void;
  onGotoClick?(): void;
  onPlayClick?(): void;
}

/** The row below a flow node. */
export function FlowNodeButtonArea({ flowNode, onRetryClick, onGotoClick, onPlayClick }: Props) {
  warnDeprecatedComponent('FlowNodeButtonArea');
  // Any state but running and finished counts as stopped, so a state added to the enumeration
  // would offer the retry, too.
  const hasStopped = ![ProcessInstanceState.running, ProcessInstanceState.finished].includes(flowNode.ProcessInstanceState);
  // An event needs the id of a linked process instance, and an empty id counts as none. A call
  // activity gets its button without this test.
  const isLinked = (flowNode.IsEventReceiver || flowNode.IsEventSender) && Boolean(flowNode.LinkedProcessInstanceId);
  const isWaiting = (flowNode.IsUserTask || flowNode.IsManualTask) && flowNode.State === FlowNodeInstanceState.suspended;
  return (
    <div className="flownode-overlay">
      <div className="bpmn-element-overlay__below">
        {onRetryClick && hasStopped && !flowNode.IsGateway && <RetryButton flowNode={flowNode} onClick={onRetryClick} />}
        <ExecutionCount count={flowNode.ExecutionCount} />
        {onGotoClick && (flowNode.IsCallActivity || isLinked) && <GotoButton onClick={onGotoClick} />}
        {onPlayClick && isWaiting && <PlayButton onClick={onPlayClick} />}
      </div>
    </div>
  );
}
