/*
 * Searches the diagram whenever the model, phrase or case setting changes, marks the hits by CSS
 * classes and returns what the search field needs to count and step through them. Ids are kept
 * instead of elements, so that each step can check whether its element still exists.
 */
import type { Element as DiagramElement } from 'bpmn-js/lib/model/Types';
import { useEffect, useState } from 'react';
import type { SearchHits } from '../../../components/frame/InlineSearch';
import { matchesSearchPhrase, type SearchQuery } from '../../../components/panes/matchesSearchPhrase';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';

/** Marks the elements whose name or id the user searches for, and brings the first one into view. */
export function useFoundElements(model: BpmnDocumentModel | null, { phrase, isCaseSensitive }: SearchQuery = {}): SearchHits | null {
  const [found, setFound] = useState<{ ids: string[]; index: number } | null>(null);
  useEffect(() => {
    if (!model || !phrase?.trim()) return;
    const { bpmnComponentAdapter: adapter } = model;
    const matches = (text?: string) => matchesSearchPhrase(text, { phrase, isCaseSensitive });
    const elements = adapter.getElementRegistry().filter((element) => {
      const { id, businessObject, parent } = element as DiagramElement;
      // Roots have no parent and drop out. A label shares the business object of its element but
      // has an id of its own, so a named event is not found twice.
      return Boolean(parent) && id === businessObject.id && (matches(id) || matches(businessObject.name));
    });
    // Kept for the cleanup: an element deleted meanwhile could no longer be looked up by its id.
    const drawings = elements.map(({ id }) => adapter.getElementRegistry().getGraphics(id));
    elements.forEach((element, index) => {
      const holdsOthers = ((element as DiagramElement).children?.length ?? 0) > 0;
      drawings[index]!.classList.add(holdsOthers ? 'bpmn-element--found-around' : 'bpmn-element--found');
    });
    if (elements[0]) adapter.getCanvas().scrollToElement(elements[0].id);
    setFound({ ids: elements.map(({ id }) => id), index: 0 });
    return () => {
      for (const drawing of drawings) drawing.classList.remove('bpmn-element--found', 'bpmn-element--found-around');
      setFound(null);
    };
  }, [model, phrase, isCaseSensitive]);

  if (!model || !found) return null;
  return {
    count: found.ids.length,
    index: found.index,
    show(index) {
      // The index moves even to a deleted element, so that stepping does not get stuck there.
      setFound({ ...found, index });
      const id = found.ids[index]!;
      if (!model.bpmnComponentAdapter.getElementRegistry().get(id)) return; // it was deleted meanwhile
      model.bpmnComponentAdapter.getCanvas().scrollToElement(id);
      model.selection.selectElement(id);
    },
  };
}
