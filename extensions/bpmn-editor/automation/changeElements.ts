/*
 * Changes a BPMN diagram on behalf of automation commands: adds, connects, retypes, removes and
 * moves its elements. An operation looks up the elements it is given by id, checks with the
 * bpmn-js rules or with its own tests whether the change fits, and throws before it alters
 * anything. Where a change takes several commands, such as drawing a shape and naming it, they run
 * together in runAsOneStep. The results are small plain records, not the diagram's own elements.
 */
import type ElementFactory from 'bpmn-js/lib/features/modeling/ElementFactory';
import type BpmnReplace from 'bpmn-js/lib/features/replace/BpmnReplace';
import type BpmnRules from 'bpmn-js/lib/features/rules/BpmnRules';
import type { Connection, Element, ModdleElement, Parent, Shape } from 'bpmn-js/lib/model/Types';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { findElement } from './findElement';
import { placeAfter, placeAtEnd, placeInLane } from './placement';

/** A new element is connected with the one that it follows when both are of these. */
const connectable =
  /^bpmn:((User|Service|Script|Send|Receive|Manual|BusinessRule)?Task|CallActivity|SubProcess|(Exclusive|Parallel|Inclusive|Complex|EventBased)Gateway|(Start|End|IntermediateThrow|IntermediateCatch|Boundary)Event)$/;

/**
 * Height left free between the lowest pool and a new one below it.
 */
const poolGap = 30;

/**
 * A lane takes precedence over the neighbour for both container and position, while the neighbour
 * still gets connected. After a task at x 100 that is 100 wide, the centre of the new element
 * comes to 100 + 100 + 80 = 280, on the centre line of the task.
 */
export function add(diagram: BpmnDocumentModel, type: string, name?: string, afterElementId?: string, laneId?: string): object {
  const { bpmnComponentAdapter: adapter } = diagram;
  const elements = getAll(diagram);
  const previous = elements.find(({ id }) => id === afterElementId);
  const lane = laneId === undefined ? undefined : findLane(elements, laneId);
  // Without a lane the place depends on the neighbour, so an unknown id has to fail. With a lane,
  // an unknown neighbour merely means that no connection is drawn.
  if (afterElementId !== undefined && !lane) findElement(diagram, afterElementId);
  const container = findContainer(elements, lane ?? previous);
  const position = lane ? placeInLane(lane, elements) : previous ? placeAfter(previous) : placeAtEnd(elements);

  // The factory only builds the shape. It joins the diagram with createShape of the modeling
  // below, so a refusal before that leaves nothing behind.
  const shape = adapter.getModelerComponentByName<ElementFactory>('elementFactory').createShape({ type }) as Shape;
  assertCanStandAlone(type);
  if (!adapter.getModelerComponentByName<BpmnRules>('bpmnRules').canCreate(shape, container as Shape, undefined as never, position))
    throw new Error(`An element of type '${type}' can't be placed in '${container.id}'.`);
  adapter.runAsOneStep(() => {
    adapter.getModeling().createShape(shape, position, container);
    setName(diagram, shape, name);
    // Comes after createShape, because a connection needs both of its ends in the diagram.
    if (previous && connectable.test(previous.type) && connectable.test(type)) adapter.getModeling().connect(previous, shape);
  });
  // Position is that of the top left corner after the change, not the centre that was asked for.
  return { id: shape.id, type: shape.type, name, x: shape.x, y: shape.y };
}

