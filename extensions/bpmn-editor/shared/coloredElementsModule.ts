import type { Element as DiagramElement } from 'bpmn-js/lib/model/Types';
import type EventBus from 'diagram-js/lib/core/EventBus';
import './coloredElements.css';

interface DrawnShape {
  element: DiagramElement & { labelTarget?: DiagramElement };
  gfx: SVGElement;
}

/** Marks shapes with a fill of their own: their texts and signs were chosen for light paper and stay dark in the dark theme. */
class ColoredElements {
  static readonly $inject = ['eventBus'];

  constructor(eventBus: EventBus) {
    eventBus.on(['shape.added', 'shape.changed'], ({ element, gfx }: DrawnShape) => markColoredElement(gfx, element));
    // the text that is being edited lies above the shape
    eventBus.on('directEditing.activate', ({ active }: { active: { element: DrawnShape['element'] } }) => {
      for (const text of document.querySelectorAll<HTMLElement>('.djs-direct-editing-parent'))
        if (!text.style.backgroundColor) markColoredElement(text, active.element);
    });
  }
}

/** Also for what lies above the shape. */
export function markColoredElement(drawing: Element, { di, labelTarget }: DrawnShape['element']): void {
  const hasOwnFill = !labelTarget && Boolean(di?.get('color:background-color') ?? di?.get('bioc:fill'));
  drawing.classList.toggle('bpmn-element--colored', hasOwnFill);
}

/** For every canvas that shows a diagram. */
export const coloredElementsModule = { __init__: ['coloredElements'], coloredElements: ['type', ColoredElements] };
