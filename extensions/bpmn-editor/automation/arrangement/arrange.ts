/*
 * Computes new places for the flow nodes of the seen diagram and applies them through the modeling
 * service of bpmn-js. arrange collects the nodes of each pool, pairs notes and data with them and
 * measures the groups, all before anything moves. Then one Arrangement per pool plans positions,
 * makes the pool and its lanes large enough, moves the shapes and only then lays out the flows,
 * whose ways depend on where both ends lie. The positions map is shared by these steps, which
 * correct its y values in place.
 */
import type Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { Connection, Element, ModdleElement, Root, Shape } from 'bpmn-js/lib/model/Types';
import { isHorizontal } from 'bpmn-js/lib/util/DiUtil';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type SpaceTool from 'diagram-js/lib/features/space-tool/SpaceTool';
import type { BpmnDocumentModel } from '../../document/BpmnDocumentModel';
import type { BpmnModelerComponentAdapter } from '../../modeler/BpmnModelerComponentAdapter';
import { getCentreLine, getRightEdge, laneStart } from '../placement';
import { type Companions, findCompanions, placeCompanions } from './companions';
import { followGroups } from './groups';
import type { Positions } from './placeFlowSegments';
import { hasCollision, planPositions } from './planPositions';
import type { Nodes } from './segments';

/** Of a diagram without a pool. */
const startWithoutPool = { x: 180, y: 200 };
const poolMargin = 50;
const leastPoolWidth = 400;
/** Above and below what a lane or pool holds. */
const laneMargin = 40;

/**
 * Notes and data are left out because they get their places as companions. Pools and lanes are
 * resized instead, and groups follow their contents at the end.
 */
const unarranged = /^(label|bpmn:(Participant|Process|Lane.*|Group|TextAnnotation|Data.*))$/;

/** Lays the diagram out from left to right, each pool by itself. */
export function arrange({ bpmnComponentAdapter: adapter }: BpmnDocumentModel): object {
  const diagram = findDiagram(adapter.getCanvas());
  const elements = adapter.getElementRegistry().filter((element) => adapter.getCanvas().findRoot(element) === diagram) as Element[];
  const pools = elements.filter(({ type }) => type === 'bpmn:Participant') as Shape[];
  // Checked before the first change, so that the error leaves the diagram as it was.
  const verticalPool = pools.find((pool) => !isHorizontal(pool));
  if (verticalPool)
    throw new Error(`'${verticalPool.id}' is a vertical pool. Only what flows from left to right can be arranged: nothing was changed.`);
  const areas = (pools.length > 0 ? pools : [null]).map((pool) => ({ pool, nodes: getNodes(elements, pool) }));
  const companions = findCompanions(elements, new Map(areas.flatMap(({ nodes }) => [...nodes])));
  // Counts companions and nodes, whether or not they end up moving: pools with 4 and 3 nodes and 2
  // notes beside them give 9.
  const arranged = areas.reduce((count, { nodes }) => count + nodes.size, companions.size);
  if (arranged === 0) return { success: true, message: 'No elements to arrange' };
  const surroundAgain = followGroups(elements, adapter.getModeling());
  // Growing one pool can push another down, so each Arrangement reads its pool's place when its
  // turn comes. The groups come last because they need the final places.
  adapter.runAsOneStep(() => {
    for (const { pool, nodes } of areas) if (nodes.size > 0) new Arrangement(adapter, elements, companions, pool).run(nodes);
    surroundAgain();
  });
  return { success: true, arranged };
}

/** The one that is seen. What lies in a collapsed subprocess has a plane of its own, which is no diagram. */
function findDiagram(canvas: Canvas, plane = canvas.getRootElement()): Root {
  // Climbs through nested planes: from B, which lies in A, to the plane of A, and from there to
  // the root on which A itself lies.
  const outerPlane = plane.type === 'bpmn:SubProcess' && canvas.findRoot(plane.businessObject.id);
  return outerPlane ? findDiagram(canvas, outerPlane) : (plane as Root);
}

/** Boundary events move with their host, and what lies in a subprocess moves with that. */
function getNodes(elements: Element[], pool: Shape | null): Nodes {
  // Connections have no x, which keeps them out.
  const nodes = (elements as Shape[]).filter(
    ({ x, type, host, parent }) =>
      x !== undefined && !unarranged.test(type) && !host && (pool ? getPool(parent as Element) === pool : isProcess(parent as Element)),
  );
  return new Map(nodes.map((node) => [node.id, node]));
}

