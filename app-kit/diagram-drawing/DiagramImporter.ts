import type ElementFactory from 'bpmn-js/lib/features/modeling/ElementFactory';
import BpmnImporter from 'bpmn-js/lib/import/BpmnImporter';
import BpmnTreeWalker from 'bpmn-js/lib/import/BpmnTreeWalker';
import type { Connection, ModdleElement, Root, Shape } from 'bpmn-js/lib/model/Types';
import { getLabel } from 'bpmn-js/lib/util/LabelUtil';
import { is, isAny } from 'bpmn-js/lib/util/ModelUtil';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type { Rect } from 'diagram-js/lib/util/Types';
import type { DiagramTextRenderer } from './DiagramTextRenderer';

const beforeTheKit = 2000;

/** A shape, or a line, which holds nothing. */
interface Drawn extends Rect {
  children?: Drawn[];
}

/**
 * Draws all that a file has drawn. The kit leaves out the contents of expanded call activities, and processes that have no pool. It also gives
 * every exclusive gateway a sign, and labels less room than their words need here.
 */
export class DiagramImporter extends BpmnImporter {
  /** What is drawn on the plane that is read now, by process. */
  private drawings = new Map<ModdleElement | undefined, ModdleElement[]>();

  /** Of processes that are drawn within others: what draws the rest of them. */
  private unfinished: (() => void)[] = [];

  /** Associations that lead to a flow which comes later in the file, such as one of another process. */
  private early: { end: ModdleElement; add: () => void }[] = [];

  /** Drawings whose labels share their place, which then is none. */
  private misplaced = new Set<ModdleElement>();

  constructor(
    eventBus: EventBus,
    canvas: Canvas,
    elementFactory: ElementFactory,
    private readonly elementRegistry: ElementRegistry,
    textRenderer: DiagramTextRenderer,
  ) {
    const createLabel: ElementFactory['createLabel'] = (label) =>
      elementFactory.createLabel({ ...label, ...fitLabel(textRenderer, label as Shape & { labelTarget: Shape }) });
    const addShape: Canvas['addShape'] = (shape, parent, index) =>
      canvas.addShape(shape, parent, index ?? findCovered(shape, parent as Drawn));
    // in the width in which they are drawn
    const getDimensions: DiagramTextRenderer['getDimensions'] = (text, options) =>
      textRenderer.getDimensions(text, { ...options, box: { ...options!.box!, width: Math.round(options!.box!.width!) } });
    const addRootElement = canvas.addRootElement.bind(canvas); // counts them
    // some programs give several diagrams to the same pools: each needs an id of its own
    const createRoot: ElementFactory['createRoot'] = (root) => {
      const isTaken = elementRegistry.get(root!.id!);
      return elementFactory.createRoot(isTaken ? { ...root, id: `${root!.id}_plane_${canvas.getRootElements().length}` } : root);
    };
    super(
      eventBus,
      Object.assign(Object.create(canvas), { addRootElement, addShape }),
      Object.assign(Object.create(elementFactory), { createLabel, createRoot }),
      elementRegistry,
      Object.assign(Object.create(textRenderer), { getDimensions }),
    );
    eventBus.on('import.render.start', () => {
      this.unfinished = []; // a file that could not be read leaves some
    });
    eventBus.on('import.render.complete', beforeTheKit, () => this.addOtherDiagrams(canvas));
  }

