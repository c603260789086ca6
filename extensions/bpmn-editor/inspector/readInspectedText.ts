/*
 * Produces the inspector's texts from the document model: the XML as it is, the rest as indented
 * JSON.
 */
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';

const contents = {
  xml: (model: BpmnDocumentModel) => model.currentXml ?? '',
  record: (model: BpmnDocumentModel, elementId: string) => toJson(model.elements.getById(elementId)),
  selection: (model: BpmnDocumentModel) => toJson(model.UNSAFE_getSelectionFromModeler()),
  businessObject: (model: BpmnDocumentModel, elementId: string) => toJson(model.UNSAFE_getBusinessObjectFromModeler(elementId)),
};

/**
 * Without a content key the element's record is read. The readers for the XML and the selection
 * ignore elementId.
 */
export const readInspectedText = (
  model: BpmnDocumentModel,
  { content = 'record', elementId = '' }: Record<string, string | undefined>,
): string => contents[content as keyof typeof contents](model, elementId);

/** An element that is gone has none. */
const toJson = (value: unknown): string => JSON.stringify(value, null, 2) ?? '';
