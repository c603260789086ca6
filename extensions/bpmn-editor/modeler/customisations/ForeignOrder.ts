import BpmnOrderingProvider from 'bpmn-js/lib/features/ordering/BpmnOrderingProvider';
import type { Element } from 'bpmn-js/lib/model/Types';
import { is, isAny } from 'bpmn-js/lib/util/ModelUtil';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';

/** The kit wants a pool or a process around every flow. Beside pools, those of processes without one lie directly on the canvas. */
export class ForeignOrder extends BpmnOrderingProvider {
  constructor(eventBus: EventBus, canvas: Canvas) {
    super(eventBus, canvas);
    const { getOrdering } = this;
    this.getOrdering = (element: Element, parent: Element) =>
      is(element, 'bpmn:SequenceFlow') && !hasContainer(parent)
        ? { parent: canvas.findRoot(parent as never), index: -1 }
        : getOrdering(element, parent);
  }
}

const hasContainer = (element?: Element): boolean =>
  Boolean(element) &&
  (isAny(element!, ['bpmn:Participant', 'bpmn:FlowElementsContainer']) || hasContainer(element!.parent as Element | undefined));
