/*
 * Declares the commands that concern a BPMN document as a whole: creating one, showing its
 * inspector, zooming, and jumping to an element or to its source text. Most rows pass the work on
 * to another command or to the diagram. The zoom rows share a wrapper that does nothing until the
 * diagram is ready.
 */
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
  'bpmn.workbench.openOrFocusInspector': {
    search: ['Editor: Open Inspector', 'Editor: Show Inspector', 'Editor: Toggle Inspector'],
    // Compared strictly, so a setting that is absent keeps the command disabled.
    enabled: ({ settings }) => settings.get('workbench.contributorMode') === true,
    run: ({ commands }) => commands.executeCommand('std.workbench.focusEditorDocumentInspector'),
  },
  'bpmn.workbench.focusSelectionInspector': {
    run: ({ commands }) => commands.executeCommand('std.workbench.toggleEditorDocumentInspector'),
  },
  'std.editor.zoomToActualSize.bpmn': zoom((diagram) => diagram.bpmnComponentAdapter.setZoom(1)),
  'std.editor.zoomToViewport.bpmn': zoom((diagram) => diagram.bpmnComponentAdapter.zoomToViewport()),
  'std.editor.zoomToSelectedElement.bpmn': zoom(({ bpmnComponentAdapter, selection }) => {
    // Of several selected elements, the first one counts.
    const [element] = selection.getElements();
    if (element) bpmnComponentAdapter.zoomToElement(element.id);
  }),
  'std.editor.gotoSymbolInDocument.bpmn': { run: showElement },
  'bpmn.editor.openElementInTextEditor': {
    // Available exactly when the command that it hands over to is.
    enabled: ({ commands }, editorDocument: EditorDocument) =>
      commands.isCommandEnabled('std.shell.openDocumentInTextEditor', [editorDocument]),
    run: ({ commands }, editorDocument: EditorDocument, elementId: string) =>
      commands.executeCommand('std.shell.openDocumentInTextEditor', [editorDocument, ...findIdInFile(editorDocument, elementId)]),
  },
};

/** Where the element's id stands in the saved text, counted from 1. */
function findIdInFile({ data }: EditorDocument, elementId: string): [line: number, column: number] {
  const text = String(data.original ?? '');
  // The lookbehind makes the match start at the id's first character, and its whitespace rules out
  // attributes whose names merely end in `id`. Dots are escaped, as they would match any
  // character.
  const position = text.search(new RegExp(`(?<=\\sid=["'])${elementId.replaceAll('.', '\\.')}["']`));
  const lines = text.slice(0, Math.max(position, 0)).split('\n');
  return [lines.length, lines.at(-1)!.length + 1];
}

function zoom(act: (diagram: BpmnDocumentModel) => void): CommandTable[string] {
  return {
    run(halvek, editorDocument: EditorDocument) {
      const diagram = findDiagram(halvek, editorDocument);
      if (diagram?.isReadyForInteraction()) act(diagram);
    },
  };
}
