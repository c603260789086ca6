import BpmnRenderer from 'bpmn-js/lib/draw/BpmnRenderer';
import type { Shape } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';

/** The kit takes every call activity for collapsed. One that shows what it calls is drawn as an expanded sub-process with a thick edge. */
export class DiagramRenderer extends BpmnRenderer {
  override drawShape(container: SVGElement, shape: Shape, attributes?: object): SVGElement {
    return super.drawShape(container, isExpandedCall(shape) ? asSubProcess(shape) : shape, attributes);
  }
}

const isExpandedCall = (shape: Pick<Shape, 'businessObject' | 'di'>): boolean =>
  is(shape, 'bpmn:CallActivity') && Boolean(shape.di.isExpanded);

function asSubProcess(shape: Shape): Shape {
  const $instanceOf = (type: string) => type !== 'bpmn:CallActivity' && (type === 'bpmn:SubProcess' || is(shape, type));
  return Object.create(shape, { businessObject: { value: Object.create(shape.businessObject, { $instanceOf: { value: $instanceOf } }) } });
}
