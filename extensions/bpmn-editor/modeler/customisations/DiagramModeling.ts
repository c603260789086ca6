import UpdateFlowNodeRefsHandler from 'bpmn-js/lib/features/modeling/cmd/UpdateFlowNodeRefsHandler';
import UpdatePropertiesHandler from 'bpmn-js/lib/features/modeling/cmd/UpdatePropertiesHandler';
import Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import { collectLanes } from 'bpmn-js/lib/features/modeling/util/LaneUtil';
import type { Connection, ModdleElement, Shape } from 'bpmn-js/lib/model/Types';
import { isLabel } from 'bpmn-js/lib/util/LabelUtil';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import LayoutConnectionHandler from 'diagram-js/lib/features/modeling/cmd/LayoutConnectionHandler';
import UpdateWaypointsHandler from 'diagram-js/lib/features/modeling/cmd/UpdateWaypointsHandler';
import { maxBy, memoize, xor } from 'es-toolkit';
import { isWithin } from '../../../../app-kit/diagram-drawing/DiagramImporter';

interface Layout {
  connection: Connection;
  way?: Connection['waypoints'];
  cropped?: boolean;
}

interface NewWaypoints {
  connection: Connection;
  newWaypoints: Connection['waypoints'];
  hints?: { bendpointMove?: { insert: boolean } };
}

/** Of one element. */
interface LanesUpdate {
  flowNode: ModdleElement;
  remove: ModdleElement[];
  add: ModdleElement[];
}

/** The kit's commands, some of them without what they break. */
export class DiagramModeling extends Modeling {
  override getHandlers(): object {
    return {
      ...super.getHandlers(),
      'element.updateProperties': PropertiesHandler,
      'connection.layout': LayoutHandler,
      'connection.updateWaypoints': WaypointsHandler,
      'lane.updateRefs': LanesHandler,
    };
  }
}

class PropertiesHandler extends UpdatePropertiesHandler {
  /** The kit measures the label again whatever has changed. A new name does this anyway. */
  override postExecute(): void {}
}

class LayoutHandler extends LayoutConnectionHandler {
  /**
   * When the step is repeated, the kit looks for a way once more. But the steps that follow move and use the points of the first one: the flow would
   * be drawn elsewhere.
   */
  override execute(context: Layout) {
    const { connection, way } = context;
    if (!way) return super.execute(context);
    connection.waypoints = way;
    context.cropped = true; // its ends lie on the edges already
    return connection;
  }

  override revert(context: Layout) {
    context.way = context.connection.waypoints;
    return super.revert(context);
  }
}

class WaypointsHandler extends UpdateWaypointsHandler {
  /** Next to a new bend the kit looks for the place of the name. But that one may have gone again, with others that lay in one line. */
  override execute(context: NewWaypoints) {
    const { connection, newWaypoints, hints = {} } = context;
    if (hints.bendpointMove?.insert && newWaypoints.length < connection.waypoints.length) hints.bendpointMove = undefined;
    return super.execute(context);
  }
}

class LanesHandler extends UpdateFlowNodeRefsHandler {
  static readonly $inject = ['eventBus', 'elementRegistry'];

  /** What stands in a lane beside the sub-process that holds it, as some programs have it. The kit would take it out. */
  private contents: Shape[] = [];

  constructor(
    eventBus: EventBus,
    private readonly elementRegistry: ElementRegistry,
  ) {
    super();
    eventBus.on('import.render.complete', () => {
      this.contents = (elementRegistry.getAll() as Shape[]).filter(({ businessObject: { $parent, lanes } }) => {
        return lanes?.length && is($parent, 'bpmn:SubProcess') && !$parent.laneSets;
      });
    });
  }

  /** The kit takes the name of an event for one more event, which may lie in another lane. */
  _computeUpdates(flowNodeShapes: Shape[], laneShapes: Shape[]): LanesUpdate[] {
    const shapes = new Set([...flowNodeShapes, ...laneShapes.flatMap((lane) => this.findNeighbours(lane))]);
    const subProcesses = new Map(this.contents.map((shape) => [shape, this.findSubProcesses(shape)]));
    for (const [shape, around] of subProcesses) if (around.some((subProcess) => shapes.has(subProcess))) shapes.add(shape);
    const findLanes = memoize((parent: Shape) => collectLanes(parent));
    const updates = [...shapes].flatMap((shape): LanesUpdate[] => {
      if (!is(shape, 'bpmn:FlowNode') || isLabel(shape)) return [];
      const place = subProcesses.get(shape)?.at(-1) ?? shape; // only the one around all others has a place in the lanes
      const flowNode: ModdleElement = shape.businessObject;
      const remove: ModdleElement[] = [...flowNode.get('lanes')];
      const lanes = place.parent ? findLanes(place.parent as Shape) : [];
      return [{ flowNode, remove, add: findLanesAround(place, lanes, remove) }];
    });
    return updates.filter(({ remove, add }) => xor(remove, add).length > 0); // others would go to the end of their lane's list
  }

  /** All that lies in its pool, its sub-process or, in some programs, on the canvas. Of a deleted lane only its list is left. */
  private findNeighbours({ parent, businessObject }: Shape): Shape[] {
    if (is(parent, 'bpmn:Lane')) return this.findNeighbours(parent as Shape);
    return (parent?.children ?? businessObject.get('flowNodeRef').map(({ id }: ModdleElement) => this.elementRegistry.get(id))) as Shape[];
  }

  /** Around the shape, from the inside. A collapsed one has its contents on another plane. */
  private findSubProcesses({ parent }: Shape): Shape[] {
    const subProcess = is(parent, 'bpmn:SubProcess') && (this.elementRegistry.get(parent!.businessObject.id) as Shape | undefined);
    return subProcess ? [subProcess, ...this.findSubProcesses(subProcess)] : [];
  }
}

/**
 * On the border between two lanes it lies in the one that lists it, or else in the first of them. What lies in no lane of its pool stays where it is
 * listed: some programs draw lanes that do not reach the pool's end.
 */
function findLanesAround({ parent, x, y, width, height }: Shape, lanes: Shape[], listing: ModdleElement[]): ModdleElement[] {
  const isListing = ({ businessObject }: Shape) => listing.includes(businessObject);
  const sides = [-0.1, 0.1].map((step) => lanes.filter((lane) => isWithin({ x: x + step, y: y + step, width, height }, lane)));
  const around = maxBy(
    sides.filter(({ length }) => length > 0),
    (side) => side.filter(isListing).length,
  );
  const isInPool = Boolean(parent?.parent);
  return (around ?? (isInPool ? lanes.filter(isListing) : [])).map(({ businessObject }) => businessObject);
}
