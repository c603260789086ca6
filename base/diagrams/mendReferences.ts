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

/** Whatever the first diagram claims to show: it shows its pools, else a process. */
export function mendDiagrams({ diagrams: [{ plane = null } = {}] = [], rootElements = [] }: ModdleElement): void {
  if (!plane) return;
  const pool = plane.planeElement?.find(({ bpmnElement }: ModdleElement) => bpmnElement?.$type === 'bpmn:Participant');
  const isShowable = (element?: ModdleElement) => element?.$instanceOf('bpmn:Collaboration') || element?.$instanceOf('bpmn:Process');
  if (pool) plane.bpmnElement = pool.bpmnElement.$parent;
  else if (!isShowable(plane.bpmnElement) && !plane.bpmnElement?.$instanceOf('bpmn:SubProcess'))
    plane.bpmnElement = rootElements.find(isShowable);
}
