/** What can be switched off on a canvas. */
export interface Marker {
  setting: string;
  /** Switches the setting. */
  command: string;
  search: string[];
  menuId: string;
  menuLabel: string;
  /** In the inspector. */
  label: string;
}

/** In what the commands, settings and menus of deployed diagrams and of running instances differ. */
export interface DiagramKind {
  documentType: string;
  /** Begins the ids of its commands and settings. */
  id: string;
  /** Begins its lines in the command search. */
  title: string;
  inspectorTreeId: string;
  openSettingsCommand: string;
  /** In the order of the inspector's form. */
  markers: Marker[];
  viewMenu: {
    id: string;
    label: string;
    levelsId: string;
    /** Begins the ids of the entries. */
    levelId: string;
  };
}

export const getDetailLevelSetting = ({ id }: Pick<DiagramKind, 'id'>): string => `${id}.dataObjectDetailLevel`;

export const getDefaultSettings = (kind: DiagramKind): Record<string, unknown> => ({
  ...Object.fromEntries(kind.markers.map(({ setting }) => [setting, true])),
  [getDetailLevelSetting(kind)]: 'showAll',
});

/** `changes` by the id in the menu: what one kind calls otherwise. */
export const createMarkers = (id: string, title: string, changes: Record<string, Partial<Marker>> = {}): Marker[] =>
  rows.map(({ setting, command, search, ...row }) => ({
    setting: `${id}.${setting}`,
    command: `${id}.${command}`,
    search: search.map((text) => `${title}: Toggle ${text}`),
    ...row,
    ...changes[row.menuId],
  }));

const rows: Marker[] = [
  {
    setting: 'showPreAndPostScriptMarkers',
    command: 'togglePreAndPostScriptDisplay',
    search: ['Show Pre- and Post- Script Markers', 'display of Pre- and Post- Script Markers'],
    menuId: 'pre-and-post-script',
    menuLabel: 'Pre- & Post- Script',
    label: 'Show Pre and Post Script Markers',
  },
  {
    setting: 'showDocumentationMarker',
    command: 'toggleDocumentationDisplay',
    search: ['Documentation Marker', 'display of Documentation Marker'],
    menuId: 'documentation',
    menuLabel: 'Documentation',
    label: 'Show Documentation Marker',
  },
  {
    setting: 'showDataContractMarker',
    command: 'toggleDataContractDisplay',
    search: ['Show Data Contract Marker', 'display of Data Contract Marker'],
    menuId: 'data-contract',
    menuLabel: 'Data Contract',
    label: 'Show Data Contract Marker',
  },
  {
    setting: 'showDataObjectInitialValueMarker',
    command: 'toggleDataObjectInitialValueDisplay',
    search: ['Show Data Object Initial Value Marker', 'display of Data Object Initial Value Marker'],
    menuId: 'data-object-initial-value',
    menuLabel: 'Data Object Initial Value',
    label: 'Show Data Object Initial Value Marker',
  },
  {
    setting: 'showMultipleOutgoingSequenceFlowsMarkers',
    command: 'toggleMultipleOutgoingSequenceFlowsDisplay',
    search: ['Multiple Outgoing Sequence Flows Markers', 'display of multiple outgoing Sequence Flows Markers'],
    menuId: 'multiple-outgoing-sequence-flows',
    menuLabel: 'Multiple Outgoing Sequence Flows',
    label: 'Show Error on Flow Nodes with multiple outgoing Sequence Flows',
  },
  {
    setting: 'showTaskSkippedMarker',
    command: 'toggleTaskSkippedMarker',
    search: ['display of Task Skipped Marker'],
    menuId: 'task-skipped',
    menuLabel: 'Task Skipped Marker',
    label: 'Show Markers for disabled Manual Tasks and Untyped Tasks',
  },
];
