/*
 * Describes the debugger to the code shared by diagram viewers, as one constant with its document
 * type, ids, settings command, markers and view menu. It is plain data except for the markers,
 * which `createMarkers` builds from the id, the title and a table of texts.
 */
import { createMarkers, type DiagramKind } from '../engine-bpmn-viewer/shared/DiagramKind';
import { DEBUGGER_DOCUMENT_TYPE } from './documentTypes';

/**
 * Shared by the kind and its markers, so that both carry the same id and title.
 */
const [id, title] = ['engineDebugger', 'Debugger'];
const levelsId = 'view/bpmn-elements/data-object-details-debugger';

export const debuggerKind: DiagramKind = {
  documentType: DEBUGGER_DOCUMENT_TYPE,
  id,
  title,
  inspectorTreeId: 'debuggerInspector',
  openSettingsCommand: 'engineDebugger.workbench.openAndFocusDebuggerSettings',
  markers: createMarkers(id, title, {
    'pre-and-post-script': { menuLabel: 'Pre- & Post- Script Markers' },
    documentation: {
      search: ['Debugger: Toggle Show Documentation Marker', 'Debugger: Toggle display of Documentation Marker'],
      menuLabel: 'Documentation Marker',
      label: 'Show Documentation Markers',
    },
    'data-contract': { menuLabel: 'Data Contract Marker' },
    'data-object-initial-value': { menuLabel: 'Data Object Initial Value Marker' },
    'multiple-outgoing-sequence-flows': { menuLabel: 'Multiple Outgoing Sequence Flows Markers' },
  }),
  viewMenu: { id: 'view/engine-debugger', label: 'Engine Debugger', levelsId, levelId: levelsId },
};
