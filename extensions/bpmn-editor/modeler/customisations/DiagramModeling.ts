import UpdateFlowNodeRefsHandler from 'bpmn-js/lib/features/modeling/cmd/UpdateFlowNodeRefsHandler';
import UpdatePropertiesHandler from 'bpmn-js/lib/features/modeling/cmd/UpdatePropertiesHandler';
import Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { Element, ModdleElement, Shape } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import { xor } from 'es-toolkit';

interface LanesChange {
  flowNodeShapes: Shape[];
  laneShapes: Shape[];
  updates?: LanesUpdate[];
}

/** Of one element. */
interface LanesUpdate {
  remove: ModdleElement[];
  add: ModdleElement[];
}

/** What the kit keeps to itself. */
interface Internals {
  _computeUpdates(flowNodeShapes: Shape[], laneShapes: Shape[]): LanesUpdate[];
}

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
  static readonly $inject = ['eventBus', 'elementRegistry'];

  /** What stands in a lane beside the sub-process that holds it, as some programs have it. The kit would take it out. */
  private readonly listed = new WeakSet<ModdleElement>();

  constructor(
    eventBus: EventBus,
    private readonly elementRegistry: ElementRegistry,
  ) {
    super();
    eventBus.on('import.render.complete', () => {
      for (const { businessObject } of elementRegistry.getAll() as Element[]) {
        const { $parent, lanes } = businessObject;
        if (lanes?.length && is($parent, 'bpmn:SubProcess') && !$parent.laneSets) this.listed.add(businessObject);
      }
    });
  }

  override execute(context: LanesChange) {
    context.updates ??= this.findUpdates(context);
    return super.execute(context);
  }

  private findUpdates({ flowNodeShapes, laneShapes }: LanesChange): LanesUpdate[] {
    const shapes = flowNodeShapes.map((shape) => withProcess(this.listed.has(shape.businessObject) ? this.withSubProcess(shape) : shape));
    const updates = (this as unknown as Internals)._computeUpdates(shapes, laneShapes);
    return updates.filter(({ remove, add }) => xor(remove, add).length > 0); // the kit puts also what stays at the end of its lane's list
  }

  /** As if it stood where the sub-process around it stands. */
  private withSubProcess(shape: Shape): Shape {
    return Object.create(this.findOutermost(shape), { businessObject: { value: shape.businessObject } });
  }

  /** Only the sub-process around all others has a place in the lanes. It may be collapsed, with its contents on another plane. */
  private findOutermost(shape: Shape): Shape {
    const { parent } = shape;
    const outer = is(parent, 'bpmn:SubProcess') && (this.elementRegistry.get(parent!.businessObject.id) as Shape | undefined);
    return outer ? this.findOutermost(outer) : shape;
  }
}

/** The kit knows the lanes of a pool or a process. Beside pools, those of processes without one lie directly on the canvas. */
function withProcess(shape: Shape): Shape {
  const { parent, businessObject } = shape;
  if (!parent || !is(parent, 'bpmn:Collaboration')) return shape;
  return Object.create(shape, { parent: { value: Object.create(parent, { businessObject: { value: businessObject.$parent } }) } });
}
