import type { Halvek } from '../../workbench/Halvek';

interface Marker {
  setting: string;
  /** Switches the setting. */
  command: string;
  search: string[];
  menuId: string;
  menuLabel: string;
  /** In the inspector. */
  label: string;
}

const prefix = 'Debugger: Toggle';

/** What can be switched off on the diagram; in the order of the inspector's form. */
export const markers: Marker[] = [
  {
    setting: 'engineDebugger.showPreAndPostScriptMarkers',
    command: 'engineDebugger.togglePreAndPostScriptDisplay',
    search: [`${prefix} Show Pre- and Post- Script Markers`, `${prefix} display of Pre- and Post- Script Markers`],
    menuId: 'pre-and-post-script',
    menuLabel: 'Pre- & Post- Script Markers',
    label: 'Show Pre and Post Script Markers',
  },
  {
    setting: 'engineDebugger.showDocumentationMarker',
    command: 'engineDebugger.toggleDocumentationDisplay',
    search: [`${prefix} Show Documentation Marker`, `${prefix} display of Documentation Marker`],
    menuId: 'documentation',
    menuLabel: 'Documentation Marker',
    label: 'Show Documentation Markers',
  },
  {
    setting: 'engineDebugger.showDataContractMarker',
    command: 'engineDebugger.toggleDataContractDisplay',
    search: [`${prefix} Show Data Contract Marker`, `${prefix} display of Data Contract Marker`],
    menuId: 'data-contract',
    menuLabel: 'Data Contract Marker',
    label: 'Show Data Contract Marker',
  },
  {
    setting: 'engineDebugger.showDataObjectInitialValueMarker',
    command: 'engineDebugger.toggleDataObjectInitialValueDisplay',
    search: [`${prefix} Show Data Object Initial Value Marker`, `${prefix} display of Data Object Initial Value Marker`],
    menuId: 'data-object-initial-value',
    menuLabel: 'Data Object Initial Value Marker',
    label: 'Show Data Object Initial Value Marker',
  },
  {
    setting: 'engineDebugger.showMultipleOutgoingSequenceFlowsMarkers',
    command: 'engineDebugger.toggleMultipleOutgoingSequenceFlowsDisplay',
    search: [`${prefix} Multiple Outgoing Sequence Flows Markers`, `${prefix} display of multiple outgoing Sequence Flows Markers`],
    menuId: 'multiple-outgoing-sequence-flows',
    menuLabel: 'Multiple Outgoing Sequence Flows Markers',
    label: 'Show Error on Flow Nodes with multiple outgoing Sequence Flows',
  },
  {
    setting: 'engineDebugger.showTaskSkippedMarker',
    command: 'engineDebugger.toggleTaskSkippedMarker',
    search: [`${prefix} display of Task Skipped Marker`],
    menuId: 'task-skipped',
    menuLabel: 'Task Skipped Marker',
    label: 'Show Markers for disabled Manual Tasks and Untyped Tasks',
  },
];

export const detailLevelSetting = 'engineDebugger.dataObjectDetailLevel';
export const autoFollowSetting = 'engineDebugger.autoFollow';

/** What the settings were called before. */
const formerNames: [former: string, name: string][] = [
  ['bpmn.autoFollowInDebugger', autoFollowSetting],
  ['engineDebugger.showDataObjectInitialValue', 'engineDebugger.showDataObjectInitialValueMarker'],
];

export function registerSettings({ settings }: Halvek): void {
  settings.registerDefaults({
    [autoFollowSetting]: false,
    ...Object.fromEntries(markers.map(({ setting }) => [setting, true])),
    [detailLevelSetting]: 'showAll',
  });
  for (const [former, name] of formerNames) {
    if (!settings.has(former)) continue;
    settings.set(name, settings.get(former));
    settings.UNSAFE_delete(former);
  }
}
