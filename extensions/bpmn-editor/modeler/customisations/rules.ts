import type { Shape } from 'bpmn-js/lib/model/Types';
import { isAny } from 'bpmn-js/lib/util/ModelUtil';
import RuleProvider from 'diagram-js/lib/features/rules/RuleProvider';

const resizable = /Task|^bpmn:(SubProcess|EventSubProcess|Transaction|CallActivity|Participant|Lane|LaneSet|TextAnnotation|Group)$/;
/** What goes into a process and what comes out of it, drawn by other programs. */
const processData = /^bpmn:Data(In|Out)put$/;

const beforeTheKit = 1500;

export class CustomRules extends RuleProvider {
  static override readonly $inject = ['eventBus'];

  override init(): void {
    // for every shape: tasks have any size, events and gateways one. When a type changes, the kit asks about what has no shape yet
    this.addRule('shape.resize', beforeTheKit, ({ shape }: { shape: { type?: string; $type: string } }) =>
      resizable.test(shape.type ?? shape.$type),
    );
    // what other programs draw outside every process may move there
    this.addRule('elements.move', beforeTheKit, ({ shapes, target }: { shapes: Shape[]; target?: Shape }) =>
      isAny(target!, ['bpmn:CallActivity', 'bpmn:Collaboration']) && shapes.every(({ parent }) => parent === target) ? true : undefined,
    );
    // the kit can't put them down: with one of them among the copied elements, none could be pasted
    this.addRule('element.copy', beforeTheKit, ({ element }: { element: { type: string } }) =>
      processData.test(element.type) ? false : undefined,
    );
  }
}
