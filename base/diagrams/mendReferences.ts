import type { ModdleElement } from 'bpmn-js/lib/model/Types';

export interface ReadReferences {
  elementsById: Record<string, ModdleElement>;
  references: { id: string }[];
}

/** Some programs name an element together with the prefix of the file's own namespace. */
export function mendReferences({ elementsById, references }: ReadReferences): void {
  for (const reference of references) {
    const [, localId] = /^[^:]+:(.+)$/.exec(reference.id) ?? [];
    if (localId && !elementsById[reference.id] && elementsById[localId]) reference.id = localId;
  }
}

/**
 * Whatever a diagram claims to show: it shows its pools, else a process. Some programs give all diagrams of a file to the same pools. Some also
 * leave out that a sub-process is expanded, and draw its contents inside it.
 */
export function mendDiagrams({ diagrams = [], rootElements = [] }: ModdleElement): void {
  const isShowable = (element?: ModdleElement) => element?.$instanceOf('bpmn:Collaboration') || element?.$instanceOf('bpmn:Process');
  const planes: ModdleElement[] = diagrams.flatMap(({ plane }: ModdleElement) => plane ?? []);
  const claims = planes.map(({ bpmnElement }) => bpmnElement);
  for (const plane of planes) {
    const drawings: ModdleElement[] = plane.planeElement ?? [];
    const pool = drawings.find(({ bpmnElement }) => bpmnElement?.$type === 'bpmn:Participant');
    const process = drawings.map(({ bpmnElement }) => bpmnElement?.$parent).find((parent) => parent?.$type === 'bpmn:Process');
    const isShared = claims.indexOf(plane.bpmnElement) !== claims.lastIndexOf(plane.bpmnElement);
    if (pool) plane.bpmnElement = pool.bpmnElement.$parent;
    else if (isShared && process) plane.bpmnElement = process;
    else if (!isShowable(plane.bpmnElement) && !plane.bpmnElement?.$instanceOf('bpmn:SubProcess'))
      plane.bpmnElement = rootElements.find(isShowable);
    for (const drawing of drawings) {
      const { bpmnElement, bounds, isExpanded } = drawing;
      if (isExpanded !== undefined || !bounds || !bpmnElement?.$instanceOf('bpmn:SubProcess')) continue;
      const isShown = (inner: ModdleElement) =>
        inner.bpmnElement?.$parent === bpmnElement && inner.bounds && isWithin(inner.bounds, bounds);
      if (drawings.some(isShown)) drawing.isExpanded = true;
    }
  }
}

const isWithin = (inner: ModdleElement, outer: ModdleElement): boolean =>
  inner.x > outer.x &&
  inner.y > outer.y &&
  inner.x + inner.width < outer.x + outer.width &&
  inner.y + inner.height < outer.y + outer.height;