const isProcess = (element?: Element): boolean => element?.type === 'bpmn:Process';

/** Null for what lies in a subprocess. */
function getPool(element?: Element): Element | null {
  // Climbs through nested lanes to the pool that holds them.
  if (element?.type === 'bpmn:Lane') return getPool(element.parent as Element);
  return element?.type === 'bpmn:Participant' ? element : null;
}

class Arrangement {
  private readonly modeling: Modeling;
  private readonly lanes: Shape[];

  constructor(
    private readonly adapter: BpmnModelerComponentAdapter,
    private readonly elements: Element[],
    private readonly companions: Companions,
    private readonly pool: Shape | null,
  ) {
    this.modeling = adapter.getModeling();
    // An empty flowNodeRef is still truthy, so its lane takes part; a lane without any list is
    // passed over.
    const lanes = elements.filter(({ type, businessObject }) => type === 'bpmn:Lane' && businessObject.flowNodeRef) as Shape[];
    this.lanes = lanes.filter((lane) => getPool(lane) === pool);
  }

  run(nodes: Nodes): void {
    const { pool, lanes } = this;
    const laneOfNode = this.findLanes(nodes);
    // With lanes, the centre line of the first one is provisional: fitLane replaces the y values
    // of its members and keeps x.
    const frame = lanes[0] ?? pool;
    const positions = frame
      ? planPositions(nodes, frame.x + laneStart, getCentreLine(frame))
      : planPositions(nodes, startWithoutPool.x, startWithoutPool.y);
    // Done before the pool is measured, so that companions count for its size. With lanes this
    // waits for fitLane, which first changes how the nodes lie to each other.
    if (lanes.length === 0) placeCompanions(this.companions, positions);
    if (pool) {
      // before anything moves: a node outside of its lane would belong to none
      this.setWidth(Math.max(pool.width, ...[...positions].map(([node, { x }]) => x + node.width + poolMargin - pool.x)));
      if (lanes.length === 0) this.fitPool(positions);
      for (const lane of lanes) this.fitLane(lane, new Map([...positions].filter(([node]) => laneOfNode.get(node) === lane)), positions);
    }
    for (const [node, { x, y }] of positions) {
      // The node's place is read now, since making room may have moved it already; the delta is
      // what remains. Automatic resizing is off below because pool and lanes have their sizes by
      // now.
      const delta = { x: Math.round(x) - node.x, y: Math.round(y) - node.y };
      if (delta.x !== 0 || delta.y !== 0) this.modeling.moveElements([node], delta, undefined, { autoResize: false });
    }
    const flows = this.elements.filter(({ type, parent }) => type === 'bpmn:SequenceFlow' && parent) as Connection[];
    // A flow from a boundary event counts through its host. Flows inside a subprocess drop out
    // here, as their ends are not among the nodes.
    const ownFlows = flows.filter(({ source, target }) => nodes.has(getHostId(source)) && nodes.has(getHostId(target)));
    for (const flow of ownFlows) this.modeling.layoutConnection(flow, getLayoutHints(flow));
    for (const shape of this.companions.keys())
      if (positions.has(shape))
        for (const connection of [...shape.incoming, ...shape.outgoing] as Connection[])
          this.modeling.layoutConnection(connection, { waypoints: [] });
    if (!pool) return;
    const edges = [...[...positions.keys()].map(getRightEdge), ...ownFlows.flatMap(({ waypoints }) => waypoints.map(({ x }) => x))];
    // The first call could only widen the pool; this one may also shrink it. With the pool at x
    // 160 and the furthest edge at 700, the width is 700 + 50 - 160 = 590; an edge at 480 would
    // give 370, so 400 is used. Flows count, since they can reach further right than the nodes.
    this.setWidth(Math.max(leastPoolWidth, Math.max(...edges) + poolMargin - pool.x));
  }

  /** By what the lanes refer to, else by where the node lies. */
  private findLanes(nodes: Nodes): Map<Shape, Shape> {
    const laneOfNode = new Map<Shape, Shape>();
    for (const lane of this.lanes)
      for (const { id } of lane.businessObject.flowNodeRef as ModdleElement[]) if (nodes.has(id)) laneOfNode.set(nodes.get(id)!, lane);
    for (const node of nodes.values()) {
      const line = getCentreLine(node);
      // Both borders count, so a node exactly between two lanes goes to the one found first. A
      // node in no lane stays out of the map and keeps its planned place.
      const lane = laneOfNode.get(node) ?? this.lanes.find(({ y, height }) => line >= y && line <= y + height);
      if (lane) laneOfNode.set(node, lane);
    }
    return laneOfNode;
  }

