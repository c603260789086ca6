/**
 * Ties together what belongs to one kind of canvas marker: its setting, the command for it, and
 * its texts. The settings form, the view menu and the default settings are all built from the list
 * of these entries, so a new marker needs one entry here, plus a command registered under the
 * given id. The detail level of data objects stands apart, since its value is a level and not a
 * boolean.
 */
interface Marker {
  /**
   * Also serves as the React key in the settings form, so it must be unique in the list.
   */
  setting: string;
  /**
   * The menu item refers to the command by this id.
   */
  command: string;
  search: string[];
  /**
   * Last part of the menu item's id: 'documentation' becomes
   * 'view/engine-bpmn-viewer/overlays/documentation'.
   */
  menuId: string;
  /**
   * The menu is sorted by this text, whereas the settings form keeps the order of the list.
   */
  menuLabel: string;
  /** In the list of settings. */
  label: string;
}

/** What can be switched off on the canvas. */
export const markers: Marker[] = [
  {
    setting: 'engineRemoteBpmnViewer.showPreAndPostScriptMarkers',
    command: 'engineRemoteBpmnViewer.togglePreAndPostScriptDisplay',
    search: [
      'Remote BPMN Viewer: Toggle Show Pre- and Post- Script Markers',
      'Remote BPMN Viewer: Toggle display of Pre- and Post- Script Markers',
    ],
    menuId: 'pre-and-post-script',
    menuLabel: 'Pre- & Post- Script',
    label: 'Show Pre and Post Script Markers',
  },
  {
    setting: 'engineRemoteBpmnViewer.showDocumentationMarker',
    command: 'engineRemoteBpmnViewer.toggleDocumentationDisplay',
    search: ['Remote BPMN Viewer: Toggle Documentation Marker', 'Remote BPMN Viewer: Toggle display of Documentation Marker'],
    menuId: 'documentation',
    menuLabel: 'Documentation',
    label: 'Show Documentation Marker',
  },
  {
    setting: 'engineRemoteBpmnViewer.showDataContractMarker',
    command: 'engineRemoteBpmnViewer.toggleDataContractDisplay',
    search: ['Remote BPMN Viewer: Toggle Show Data Contract Marker', 'Remote BPMN Viewer: Toggle display of Data Contract Marker'],
    menuId: 'data-contract',
    menuLabel: 'Data Contract',
    label: 'Show Data Contract Marker',
  },
  {
    setting: 'engineRemoteBpmnViewer.showDataObjectInitialValueMarker',
    command: 'engineRemoteBpmnViewer.toggleDataObjectInitialValueDisplay',
    search: [
      'Remote BPMN Viewer: Toggle Show Data Object Initial Value Marker',
      'Remote BPMN Viewer: Toggle display of Data Object Initial Value Marker',
    ],
    menuId: 'data-object-initial-value',
    menuLabel: 'Data Object Initial Value',
    label: 'Show Data Object Initial Value Marker',
  },
  {
    setting: 'engineRemoteBpmnViewer.showMultipleOutgoingSequenceFlowsMarkers',
    command: 'engineRemoteBpmnViewer.toggleMultipleOutgoingSequenceFlowsDisplay',
    search: [
      'Remote BPMN Viewer: Toggle Multiple Outgoing Sequence Flows Markers',
      'Remote BPMN Viewer: Toggle display of multiple outgoing Sequence Flows Markers',
    ],
    menuId: 'multiple-outgoing-sequence-flows',
    menuLabel: 'Multiple Outgoing Sequence Flows',
    label: 'Show Error on Flow Nodes with multiple outgoing Sequence Flows',
  },
  {
    setting: 'engineRemoteBpmnViewer.showTaskSkippedMarker',
    command: 'engineRemoteBpmnViewer.toggleTaskSkippedMarker',
    search: ['Remote BPMN Viewer: Toggle display of Task Skipped Marker'],
    menuId: 'task-skipped',
    menuLabel: 'Task Skipped Marker',
    label: 'Show Markers for disabled Manual Tasks and Untyped Tasks',
  },
];

export const detailLevelSetting = 'engineRemoteBpmnViewer.dataObjectDetailLevel';

/**
 * Derived from the list, so that a marker added there starts switched on without a second entry
 * here.
 */
export const defaultSettings: Record<string, unknown> = {
  ...Object.fromEntries(markers.map(({ setting }) => [setting, true])),
  [detailLevelSetting]: 'showAll',
};
