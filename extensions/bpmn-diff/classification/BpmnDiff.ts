import { AbstractEmitter } from '../../../base/AbstractEmitter';
import { assertNotNull } from '../../../base/assertNotNull';
import type { ChangedElement, ElementRecord } from '../../../contract/diagramDifferences';
import { BpmnDiffingWorkerClient } from './BpmnDiffingWorkerClient';

export type ChangeAction = 'added' | 'deleted' | 'moved' | 'updated';

export type BpmnDiffChange = { id: string; $type: string } & (
  | { action: 'added' | 'deleted' | 'moved'; change: ElementRecord }
  | { action: 'updated'; change: ChangedElement }
);

/** Each group by the ids of its elements. */
export type BpmnDiffChanges = Record<ChangeAction, Map<string, BpmnDiffChange>>;

/** The comparison of two texts, and what became of each element. */
export class BpmnDiff extends AbstractEmitter<Record<never, []>> {
  /** Null before the first run. */
  changes: BpmnDiffChanges | null = null;
  changesById: Map<string, BpmnDiffChange[]> | null = null;
  /** These move with whatever lies in them or at their ends. */
  readonly changesRejecter: Partial<Record<ChangeAction, { $type: RegExp }>> = {
    moved: { $type: /^bpmn:(Lane|Participant|SequenceFlow)$/ },
  };

  constructor(
    readonly beforeXml: string,
    readonly afterXml: string,
  ) {
    super();
  }

  /** Fails when a text is no diagram. */
  async diff(): Promise<BpmnDiffChanges> {
    const result = await new BpmnDiffingWorkerClient().diff(this.beforeXml, this.afterXml);
    if (!result) throw new Error('The diagrams could not be compared.');
    const changes = {
      added: this.classify('added', result._added),
      moved: this.classify('moved', result._layoutChanged),
      updated: this.classify('updated', result._changed),
      deleted: this.classify('deleted', result._removed),
    };
    this.changes = changes;
    this.changesById = new Map();
    for (const [id, change] of Object.values(changes).flatMap((group) => [...group])) {
      const list = this.changesById.get(id);
      if (list) list.push(change);
      else this.changesById.set(id, [change]);
    }
    return changes;
  }

  getChanges(): BpmnDiffChanges {
    assertNotNull(this.changes, 'changes');
    return this.changes;
  }

  /** Undefined for an element without changes. */
  getChangesById(elementId: string): BpmnDiffChange[] | undefined {
    return this.changesById ? this.changesById.get(elementId) : [];
  }

  getAllChangesById(): Map<string, BpmnDiffChange[]> {
    return this.changesById ?? new Map();
  }

  /** In the order in which they are visited. */
  getAllChangedElementIds(): string[] {
    return [...this.getAllChangesById().keys()];
  }

  /** The elements that had another id before: the new one → the old one. */
  getFormerIds(): Map<string, string> {
    const updated = [...(this.changes?.updated ?? [])].map(([id, { change }]) => [id, (change as ChangedElement).attrs.id?.oldValue]);
    return new Map(updated.filter((pair): pair is [string, string] => typeof pair[1] === 'string'));
  }

  private classify(action: ChangeAction, entries: Record<string, ChangedElement | ElementRecord>): Map<string, BpmnDiffChange> {
    const rejected = this.changesRejecter[action]?.$type;
    const group = new Map<string, BpmnDiffChange>();
    for (const [id, change] of Object.entries(entries)) {
      const { $type } = (change as ChangedElement).model ?? change;
      if (!rejected?.test($type)) group.set(id, { id, action, $type, change } as BpmnDiffChange);
    }
    return group;
  }
}
