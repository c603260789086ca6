/*
 * Configures the shared diagram inspector for the remote viewer. The text to show comes from
 * readInspectedText, which picks between the XML and one element's record.
 */
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { INSPECTOR_FRAGMENT_TYPE } from '../documentTypes';
import { createDiagramInspector } from '../shared/createDiagramInspector';
import { viewerKind } from '../viewerKind';
import { readInspectedText } from './readInspectedText';

export const RemoteViewerInspector = createDiagramInspector({
  kind: viewerKind,
  name: 'bpmn-viewer',
  settingsLabel: 'BPMN Viewer Settings',
  fragmentType: INSPECTOR_FRAGMENT_TYPE,
  xmlFragmentId: 'raw-xml',
  idName: 'processDefinitionId',
  // The requested id stands in until a process definition is loaded.
  getId: (model: RemoteBpmnViewerDocumentModel) => model.processDefinition?.id ?? model.requestedProcessDefinitionId,
  readText: readInspectedText,
  getSelected: (model) => model.selectedElements,
  // For 'bpmn:UserTask' the title is 'Selected UserTask'. The elementId in data makes
  // readInspectedText return that element instead of the XML.
  describeSelected: ({ id, shapeType }) => [
    {
      title: `Selected ${shapeType.replace('bpmn:', '')}`,
      fragmentId: 'selection',
      propertyName: 'Selected Elements',
      data: { elementId: id },
    },
  ],
});
