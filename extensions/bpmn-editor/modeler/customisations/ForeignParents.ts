import BpmnUpdater from 'bpmn-js/lib/features/modeling/BpmnUpdater';
import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import { remove } from 'diagram-js/lib/util/Collections';

/** Where the data of a process stand: in a list, and in sets that refer to them. */
const processData = {
  'bpmn:DataInput': ['dataInputs', 'inputSets', 'dataInputRefs'],
  'bpmn:DataOutput': ['dataOutputs', 'outputSets', 'dataOutputRefs'],
} as const;

/**
 * Other programs draw what the kit never does: the data that go into a process and come out of it, and the contents of a process whose pool
 * is not shown. Without this, deleting them or undoing that fails halfway.
 */
export class ForeignParents extends BpmnUpdater {
  /** Where an element stood in the XML at first. */
  private readonly homes = new WeakMap<ModdleElement, ModdleElement>();

  override updateSemanticParent(element: ModdleElement, newParent: ModdleElement | null, visualParent?: ModdleElement): void {
    if (element.$parent && !this.homes.has(element)) this.homes.set(element, element.$parent);
    const home = this.homes.get(element);
    if (home && element.$type in processData) {
      moveProcessData(element, home, newParent !== null);
    } else if (home && is(newParent, 'bpmn:Collaboration') && (is(element, 'bpmn:FlowElement') || is(element, 'bpmn:Lane'))) {
      super.updateSemanticParent(element, is(home, 'bpmn:LaneSet') ? home.$parent : home, visualParent!);
    } else {
      super.updateSemanticParent(element, newParent!, visualParent!);
    }
  }
}

function moveProcessData(element: ModdleElement, specification: ModdleElement, isDrawn: boolean): void {
  const [list, sets, references] = processData[element.$type as keyof typeof processData];
  const places: ModdleElement[][] = [specification.get(list), ...specification.get(sets).map((set: ModdleElement) => set.get(references))];
  if (!isDrawn) for (const place of places) remove(place, element);
  else if (!element.$parent) for (const place of places.slice(0, 2)) place.push(element);
  element.$parent = isDrawn ? specification : null;
}
