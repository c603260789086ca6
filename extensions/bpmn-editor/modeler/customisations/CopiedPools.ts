import type BpmnFactory from 'bpmn-js/lib/features/modeling/BpmnFactory';
import type ElementFactory from 'bpmn-js/lib/features/modeling/ElementFactory';
import type Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { Element, Parent, Shape } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import CommandInterceptor from 'diagram-js/lib/command/CommandInterceptor';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import { getBBox } from 'diagram-js/lib/util/Elements';
import type { Rect } from 'diagram-js/lib/util/Types';

/** Of one copied element. */
interface Descriptor {
  id: string;
  parent?: string;
}

interface Context {
  elements: Element[];
  parent: Parent;
  hints: { createElementsBehavior?: boolean };
}

interface Drag {
  context: Context & { shape: Shape; createConstraints?: object };
}

const [beforeTheKit, afterTheKit] = [3000, 1500];

/**
 * A pool is pasted as it was copied. Beside pools there is no place for tasks and events: those that were copied from outside come with a pool around
 * them, and so do those of a diagram that had none. The kit would put all of these into the copied pool, or fail.
 */
export class CopiedPools extends CommandInterceptor {
  static override readonly $inject = ['eventBus', 'bpmnFactory', 'elementFactory', 'elementRegistry', 'modeling'];

  constructor(eventBus: EventBus, factory: BpmnFactory, elementFactory: ElementFactory, registry: ElementRegistry, modeling: Modeling) {
    super(eventBus);
    eventBus.on('copyPaste.elementsCopied', beforeTheKit, ({ tree }: { tree: Record<string, Descriptor[]> }) => {
      const copies = Object.values(tree)
        .flat()
        .map((descriptor) => ({ descriptor, element: registry.get(descriptor.id) as Element }));
      // also data stores: they may lie beside pools, but one that is pasted before the first process would be missing in the file
      const loose = copies.filter(({ descriptor, element }) => !descriptor.parent && is(element, 'bpmn:FlowElement'));
      if (loose.length === 0 || !copies.some(({ element }) => isPool(element))) return;
      const pools = [...Map.groupBy(loose, ({ element }) => findPool(element))].map(([pool, members]) => {
        const businessObject = factory.create('bpmn:Participant', { name: pool?.businessObject.name });
        for (const { descriptor } of members) descriptor.parent = businessObject.id;
        return {
          id: businessObject.id,
          businessObject,
          di: factory.create('bpmndi:BPMNShape'),
          processRef: factory.create('bpmn:Process'),
          ...getPoolBounds(members.map(({ element }) => element)),
        };
      });
      Object.assign(tree, [pools, ...Object.values(tree)]); // what holds others comes first
    });
    eventBus.on('create.start', beforeTheKit, ({ context }: Drag) => {
      if (!isPaste(context)) return;
      const { shape } = context;
      const { x, y, width, height } = shape;
      // the kit stretches it over all that is drawn, and keeps it there
      eventBus.once('create.start', afterTheKit, () => {
        Object.assign(shape, { x, y, width, height });
        context.createConstraints = undefined;
      });
    });
    this.preExecute('elements.create', beforeTheKit, ({ context }: { context: Context }) => {
      const { parent } = context;
      if (!isPaste(context) || !is(parent, 'bpmn:Process')) return;
      const drawn = parent.children.slice() as Shape[];
      if (drawn.some((element) => is(element, 'bpmn:FlowElement'))) {
        const pool = elementFactory.createParticipantShape(true);
        context.parent = modeling.createShape(pool, getPoolBounds(drawn) as never, parent).parent as Parent;
      } else {
        context.parent = modeling.makeCollaboration();
        modeling.moveElements(drawn, { x: 0, y: 0 }, context.parent as never);
      }
    });
  }
}

const isPool = (element: Element): boolean => is(element, 'bpmn:Participant');

const isPaste = ({ elements, hints }: Context): boolean => hints.createElementsBehavior === false && elements.some(isPool);

const findPool = (element?: Element): Element | undefined => (!element || isPool(element) ? element : findPool(element.parent as Element));

/** With the margins that the kit gives a new pool. */
function getPoolBounds(elements: Element[]): Rect {
  const { x, y, width, height } = getBBox(elements as never);
  return { x: x - 50, y: y - 20, width: width + 70, height: height + 40 };
}
