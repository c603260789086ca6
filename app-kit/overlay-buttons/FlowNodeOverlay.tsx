/*
 * Puts a coloured, clickable area and a row of buttons over a flow node of the diagram and opens
 * dialogs from them. A click on the area opens the information, a click on retry first asks for
 * confirmation, and the two goto actions call the handlers of the caller at once. Which dialog is
 * open is the only state; the dialogs get a function that resets it. A handler that was not passed
 * in stays undefined on its way down, and that is how the button row knows to leave its button
 * out.
 */
import './overlayButtons.css';
import { useRef, useState } from 'react';
import { JsonEditor } from '../JsonEditor';
import { ModalDialog } from '../ModalDialog';
import type { ExecutedFlowNode } from './ExecutedFlowNode';
import { FlowNodeButtonArea } from './FlowNodeButtonArea';
import { FlowNodeColorArea } from './FlowNodeColorArea';
import { FlowNodeInfoComponent } from './FlowNodeInfoComponent';
import { warnDeprecatedComponent } from './warnDeprecatedComponent';

export interface FlowNodeActions {
  /**
   * The start token is the parsed content of the editor, thus any JSON value and not necessarily
   * an object.
   */
  retryAction?(processInstanceId: string, flowNodeInstanceId: string, startToken: unknown): void;
  gotoProcessAction?(processInstanceId: string): void;
  gotoManualOrUserTaskAction?(processInstanceId: string, flowNodeId: string): void;
}

interface Props extends FlowNodeActions {
  flowNode: ExecutedFlowNode;
  width: number;
  height: number;
}

/** Shows how a flow node was executed, and offers what can be done with it. */
export function FlowNodeOverlay({ flowNode, width, height, retryAction, gotoProcessAction, gotoManualOrUserTaskAction }: Props) {
  warnDeprecatedComponent('FlowNodeOverlay');
  // One value for both dialogs, so that they can never be open together.
  const [openDialog, setOpenDialog] = useState<'retry' | 'info' | null>(null);
  // Closing unmounts the dialog, so an edited token is dropped and the next opening starts from
  // CurrentStartToken.
  const close = () => setOpenDialog(null);
  return (
    <div style={{ width, height: height + 10 }}>
      <FlowNodeColorArea flowNode={flowNode} width={width} height={height} onClick={() => setOpenDialog('info')} />
      <FlowNodeButtonArea
        flowNode={flowNode}
        onRetryClick={retryAction && (() => setOpenDialog('retry'))}
        onGotoClick={gotoProcessAction && (() => gotoProcessAction(flowNode.LinkedProcessInstanceId ?? ''))}
        onPlayClick={gotoManualOrUserTaskAction && (() => gotoManualOrUserTaskAction(flowNode.ProcessInstanceId, flowNode.Id))}
      />
      {openDialog === 'retry' && retryAction && <RetryDialog flowNode={flowNode} retryAction={retryAction} close={close} />}
      {openDialog === 'info' && <InfoDialog flowNode={flowNode} close={close} />}
    </div>
  );
}

interface DialogProps {
  flowNode: ExecutedFlowNode;
  close(): void;
}

/**
 * The type demands retryAction although it is optional for the overlay: the dialog is rendered
 * only where the action exists, so no check is needed here.
 */
function RetryDialog({ flowNode, retryAction, close }: DialogProps & Required<Pick<FlowNodeActions, 'retryAction'>>) {
  const { ProcessInstanceId, CurrentFlowNodeInstanceId, CurrentStartToken } = flowNode;
  const editor = useRef<HTMLTextAreaElement>(null);
  // The order matters: text that is not valid JSON makes JSON.parse throw before anything else
  // happens, so the action is not called and the dialog stays open with what was typed.
  const retry = () => {
    retryAction(ProcessInstanceId, CurrentFlowNodeInstanceId!, JSON.parse(editor.current!.value));
    close();
  };
  return (
    <ModalDialog
      title="Confirm Retry"
      className="app-sdk-retry-dialog"
      onClose={close}
      footer={
        <>
          <button type="button" className="app-sdk-button app-sdk-button--warning" onClick={close}>
            Close
          </button>
          <button type="button" className="app-sdk-button app-sdk-button--continue" onClick={retry}>
            Retry
          </button>
        </>
      }
    >
      <hr />
      <p>Are you sure you want to retry process instance {CurrentFlowNodeInstanceId}?</p>
      <hr />
      <JsonEditor ref={editor} value={CurrentStartToken} aria-label="Start Token" />
    </ModalDialog>
  );
}

/**
 * The title falls back to the id for an empty name as well as for a missing one.
 */
const InfoDialog = ({ flowNode, close }: DialogProps) => (
  <ModalDialog
    title={`FlowNode: ${flowNode.Name || flowNode.Id}`}
    className="app-sdk-flow-node-dialog"
    onClose={close}
    footer={
      <button type="button" className="app-sdk-button app-sdk-button--continue" onClick={close}>
        Close
      </button>
    }
  >
    <FlowNodeInfoComponent flowNode={flowNode} />
  </ModalDialog>
);