  /** All lie on the lane's middle line, unless they would cover each other: then branches keep their distance. */
  private fitLane(lane: Shape, members: Positions, positions: Positions): void {
    if (members.size === 0) return;
    // From here to the last step, y is relative to the lane's middle line: a node of height 80
    // gets -40.
    const centred: Positions = new Map([...members].map(([node, { x }]) => [node, { x, y: -node.height / 2 }]));
    const [top, bottom] = getExtent(members);
    // Moves the middle of the planned extent to 0: members between 100 and 300 come to lie between
    // -100 and 100.
    const spread: Positions = new Map([...members].map(([node, { x, y }]) => [node, { x, y: y - (top + bottom) / 2 }]));
    const row = hasCollision(centred) ? spread : centred;
    placeCompanions(this.companions, row);
    // Twice the larger side keeps the middle line in the middle: an extent from -100 to 100 needs
    // 2 * (100 + 40) = 280. A centred row without companions leaves the height alone.
    if (row === spread || row.size > members.size) this.growTo(lane, 2 * (Math.max(...getExtent(row).map(Math.abs)) + laneMargin));
    // Read after growing, which moves the middle line down.
    const line = getCentreLine(lane);
    for (const [node, { x, y }] of row) positions.set(node, { x, y: line + y });
  }

  /** Everything keeps its distance from the middle line. */
  private fitPool(positions: Positions): void {
    const pool = this.pool!;
    const line = getCentreLine(pool);
    const [top, bottom] = getExtent(positions);
    this.growTo(pool, 2 * (Math.max(line - top, bottom - line) + laneMargin));
    // The pool grows at its bottom, so its middle line sinks by half the growth: 190 more height
    // shifts everything by 95. Without growth the shift is 0.
    const shift = getCentreLine(pool) - line;
    for (const [node, { x, y }] of positions) positions.set(node, { x, y: y + shift });
  }

  /** What lies below makes room. */
  private growTo(frame: Shape, height: number): void {
    // Frames never shrink here; a fraction is rounded up so that the content still fits.
    const growth = Math.ceil(height - frame.height);
    if (growth <= 0) return;
    const spaceTool = this.adapter.getModelerComponentByName<SpaceTool>('spaceTool');
    // One unit above the bottom edge, so that the line cuts through the frame and the space tool
    // stretches it, while shapes wholly below are moved.
    const [root, start] = [this.adapter.getCanvas().getRootElement(), frame.y + frame.height - 1];
    const { movingShapes, resizingShapes } = spaceTool.calculateAdjustments(
      [root, ...this.elements] as Shape[],
      'y',
      growth as never,
      start,
    );
    spaceTool.makeSpace(movingShapes, resizingShapes, { x: 0, y: growth }, 's', start);
  }

  /** Lanes reach to the right edge of their pool. */
  private setWidth(newWidth: number): void {
    const { x, y, width, height } = this.pool!;
    // Compared after rounding, so that 600.4 against 600 causes no resize.
    const rounded = Math.round(newWidth);
    if (rounded !== width) this.modeling.resizeLane(this.pool!, { x, y, width: rounded, height }, true);
  }
}

/** No way is kept. Left to itself, the kit leads a flow that goes back straight through what lies between. */
function getLayoutHints(flow: Connection): object {
  const [source, target] = [flow.source as Shape, flow.target as Shape];
  // A flow goes back when its target ends at or before the left edge of its source. It then leaves
  // and arrives at the bottom if the source lies lower, otherwise at the top, also when both share
  // a line.
  if (source.host || getRightEdge(target) > source.x) return { waypoints: [] };
  return { waypoints: [], preferredLayouts: [getCentreLine(source) > getCentreLine(target) ? 'b:b' : 't:t'] };
}

const getHostId = (end: Connection['source']): string => (end as Shape | undefined)?.host?.id ?? end?.id ?? '';

/**
 * Needs at least one position: an empty map would give infinite bounds. fitLane returns early for
 * that reason, and arrange skips pools without nodes.
 */
function getExtent(positions: Positions): [top: number, bottom: number] {
  const places = [...positions];
  return [Math.min(...places.map(([, { y }]) => y)), Math.max(...places.map(([node, { y }]) => y + node.height))];
}
