import LabelEditingProvider from 'bpmn-js/lib/features/label-editing/LabelEditingProvider';
import type { Element } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import type { Rect } from 'diagram-js/lib/util/Types';

interface PlacedEvent {
  shape: Element;
  isTouch?: boolean;
  context?: { canExecute: unknown; hints?: { createElementsBehavior?: boolean } };
}

/** After the kit, which opens the names of most elements that were placed, but not of all: what is typed next would call tools. */
const afterTheKit = 400;

export class NameEditing extends LabelEditingProvider {
  constructor(...services: ConstructorParameters<typeof LabelEditingProvider>) {
    super(...services);
    const [eventBus, , , directEditing] = services;
    eventBus.on(['create.end', 'autoPlace.end'], afterTheKit, ({ shape, isTouch, context }: PlacedEvent) => {
      const isPlaced = !context || (context.canExecute && context.hints?.createElementsBehavior !== false);
      if (isPlaced && !isTouch && !directEditing.isActive()) directEditing.activate(shape);
    });
  }

  /** The kit also calls it for a box of another size. Only notes keep the size that the user gave it. */
  override update(element: Element, text: string, previousText: string, box: Rect): void {
    if (text !== previousText || (is(element, 'bpmn:TextAnnotation') && this.isResized(element, box)))
      super.update(element, text, previousText, box);
  }

  private isResized(element: Element, { width, height }: Rect): boolean {
    const { bounds } = this.getEditingBBox(element);
    return Math.abs(bounds.width - width) >= 1 || Math.abs(bounds.height - height) >= 1;
  }
}
