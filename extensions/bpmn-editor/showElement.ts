import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import type { BpmnDocumentModel } from './document/BpmnDocumentModel';
import { BpmnElementKind } from './shared/elements/BpmnElementKind';

/** Selects an element in the middle of the view. A process is found in its pool. */
export async function showElement({ editors }: Halvek, editorDocument: EditorDocument, elementId: string): Promise<void> {
  const diagram = (await editors.getEditorDocumentModel(editorDocument)) as BpmnDocumentModel;
  await diagram.waitForInteractivity();
  await editors.focusEditorDocumentAndWaitForVisible(editorDocument); // a canvas behind another tab has no middle
  const pool = diagram.elements.getByType(BpmnElementKind.Participant).find(({ process }) => process?.id === elementId);
  const shownId = pool?.id ?? elementId;
  diagram.bpmnComponentAdapter.zoomToElement(shownId);
  diagram.selection.selectElement(shownId);
}
