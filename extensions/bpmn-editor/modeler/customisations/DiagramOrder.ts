import BpmnOrderingProvider from 'bpmn-js/lib/features/ordering/BpmnOrderingProvider';
import type { Element } from 'bpmn-js/lib/model/Types';
import { is, isAny } from 'bpmn-js/lib/util/ModelUtil';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';

interface OrderedElement extends Omit<Element, 'parent'> {
  /** The kit keeps it once it has looked it up. */
  order?: { level: number; containers?: string[] };
  parent?: OrderedElement;
}

interface Ordering {
  parent: OrderedElement;
  index: number;
}

/**
 * Finds the place of an element among its neighbours by the kit's own rule. For each element the kit asks a slow helper about each neighbour,
 * a third of the time in which a large pool moves. It also wants a pool or a process around every flow, and beside pools, the flows of
 * processes without one lie directly on the canvas.
 */
export class DiagramOrder extends BpmnOrderingProvider {
  constructor(eventBus: EventBus, canvas: Canvas) {
    super(eventBus, canvas);
    const { getOrdering } = this;
    this.getOrdering = (element: OrderedElement, newParent: OrderedElement) => {
      // a pool that moves stays below what a file has drawn on it out of another one
      const poolIndex = is(element as never, 'bpmn:Participant') ? newParent.children.indexOf(element as never) : -1;
      if (poolIndex >= 0) return { parent: newParent, index: poolIndex };
      // lies on top of all when the file is opened again; a hidden one waits in a copied sub-process, and is shown with its contents
      const isDataFlow = is(element as never, 'bpmn:DataAssociation') && !element.hidden;
      const parent = isDataFlow ? undefined : findContainer(element, newParent);
      if (isDataFlow || (!parent && is(element as never, 'bpmn:SequenceFlow')))
        return { parent: canvas.findRoot(newParent as never), index: -1 };
      return (parent && findOrdering(element, parent)) ?? getOrdering(element, newParent);
    };
  }
}

function findContainer({ order }: OrderedElement, parent?: OrderedElement): OrderedElement | undefined {
  const containers = order?.containers ?? ['bpmn:Participant', 'bpmn:FlowElementsContainer'];
  if (order && !order.containers) return parent;
  for (let container = parent; container; container = container.parent) if (isAny(container as never, containers)) return container;
  return undefined;
}

/** Null where the kit has not looked everything up yet, and for what lies on top of all. */
function findOrdering(element: OrderedElement, parent: OrderedElement): Ordering | null {
  const { order, labelTarget } = element;
  if (!order || labelTarget || is(element as never, 'bpmn:TextAnnotation')) return null;
  const children = parent.children as OrderedElement[];
  // whether it is a label comes last: this takes long to read
  const index = children.findIndex((child) => !(child.order && child.order.level <= order.level) && !child.labelTarget);
  if (index < 0) return { parent, index };
  if (!children[index]!.order) return null;
  const isBehind = children.lastIndexOf(element, index) >= 0;
  return { parent, index: isBehind ? index - 1 : index };
}
