/*
 * Writes the focused diagram to a file in one of the formats of exportFormats. The dialog, the
 * repeated export and the direct command all end in exportDocument, which brings the document's
 * text up to date, renders it and writes the result. Only the dialog remembers its choice, and the
 * repeated export lives on that memory.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import { findLastExport, rememberExport, writeExport } from '../../std/shared/lastExports';
import { findDiagram } from '../findDiagram';
import { exportFormats } from './exportFormats';

export const exportCommands: CommandTable = {
  'std.editor.showExportDialog.bpmn': { run: showExportDialog },
  'std.editor.reexportFile.bpmn': {
    // Keeps the command off until an export was remembered, which is what allows the non-null
    // assertion in run.
    enabled: (halvek) => findLastExport(halvek) !== null,
    async run(halvek) {
      const { format, targetFileUri } = findLastExport(halvek)!;
      await exportDocument(halvek, getFocusedDocument(halvek), format, halvek.files.getLocalFilenameForUri(targetFileUri));
    },
  },
  'std.editor.exportDocumentAs': { run: exportDocument },
};

/** Exports without the choosers, which a test can't reach everywhere. */
export const exportTestCommands: CommandTable = {
  'test.editor.exportDocumentAs': {
    search: 'Test: Export document as ...',
    async run(halvek) {
      const { dialog, files } = halvek;
      const editorDocument = getFocusedDocument(halvek);
      const format = await dialog.prompt('Enter a format', 'e.g. png');
      const uri = format?.trim() && (await dialog.prompt('Save as URI', 'e.g. file:///tmp/diagram.png'));
      if (uri?.trim()) await exportDocument(halvek, editorDocument, format!, files.getLocalFilenameForUri(uri));
    },
  },
};

async function showExportDialog(halvek: Halvek): Promise<void> {
  const { dialog, files } = halvek;
  // Taken before the dialogs open, so a change of focus while they are open does not change which
  // document is exported.
  const editorDocument = getFocusedDocument(halvek);
  const { response: format, wasCancelled } = await dialog.open({
    title: 'Export BPMN as ...',
    content: Object.entries(exportFormats).map(([response, { label, sublabel, icon }]) => ({
      type: 'response_link',
      label,
      sublabel,
      icon,
      response,
    })),
    actions: [],
  });
  if (wasCancelled || !format) return;
  const path = await dialog.showSaveFile({
    defaultPath: getProposedPath(halvek, editorDocument, format),
    filters: [{ name: format.toUpperCase(), extensions: [format] }],
  });
  if (!path?.trim()) return;
  await exportDocument(halvek, editorDocument, format, path);
  // Comes after the export, so one that throws does not replace the last remembered target.
  rememberExport(halvek, editorDocument.uri, { targetFileUri: files.getUriForFilename(path), format });
}

async function exportDocument(halvek: Halvek, editorDocument: EditorDocument, format: string, path: string): Promise<void> {
  // The format can come from a caller as free text. An own-key check also turns down inherited
  // names such as "toString".
  if (!Object.hasOwn(exportFormats, format)) throw new Error(`Diagrams can not be exported as "${format}".`);
  const diagram = findDiagram(halvek, editorDocument);
  // Must finish before the text is read below, or the latest typing and drawing would be left out.
  // Without a model there is nothing to wait for, and the document's text is used as it stands.
  await diagram?.completeEdits();
  const plane = diagram?.bpmnComponentAdapter.getCanvas().getView().plane;
  const content = await exportFormats[format]!.render(editorDocument.data.current as string, halvek, plane);
  await writeExport(halvek, halvek.files.getUriForFilename(path), content);
}

function getProposedPath({ files }: Halvek, { uri, label }: EditorDocument, format: string): string {
  if (!files.isLocalFilename(uri)) return `${label}.${format}`;
  const path = files.getLocalFilenameForUri(uri);
  const extension = files.getFileExtension(uri);
  // An empty extension needs its own case: slice(0, -0) returns an empty string, and the whole
  // path would be lost.
  return `${extension ? path.slice(0, -extension.length) : path}.${format}`;
}

function getFocusedDocument({ editors }: Halvek): EditorDocument {
  const editorDocument = editors.getFocusedEditorDocument();
  assertNotNull(editorDocument, 'editorDocument');
  return editorDocument;
}
