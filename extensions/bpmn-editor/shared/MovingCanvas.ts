import './movingCanvas.css';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type { CanvasViewbox } from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type { Point, Rect, ScrollDelta } from 'diagram-js/lib/util/Types';
import { SteadyCanvas } from './SteadyCanvas';

/** Milliseconds after the last step. */
const drawingDelay = 200;
/** Enlarged or reduced by more, the picture would lose its thin lines. */
const largestEnlargement = 8;
/** Elements from which on the picture is not drawn anew at each scale: it is blurred until the end. */
const manyElements = 1000;

/**
 * Drawing thousands of elements takes longer than a frame. While the hand or the wheel moves a diagram, only its picture moves, and the elements
 * are drawn once at the end. Whoever asks for the view gets the one that is seen.
 */
export class MovingCanvas extends SteadyCanvas {
  /** For those who move the diagram step by step, in place of the canvas. */
  readonly steps: Canvas;
  declare twin: MovingCanvas | null;
  private readonly eventBus: EventBus;
  /** Where the elements are drawn, and where the picture of them is; null at rest. */
  private motion: { drawn: DOMMatrix; shown: DOMMatrix } | null = null;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(...services: ConstructorParameters<typeof Canvas>) {
    super(...services);
    const [, eventBus, , elementRegistry] = services;
    this.eventBus = eventBus;
    this.steps = {
      _container: this.getContainer(),
      viewbox: () => this.viewbox(),
      scroll: ({ dx = 0, dy = 0 }: Partial<ScrollDelta>) => this.step(new DOMMatrix().translate(dx, dy)),
      zoom: (scale?: number | 'fit-viewport', center?: Point) => {
        if (typeof scale !== 'number' || !center) return this.zoom(scale, center);
        const factor = scale / this.getPlace().a;
        return this.step(new DOMMatrix().scale(factor, factor, 1, center.x, center.y));
      },
    } as unknown as Canvas;
    this.getContainer().addEventListener('mousedown', () => this.draw(), { capture: true }); // afterwards it would close what opens now
    eventBus.on('import.done', () => {
      this.getContainer().classList.toggle('moving-canvas--large', elementRegistry.getAll().length > manyElements);
    });
    eventBus.on('diagram.destroy', () => clearTimeout(this.timer));
  }

  isMoving(): boolean {
    return this.motion !== null;
  }

  override viewbox(box?: Rect): CanvasViewbox {
    if (box === undefined && this.motion) return moveViewbox(super.viewbox(), this.motion.shown);
    if (box) this.stop();
    else this.draw();
    return super.viewbox(box);
  }

  override scroll(delta?: ScrollDelta): Point {
    this.draw();
    return super.scroll(delta);
  }

  override zoom(scale?: number | 'fit-viewport', center?: Point): number {
    if (scale) this.draw();
    return super.zoom(scale, center);
  }

  /** Until the next view is set. */
  private movePicture(shown: DOMMatrix): void {
    const drawn = this.motion?.drawn ?? this.getPlace();
    this.motion = { drawn, shown };
    const { a: scale, e: x, f: y } = shown.multiply(drawn.inverse());
    for (const { style } of this.getParts()) Object.assign(style, { translate: `${x}px ${y}px`, scale: `${scale}` });
    this.eventBus.fire('canvas.picture.moved');
    if (this.twin && this.twin.motion?.shown !== shown) this.twin.movePicture(shown);
  }

  private step(change: DOMMatrix): number {
    if (!this.motion) {
      // for what closes when the view changes
      this.eventBus.fire('canvas.viewbox.changing');
      this.eventBus.fire('canvas.viewbox.changed', { viewbox: this.viewbox() });
    }
    const place = change.multiply(this.getPlace());
    this.movePicture(place);
    const enlargement = place.a / this.motion!.drawn.a;
    clearTimeout(this.timer);
    if (Math.max(enlargement, 1 / enlargement) > largestEnlargement) this.draw();
    else this.timer = setTimeout(() => this.draw(), drawingDelay);
    return place.a;
  }

  private draw(): void {
    if (this.motion) this.setPlace(this.motion.shown);
  }

  protected override follow(place: DOMMatrix): void {
    if (this.motion) this.setPlace(place);
    else super.follow(place);
  }

  protected override setPlace(place: DOMMatrix): void {
    this.stop();
    super.setPlace(place);
  }

  private stop(): void {
    clearTimeout(this.timer);
    if (!this.motion) return;
    this.motion = null;
    for (const { style } of this.getParts()) Object.assign(style, { translate: '', scale: '' });
  }

  private getParts(): Iterable<HTMLElement> {
    return this.getContainer().querySelectorAll(':scope > :is(svg, .djs-overlay-container, .djs-tooltip-container)');
  }

  protected override getPlace(): DOMMatrix {
    return this.motion?.shown ?? super.getPlace();
  }
}

const round = (value: number) => Math.round(value * 1000) / 1000;

/** The numbers are rounded as the kit does it. */
function moveViewbox({ inner, outer }: CanvasViewbox, { a, e, f }: DOMMatrix): CanvasViewbox {
  const scale = round(a);
  return { x: -round(e) / scale, y: -round(f) / scale, width: outer.width / scale, height: outer.height / scale, scale, inner, outer };
}
