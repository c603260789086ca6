import type ElementFactory from 'bpmn-js/lib/features/modeling/ElementFactory';
import type Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { ModdleElement, Root, Shape } from 'bpmn-js/lib/model/Types';
import { isExpanded } from 'bpmn-js/lib/util/DiUtil';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import CommandInterceptor from 'diagram-js/lib/command/CommandInterceptor';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type { Rect } from 'diagram-js/lib/util/Types';
import { findReferences, getBpmnRootElement } from '../../shared/elements/businessObjects';

interface NewData extends Partial<Rect> {
  businessObject: ModdleElement;
  isExpanded?: boolean;
}

interface Event {
  context: { oldShape: Shape; newShape: Shape; newData: NewData; oldRoot?: Root };
}

interface CreateEvent {
  context: { shape: Shape; host?: Shape['host'] };
}

interface DeleteEvent {
  context: { shape: Shape; newRootElement?: Root };
}

const [beforeTheKit, afterTheKit] = [2000, 100];
const kinds = ['bpmn:Activity', 'bpmn:Event', 'bpmn:Gateway'];

/** When an element changes its type, the kit makes a new one, and forgets some of what belongs to the old one or refers to it. */
export class CompleteTypeChange extends CommandInterceptor {
  static override readonly $inject = ['eventBus', 'modeling', 'elementFactory'];

  constructor(eventBus: EventBus, modeling: Modeling, elementFactory: ElementFactory) {
    super(eventBus);
    const replaceReference = (owner: ModdleElement, name: string, previous: ModdleElement, element: ModdleElement, shape: Shape) => {
      const value: ModdleElement | ModdleElement[] = owner[name];
      const newValue = Array.isArray(value) ? value.map((target) => (target === previous ? element : target)) : element;
      modeling.updateModdleProperties(shape, owner, { [name]: newValue });
    };
    this.preExecute('shape.replace', beforeTheKit, ({ context: { oldShape, newData } }: Event) => {
      const { businessObject, isExpanded: isOpen = false } = newData;
      const kind = kinds.find((type) => is(businessObject, type));
      if (kind) {
        const wasOpen = is(oldShape, 'bpmn:SubProcess') && isExpanded(oldShape);
        const keepsSize = is(oldShape, kind) && isOpen === wasOpen;
        const { width, height } = keepsSize ? oldShape : elementFactory.getDefaultSize(businessObject, { isExpanded: isOpen } as never);
        const [x, y] = [oldShape.x + Math.round(oldShape.width / 2), oldShape.y + Math.round(oldShape.height / 2)];
        Object.assign(newData, { x, y, width, height });
      }
      const previous: ModdleElement = oldShape.businessObject;
      if (businessObject.ioSpecification) businessObject.ioSpecification = previous.ioSpecification; // the copy has no ids
      if (!previous.lanes) return;
      // in the lists of the lanes it takes the place of the old one: the kit would put it at their end, or nowhere
      for (const lane of previous.lanes) replaceReference(lane, 'flowNodeRef', previous, businessObject, oldShape);
      modeling.updateModdleProperties(oldShape, businessObject, { lanes: previous.lanes });
      modeling.updateModdleProperties(oldShape, previous, { lanes: [] });
    });
    this.postExecuted('shape.replace', ({ context: { oldShape, newShape } }: Event) => {
      const [previous, element] = [oldShape.businessObject, newShape.businessObject];
      for (const [owner, name] of findReferences(getBpmnRootElement(element), previous))
        replaceReference(owner, name, previous, element, newShape);
      // the kit sets it without a command, so that a redo would lose it, and also when the flow had to go
      const { default: flow } = element;
      if (flow) modeling.updateModdleProperties(newShape, element, { default: flow.sourceRef === element ? flow : undefined });
    });
    // what becomes a boundary event has its host from the beginning. An undo would leave it there, and the host could no longer be moved
    this.preExecute('shape.create', ({ context }: CreateEvent) => {
      context.host ??= context.shape.host;
      context.shape.host = undefined;
    });
    // the contents of a collapsed sub-process are moved out of their plane, which an undo would not find again
    const planes = new WeakMap<Shape, Root>();
    this.preExecuted('shape.replace', afterTheKit, ({ context: { oldShape, oldRoot } }: Event) => {
      if (oldRoot) planes.set(oldShape, oldRoot);
    });
    this.executed('shape.delete', afterTheKit, ({ context }: DeleteEvent) => {
      context.newRootElement ??= planes.get(context.shape);
    });
  }
}
