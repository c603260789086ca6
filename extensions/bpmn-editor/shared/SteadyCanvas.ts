import type { Root } from 'bpmn-js/lib/model/Types';
import Canvas, { type CanvasViewbox } from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type { Element } from 'diagram-js/lib/model/Types';
import { getBBox, selfAndAllChildren } from 'diagram-js/lib/util/Elements';
import type { Dimensions, Point } from 'diagram-js/lib/util/Types';
import { isEqual } from 'es-toolkit';

/** What the kit keeps to itself. */
interface Internals {
  _viewport: SVGGElement;
  _changeViewbox(change: () => void): void;
}

/** A part of one of the diagrams that a file holds. */
export interface DiagramView {
  viewbox: CanvasViewbox;
  /** Id of the element that holds the diagram, or of one in it. */
  plane: string;
}

const beforeTheKit = 2000;

/** Of the room that there is, for a diagram that is shown whole. */
const fittingShare = 0.9;
/** Pixels on the left for the palette, where there is one. On a low canvas its tools stand in two, three or five columns. */
const getPaletteRoom = (height: number) => (height >= 500 ? 62 : height > 265 ? 94 : height > 205 ? 126 : 190);

/**
 * When the canvas gets another size, nothing moves: what the user looks at keeps its place and its size. A diagram that was shown whole still
 * is, and an element that is selected stays in view.
 */
export class SteadyCanvas extends Canvas {
  /** Always shows the same part: the other side of a comparison. */
  twin: SteadyCanvas | null = null;
  /** As it was last seen, also while its tab is hidden. Nothing: it was not seen yet. */
  private size: Dimensions = { width: 0, height: 0 };
  /** Where the user had placed the diagram before the kit moved it to keep the selected element in view. It returns when there is room. */
  private evasion: { chosen: DOMMatrix; place: string } | null = null;

  constructor(...services: ConstructorParameters<typeof Canvas>) {
    super(...services);
    const eventBus: EventBus = services[1];
    eventBus.on('canvas.viewbox.changed', () => this.twin?.follow(this.getPlace()));
    const resizeObserver = new ResizeObserver(() => this.resized());
    resizeObserver.observe(this.getContainer());
    eventBus.on('diagram.destroy', () => resizeObserver.disconnect());
    this.stayInDiagram(eventBus);
  }

  override getSize(): Dimensions {
    return this.size;
  }

  override resized(): void {
    const size = super.getSize();
    if (!hasArea(size)) return;
    const isTyping = this.getContainer().querySelector('.djs-direct-editing-parent') !== null; // any movement would end it
    const isWhole = !isTyping && !isEqual(size, this.size) && this.isWhole();
    const place = this.getPlace();
    const chosen = String(place) === this.evasion?.place ? this.evasion.chosen : place;
    const hasRoom = size.width >= this.size.width && size.height >= this.size.height;
    this.size = size;
    this.findPalette()?.style.setProperty('--palette-room', `${getPaletteRoom(size.height)}px`);
    if (!isTyping) this.setPlace(hasRoom ? chosen : place); // also for what stands beside an element: in a hidden tab it found no place
    super.resized();
    if (isWhole) this.fit();
    this.evasion = isWhole ? null : { chosen, place: String(this.getPlace()) };
    if (this.twin) this.twin.evasion = this.evasion;
  }

  /** Shows the whole diagram in the middle. A small one is not enlarged. */
  fit(): void {
    const place = this.getFittingPlace();
    if (place) this.setPlace(place);
  }

  /** Shows this in the middle, at 100 %. */
  center({ x, y, width = 0, height = 0 }: Point & Partial<Dimensions>): void {
    if (!Number.isFinite(x + y)) throw new Error('Could not get bounds');
    this.setPlace(new DOMMatrix([1, 0, 0, 1, (this.size.width - width) / 2 - x, (this.size.height - height) / 2 - y]));
  }

