import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import GraphicsFactory from 'diagram-js/lib/core/GraphicsFactory';
import type { Element, Shape } from 'diagram-js/lib/model/Types';
import { translate } from 'diagram-js/lib/util/SvgTransformUtil';

/** What changes no more of a shape than its place. */
const moves = new Set([
  'elements.move',
  'shape.move',
  'connection.move',
  'connection.layout',
  'connection.updateWaypoints',
  'lane.updateRefs',
  'group.updateRefs',
]);

/** What the kit keeps to itself. */
interface Internals {
  _getChildrenContainer(parent: Element): SVGElement;
}

/**
 * After each change the kit puts the drawings of neighbours into the order of the elements. When one comes to lie further up, it takes out and
 * puts back all that follow, and the browser draws them anew: most of a second for the first step of a task in a large diagram. Here only what
 * changed is moved.
 */
export class DrawingOrder extends GraphicsFactory {
  /** Of the step that is being taken or taken back. */
  private readonly commands = new Set<string>();

  constructor(
    eventBus: EventBus,
    private readonly registry: ElementRegistry,
  ) {
    super(eventBus, registry);
    eventBus.on(['commandStack.execute', 'commandStack.revert'], ({ command }: { command: string }) => void this.commands.add(command));
    eventBus.on('commandStack.changed', () => this.commands.clear());
  }

  /** A pool that moves would take a third longer if all shapes in it were drawn anew. */
  override update(type: 'connection' | 'shape', element: Element, graphics: SVGElement): void {
    const isMoved = type === 'shape' && this.commands.size > 0 && [...this.commands].every((command) => moves.has(command));
    if (isMoved) translate(graphics, (element as Shape).x, (element as Shape).y);
    else super.update(type, element, graphics);
  }

  override updateContainments(elements: Element[]): void {
    const changed = new Set(elements.map((element) => this.getDrawing(element)));
    for (const parent of new Set(elements.flatMap((element) => element.parent ?? []))) {
      const container = (this as unknown as Internals)._getChildrenContainer(parent);
      let next = container.firstElementChild;
      for (const child of parent.children) {
        const drawing = this.getDrawing(child)!;
        while (next && next !== drawing && changed.has(next)) next = next.nextElementSibling; // its turn comes later
        if (next === drawing) next = drawing.nextElementSibling;
        else container.insertBefore(drawing, next);
      }
    }
  }

  /** With what lies inside. */
  private getDrawing(element: Element): globalThis.Element | null | undefined {
    return this.registry.getGraphics(element)?.parentElement;
  }
}
