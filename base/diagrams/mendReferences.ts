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

/** Whatever a diagram claims to show: it shows its pools, else a process. */
export function mendDiagrams({ diagrams = [], rootElements = [] }: ModdleElement): void {
  const isShowable = (element?: ModdleElement) => element?.$instanceOf('bpmn:Collaboration') || element?.$instanceOf('bpmn:Process');
  for (const { plane } of diagrams) {
    const pool = plane?.planeElement?.find(({ bpmnElement }: ModdleElement) => bpmnElement?.$type === 'bpmn:Participant');
    if (pool) plane.bpmnElement = pool.bpmnElement.$parent;
    else if (plane && !isShowable(plane.bpmnElement) && !plane.bpmnElement?.$instanceOf('bpmn:SubProcess'))
      plane.bpmnElement = rootElements.find(isShowable);
  }
}
