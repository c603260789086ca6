import type Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { Element, ModdleElement, Shape } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import CommandInterceptor from 'diagram-js/lib/command/CommandInterceptor';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type { ForeignParents } from './ForeignParents';

const beforeTheKit = 2000;

interface Event {
  context: { element: Element; hadNoName?: boolean };
}

interface ReconnectEvent {
  context: { oldSource?: Element; oldDefault?: ModdleElement };
}

interface LabelEvent {
  context: { shape: Element; previousPlace?: ModdleElement };
}

interface ShapeEvent {
  context: { shape: Element; owner?: ModdleElement };
}

/** What the kit leaves changed when a step is taken back. */
export class ExactUndo extends CommandInterceptor {
  static override readonly $inject = ['eventBus', 'bpmnUpdater', 'modeling'];

  constructor(eventBus: EventBus, updater: ForeignParents, modeling: Modeling) {
    super(eventBus);
    // the kit would give an element without a name an empty one
    this.execute('element.updateLabel', ({ context }: Event) => {
      context.hadNoName = context.element.businessObject.get('name') === undefined;
    });
    this.reverted('element.updateLabel', ({ context }: Event) => {
      if (context.hadNoName) context.element.businessObject.set('name', undefined);
    });
    // the kit writes the place of a label whenever it is drawn, and leaves it in the file when the label goes with an undo
    this.execute('label.create', ({ context }: LabelEvent) => {
      context.previousPlace = context.shape.di.get('label');
    });
    this.reverted('label.create', ({ context: { shape, previousPlace } }: LabelEvent) => shape.di.set('label', previousPlace));
    // the kit gives the default flow back to the element where it began, and takes that of the other one
    this.reverted('connection.reconnect', beforeTheKit, ({ context }: ReconnectEvent) => {
      if (context.oldDefault) context.oldSource!.businessObject.default = context.oldDefault;
      context.oldDefault = undefined;
    });
    // the kit draws a data store beside pools again, but does not give it back to its process: it would be missing in the file
    this.execute(['shape.delete', 'shape.move'], ({ context }: ShapeEvent) => {
      context.owner = context.shape.businessObject.$parent;
    });
    this.reverted(['shape.delete', 'shape.move'], ({ context: { shape, owner } }: ShapeEvent) => {
      if (is(shape, 'bpmn:DataStoreReference')) updater.updateSemanticParent(shape.businessObject, owner ?? null);
    });
    // the kit puts the label of a changed element into its place without a command: it is neither drawn there nor written, nor redone
    this.postExecuted('shape.replace', ({ context: { newShape } }: { context: { newShape: Shape } }) => {
      const label = newShape.label as Shape | undefined;
      if (!label) return;
      const { x, y, width, height } = label;
      modeling.resizeShape(label, { x, y, width, height }, { width: 0, height: 0 });
    });
  }
}
