import { assertNotNull } from '../../../base/assertNotNull';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { REMOTE_BPMN_VIEWER_DOCUMENT_TYPE } from '../documentTypes';

interface LastExport {
  targetFileUri: string;
  format: string;
}

type Render = (xml: string, model: RemoteBpmnViewerDocumentModel, halvek: Halvek) => Promise<string | Uint8Array> | string;

/** What draws pictures is loaded when one is exported. */
const formats: Record<string, Render> = {
  svg: async (xml) => (await import('../../bpmn-editor/shared/pictures/renderDiagramOffscreen')).renderDiagramSvgOffscreen(xml),
  png: async (xml, { bpmnViewerComponentAdapter }, { dialog }) =>
    (await import('../shared/renderPngWithOverlays')).renderPngWithOverlays(
      xml,
      bpmnViewerComponentAdapter,
      dialog,
      'Exporting BPMN to PNG',
    ),
  bpmn: (xml) => xml,
};

export const exportCommands: CommandTable = {
  [`std.editor.showExportDialog.${REMOTE_BPMN_VIEWER_DOCUMENT_TYPE}`]: {
    enabled: (_halvek, model?: RemoteBpmnViewerDocumentModel) => !model || (model.engineIsOnline && model.processDefinition !== null),
    run: showExportDialog,
  },
  [`std.editor.reexportFile.${REMOTE_BPMN_VIEWER_DOCUMENT_TYPE}`]: {
    enabled: (halvek) => findLastExport(halvek) !== null,
    async run(halvek) {
      const { format, targetFileUri } = findLastExport(halvek)!;
      await write(halvek, await getFocusedModel(halvek), format, targetFileUri);
    },
  },
  'engineRemoteBpmnViewer.workbench.exportAsSvg': exportAs('svg'),
  'engineRemoteBpmnViewer.workbench.exportAsPng': exportAs('png'),
  'engineRemoteBpmnViewer.workbench.exportAsBpmn': exportAs('bpmn'),
};

async function showExportDialog(halvek: Halvek, givenModel?: RemoteBpmnViewerDocumentModel): Promise<void> {
  const model = givenModel ?? (await getFocusedModel(halvek));
  const { response, wasCancelled } = await halvek.dialog.open({
    title: 'Export Diagram',
    content: [
      {
        type: 'response_link',
        label: 'PNG',
        sublabel: 'Take a Picture of the Diagram',
        icon: 'fad fa-palette icon-export-as-png',
        response: 'png',
      },
      {
        type: 'response_link',
        label: 'BPMN',
        sublabel: 'Download the diagram',
        icon: 'fad fa-clone icon-export-as-bpmn',
        response: 'bpmn',
      },
    ],
    actions: [],
  });
  const command = response === 'png' ? 'exportAsPng' : 'exportAsBpmn';
  if (!wasCancelled) await halvek.commands.executeCommand(`engineRemoteBpmnViewer.workbench.${command}`, [model]);
}

function exportAs(format: string): CommandTable[string] {
  return {
    async run(halvek, model: RemoteBpmnViewerDocumentModel) {
      assertNotNull(model.processDefinition, 'model.processDefinition');
      const path = await halvek.dialog.showSaveFile({
        defaultPath: `${model.processDefinition.displayName}.${format}`,
        filters: [{ name: format.toUpperCase(), extensions: [format] }],
      });
      if (!path?.trim()) return;
      const targetFileUri = halvek.files.getUriForFilename(path);
      await write(halvek, model, format, targetFileUri);
      const slot = getLastExports(halvek);
      slot.save({ ...slot.load<object>(), [model.getUri()]: { targetFileUri, format } });
    },
  };
}

async function write(halvek: Halvek, model: RemoteBpmnViewerDocumentModel, format: string, targetFileUri: string): Promise<void> {
  const xml = model.processDefinition?.xml;
  assertNotNull(xml, 'model.processDefinition.xml');
  const content = await formats[format]!(xml, model, halvek);
  if (!(await halvek.files.save(targetFileUri, content))) throw new Error(`Could not export to ${targetFileUri}`);
}

function getFocusedModel({ editors }: Halvek): Promise<RemoteBpmnViewerDocumentModel> {
  const editorDocument = editors.getFocusedEditorDocument();
  assertNotNull(editorDocument, 'editorDocument');
  return editors.getEditorDocumentModel(editorDocument) as Promise<unknown> as Promise<RemoteBpmnViewerDocumentModel>;
}

/** Shared by all windows and all kinds of documents. */
const getLastExports = (halvek: Halvek) => halvek.getLocalStorage('document-exports');

function findLastExport(halvek: Halvek): LastExport | null {
  const uri = halvek.editors.getFocusedEditorDocument()?.uri;
  return (uri && getLastExports(halvek).load<Record<string, LastExport>>()?.[uri]) || null;
}
