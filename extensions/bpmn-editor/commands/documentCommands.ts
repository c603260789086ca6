import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { BPMN_DOCUMENT_TYPE } from '../documentType';
import { findDiagram } from '../findDiagram';
import { showElement } from '../showElement';

export const documentCommands: CommandTable = {
  'bpmn.editor.newBpmnDocument': {
    search: ['Editor: New BPMN document', 'New BPMN file'],
    run: ({ editors }) => void editors.createNewEditorDocumentAsBuffer(BPMN_DOCUMENT_TYPE),
  },
  'std.editor.zoomToActualSize.bpmn': zoom((diagram) => diagram.bpmnComponentAdapter.setZoom(1)),
  'std.editor.zoomToViewport.bpmn': zoom((diagram) => diagram.bpmnComponentAdapter.zoomToViewport()),
  'std.editor.zoomToSelectedElement.bpmn': zoom(({ bpmnComponentAdapter, selection }) => {
    const [element] = selection.getElements();
    if (element) bpmnComponentAdapter.zoomToElement(element.id);
  }),
  'std.editor.gotoSymbolInDocument.bpmn': { run: showElement },
};

function zoom(act: (diagram: BpmnDocumentModel) => void): CommandTable[string] {
  return {
    run(halvek, editorDocument: EditorDocument) {
      const diagram = findDiagram(halvek, editorDocument);
      if (diagram?.isReadyForInteraction()) act(diagram);
    },
  };
}
