import type { Shape } from 'bpmn-js/lib/model/Types';
import { is, isAny } from 'bpmn-js/lib/util/ModelUtil';
import { getReferencePoint } from 'diagram-js/lib/features/resize/Resize';
import RuleProvider from 'diagram-js/lib/features/rules/RuleProvider';
import type { Direction } from 'diagram-js/lib/util/Types';

const resizable = /Task|^bpmn:(SubProcess|EventSubProcess|Transaction|CallActivity|Participant|Lane|LaneSet|TextAnnotation|Group)$/;
/** What goes into a process and what comes out of it, drawn by other programs. */
const processData = /^bpmn:Data(In|Out)put$/;

const beforeTheKit = 1500;

interface Resize {
  shape: Shape & { $type?: string };
  /** That of the handle. */
  direction?: Direction;
}

export class CustomRules extends RuleProvider {
  static override readonly $inject = ['eventBus'];

  override init(): void {
    // for every shape: tasks have any size, events and gateways one. When a type changes, the kit asks about what has no shape yet
    this.addRule(
      'shape.resize',
      beforeTheKit,
      ({ shape, direction }: Resize) => resizable.test(shape.type ?? shape.$type!) && !(direction && liesOnEvent(shape, direction)),
    );
    // what other programs draw outside every process may move there
    this.addRule('elements.move', beforeTheKit, ({ shapes, target }: { shapes: Shape[]; target?: Shape }) =>
      isAny(target!, ['bpmn:CallActivity', 'bpmn:Collaboration']) && shapes.every(({ parent }) => parent === target) ? true : undefined,
    );
    // a call that is drawn with its contents grows with them, as a sub-process does: in the file, only their place tells that they are in it
    this.addRule('element.autoResize', beforeTheKit, ({ elements, target }: { elements: Shape[]; target: Shape }) =>
      is(target, 'bpmn:CallActivity') ? elements.every(({ type }) => !/^(label|bpmn:Lane)$/.test(type)) : undefined,
    );
    // the kit can't put them down: with one of them among the copied elements, none could be pasted
    this.addRule('element.copy', beforeTheKit, ({ element }: { element: { type: string } }) =>
      processData.test(element.type) ? false : undefined,
    );
  }
}

/** Such a handle would keep the mouse from an event at the edge: who drags the event would resize its task. */
function liesOnEvent(shape: Shape, direction: Direction): boolean {
  const { x, y } = getReferencePoint(shape, direction);
  return shape.attachers.some((event) => x > event.x && x < event.x + event.width && y > event.y && y < event.y + event.height);
}
