import type { Element } from 'bpmn-js/lib/model/Types';
import { AbstractEmitter } from '../../../base/AbstractEmitter';
import type { DocumentMetadata } from '../../../workbench/editors/EditorDocument';
import type { BpmnModelerComponentAdapter } from '../modeler/BpmnModelerComponentAdapter';
import type { BpmnElement, BpmnElementType } from '../shared/elements/BpmnElement';
import { castElement } from '../shared/elements/castElement';
import { getBpmnElementTypeWithFallback } from '../shared/elements/getBpmnElementType';

interface SelectionEvents {
  EVENT_BPMN_SELECTION_ELEMENTS_UPDATED: [elements: BpmnElement[]];
}

let lastKey = 0;

/** What is selected on the canvas, read anew at every call. */
export class BpmnDocumentSelection extends AbstractEmitter<SelectionEvents> {
  private readonly emptyKey = ++lastKey;
  private keyed: { element?: Element; id?: string; type?: string; key: number } = { key: 0 };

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
    const element = this.findOnlyElement();
    return element && castElement(element);
  }

  /** Without the record, for those who ask often. */
  getOnlyElementType(): BpmnElementType | null {
    const element = this.findOnlyElement();
    return element && getBpmnElementTypeWithFallback(element);
  }

  onlyElementIsType(type: BpmnElementType): boolean {
    return this.getOnlyElementType() === type;
  }

  countElements(): number {
    return this.adapter.getSelection().get().length;
  }

  /**
   * The same for one element, whatever name, id and file it gets meanwhile, and also when its diagram is read anew: who is in a field stays there.
   * No other element has it, also in a copy of the diagram, and each diagram has its own for when there is none.
   */
  getKey(): string {
    const element = this.findOnlyElement();
    if (!element) return `${this.emptyKey}`;
    const { id, type } = element;
    const { keyed } = this;
    const isSame = element === keyed.element || (id === keyed.id && type === keyed.type);
    this.keyed = { element, id, type, key: isSame ? keyed.key : ++lastKey };
    return `${this.keyed.key}`;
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

  /** Reports a selected element anew, under the id that it has now. */
  updateSelectionIfIsCurrentlySelected(previousId: string, id: string): void {
    if (this.isCurrentlySelected(previousId)) this.selectElement(id);
  }

  /** As it was when the metadata were written. */
  restore({ selection }: DocumentMetadata): void {
    if (selection) this.selectElements((selection as { id: string }[]).map(({ id }) => id));
  }

  /** A label stands for the element that it names. */
  private findOnlyElement(): Element | null {
    const [element, ...others] = this.adapter.getSelection().get() as (Element & { labelTarget?: Element })[];
    return element && others.length === 0 ? (element.labelTarget ?? element) : null;
  }
}
