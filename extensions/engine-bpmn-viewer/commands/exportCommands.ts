/*
 * Declares the export commands of the remote viewer by handing its document type, formats, file
 * name and condition to the shared factory. The name and the XML are both read through
 * getDefinition, so they come from the definition the model holds at the time of the call.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import { createExportCommands } from '../../std/shared/createExportCommands';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { REMOTE_BPMN_VIEWER_DOCUMENT_TYPE } from '../documentTypes';
import { createDiagramFormats } from '../shared/createDiagramFormats';

export const exportCommands = createExportCommands<RemoteBpmnViewerDocumentModel>({
  documentType: REMOTE_BPMN_VIEWER_DOCUMENT_TYPE,
  dialogTitle: 'Export Diagram',
  formats: createDiagramFormats((model: RemoteBpmnViewerDocumentModel) => getDefinition(model).xml, 'Diagram', 'Exporting BPMN to PNG'),
  commandPrefix: 'engineRemoteBpmnViewer.workbench.exportAs',
  getFileName: (model) => getDefinition(model).displayName,
  // Needs the engine online, although the XML is read from the model.
  canExport: (_halvek, { engineIsOnline, processDefinition }) => engineIsOnline && processDefinition !== null,
});

/**
 * The assertions narrow the nullable fields for the callers. canExport tests for a definition but
 * not for its xml, so that is checked here as well.
 */
function getDefinition({ processDefinition }: RemoteBpmnViewerDocumentModel): { displayName: string; xml: string } {
  assertNotNull(processDefinition, 'model.processDefinition');
  const { displayName, xml } = processDefinition;
  assertNotNull(xml, 'model.processDefinition.xml');
  return { displayName, xml };
}
