/*
 * Reads a BPMN text once and makes two packed lists from it, entries for a text search and symbols
 * with their ids and extensions. Both lists come from the same elements, so they agree in length
 * and order. A failure in reading, mapping or packing is caught and becomes an answer with success
 * false and the message.
 */
import type { IndexerAnswer, PackedRecords } from '../contract/backgroundWorkers';
import { answerCalls } from './answerCalls';
import { type BpmnElementExtract, getElementsFromXml } from './getElementsFromXml';
import { packRecords } from './packRecords';

answerCalls('Bpmn Indexer Worker', {
  /** Records of every element for both indexes. */
  async index(xml: string): Promise<IndexerAnswer<{ search: PackedRecords; symbols: PackedRecords }>> {
    try {
      const elements = await getElementsFromXml(xml);
      return { success: true, result: { search: packRecords(elements.map(toSearchEntry)), symbols: packRecords(elements.map(toSymbol)) } };
    } catch (error) {
      return { success: false, error: (error as Error).message };
    }
  },
});

/**
 * The metadata is split off first, so the JSON in rest holds the element's other fields but none
 * of its surroundings. An element with neither name nor text is labelled by its id.
 */
function toSearchEntry({ metadata, ...element }: BpmnElementExtract): object {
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
}

function toSymbol({ id, name, type, extensions, metadata }: BpmnElementExtract): object {
  const { processId, definitionId } = metadata;
  return { label: name || id, type, icon: getTypeIcon(type), metadata, id, name, processId, definitionId, extensions };
}

const getTypeIcon = (type: string): string => `bpmn/search-result/types/${type.replace('bpmn:', '')}`;
