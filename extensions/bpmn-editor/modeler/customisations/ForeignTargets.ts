/*
 * Remembers the target of a data input association before the kit handles a connection command,
 * and puts it back afterwards, on undo as well. The map between the two steps is keyed by the
 * association, so an entry outlives single commands and serves again when the connection returns
 * to its old element.
 */
import type BpmnFactory from 'bpmn-js/lib/features/modeling/BpmnFactory';
import DataInputAssociationBehavior from 'bpmn-js/lib/features/modeling/behavior/DataInputAssociationBehavior';
import type { Element, ModdleElement } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import type EventBus from 'diagram-js/lib/core/EventBus';
import { remove } from 'diagram-js/lib/util/Collections';

interface Event {
  context: { connection: Element };
}

const commands = ['connection.create', 'connection.delete', 'connection.move', 'connection.reconnect'];
const [beforeTheKit, afterTheKit] = [2000, 500];

const isPlaceholder = ({ name }: ModdleElement) => name === '__targetRef_placeholder';

/** The kit gives every data association that it touches a placeholder as its target. This one keeps what another program had there. */
export class ForeignTargets extends DataInputAssociationBehavior {
  private readonly originals = new WeakMap<ModdleElement, { owner: ModdleElement; target: ModdleElement }>();

  constructor(eventBus: EventBus, bpmnFactory: BpmnFactory) {
    super(eventBus, bpmnFactory);
    const remember = ({ context: { connection } }: Event) => this.remember(connection.businessObject);
    const restore = ({ context: { connection } }: Event) => this.restore(connection.businessObject, connection.target?.businessObject);
    // Higher priorities run first, so the target is read at 2000, before the kit replaces it, and
    // restored at 500.
    this.executed(commands, beforeTheKit, remember);
    this.executed(commands, afterTheKit, restore);
    this.reverted(commands, afterTheKit, restore);
  }

  private remember(association: ModdleElement): void {
    const { $parent: owner, targetRef: target } = association;
    // A placeholder must not be stored, or a second command would overwrite the original with it.
    if (is(association, 'bpmn:DataInputAssociation') && target && !isPlaceholder(target))
      this.originals.set(association, { owner, target });
  }

  private restore(association: ModdleElement, owner: ModdleElement | undefined): void {
    const original = this.originals.get(association);
    // A connection without a target element has nothing to restore, but its entry stays for an
    // undo.
    if (!original || !owner) return;
    // At another element the original would point to a foreign input, so the kit's placeholder
    // stays there.
    const isOwn = original.owner === owner || owner.ioSpecification?.get('dataInputs').includes(original.target); // its type may have changed
    if (!isOwn) return;
    association.targetRef = original.target;
    const placeholder = owner.get('properties').find(isPlaceholder);
    // Other associations of the same element may share the placeholder, so it goes only with its
    // last use. This has to be checked after targetRef is set back, or this association would
    // still count.
    const isUsed = owner.get('dataInputAssociations').some(({ targetRef }: ModdleElement) => targetRef === placeholder);
    if (placeholder && !isUsed) remove(owner.get('properties'), placeholder);
  }
}
