export const REMOTE_BPMN_VIEWER_DOCUMENT_TYPE = 'RemoteBpmnViewerDocument';
/** A text of a flow node. */
export const PROPERTY_FRAGMENT_TYPE = 'RemoteBpmnViewer.FlowNode.JsonProperty';
/** What the inspector shows. */
export const INSPECTOR_FRAGMENT_TYPE = 'RemoteBpmnViewer.Inspector.Item';
