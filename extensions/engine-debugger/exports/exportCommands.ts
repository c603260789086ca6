/*
 * Defines the export commands of the debugger, one for each file format. Every writer takes what
 * it needs from the document model: the diagram formats read the XML through getXml, while CSV and
 * JSON use the executions that are loaded. The two helpers at the end assert that the data is
 * there.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import { createDiagramFormats } from '../../engine-bpmn-viewer/shared/createDiagramFormats';
import { createExportCommands, csvFile, jsonFile } from '../../std/shared/createExportCommands';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { DEBUGGER_DOCUMENT_TYPE } from '../documentTypes';
import { createCsvExportString } from './createCsvExportString';

const { svg, png, bpmn } = createDiagramFormats(getXml, 'Process Instance', 'Exporting Process Instance to PNG');

export const exportCommands = createExportCommands<EngineDebuggerDocumentModel>({
  documentType: DEBUGGER_DOCUMENT_TYPE,
  dialogTitle: 'Export Debugger Content',
  formats: {
    svg,
    png: { ...png, section: 'Export Process Instance' },
    csv: { ...csvFile, write: ({ executions }) => createCsvExportString(executions.flowNodeInstances) },
    json: {
      ...jsonFile,
      // The list comes after the spread, so it replaces a property of the same name on the process
      // instance. Dates turn into ISO strings here, unlike in the CSV.
      write: ({ executions: { flowNodeInstances }, processInstance }) => JSON.stringify({ ...processInstance, flowNodeInstances }, null, 2),
    },
    bpmn: { ...bpmn, section: 'Export Process Model' },
  },
  commandPrefix: 'engineDebugger.workbench.exportAs',
  // The assertion behind this name holds because canExport demands a process instance first.
  getFileName: (model) => `ProcessInstance_${getProcessInstance(model).processInstanceId}`,
  canExport: (_halvek, { engine, processInstance }) => engine.isOnline && processInstance !== null,
});

function getProcessInstance({ processInstance }: EngineDebuggerDocumentModel): ProcessInstance {
  assertNotNull(processInstance, 'model.processInstance');
  return processInstance;
}

function getXml(model: EngineDebuggerDocumentModel): string {
  const { xml } = getProcessInstance(model);
  assertNotNull(xml, 'model.processInstance.xml');
  return xml;
}
