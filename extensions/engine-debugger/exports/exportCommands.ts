import { assertNotNull } from '../../../base/assertNotNull';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { DEBUGGER_DOCUMENT_TYPE } from '../documentTypes';
import { createCsvExportString } from './createCsvExportString';

interface ExportFormat {
  /** In the dialog of the operating system. */
  filter: string;
  render(model: EngineDebuggerDocumentModel, halvek: Halvek): Promise<string | Uint8Array> | string;
}

/** By the extension of their files. What draws pictures is loaded when one is exported. */
const exportFormats: Record<string, ExportFormat> = {
  svg: {
    filter: 'SVG',
    render: async (model) =>
      (await import('../../bpmn-editor/shared/pictures/renderDiagramOffscreen')).renderDiagramSvgOffscreen(getXml(model)),
  },
  png: {
    filter: 'PNG',
    async render(model, { dialog }) {
      const { renderPngWithOverlays } = await import('../../engine-bpmn-viewer/shared/renderPngWithOverlays');
      assertNotNull(model.bpmnViewerComponentAdapter, 'model.bpmnViewerComponentAdapter');
      return renderPngWithOverlays(getXml(model), model.bpmnViewerComponentAdapter, dialog, 'Exporting Process Instance to PNG');
    },
  },
  bpmn: { filter: 'BPMN', render: getXml },
  csv: { filter: 'Excel Files (*.csv)', render: ({ flowNodeInstances }) => createCsvExportString(flowNodeInstances) },
  json: {
    filter: 'JSON Files (*.json)',
    render: ({ flowNodeInstances, processInstance }) => JSON.stringify({ ...processInstance, flowNodeInstances }, null, 2),
  },
};

interface LastExport {
  targetFileUri: string;
  format: string;
}

export const exportCommands: CommandTable = {
  [`std.editor.showExportDialog.${DEBUGGER_DOCUMENT_TYPE}`]: {
    enabled: (_halvek, model?: EngineDebuggerDocumentModel) => !model || (model.engineIsOnline && model.processInstance !== null),
    run: showExportDialog,
  },
  [`std.editor.reexportFile.${DEBUGGER_DOCUMENT_TYPE}`]: {
    enabled: (halvek) => findLastExport(halvek) !== null,
    async run(halvek) {
      const { format, targetFileUri } = findLastExport(halvek)!;
      await write(halvek, await getFocusedModel(halvek), format, targetFileUri);
    },
  },
  ...Object.fromEntries(
    Object.keys(exportFormats).map((format) => [
      `engineDebugger.workbench.exportAs${format.charAt(0).toUpperCase()}${format.slice(1)}`,
      { run: (halvek: Halvek, model: EngineDebuggerDocumentModel) => exportAs(halvek, model, format) },
    ]),
  ),
};

async function showExportDialog(halvek: Halvek, givenModel?: EngineDebuggerDocumentModel): Promise<void> {
  const model = givenModel ?? (await getFocusedModel(halvek));
  const link = (label: string, sublabel: string, icon: string) =>
    ({ type: 'response_link', label, sublabel, icon, response: label.charAt(0) + label.slice(1).toLowerCase() }) as const;
  const { response, wasCancelled } = await halvek.dialog.open({
    title: 'Export Debugger Content',
    content: [
      { type: 'section', text: 'Export Process Instance' },
      link('PNG', 'Take a Picture of the Process Instance', 'fad fa-palette icon-export-as-png'),
      link('CSV', 'For use with Excel', 'fad fa-file-spreadsheet icon-spreadsheet'),
      link('JSON', 'Raw JSON data', 'fad fa-brackets-curly'),
      { type: 'section', text: 'Export Process Model' },
      link('BPMN', 'Download the diagram', 'fad fa-clone icon-export-as-bpmn'),
    ],
    actions: [],
  });
  if (!wasCancelled) await halvek.commands.executeCommand(`engineDebugger.workbench.exportAs${response}`, [model]);
}

async function exportAs(halvek: Halvek, model: EngineDebuggerDocumentModel, format: string): Promise<void> {
  assertNotNull(model.processInstance, 'model.processInstance');
  const path = await halvek.dialog.showSaveFile({
    defaultPath: `ProcessInstance_${model.processInstance.processInstanceId}.${format}`,
    filters: [{ name: exportFormats[format]!.filter, extensions: [format] }],
  });
  if (!path?.trim()) return;
  const targetFileUri = halvek.files.getUriForFilename(path);
  await write(halvek, model, format, targetFileUri);
  const slot = getLastExports(halvek);
  slot.save({ ...slot.load<object>(), [model.getUri()]: { targetFileUri, format } });
}

async function write(halvek: Halvek, model: EngineDebuggerDocumentModel, format: string, targetFileUri: string): Promise<void> {
  const content = await exportFormats[format]!.render(model, halvek);
  if (!(await halvek.files.save(targetFileUri, content))) throw new Error(`Could not export to ${targetFileUri}`);
}

function getXml({ processInstance }: EngineDebuggerDocumentModel): string {
  assertNotNull(processInstance?.xml, 'model.processInstance.xml');
  return processInstance.xml;
}

function getFocusedModel({ editors }: Halvek): Promise<EngineDebuggerDocumentModel> {
  const editorDocument = editors.getFocusedEditorDocument();
  assertNotNull(editorDocument, 'editorDocument');
  return editors.getEditorDocumentModel(editorDocument) as Promise<unknown> as Promise<EngineDebuggerDocumentModel>;
}

/** Shared by all windows and all kinds of documents. */
const getLastExports = (halvek: Halvek) => halvek.getLocalStorage('document-exports');

function findLastExport(halvek: Halvek): LastExport | null {
  const uri = halvek.editors.getFocusedEditorDocument()?.uri;
  return (uri && getLastExports(halvek).load<Record<string, LastExport>>()?.[uri]) || null;
}
