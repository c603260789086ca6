import type { Element, Shape } from 'bpmn-js/lib/model/Types';
import { isExpanded } from 'bpmn-js/lib/util/DiUtil';
import { is, isAny } from 'bpmn-js/lib/util/ModelUtil';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type Dragging from 'diagram-js/lib/features/dragging/Dragging';
import type { Injector } from 'didi';

/** To the neighbours, whose names may stand below them. */
const gap = 30;
const steps = Array.from({ length: 51 }, (_, index) => (index - 25) * 40);
/** From the middle of the view, the nearest ones first. */
const offsets = steps.flatMap((x) => steps.map((y) => ({ x, y }))).sort((a, b) => Math.hypot(a.x, a.y) - Math.hypot(b.x, b.y));

/** Puts down a new element that waits for the pointer: in the middle of the view, or as near to it as there is room. */
export function placeInView(injector: Injector): void {
  const [dragging, canvas] = [injector.get<Dragging>('dragging'), injector.get<Canvas>('canvas')];
  const drag = dragging.context();
  if (drag?.prefix !== 'create') return;
  const { shape, context } = drag.data as { shape: Shape; context: { canExecute?: unknown } };
  const root = canvas.getRootElement() as Element;
  const shapes = injector
    .get<ElementRegistry>('elementRegistry')
    .filter((element) => 'x' in element && canvas.findRoot(element) === root) as Shape[];
  const frames = shapes.filter(isFrame).sort((a, b) => a.width * a.height - b.width * b.height);
  const obstacles = is(shape, 'bpmn:Participant') ? shapes : shapes.filter((other) => !isFrame(other));
  const view = canvas.viewbox();
  const refusing = new Set<Element>();
  for (const offset of offsets) {
    const [x, y] = [view.x + view.width / 2 + offset.x, view.y + view.height / 2 + offset.y];
    const covers = (other: Shape, [width, height] = [0, 0]) =>
      Math.abs(other.x + other.width / 2 - x) < (other.width + width) / 2 &&
      Math.abs(other.y + other.height / 2 - y) < (other.height + height) / 2;
    const target = frames.find((frame) => !is(frame, 'bpmn:Group') && covers(frame)) ?? root;
    if (refusing.has(target) || obstacles.some((other) => covers(other, [shape.width + 2 * gap, shape.height + 2 * gap]))) continue;
    dragging.hover({ element: target, gfx: canvas.getGraphics(target.id) });
    const { left, top } = canvas.getContainer().getBoundingClientRect();
    dragging.move({ clientX: left + (x - view.x) * view.scale, clientY: top + (y - view.y) * view.scale }, true);
    if (context.canExecute) {
      dragging.end(undefined);
      return;
    }
    dragging.out(undefined); // or the target would go on showing that it refuses
    refusing.add(target);
  }
  dragging.cancel(true);
}

/** What others lie in. */
const isFrame = (shape: Shape): boolean =>
  isAny(shape, ['bpmn:Participant', 'bpmn:Lane', 'bpmn:Group']) || (is(shape, 'bpmn:SubProcess') && isExpanded(shape));
