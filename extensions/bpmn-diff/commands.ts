import { assertNotNull } from '../../base/assertNotNull';
import type { CommandTable } from '../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { BPMN_DIFF_DOCUMENT_TYPE, createBpmnDiffUri } from './comparisonUri';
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
    run({ editors }, editorDocument: EditorDocument | null = editors.getFocusedEditorDocument()) {
      assertNotNull(editorDocument, 'editorDocument');
      editors.focusOrOpenEditorDocument(createBpmnDiffUri(editorDocument.uri), getLabel(editorDocument));
    },
  },
  'bpmnDiff.openDiffCurrentDataVsOriginalData': {
    enabled: isDiagramFocused,
    run({ editors }, editorDocument: EditorDocument) {
      const { uri } = editorDocument;
      editors.focusOrOpenEditorDocument(createBpmnDiffUri(uri, uri, 'current', 'original'), getLabel(editorDocument));
    },
  },
  'bpmnDiff.openDiffTwoFiles': {
    run({ editors, files }, uriA: string, uriB: string) {
      const label = `Diff: ${files.getLocalBasename(uriA)} vs ${files.getLocalBasename(uriB)}`;
      editors.focusOrOpenEditorDocument(createBpmnDiffUri(uriA, uriB, 'original', 'original'), label);
    },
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

const getLabel = ({ label }: EditorDocument) => `Diff: ${label} (Working copy)`;

function changeView(change: (model: BpmnDiffDocumentModel) => void) {
  return async ({ editors }: Halvek, comparison: EditorDocument) => {
    const model = await editors.getEditorDocumentModel<BpmnDiffDocumentModel>(comparison);
    if (model.isReadyForInteraction()) change(model);
  };
}