/** A diagram with one pool has the pool that is asked for: it only gets the name. */
export function addParticipant(diagram: BpmnDocumentModel, name?: string): object {
  const { bpmnComponentAdapter: adapter } = diagram;
  const pools = getAll(diagram).filter(isPool) as Shape[];
  if (pools.length === 1) {
    setName(diagram, pools[0]!, name);
    return describeFrame(pools[0]!, name);
  }
  const pool = adapter.getModelerComponentByName<ElementFactory>('elementFactory').createParticipantShape({ isExpanded: true }) as Shape;
  // The lower edge of the lowest pool.
  const lowestEdge = Math.max(...pools.map(({ y, height }) => y + height)); // minus infinity without pools
  adapter.runAsOneStep(() => {
    const root = adapter.getCanvas().getRootElement() as Parent;
    // The position is a centre, hence half the height. With a lowest edge of 500 and a new pool
    // 250 high, y is 500 + 30 + 125 = 655. Without pools the 200 wins over minus infinity.
    adapter.getModeling().createShape(pool, { x: 400, y: Math.max(200, lowestEdge + poolGap + pool.height / 2) }, root);
    setName(diagram, pool, name);
  });
  return describeFrame(pool, name);
}

export function addLane(diagram: BpmnDocumentModel, targetId?: string, location: 'bottom' | 'top' = 'bottom', name?: string): object {
  const { bpmnComponentAdapter: adapter } = diagram;
  const target = targetId === undefined ? getAll(diagram).find(isPool) : findElement(diagram, targetId);
  // Reached only without a targetId, since findElement throws by itself for an unknown one.
  if (!target) throw new Error('No Participant found in the diagram. Add a Participant first.');
  if (!isPool(target) && !isLane(target)) throw new Error(`A lane can only be added to a participant or a lane: '${targetId}' is neither.`);
  // Set inside the callback and read after it, which relies on runAsOneStep calling it at once.
  let lane!: Shape;
  adapter.runAsOneStep(() => {
    lane = adapter.getModeling().addLane(target as Shape, location) as Shape;
    setName(diagram, lane, name);
  });
  return describeFrame(lane, name);
}

export function connect(diagram: BpmnDocumentModel, sourceId: string, targetId: string, name?: string): object {
  const { bpmnComponentAdapter: adapter } = diagram;
  const source = findElement(diagram, sourceId, 'Source element');
  const target = findElement(diagram, targetId, 'Target element');
  // Asked beforehand because connect, when given no attributes, takes the kind of connection from
  // the same rules and draws nothing if they allow none.
  if (!adapter.getModelerComponentByName<BpmnRules>('bpmnRules').canConnect(source, target, undefined as never))
    throw new Error(
      `'${sourceId}' (${source.type}) can't be connected to '${targetId}' (${target.type}): BPMN allows no connection there.`,
    );
  let connection!: Connection;
  adapter.runAsOneStep(() => {
    connection = adapter.getModeling().connect(source, target) as Connection;
    setName(diagram, connection, name);
  });
  return { id: connection.id, type: connection.type, sourceId: source.id, targetId: target.id, name };
}

export function changeType(diagram: BpmnDocumentModel, elementId: string, newType: string): object {
  const { bpmnComponentAdapter: adapter } = diagram;
  const element = findPart(diagram, elementId) as Shape;
  assertCanStandAlone(newType);
  // Follows inheritance: a user task or a gateway counts, a flow or a pool does not.
  const isFlowNode = (object: ModdleElement) => object.$instanceOf('bpmn:FlowNode');
  // A label shares the business object of its target, so that check alone would let it pass. The
  // new type is instantiated merely to ask for its ancestry; the object never enters the diagram.
  if (element.labelTarget || element.host || !isFlowNode(element.businessObject) || !isFlowNode(adapter.getModdle().create(newType)))
    throw new Error(`'${elementId}' (${element.type}) can't become an element of type '${newType}'.`);
  const replace = adapter.getModelerComponentByName<BpmnReplace>('bpmnReplace');
  // The kit puts a new element in the place of the old one, so id and type are read from what it
  // returns.
  const { id, type } = replace.replaceElement(element, { type: newType } as never) as Element;
  return { id, type };
}

export function remove(diagram: BpmnDocumentModel, elementId: string): object {
  diagram.bpmnComponentAdapter.getModeling().removeElements([findPart(diagram, elementId)]);
  return { success: true, elementId };
}

