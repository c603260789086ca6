/**
 * Names the debugger's document and fragment types and builds the document's URI, in which only
 * the engine URL is encoded and the process instance id stands as given.
 */
export const DEBUGGER_DOCUMENT_TYPE = 'ProcessInstanceViewerEditorDocument';
export const FLOW_NODE_INSTANCE_FRAGMENT_TYPE = 'ProcessInstanceViewer.FlowNodeInstance.JsonProperty';
export const PROCESS_INSTANCE_FRAGMENT_TYPE = 'ProcessInstanceViewer.ProcessInstance.JsonProperty';
export const INSPECTOR_FRAGMENT_TYPE = 'Debugger.Inspector.Item';

export const buildDebuggerUri = (engineUrl: string, processInstanceId: string): string =>
  `${DEBUGGER_DOCUMENT_TYPE}?engineUrl=${encodeURIComponent(engineUrl)}&processInstanceId=${processInstanceId}`;
