import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';

/** The record of an element, or without an id the XML of the diagram. Null while there is no diagram. */
export function readInspectedText(model: RemoteBpmnViewerDocumentModel, { elementId }: Record<string, string | undefined>): string | null {
  if (!model.processDefinition) return null;
  return elementId ? JSON.stringify(model.findElement(elementId), null, 2) : (model.processDefinition.xml ?? '');
}
