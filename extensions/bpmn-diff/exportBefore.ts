import { assertNotNull } from '../../base/assertNotNull';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { writeExport } from '../std/shared/lastExports';
import { parseBpmnDiffUri } from './comparisonUri';
import { readComparedText } from './document/readComparedTexts';

/** Asks where the copy of the earlier version goes. */
export async function showExportDialog(halvek: Halvek, comparison: EditorDocument): Promise<void> {
  assertNotNull(comparison, 'editorDocument');
  const path = await halvek.dialog.showSaveFile({
    defaultPath: getProposedPath(halvek, comparison),
    filters: [{ name: 'BPMN', extensions: ['bpmn'] }],
  });
  if (path?.trim()) await halvek.commands.executeCommand('bpmnDiff.editor.exportDocumentAs', [comparison, 'bpmn', path]);
}

/** The copy is a diagram of its own, with ids of its own. */
export async function exportBefore(halvek: Halvek, { uri }: EditorDocument, _format: string, path: string): Promise<void> {
  const { commands, files } = halvek;
  const { beforeUri, beforeData } = parseBpmnDiffUri(uri);
  assertNotNull(beforeUri, 'beforeUri');
  const before = await readComparedText(halvek, beforeUri, beforeData); // alone: the other file may be gone
  const xml = await commands.executeCommand<Promise<string>>('bpmn.diagram.resetRelevantIds', [before]);
  await writeExport(halvek, files.getUriForFilename(path), xml);
}

function getProposedPath({ files }: Halvek, { uri, label }: EditorDocument): string {
  const { beforeUri } = parseBpmnDiffUri(uri);
  if (!beforeUri || !files.isLocalFilename(beforeUri)) return `${label}.bpmn`;
  const path = files.getLocalFilenameForUri(beforeUri);
  const extension = files.getFileExtension(beforeUri);
  return `${extension ? path.slice(0, -extension.length) : path} (before).bpmn`; // the copy gets new ids: it can't take the file's place
}