  override add(semantic: ModdleElement, di: ModdleElement, parent: Shape): Shape | Root | Connection {
    if (!is(di, 'bpmndi:BPMNShape')) this.completeProcesses();
    if (is(di, 'bpmndi:BPMNPlane')) return this.addPlane(semantic, di, parent);
    const drawn = this.elementRegistry.get(semantic.id) as Shape | undefined;
    if (drawn && drawn.businessObject === semantic) return drawn; // with the call of its process
    if (is(semantic, 'bpmn:ExclusiveGateway') && di.isMarkerVisible === undefined)
      return this.addWith('isMarkerVisible', false, semantic, di, parent);
    if (this.misplaced.delete(di)) return this.addWith('label', undefined, semantic, di, parent);
    const end =
      is(semantic, 'bpmn:Association') && [semantic.sourceRef, semantic.targetRef].find((one) => !this.elementRegistry.get(one?.id));
    if (end) {
      this.early.push({ end, add: () => this.add(semantic, di, parent) });
      return parent;
    }
    const element = this.draw(semantic, di, parent);
    for (const association of this.early) if (association.end === semantic) association.add();
    const process = this.findCalledProcess(di);
    if (process) {
      (element as Shape).collapsed = false;
      countAsContainer(semantic);
      this.addProcess(process, element as Shape);
    }
    return element;
  }

  private draw(...element: Parameters<DiagramImporter['add']>): ReturnType<DiagramImporter['add']> {
    try {
      return super.add(...element);
    } catch (error) {
      void (error as Error).stack; // the console keeps it: before its text is made, with all objects that were at work
      throw error;
    }
  }

  private addPlane(semantic: ModdleElement, plane: ModdleElement, parent: Shape): Shape | Root | Connection {
    const drawings: ModdleElement[] = plane.planeElement ?? [];
    this.early = [];
    this.drawings = Map.groupBy(drawings, ({ bpmnElement }) => getProcess(bpmnElement));
    const withLabels = drawings.filter(({ label }) => label?.bounds);
    const byPlace = Map.groupBy(withLabels, ({ label: { bounds } }) => `${bounds.x} ${bounds.y}`);
    this.misplaced = new Set([...byPlace.values()].filter(({ length }) => length > 1).flat());
    const referenced = new Set(drawings.map(({ bpmnElement }) => bpmnElement?.dataObjectRef));
    for (const { bpmnElement } of drawings)
      if (bpmnElement?.$type === 'bpmn:DataObject' && !referenced.has(bpmnElement)) countAsReference(bpmnElement);
    const root = super.add(semantic, plane, parent);
    const called = new Set(drawings.map((di) => this.findCalledProcess(di)));
    for (const process of this.drawings.keys()) {
      if (!process || called.has(process)) continue;
      if (is(semantic, 'bpmn:Collaboration'))
        process.get('laneSets'); // having a list of them, the kit draws it after the pools
      else if (is(semantic, 'bpmn:Process') && process !== semantic) this.addProcess(process, root as Shape);
    }
    return root;
  }

  /** The kit reads one diagram with the sub-processes in it. The others become planes of the same canvas, unless they show the same elements. */
  private addOtherDiagrams(canvas: Canvas): void {
    const shown = canvas.getRootElement() as Root;
    const definitions: ModdleElement = shown.di.$parent.$parent;
    const element = (...[semantic, di, context]: Parameters<DiagramImporter['add']>) => this.add(semantic, di, context);
    for (const diagram of definitions.diagrams as ModdleElement[]) {
      const { planeElement = [] }: ModdleElement = diagram.plane ?? {};
      const ids: string[] = planeElement.flatMap((drawing: ModdleElement) => drawing.bpmnElement?.id ?? []);
      const isDrawn = (canvas.getRootElements() as Root[]).some(({ di }) => di === diagram.plane);
      if (isDrawn || ids.length === 0 || ids.some((id) => this.elementRegistry.get(id))) continue;
      new BpmnTreeWalker({ element, root: element as never, error() {} }).handleDefinitions(definitions, diagram);
    }
    this.completeProcesses();
    canvas.setRootElement(shown);
  }

  /** As if the file said so. */
  private addWith(property: string, value: unknown, ...element: Parameters<DiagramImporter['add']>): ReturnType<DiagramImporter['add']> {
    const [, di] = element;
    const valueInFile = di.get(property);
    di.set(property, value);
    try {
      return this.add(...element);
    } finally {
      di.set(property, valueInFile);
    }
  }

