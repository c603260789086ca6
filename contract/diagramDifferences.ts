/** An element with what belongs to it, as plain fields. References are the ids of other elements. */
export interface ElementRecord {
  $type: string;
  [field: string]: unknown;
}

export interface ChangedElement {
  /** In the later version. */
  model: ElementRecord;
  /** By the name of the attribute; each entry of a list is one for itself, such as "documentation[0]". What a version lacks is undefined. */
  attrs: Record<string, { oldValue?: unknown; newValue?: unknown }>;
}

/** How two versions of a diagram differ, by the ids of the elements. One whose id has changed goes by the new one. */
export interface BpmnDiffingResult {
  _added: Record<string, ElementRecord>;
  _removed: Record<string, ElementRecord>;
  /** Place, size or colours. */
  _layoutChanged: Record<string, ElementRecord>;
  _changed: Record<string, ChangedElement>;
}
