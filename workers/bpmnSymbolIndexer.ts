/*
 * Turns each element into a symbol, with processId and definitionId lifted out of the metadata to
 * stand beside id.
 */
import { answerIndexCalls, getTypeIcon } from './answerIndexCalls';

answerIndexCalls('Bpmn Symbol Indexer Worker', ({ id, name, type, extensions, metadata }) => ({
  label: name || id,
  type,
  icon: getTypeIcon(type),
  metadata,
  id,
  name,
  processId: metadata.processId,
  definitionId: metadata.definitionId,
  extensions,
}));
