import type { Element } from 'bpmn-js/lib/model/Types';
import { AbstractEmitter } from '../../../base/AbstractEmitter';
import type { BpmnModelerComponentAdapter } from '../modeler/BpmnModelerComponentAdapter';
import type { BpmnElement, BpmnElementOf } from '../shared/elements/BpmnElement';
import { BpmnElementKind } from '../shared/elements/BpmnElementKind';
import { castElement } from '../shared/elements/castElement';
import { castDefinitionToBpmnElement } from '../shared/elements/castUndrawnElement';

interface ElementAccessEvents {
  EVENT_BPMN_ELEMENT_ID_UPDATED: [previousId: string, id: string];
}

/** The elements of one diagram, as they are at the moment of the call. */
export class BpmnDocumentElementAccess extends AbstractEmitter<ElementAccessEvents> {
  constructor(private readonly adapter: BpmnModelerComponentAdapter) {
    super();
    adapter.on('EVENT_BPMN_ADAPTER_ID_CHANGED', (previousId, id) => this.emit('EVENT_BPMN_ELEMENT_ID_UPDATED', [previousId, id]));
  }

  /** Also by what is not drawn, such as a message or a process. */
  isIdTaken(id: string): boolean {
    return Boolean(this.adapter.getModdle().ids.assigned(id));
  }

  getById(id: string): BpmnElement | null {
    const element = this.adapter.getElementRegistry().get(id) as Element | undefined;
    return element ? castElement(element) : null;
  }

  /** Labels are elements too, what holds all the others is not. */
  getAllElements(): BpmnElement[] {
    const elements = this.adapter.getElementRegistry().filter(({ parent }) => Boolean(parent));
    return (elements as Element[]).map(castElement);
  }

  /** What stands for whole processes. One that a pool shows is the `process` of the pool. */
  getByType<Kind extends BpmnElementKind.Definition | BpmnElementKind.Participant | BpmnElementKind.Process>(
    kind: Kind,
  ): BpmnElementOf<Kind>[] {
    if (kind === BpmnElementKind.Definition)
      return [castDefinitionToBpmnElement(this.adapter.getDefinitions())] as BpmnElement[] as BpmnElementOf<Kind>[];
    const elements = this.adapter.getElementRegistry().filter((element) => (element as Element).type === `bpmn:${kind}`);
    return (elements as Element[]).map((element) => castElement(element) as BpmnElementOf<Kind>);
  }

  updateId(elementId: string, id: string): void {
    const element = this.adapter.getElementRegistry().get(elementId) as Element;
    this.adapter.getModeling().updateProperties(element, { id });
  }
}
