/*
 * Defines the commands of the diagram comparison and keeps the labels of its tabs current. The
 * opening commands encode both sides in a URI and pass it to openComparison, while the zoom
 * commands reach the document's model through changeView. Labels come from getLabel both on
 * opening and after a rename, so the two can't drift apart.
 */
import { assertNotNull } from '../../base/assertNotNull';
import type { CommandTable } from '../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { BPMN_DIFF_DOCUMENT_TYPE, createBpmnDiffUri, parseBpmnDiffUri } from './comparisonUri';
import type { BpmnDiffDocumentModel } from './document/BpmnDiffDocumentModel';
import { exportBefore, showExportDialog } from './exportBefore';

/** A new diagram has no saved version. */
function isDiagramFocused({ editors, files }: Halvek): boolean {
  const focused = editors.getFocusedEditorDocument();
  return focused?.documentType === 'bpmn' && files.isLocalFilename(focused.uri);
}

export const commands: CommandTable = {
  'bpmnDiff.openDiffOriginalDataVsCurrentData': {
    search: 'Diff: Show diff for working copy changes',
    enabled: isDiagramFocused,
    // Without an argument the focused document is taken; the assertion stops the run when there is
    // none.
    run(halvek, editorDocument: EditorDocument | null = halvek.editors.getFocusedEditorDocument()) {
      assertNotNull(editorDocument, 'editorDocument');
      openComparison(halvek, createBpmnDiffUri(editorDocument.uri));
    },
  },
  'bpmnDiff.openDiffCurrentDataVsOriginalData': {
    enabled: isDiagramFocused,
    // The same file on both sides, but turned round: an element that was drawn since the last save
    // counts as added in the command above and as deleted here.
    run: (halvek, { uri }: EditorDocument) => openComparison(halvek, createBpmnDiffUri(uri, uri, 'current', 'original')),
  },
  'bpmnDiff.openDiffTwoFiles': {
    // With 'original' on both sides, unsaved edits in either file stay out of the comparison.
    run: (halvek, uriA: string, uriB: string) => openComparison(halvek, createBpmnDiffUri(uriA, uriB, 'original', 'original')),
  },
  'bpmnDiff.exportBeforeToNewFile': {
    enabled: (_halvek, comparison?: EditorDocument) => comparison?.documentType === BPMN_DIFF_DOCUMENT_TYPE,
    run: (halvek, comparison: EditorDocument) => halvek.commands.executeCommand('bpmnDiff.showExportBeforeDialog', [comparison]),
  },
  'bpmnDiff.showExportBeforeDialog': { run: showExportDialog },
  'bpmnDiff.editor.exportDocumentAs': { run: exportBefore },
  'std.editor.zoomToActualSize.bpmn.diff': { run: changeView((model) => model.setZoom(1)) },
  'std.editor.zoomToViewport.bpmn.diff': { run: changeView((model) => model.zoomToViewport()) },
};

function openComparison(halvek: Halvek, uri: string): void {
  halvek.editors.focusOrOpenEditorDocument(uri, getLabel(halvek, uri));
}

/** The tabs of comparisons bear the names of their files, also after these got others. */
export function followRenamedFiles(halvek: Halvek): void {
  const { editors } = halvek;
  editors.on('EVENT_EDITOR_AREA_LAYOUT_UPDATED', () => {
    for (const comparison of editors.getOpenEditorDocuments()) {
      if (comparison.documentType !== BPMN_DIFF_DOCUMENT_TYPE) continue;
      const label = getLabel(halvek, comparison.uri);
      // Only a label that differs is written, so a layout event without a rename changes nothing.
      if (label !== comparison.label) editors.updateEditorDocumentLabel(comparison, label);
    }
  });
}

function getLabel({ files }: Halvek, uri: string): string {
  // The parser puts the parent URI in the place of beforeUri, and this is how a new file name
  // reaches the label.
  const { beforeUri = '', afterUri = '' } = parseBpmnDiffUri(uri);
  const before = files.getLocalBasename(beforeUri);
  // For the basenames a and b this gives "Diff: a vs b"; for a on both sides, "Diff: a (Working
  // copy)", whichever side holds the unsaved data.
  return beforeUri === afterUri ? `Diff: ${before} (Working copy)` : `Diff: ${before} vs ${files.getLocalBasename(afterUri)}`;
}

/**
 * Makes a command's run function from a change of the view. It waits for the model and does
 * nothing while the viewers are detached.
 */
function changeView(change: (model: BpmnDiffDocumentModel) => void) {
  return async ({ editors }: Halvek, comparison: EditorDocument) => {
    const model = await editors.getEditorDocumentModel<BpmnDiffDocumentModel>(comparison);
    if (model.isReadyForInteraction()) change(model);
  };
}
