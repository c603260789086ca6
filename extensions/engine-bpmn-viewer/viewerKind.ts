/*
 * Describes the remote viewer to the code it shares with other diagram kinds: its ids, settings
 * command, markers and view menu.
 */
import { REMOTE_BPMN_VIEWER_DOCUMENT_TYPE } from './documentTypes';
import { createMarkers, type DiagramKind } from './shared/DiagramKind';

/**
 * Used both as fields and for creating the markers, so the two stay in step.
 */
const [id, title] = ['engineRemoteBpmnViewer', 'Remote BPMN Viewer'];

export const viewerKind: DiagramKind = {
  documentType: REMOTE_BPMN_VIEWER_DOCUMENT_TYPE,
  id,
  title,
  inspectorTreeId: 'remoteBpmnViewerInspector',
  openSettingsCommand: 'engineRemoteBpmnViewer.workbench.openAndFocusRemoteBpmnViewerSettings',
  markers: createMarkers(id, title),
  viewMenu: {
    id: 'view/engine-bpmn-viewer',
    label: 'Engine BPMN Viewer',
    levelsId: 'view/engine-bpmn-viewer/data-object-details-engine-bpmn-viewer',
    levelId: 'view/engine-bpmn-viewer/data-object-details',
  },
};
