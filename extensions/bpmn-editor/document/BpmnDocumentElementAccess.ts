import type { Element, ModdleElement } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import type { BpmnModelerComponentAdapter } from '../modeler/BpmnModelerComponentAdapter';
import type { BpmnElement, BpmnElementOf } from '../shared/elements/BpmnElement';
import { BpmnElementKind } from '../shared/elements/BpmnElementKind';
import { castElement } from '../shared/elements/castElement';
import { castDefinitionToBpmnElement } from '../shared/elements/castUndrawnElement';
import { describeChange, describeDefinitionId } from './describeChange';
import { ElementExtensionAccess } from './ElementExtensionAccess';
import type { ElementPropertyChange } from './ElementPropertyChanges';
import { readElementProperty } from './readElementProperty';

export interface ElementColors {
  backgroundColor?: string;
  borderColor?: string;
}

/** The elements of one diagram: read as they are at the moment of the call, and changed in steps of which each can be undone. */
export class BpmnDocumentElementAccess extends ElementExtensionAccess {
  constructor(adapter: BpmnModelerComponentAdapter) {
    super(adapter);
    adapter.on('EVENT_BPMN_ADAPTER_ID_CHANGED', (previousId, id) => this.emit('EVENT_BPMN_ELEMENT_ID_UPDATED', [previousId, id]));
    adapter.on('EVENT_BPMN_ADAPTER_FORM_FIELD_ID_CHANGED', (...ids) => this.emit('EVENT_BPMN_FORM_FIELD_ID_UPDATED', ids));
  }

  getDefinition(): ModdleElement {
    return this.adapter.getDefinitions();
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
      return [castDefinitionToBpmnElement(this.getDefinition())] as BpmnElement[] as BpmnElementOf<Kind>[];
    const elements = this.adapter.getElementRegistry().filter((element) => (element as Element).type === `bpmn:${kind}`);
    return (elements as Element[]).map((element) => castElement(element) as BpmnElementOf<Kind>);
  }

  /** Of the diagram that is seen; null where pools show the processes. */
  findShownProcess(): BpmnElementOf<BpmnElementKind.Process> | null {
    let { businessObject } = this.adapter.getCanvas().getRootElement() as Element;
    while (is(businessObject, 'bpmn:SubProcess')) businessObject = businessObject.$parent;
    return this.getByType(BpmnElementKind.Process).find(({ id }) => id === businessObject.id) ?? null;
  }

  /** Also those of what is not drawn, such as messages and processes. */
  getAllIds(): string[] {
    const { ids } = this.adapter.getModdle() as unknown as { ids: { _seed: { hats: object } } }; // the kit has no public list of them
    const elements = this.adapter.getElementRegistry().getAll();
    return [...new Set([...elements.map(({ id }) => id), ...Object.keys(ids._seed.hats)])];
  }

  /** Also by what is not drawn. */
  isIdTaken(id: string): boolean {
    return Boolean(this.adapter.getModdle().ids.assigned(id));
  }

  /** A field of the element's record, several that belong together, such as "timer", or an attribute of the element. */
  getElementPropertyValue<Value>(elementId: string, property: string): Value | undefined {
    const element = this.findElement(elementId);
    if (element) return readElementProperty(element, uncapitalize(property)) as Value | undefined;
    console.error(`ERROR: getElementPropertyValue could not find element ${elementId}`);
    return undefined;
  }

  /** One step, also when the value has several fields; none when nothing changes. */
  setElementProperty<Property extends string>(elementId: string, property: Property, value: ElementPropertyChange<Property>): void {
    const name = uncapitalize(property);
    const element = this.findElement(elementId);
    if (!element && name !== 'definition') {
      console.error(`ERROR: setElementProperty could not find element ${elementId}`);
      return;
    }
    const descriptor =
      name === 'definition' ? describeDefinitionId(this.getDefinition(), value as string) : describeChange(element!, name, value);
    if (!descriptor) return;
    const previousValue = element ? readElementProperty(element, name) : this.getDefinition().id;
    this.execute(descriptor);
    this.emit('EVENT_BPMN_ELEMENT_PROPERTY_UPDATED', [property, value, previousValue]);
  }

  /** Null for an element without colours of its own. */
  getColor(elementId: string): ElementColors | null {
    const di = this.findElement(elementId)?.di as ModdleElement | undefined;
    const read = (...names: string[]): string | undefined =>
      names
        .map((name) => di?.get(name))
        .find(Boolean)
        ?.toLowerCase();
    const backgroundColor = read('color:background-color', 'bioc:fill');
    const borderColor = read('color:border-color', 'bioc:stroke');
    return backgroundColor || borderColor ? { backgroundColor, borderColor } : null;
  }

  /** A colour that is left out becomes that of the theme. Several elements get it in one step. */
  setColor(elementIds: string | string[], colors: ElementColors | null): void {
    const elements = [elementIds].flat().flatMap((id) => this.findElement(id) ?? []);
    if (elements.length > 0) this.adapter.getModeling().setColor(elements, { fill: colors?.backgroundColor, stroke: colors?.borderColor });
  }

  setBackgroundColor(elementId: string, backgroundColor: string): void {
    this.setColor(elementId, { ...this.getColor(elementId), backgroundColor });
  }

  setBorderColor(elementId: string, borderColor: string): void {
    this.setColor(elementId, { ...this.getColor(elementId), borderColor });
  }
}

const uncapitalize = (text: string) => text.charAt(0).toLowerCase() + text.slice(1);
