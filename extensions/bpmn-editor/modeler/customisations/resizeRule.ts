import RuleProvider from 'diagram-js/lib/features/rules/RuleProvider';

const resizable = /Task|^bpmn:(SubProcess|EventSubProcess|Transaction|CallActivity|Participant|Lane|LaneSet|TextAnnotation|Group)$/;

/** Decides for every shape, before the kit's own rules: tasks have any size, events and gateways one. */
export class CustomResizeRule extends RuleProvider {
  static override readonly $inject = ['eventBus'];

  override init(): void {
    this.addRule('shape.resize', 1500, ({ shape }: { shape: { type: string } }) => resizable.test(shape.type));
  }
}