/**
 * Takes the new top left corner, while the kit wants an offset: from x 100 to x 150 gives a delta
 * of 50.
 */
export function move(diagram: BpmnDocumentModel, elementId: string, x: number, y: number): object {
  const element = findPart(diagram, elementId) as Shape;
  // Connections follow their ends, and lanes divide up their pool.
  if ('waypoints' in element || isLane(element)) throw new Error(`'${elementId}' (${element.type}) has its place between others.`);
  const delta = { x: x - element.x, y: y - element.y };
  // An element that is already there causes no command, and so no step to undo.
  if (delta.x !== 0 || delta.y !== 0) {
    const { bpmnComponentAdapter: adapter } = diagram;
    const centre = { x: x + element.width / 2, y: y + element.height / 2 };
    // For an attached event the rules judge its future centre. One that is 36 wide and goes to x
    // 182 is tested at x 200. If it still sits on its host, it has to be moved with `attach`, or
    // it would come loose.
    const staysAttached =
      element.host &&
      adapter.getModelerComponentByName<BpmnRules>('bpmnRules').canAttach([element], element.host as Shape, undefined as never, centre);
    if (staysAttached) adapter.getModeling().moveElements([element], delta, element.host as Shape, { attach: true });
    else adapter.getModeling().moveElements([element], delta);
  }
  const moved = findElement(diagram, elementId) as Shape; // an event that leaves its host becomes another one
  return { id: moved.id, x: moved.x, y: moved.y };
}

const getAll = ({ bpmnComponentAdapter }: BpmnDocumentModel) => bpmnComponentAdapter.getElementRegistry().getAll() as Element[];

const isPool = ({ type }: Element): boolean => type === 'bpmn:Participant';
const isLane = ({ type }: Element): boolean => type === 'bpmn:Lane';

/** What holds all others can't be moved, replaced or removed. */
function findPart(diagram: BpmnDocumentModel, elementId: string): Element {
  const element = findElement(diagram, elementId);
  // The root is the one element without a parent.
  if (!element.parent) throw new Error(`'${elementId}' is the whole diagram, not an element of it.`);
  return element;
}

function findLane(elements: Element[], laneId: string): Shape {
  const lane = elements.find(({ id }) => id === laneId);
  if (lane) return lane as Shape;
  const ids = elements.filter(isLane).map(({ id }) => id);
  throw new Error(`Lane with id '${laneId}' not found. Available lanes: [${ids.join(', ')}]`);
}

/** That of the neighbour, or the first pool or process. Lanes hold nothing themselves. */
function findContainer(elements: Element[], neighbour?: Element): Parent {
  // A pool is itself the container, other neighbours lead to their parent, and a root without
  // parent stands for itself. From a nested lane the loop climbs through the outer lanes up to the
  // pool.
  let container = neighbour && !isPool(neighbour) && neighbour.parent ? (neighbour.parent as Element) : neighbour;
  while (container && isLane(container)) container = container.parent as Element;
  container ??= elements.find(isPool) ?? elements.find(({ type }) => type === 'bpmn:Process');
  if (!container) throw new Error('No Process or Participant found in the BPMN diagram');
  return container as Parent;
}

/** The kit would draw a box for each of them, and the file would be no valid diagram. */
function assertCanStandAlone(type: string): void {
  // Tests the end of the name, so that one word covers sequence and message flows alike.
  if (/(Flow|Association|BoundaryEvent|Lane)$/.test(type)) throw new Error(`An element of type '${type}' can't stand by itself.`);
}

/**
 * An omitted name leaves the present one untouched.
 */
function setName({ elements }: BpmnDocumentModel, element: Element, name?: string): void {
  if (name !== undefined) elements.setElementProperty(element.id, 'name', name);
}

const describeFrame = ({ id, type, x, y, width, height }: Shape, name?: string) => ({ id, type, name, x, y, width, height });