  /** Only when it is drawn within the call. */
  private findCalledProcess({ bpmnElement, bounds, isExpanded }: ModdleElement): ModdleElement | undefined {
    if (!isExpanded || !is(bpmnElement, 'bpmn:CallActivity')) return undefined;
    const id = bpmnElement.calledElement?.replace(/^.*:/, '');
    const isCalled = (process?: ModdleElement) => process?.id === id && process !== getProcess(bpmnElement);
    const [process, drawings = []] = [...this.drawings].find(([candidate]) => isCalled(candidate)) ?? [];
    return drawings.some(({ bounds: inner }) => inner && isWithin(inner, bounds)) ? process : undefined;
  }

  private addProcess(process: ModdleElement, parent: Shape): void {
    const element = (...[semantic, di, context]: Parameters<DiagramImporter['add']>) => this.add(semantic, di, context);
    const walker = new BpmnTreeWalker({ element, root() {}, error() {} });
    this.drawings.get(process)!.forEach(walker.registerDi);
    walker.handleSubProcess(process, parent);
    this.unfinished.push(walker.handleDeferred);
  }

  /** Their lines may lead to what comes later in the file. */
  private completeProcesses(): void {
    while (this.unfinished.length > 0) this.unfinished.shift()!();
  }
}

function fitLabel(textRenderer: DiagramTextRenderer, label: Shape & { labelTarget: Shape }): Partial<Shape> {
  const text = getLabel(label.labelTarget);
  const widthInFile = Math.ceil(label.di.label?.bounds?.width ?? 0); // often just that of the text, and the kit rounds it down
  const { x, width } = textRenderer.widenLabel({ ...label, width: Math.max(label.width, widthInFile) }, text);
  if (width === label.width) return {};
  const { height } = textRenderer.getDimensions(text, { box: { width, height: 0 }, style: textRenderer.getExternalStyle() });
  return { x: Math.round(x), width, height: Math.ceil(height) };
}

/**
 * A large activity or pool lies below what it covers, also what comes before it in the file, and what some draw out of another pool into it. A
 * large diagram has 100,000 pairs to compare: sizes come first, as most activities have the same.
 */
function findCovered(shape: Rect, parent: Drawn): number | undefined {
  if (!isAny(shape as Shape, ['bpmn:Activity', 'bpmn:Participant'])) return undefined;
  const size = shape.width * shape.height;
  const isCovered = (other: Drawn): boolean =>
    (other.width * other.height < size && isWithin(other, shape)) || (other.children?.some(isCovered) ?? false);
  const index = parent.children!.findIndex(isCovered);
  return index < 0 ? undefined : index;
}

/** The kit draws, names and connects only references to data objects. Some programs draw a data object itself. */
function countAsReference(dataObject: ModdleElement): void {
  const reference = dataObject.$model.create('bpmn:DataObjectReference');
  Object.defineProperty(dataObject, '$instanceOf', { value: (type: string) => reference.$instanceOf(type), configurable: true });
}

/** The kit would let flows cross its edge, and write those within it into the process around it. */
function countAsContainer(call: ModdleElement): void {
  const value = (type: string) => type === 'bpmn:FlowElementsContainer' || Object.getPrototypeOf(call).$instanceOf.call(call, type);
  Object.defineProperty(call, '$instanceOf', { value, configurable: true });
}

function getProcess(element: ModdleElement | undefined): ModdleElement | undefined {
  return !element || is(element, 'bpmn:Process') ? element : getProcess(element.$parent);
}

/** With its middle. */
export function isWithin(inner: Rect, outer: Rect): boolean {
  const [x, y] = [inner.x + inner.width / 2 - outer.x, inner.y + inner.height / 2 - outer.y];
  return x > 0 && x < outer.width && y > 0 && y < outer.height;
}
