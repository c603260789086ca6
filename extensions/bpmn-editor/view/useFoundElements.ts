import type { Element as DiagramElement } from 'bpmn-js/lib/model/Types';
import { useEffect } from 'react';
import { matchesSearchPhrase, type SearchQuery } from '../../../components/panes/matchesSearchPhrase';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';

/** Marks the elements whose name or id the user searches for, and brings the first one into view. */
export function useFoundElements(model: BpmnDocumentModel | null, { phrase, isCaseSensitive }: SearchQuery = {}): void {
  useEffect(() => {
    if (!model || !phrase?.trim()) return;
    const { bpmnComponentAdapter: adapter } = model;
    const matches = (text?: string) => matchesSearchPhrase(text, { phrase, isCaseSensitive });
    const elements = adapter.getElementRegistry().filter((element) => {
      const { id, businessObject, parent } = element as DiagramElement;
      return Boolean(parent) && id === businessObject.id && (matches(id) || matches(businessObject.name));
    });
    const drawings = elements.map(({ id }) => adapter.getElementRegistry().getGraphics(id));
    elements.forEach((element, index) => {
      const holdsOthers = ((element as DiagramElement).children?.length ?? 0) > 0;
      drawings[index]!.classList.add(holdsOthers ? 'bpmn-element--found-around' : 'bpmn-element--found');
    });
    if (elements[0]) adapter.getCanvas().scrollToElement(elements[0].id);
    return () => {
      for (const drawing of drawings) drawing.classList.remove('bpmn-element--found', 'bpmn-element--found-around');
    };
  }, [model, phrase, isCaseSensitive]);
}
