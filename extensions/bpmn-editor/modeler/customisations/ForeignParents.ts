import type BpmnFactory from 'bpmn-js/lib/features/modeling/BpmnFactory';
import BpmnUpdater from 'bpmn-js/lib/features/modeling/BpmnUpdater';
import type { Connection, Element, ModdleElement, Parent, Shape } from 'bpmn-js/lib/model/Types';
import { is, isAny } from 'bpmn-js/lib/util/ModelUtil';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type CroppingConnectionDocking from 'diagram-js/lib/layout/CroppingConnectionDocking';
import { remove } from 'diagram-js/lib/util/Collections';
import { findReferences, getBpmnRootElement } from '../../shared/elements/businessObjects';

/** Where the data of a process stand: in a list, and in sets that refer to them. */
const processData = {
  'bpmn:DataInput': ['dataInputs', 'inputSets', 'dataInputRefs'],
  'bpmn:DataOutput': ['dataOutputs', 'outputSets', 'dataOutputRefs'],
} as const;

const beforeAll = 3000;

/**
 * Other programs draw what the kit never does: the data that go into a process and come out of it, and the contents of a process whose pool
 * is not shown, or that a call activity shows. With this, all of them stay in their own process while they are moved, deleted and brought back.
 */
export class ForeignParents extends BpmnUpdater {
  /** Where an element stands in the XML, and what holds it on the canvas there. */
  private readonly places = new WeakMap<ModdleElement, { home: ModdleElement; drawnIn?: ModdleElement }>();
  /** What can't hold elements in the XML → the process whose elements it shows. */
  private readonly guests = new WeakMap<ModdleElement, ModdleElement>();

  constructor(eventBus: EventBus, bpmnFactory: BpmnFactory, connectionDocking: CroppingConnectionDocking) {
    super(eventBus, bpmnFactory, connectionDocking);
    eventBus.on('bpmnElement.added', ({ element: { businessObject, parent } }: { element: Element }) => {
      const home: ModdleElement = businessObject.$parent;
      const drawnIn: ModdleElement | undefined = parent?.businessObject;
      this.places.set(businessObject, { home, drawnIn });
      if (isAny(drawnIn, ['bpmn:Collaboration', 'bpmn:CallActivity']) && is(home, 'bpmn:Process')) this.guests.set(drawnIn!, home);
    });
    // the kit looks for a pool around the lane on which something is put down
    this.preExecute('shape.create', beforeAll, ({ context }: { context: { shape: Shape; parent: Parent } }) => {
      context.parent = findHolder(context.parent, context.shape);
    });
    this.preExecute('elements.move', beforeAll, ({ context }: { context: { shapes: Shape[]; newParent?: Parent } }) => {
      context.newParent &&= findHolder(context.newParent, context.shapes[0]!);
    });
  }

  /** A deleted line keeps what the file says of its ends, for an undo. */
  override updateDiConnection(connection: Connection, source: Element | null, target: Element | null): void {
    if (source && target) super.updateDiConnection(connection, source, target);
  }

  /** When an element could not be created, it is taken back before it had a place. */
  override updateDiParent(drawing: ModdleElement, plane: ModdleElement | null): void {
    if (drawing.$parent || plane) super.updateDiParent(drawing, plane!);
  }

  override updateSemanticParent(element: ModdleElement, newParent: ModdleElement | null, visualParent?: ModdleElement): void {
    const { home, drawnIn } = this.places.get(element) ?? {};
    // the kit deletes a data object with each of its references
    if (!home && !newParent && is(element, 'bpmn:DataObject') && findReferences(getBpmnRootElement(element), element).length > 0) return;
    if (home && element.$type in processData) {
      moveProcessData(element, home, newParent !== null);
    } else if (home && newParent && newParent === drawnIn) {
      // the kit looks for the list in which a lane stands
      if (element.$parent !== home) super.updateSemanticParent(element, is(home, 'bpmn:LaneSet') ? home.$parent : home, visualParent!);
    } else {
      const guest = newParent && isAny(element, ['bpmn:FlowElement', 'bpmn:Lane']) && this.guests.get(newParent);
      super.updateSemanticParent(element, guest || newParent!, visualParent!);
    }
  }
}

/** A lane without a pool holds only lanes: everything else lies on the canvas, and can leave the lane again. */
function findHolder(parent: Parent, shape: Shape): Parent {
  return is(parent, 'bpmn:Lane') && !is(shape, 'bpmn:Lane') ? findHolder(parent.parent as Parent, shape) : parent;
}

function moveProcessData(element: ModdleElement, specification: ModdleElement, isDrawn: boolean): void {
  const [list, sets, references] = processData[element.$type as keyof typeof processData];
  const places: ModdleElement[][] = [specification.get(list), ...specification.get(sets).map((set: ModdleElement) => set.get(references))];
  if (!isDrawn) for (const place of places) remove(place, element);
  else if (!element.$parent) for (const place of places.slice(0, 2)) place.push(element);
  element.$parent = isDrawn ? specification : null;
}
