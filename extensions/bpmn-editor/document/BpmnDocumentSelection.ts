import type { Element } from 'bpmn-js/lib/model/Types';
import { AbstractEmitter } from '../../../base/AbstractEmitter';
import type { DocumentMetadata } from '../../../workbench/editors/EditorDocument';
import type { BpmnModelerComponentAdapter } from '../modeler/BpmnModelerComponentAdapter';
import type { BpmnElement, BpmnElementType } from '../shared/elements/BpmnElement';
import { castElement } from '../shared/elements/castElement';

interface SelectionEvents {
  EVENT_BPMN_SELECTION_ELEMENTS_UPDATED: [elements: BpmnElement[]];
}

/** What is selected on the canvas, read anew at every call. */
export class BpmnDocumentSelection extends AbstractEmitter<SelectionEvents> {
  constructor(private readonly adapter: BpmnModelerComponentAdapter) {
    super();
    adapter.on('EVENT_BPMN_ADAPTER_SELECTION_CHANGED', (elements) =>
      this.emit('EVENT_BPMN_SELECTION_ELEMENTS_UPDATED', [elements.map(castElement)]),
    );
  }

  getElements(): BpmnElement[] {
    return (this.adapter.getSelection().get() as Element[]).map(castElement);
  }

  getOnlyElementOrNull(): BpmnElement | null {
    const [element, ...others] = this.getElements();
    return element && others.length === 0 ? element : null;
  }

  onlyElementIsType(type: BpmnElementType): boolean {
    return this.getOnlyElementOrNull()?.type === type;
  }

  isCurrentlySelected(elementId: string): boolean {
    return this.adapter
      .getSelection()
      .get()
      .some(({ id }) => id === elementId);
  }

  selectElement(elementId: string): void {
    this.selectElements([elementId]);
  }

  /** Skips ids that the diagram does not hold. */
  selectElements(elementIds: string[]): void {
    this.adapter.selectElements(elementIds);
  }

  /** As it was when the metadata were written. */
  restore({ selection }: DocumentMetadata): void {
    if (selection) this.selectElements((selection as { id: string }[]).map(({ id }) => id));
  }
}
