import type { Element, ModdleElement, Shape } from 'bpmn-js/lib/model/Types';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type { Point, Rect } from 'diagram-js/lib/util/Types';

interface ReadShape {
  drawn: Rect;
  /** Of the element that a label belongs to. */
  ownerPlace: string;
  /** Null: the file leaves this place to others. */
  bounds: (Rect | null)[];
}

const afterTheKit = 500;

/**
 * The kit rounds all places when it reads a file, measures every label anew, and writes that as soon as anything changes the element, be it an
 * undo. With this an element keeps the size that the file gave it until it gets another one here.
 */
export class ForeignBounds {
  static readonly $inject = ['eventBus'];

  constructor(eventBus: EventBus) {
    const shapes = new WeakMap<object, ReadShape>();
    eventBus.on('bpmnElement.added', ({ element }: { element: Element }) => {
      for (const shape of [element, element.label] as (Shape | undefined)[])
        if (shape?.width)
          shapes.set(shape, {
            drawn: getRect(shape),
            ownerPlace: describePlace(element),
            bounds: getDrawings(shape).map((drawing) => drawing?.bounds && getRect(drawing.bounds)),
          });
    });
    eventBus.on('shape.changed', afterTheKit, ({ element: shape }: { element: Shape }) => {
      const { drawn, ownerPlace, bounds = [] } = shapes.get(shape) ?? {};
      if (!drawn || shape.width !== drawn.width || shape.height !== drawn.height) return;
      const [x, y] = [shape.x - drawn.x, shape.y - drawn.y];
      // where others look for the label of a flow depends on its way
      const isUnmoved = x === 0 && y === 0 && describePlace(getOwner(shape)) === ownerPlace;
      for (const [index, drawing] of getDrawings(shape).entries()) {
        const read = bounds[index];
        if (read && drawing?.bounds) Object.assign(drawing.bounds, read, { x: read.x + x, y: read.y + y });
        else if (isUnmoved) drawing?.set('bounds', undefined);
      }
    });
  }
}

/** Of a shape and the text within it, or of a label beside its element. */
const getDrawings = ({ di, label, labelTarget }: Shape & { labelTarget?: Element }): (ModdleElement | undefined)[] =>
  labelTarget ? [di.label] : label ? [di] : [di, di.label];

const getOwner = (shape: Shape): Element => (shape as { labelTarget?: Element }).labelTarget ?? shape;

const describePlace = (element: Element & { waypoints?: Point[] }): string =>
  (element.waypoints ?? [element as Shape]).map(({ x, y }) => `${x} ${y}`).join();

const getRect = ({ x, y, width, height }: Rect): Rect => ({ x, y, width, height });
