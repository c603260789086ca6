import LabelEditingProvider from 'bpmn-js/lib/features/label-editing/LabelEditingProvider';
import type Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { Element, Shape } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type { Rect } from 'diagram-js/lib/util/Types';

interface PlacedEvent {
  shape: Element;
  isTouch?: boolean;
  context?: { canExecute: unknown; hints?: { createElementsBehavior?: boolean } };
}

/** After the kit, which opens the names of most elements that were placed, but not of all: what is typed next would call tools. */
const afterTheKit = 400;

export class NameEditing extends LabelEditingProvider {
  private readonly canvas: Canvas;
  private readonly modeling: Modeling;

  constructor(...services: ConstructorParameters<typeof LabelEditingProvider>) {
    super(...services);
    const [eventBus, , canvas, directEditing, modeling] = services;
    this.canvas = canvas;
    this.modeling = modeling;
    eventBus.on(['create.end', 'autoPlace.end'], afterTheKit, ({ shape, isTouch, context }: PlacedEvent) => {
      const isPlaced = !context || (context.canExecute && context.hints?.createElementsBehavior !== false);
      if (isPlaced && !isTouch && !directEditing.isActive()) directEditing.activate(shape);
    });
  }

  /** The kit also calls it for a box of another size. Only notes take that, but not the border of the box, or each edit would let them grow. */
  override update(element: Element, text: string, previousText: string, box: Rect): void {
    if (!is(element, 'bpmn:TextAnnotation')) {
      if (text !== previousText) super.update(element, text, previousText, box);
      return;
    }
    const { bounds } = this.getEditingBBox(element);
    const { x, y, width, height } = element as Shape;
    const grow = (size: number, change: number) => size + Math.round(change / this.canvas.zoom());
    const size = { width: grow(width, box.width - bounds.width), height: grow(height, box.height - bounds.height) };
    if (text !== previousText || size.width !== width || size.height !== height)
      this.modeling.updateLabel(element, text.trim() ? text : null!, { x, y, ...size });
  }
}
