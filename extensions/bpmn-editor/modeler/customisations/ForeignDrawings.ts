import SubprocessCompatibility from 'bpmn-js/lib/features/drilldown/SubprocessCompatibility';
import type { Element, Moddle, ModdleElement, Root, Shape } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import { selfAndAllChildren } from 'diagram-js/lib/util/Elements';

interface Event {
  definitions: ModdleElement;
}

const beforeTheKit = 2000;

/**
 * Before XML is written, the kit fills every plane with what the canvas shows, and so deletes all other drawings. With this they stay as long as
 * their element does. The kit also moves the contents of each collapsed sub-process to a diagram of its own, and to another place. With this they
 * are written where they were, unless the sub-process was moved or expanded since.
 */
export class ForeignDrawings extends SubprocessCompatibility {
  static override readonly $inject = ['eventBus', 'moddle', 'canvas', 'elementRegistry'];

  private readonly unseen = new WeakMap<ModdleElement, ModdleElement[]>();
  /** The planes that the kit made, and where their sub-processes stood. */
  private readonly innerPlanes = new WeakMap<ModdleElement, { x: number; y: number }>();

  constructor(
    eventBus: EventBus,
    moddle: Moddle,
    private readonly canvas: Canvas,
    private readonly elementRegistry: ElementRegistry,
  ) {
    super(eventBus, moddle);
    let diagramsInFile: ModdleElement[] = [];
    let putBack = () => {};
    eventBus.on('import.render.start', beforeTheKit, ({ definitions }: Event) => {
      diagramsInFile = [...(definitions.diagrams ?? [])];
    });
    eventBus.on('import.render.complete', () => this.notePlanes(diagramsInFile));
    eventBus.on('saveXML.start', beforeTheKit, ({ definitions }: Event) => {
      putBack();
      const omitted = this.fillPlanes();
      definitions.diagrams = definitions.diagrams.filter((diagram: ModdleElement) => !omitted.has(diagram));
      putBack = () => {
        definitions.diagrams.push(...omitted);
        omitted.clear();
      };
    });
    eventBus.on('saveXML.done', () => putBack());
  }

  /** The kit would do it to what it has moved to a new plane. */
  protected _movePlaneElementsToOrigin(): void {}

  private notePlanes(diagramsInFile: ModdleElement[]): void {
    const drawn = new Set((this.elementRegistry.getAll() as Element[]).map(({ di }) => di));
    for (const { di: plane, businessObject } of this.canvas.getRootElements() as Root[]) {
      this.unseen.set(
        plane,
        plane.get('planeElement').filter((drawing: ModdleElement) => !drawn.has(drawing)),
      );
      const { x, y } = this.elementRegistry.get(businessObject.id) as Shape;
      if (!diagramsInFile.includes(plane.$parent)) this.innerPlanes.set(plane, { x, y });
    }
  }

  /** Answers the diagrams that are written as a part of others. */
  private fillPlanes(): Set<ModdleElement> {
    const omitted = new Set<ModdleElement>();
    const getDrawings = (root: Root): ModdleElement[] => {
      const elements = (selfAndAllChildren([root], false) as Element[]).filter(
        (element) => element !== root && !('labelTarget' in element),
      );
      const drawings = elements.flatMap((element) => {
        const innerRoot = this.findInnerRoot(element as Shape);
        if (!innerRoot) return element.di;
        omitted.add(innerRoot.di.$parent);
        return [element.di, ...getDrawings(innerRoot)];
      });
      return [...drawings, ...(this.unseen.get(root.di) ?? []).filter(({ bpmnElement }) => isInDocument(bpmnElement))];
    };
    for (const root of this.canvas.getRootElements() as Root[]) root.di.set('planeElement', getDrawings(root));
    return omitted;
  }

  private findInnerRoot({ id, x, y }: Shape): Root | undefined {
    const root = this.elementRegistry.get(`${id}_plane`) as Root | undefined;
    const place = root && this.innerPlanes.get(root.di);
    return place && (root.children.length === 0 || (place.x === x && place.y === y)) ? root : undefined;
  }
}

/** What was deleted has no way up. */
const isInDocument = (element?: ModdleElement): boolean =>
  !element?.$parent ? !element || is(element, 'bpmn:Definitions') : isInDocument(element.$parent);