  /** Of those that the file has. The kit selects nothing outside the one that is seen. */
  showDiagramOf(elements: object[]): void {
    const plane = this.findRoot(elements as Element[]);
    if (plane) this.setRootElement(plane);
  }

  getView(): DiagramView {
    return { viewbox: this.viewbox(), plane: this.getPlaneId() };
  }

  /** Shows what was seen when the view was read, perhaps in another size. */
  restore({ viewbox, plane }: Partial<DiagramView>): void {
    if (!viewbox) return;
    const root = this.findRoot(plane ?? '');
    if (root) this.setRootElement(root);
    const { x, y, scale, outer } = viewbox;
    this.setPlace(new DOMMatrix([scale, 0, 0, scale, -x * scale, -y * scale]));
    this.size = outer;
    this.resized();
  }

  /** Where the diagram is seen. */
  protected getPlace(): DOMMatrix {
    const { a, b, c, d, e, f } = (this as unknown as Internals)._viewport.transform.baseVal.consolidate()?.matrix ?? new DOMMatrix();
    return new DOMMatrix([a, b, c, d, e, f]);
  }

  protected setPlace({ a, b, c, d, e, f }: DOMMatrix): void {
    const { _viewport: viewport, _changeViewbox: changeViewbox } = this as unknown as Internals;
    changeViewbox.call(this, () => viewport.setAttribute('transform', `matrix(${[a, b, c, d, e, f]})`));
  }

  protected follow(place: DOMMatrix): void {
    if (String(place) !== String(this.getPlace())) this.setPlace(place);
  }

  /** Several diagrams can show the same pools or process. The largest one has its id, and an edit can make that another one. */
  private getPlaneId(): string {
    const root = this.getRootElement() as Root;
    const isShared = (this.getRootElements() as Root[]).filter(({ businessObject }) => businessObject === root.businessObject).length > 1;
    return ((isShared && root.children[0]) || root).id;
  }

  /** While a text with several diagrams is read anew. The kit then shows the first one. */
  private stayInDiagram(eventBus: EventBus): void {
    let plane: string;
    eventBus.on('diagram.clear', beforeTheKit, () => {
      plane = this.getPlaneId();
    });
    eventBus.on('import.done', beforeTheKit, () => {
      const root = this.findRoot(plane);
      if (!root || root === this.getRootElement()) return;
      const place = this.getPlace();
      this.setRootElement(root);
      this.setPlace(place);
    });
  }

  private isWhole(): boolean {
    if (!hasArea(this.size)) return true;
    const [place, fittingPlace] = [this.getPlace(), this.getFittingPlace()];
    if (!fittingPlace) return false;
    const distance = Math.hypot(place.e - fittingPlace.e, place.f - fittingPlace.f);
    return distance < 1 && Math.abs(place.a - fittingPlace.a) < 0.001; // the kit rounds what is stored
  }

  private findPalette(): HTMLElement | null {
    return this.getContainer().querySelector('.djs-palette');
  }

  /** Null while there is no diagram. */
  private getFittingPlace(): DOMMatrix | null {
    const canvases = this.twin ? [this, this.twin] : [this];
    // the kit measures what is drawn, also the outline of what is selected
    const elements = selfAndAllChildren(canvases.flatMap((canvas) => canvas.getRootElement().children) as Element[]);
    if (elements.length === 0) return null;
    const { x, y, width, height } = getBBox(elements);
    const roomHeight = Math.min(...canvases.map(({ size }) => size.height));
    const left = this.findPalette() ? getPaletteRoom(roomHeight) : 0;
    const roomWidth = Math.max(1, Math.min(...canvases.map(({ size }) => size.width)) - left);
    const scale = fittingShare * Math.min(1, roomWidth / width, roomHeight / height);
    return new DOMMatrix([scale, 0, 0, scale, left + roomWidth / 2 - scale * (x + width / 2), roomHeight / 2 - scale * (y + height / 2)]);
  }
}

const hasArea = ({ width, height }: Dimensions): boolean => width > 0 && height > 0;
