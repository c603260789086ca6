import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import './coloredElements.css';

interface Shape {
  id: string;
  type?: string;
  di?: ModdleElement;
  children?: Shape[];
  labelTarget?: object;
  parent?: Shape | null;
  /** Of a line. */
  source?: Shape;
  target?: Shape;
}

const coloredClass = 'bpmn-element--colored';

/** Marks shapes with a fill of their own: it was chosen for light paper, and so all that lies on it is drawn as in the light theme. */
class ColoredElements {
  static readonly $inject = ['eventBus', 'elementRegistry'];

  constructor(
    eventBus: EventBus,
    private readonly elementRegistry: ElementRegistry,
  ) {
    eventBus.on(['shape.added', 'shape.changed'], ({ element }: { element: Shape }) => {
      let shape: Shape | null | undefined = element;
      while (shape) {
        this.mark(shape, isColored(shape));
        shape = isLane(shape) ? shape.parent : null;
      }
    });
    eventBus.on(['connection.added', 'connection.changed'], ({ element }: { element: Shape }) => this.markLine(element));
    // the text that is being edited lies above the shape
    eventBus.on('directEditing.activate', ({ active }: { active: { element: Shape } }) => {
      for (const text of document.querySelectorAll<HTMLElement>('.djs-direct-editing-parent'))
        if (!text.style.backgroundColor) markColoredElement(text, this.elementRegistry.getGraphics(active.element.id));
    });
  }

  private mark({ id, parent, source }: Shape, isMarked: boolean): void {
    const drawing = this.elementRegistry.getGraphics(id)?.parentElement; // with all that it holds
    if (!drawing || drawing.classList.contains(coloredClass) === isMarked) return;
    drawing.classList.toggle(coloredClass, isMarked);
    if (!source) for (const line of parent?.children ?? []) this.markLine(line);
  }

  /** Lines to data belong to no pool, but lie in one. */
  private markLine(line: Shape): void {
    const { source, target, type } = line;
    if (!source || !target || type === 'bpmn:MessageFlow') return;
    const isInColor = ({ parent }: Shape) => Boolean(parent && this.elementRegistry.getGraphics(parent.id)?.closest(`.${coloredClass}`));
    this.mark(line, isInColor(source) && isInColor(target));
  }
}

/** For what is laid over the canvas at the drawing of an element. */
export function markColoredElement(view: Element, drawing: Element): void {
  view.classList.toggle(coloredClass, drawing.closest(`.${coloredClass}`) !== null);
}

const isLane = ({ type }: Shape): boolean => type === 'bpmn:Lane';

/** Elements lie on the lanes, but belong to the pool. */
function isColored(shape: Shape): boolean {
  if (shape.labelTarget) return false;
  const fill: string | undefined = shape.di?.get('color:background-color') ?? shape.di?.get('bioc:fill');
  const hasFill = Boolean(fill) && !/^(#fff|#ffffff|white)$/i.test(fill!);
  return hasFill || (shape.children ?? []).some((child) => isLane(child) && isColored(child));
}

/** For every canvas that shows a diagram. */
export const coloredElementsModule = { __init__: ['coloredElements'], coloredElements: ['type', ColoredElements] };
