/*
 * Asks for confirmation and a start token before a process instance is retried, either from its
 * start or from a given flow node. The editor begins with the token of the flow node, else that of
 * the process instance, else an empty object. On confirmation its text is parsed and passed to an
 * engine call that is loaded on demand.
 */
import { useRef } from 'react';
import type { FlowNodeInstance } from '../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance } from '../../engine-client/records/ProcessInstance';
import { JsonEditor } from '../JsonEditor';
import { ModalDialog } from '../ModalDialog';

interface Props {
  isOpen: boolean;
  onClose(): void;
  processInstance: ProcessInstance;
  /** Where the process instance begins again; without it at its start. */
  flowNodeInstance?: FlowNodeInstance;
}

export function RetryProcessInstanceDialog({ isOpen, onClose, processInstance, flowNodeInstance }: Props) {
  const editor = useRef<HTMLTextAreaElement>(null);
  // Has to stay below the hook, as React needs the same hooks on every render. Returning null also
  // unmounts the editor, so each opening begins with the stored token again.
  if (!isOpen) return null;

  const retry = async () => {
    // Parsed before anything is loaded or sent: invalid JSON ends the retry here and the dialog
    // stays open.
    const newStartToken: unknown = JSON.parse(editor.current!.value);
    const { retryProcess } = await import('./inspectorEngineActions');
    // Without a flow node the second argument is undefined, which stands for the start. The dialog
    // closes only once the call has succeeded.
    await retryProcess(processInstance.processInstanceId, flowNodeInstance?.flowNodeInstanceId, newStartToken);
    onClose();
  };
  const footer = (
    <>
      <button type="button" className="app-sdk-button app-sdk-button--decline" onClick={onClose}>
        Cancel
      </button>
      <button type="button" className="app-sdk-button app-sdk-button--continue" onClick={() => void retry()}>
        Retry
      </button>
    </>
  );
  return (
    <ModalDialog title="Retry Process Instance" onClose={onClose} footer={footer}>
      <p>Are you sure you want to retry the Process Instance{flowNodeInstance && ` at this Flow Node (${flowNodeInstance.flowNodeId})`}?</p>
      <p>You can provide a new start token:</p>
      <section className="app-sdk-token">
        Start Token
        <JsonEditor ref={editor} aria-label="Start Token" value={flowNodeInstance?.startToken ?? processInstance.startToken ?? {}} />
      </section>
    </ModalDialog>
  );
}
