/*
 * Turns each element into a search entry, its texts ranked from the name down to the JSON of all
 * but the metadata.
 */
import { answerIndexCalls, getTypeIcon } from './answerIndexCalls';

answerIndexCalls('Bpmn Search Indexer Worker', ({ metadata, ...element }) => {
  const { id, name, text, type, documentation } = element;
  return {
    label: name || text || id,
    type,
    icon: getTypeIcon(type),
    prio1: name || text,
    prio2: id,
    prio3: documentation,
    rest: JSON.stringify(element),
    metadata: { elementId: id, ...metadata },
  };
});
