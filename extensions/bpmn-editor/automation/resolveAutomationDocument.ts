/*
 * Finds the diagram model for a URI, or for the focused editor if none is given. It throws with a
 * message of its own if the document, its model or its readiness is lacking.
 */
import type { Halvek } from '../../../workbench/Halvek';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';

/** Only what an editor shows can be changed: the user sees what happens to it. */
export async function resolveAutomationDocument({ editors }: Halvek, uri?: string | null): Promise<BpmnDocumentModel> {
  const isGiven = uri !== undefined && uri !== null;
  const editorDocument = isGiven
    ? editors.getActiveEditorDocuments().find((shown) => shown.uri === uri)
    : editors.getFocusedEditorDocument();
  if (!editorDocument) throw new Error(isGiven ? `No open BPMN document found for URI '${uri}'` : 'No focused editor document');
  // The import above is a type only; the class itself is needed here as a value, and is loaded on
  // demand.
  const { BpmnDocumentModel } = await import('../document/BpmnDocumentModel');
  const diagram = await editors.getEditorDocumentModel(editorDocument, BpmnDocumentModel).catch((cause) => {
    throw new Error(`Could not get BpmnDocumentModel for '${editorDocument.uri}'`, { cause });
  });
  if (diagram.isReadyForInteraction()) return diagram;
  throw new Error(`BPMN document is not yet ready for interaction: '${editorDocument.uri}'`);
}
