import './dataObjectVisibility.css';
import type { Element } from 'bpmn-js/lib/model/Types';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import { getDataObjectDetailLevel } from './dataObjectDetailLevels';

type DrawnElement = Omit<Element, 'label' | 'outgoing'> & { label?: DrawnElement; outgoing?: (DrawnElement & { target: DrawnElement })[] };

/** Hides data objects on one canvas, with all that speaks of them. */
export class DataObjectVisibility {
  private hidden = new Set<DrawnElement>();

  /** To be called again when elements have come or gone. */
  apply(registry: ElementRegistry, detailLevel: unknown): void {
    const types = getDataObjectDetailLevel(detailLevel).hiddenTypes;
    if (types.length === 0 && this.hidden.size === 0) return;
    const elements = registry.filter((element) => types.includes((element as Element).type)) as unknown as DrawnElement[];
    const hidden = new Set(elements.flatMap(withCompanions));
    for (const element of new Set([...this.hidden, ...hidden]))
      registry.getGraphics(element.id)?.classList.toggle('bpmn-element--hidden', hidden.has(element));
    this.hidden = hidden;
  }
}

/** Its label, and the annotations that speak of it. */
function withCompanions(element: DrawnElement): DrawnElement[] {
  const lines = (element.outgoing ?? []).filter(({ type }) => type === 'bpmn:Association');
  return [element, ...(element.label ? [element.label] : []), ...lines.flatMap((line) => [line, line.target])];
}
