import UpdateFlowNodeRefsHandler from 'bpmn-js/lib/features/modeling/cmd/UpdateFlowNodeRefsHandler';
import UpdatePropertiesHandler from 'bpmn-js/lib/features/modeling/cmd/UpdatePropertiesHandler';
import Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { Shape } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';

/** The kit's commands, two of them without what they break in diagrams of other programs. */
export class DiagramModeling extends Modeling {
  override getHandlers(): object {
    return { ...super.getHandlers(), 'element.updateProperties': PropertiesHandler, 'lane.updateRefs': LanesHandler };
  }
}

class PropertiesHandler extends UpdatePropertiesHandler {
  /** The kit measures the label again whatever has changed. A new name does this anyway. */
  override postExecute(): void {}
}

class LanesHandler extends UpdateFlowNodeRefsHandler {
  /** The kit knows the lanes of a pool or a process. Beside pools, those of processes without one lie directly on the canvas. */
  override execute(context: { flowNodeShapes: Shape[] }) {
    context.flowNodeShapes = context.flowNodeShapes.map(withProcess);
    return super.execute(context);
  }
}

function withProcess(shape: Shape): Shape {
  const { parent, businessObject } = shape;
  if (!parent || !is(parent, 'bpmn:Collaboration')) return shape;
  return Object.create(shape, { parent: { value: Object.create(parent, { businessObject: { value: businessObject.$parent } }) } });
}
