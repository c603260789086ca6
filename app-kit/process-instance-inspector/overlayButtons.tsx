/*
 * Small titled buttons for the process instance inspector, all built on `OverlayActionButton`.
 * Most hold no logic and hand the click to their caller, while the execution count takes no click
 * handler. The one that finishes a task differs: it calls the engine action itself and then
 * reports back through an optional callback.
 */
import { OverlayActionButton } from '../command-palette/OverlayActionButton';
import { InspectorIcon } from './InspectorIcon';

interface Props {
  onClick(): void;
}

/** `shown` is the number of the execution that the diagram shows, the first being 1. */
export const ExecutionCount = ({ count, shown }: { count: number; shown: number }) => (
  <OverlayActionButton
    className="app-sdk-execution-count"
    title={`Flow Node was executed ${count} times.${shown === count ? '' : ` You are viewing instance #${shown}.`}`}
  >
    {shown === count ? count : `${shown}/${count}`}
  </OverlayActionButton>
);

export const FlowNodeInstancesListButton = ({ onClick }: Props) => (
  <OverlayActionButton title="Select Instance" onClick={onClick}>
    <InspectorIcon name="list" />
  </OverlayActionButton>
);

export const GoToFlowNodeButton = ({ isSending, onClick }: Props & { isSending: boolean }) => (
  <OverlayActionButton title={isSending ? 'Go To Triggered Flow Node' : 'Go To Triggering Flow Node'} onClick={onClick}>
    <InspectorIcon name={isSending ? 'rightArrow' : 'leftArrow'} />
  </OverlayActionButton>
);

interface FinishTaskProps {
  flowNodeInstanceId: string;
  flowNodeType: string;
  onFinish?(): void;
}

export function FinishTaskButton({ flowNodeInstanceId, flowNodeType, onFinish }: FinishTaskProps) {
  const finish = async () => {
    // Imported on click, so the engine actions are not loaded just to draw the button.
    const { finishTask } = await import('./inspectorEngineActions');
    // Awaited so that `onFinish` runs after the engine has answered; if the action rejects,
    // `onFinish` is not called.
    await finishTask(flowNodeInstanceId, flowNodeType);
    onFinish?.();
  };
  return (
    <OverlayActionButton title="Finish Task" onClick={() => void finish()}>
      <InspectorIcon name="check" />
    </OverlayActionButton>
  );
}

export const RetryFlowNodeInstanceButton = ({ onClick }: Props) => (
  <OverlayActionButton title="Retry Process Here" onClick={onClick}>
    <InspectorIcon name="circularArrow" />
  </OverlayActionButton>
);
