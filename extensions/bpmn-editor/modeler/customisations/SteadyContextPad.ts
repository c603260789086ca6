import type Canvas from 'diagram-js/lib/core/Canvas';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import ContextPad, { type ContextPadTarget } from 'diagram-js/lib/features/context-pad/ContextPad';
import type Scheduler from 'diagram-js/lib/features/scheduler/Scheduler';
import { clamp } from 'es-toolkit';

/** What the kit keeps to itself. */
interface Internals {
  _current: { html: HTMLElement; target: ContextPadTarget } | null;
  _getPosition(target: ContextPadTarget): { left: number; top: number };
  _getTargetBounds(target: ContextPadTarget): DOMRect;
  _updateAndOpen(target: ContextPadTarget): void;
}

/** Between pad and element. */
const gap = 8;
/** Of all who hear of an event. */
const last = 1;

const kit = ContextPad.prototype as unknown as Internals;

/**
 * A press on the pad takes the focus from the name that is being typed, or from a field, and so changes the element. The kit's own pad is
 * then built anew between press and release, and the browser sends no click.
 */
export class SteadyContextPad extends ContextPad {
  private isPressed = false;
  private missedChange: (() => void) | null = null;

  constructor(
    private readonly canvas: Canvas,
    elementRegistry: ElementRegistry,
    eventBus: EventBus,
    scheduler: Scheduler,
  ) {
    super(canvas, elementRegistry, eventBus, scheduler);
    const pads = canvas.getContainer().querySelector('.djs-context-pad-parent')!;
    const release = () => this.release();
    const press = () => {
      this.isPressed = true;
      window.addEventListener('mouseup', () => setTimeout(release), { capture: true, once: true }); // when no click follows
    };
    // all before the kit hears of it
    pads.addEventListener('mousedown', press, { capture: true });
    for (const type of ['click', 'dragstart']) pads.addEventListener(type, release, { capture: true });
    eventBus.on('canvas.picture.moved', () => this.followPicture());
    // the kit would look for its place among elements that are gone; a drag that ends with the diagram opens it once more
    eventBus.on('diagram.destroy', last, () => super.close());
  }

  override close(): void {
    this.change(() => super.close());
  }

  /** The kit calls it after `close`. */
  _updateAndOpen(target: ContextPadTarget): void {
    this.change(() => {
      super.close();
      kit._updateAndOpen.call(this, target);
    });
  }

  /**
   * All of it lies on the canvas, beside the tools and above the kit's logo as long as its element can be seen: on the other side, below an
   * element that fills the whole width, or on one that fills the view.
   */
  _getPosition(target: ContextPadTarget): { left: number; top: number } {
    const { left, top } = kit._getPosition.call(this, target);
    const { offsetWidth, offsetHeight } = (this as unknown as Internals)._current!.html;
    const container = this.canvas.getContainer();
    const canvas = container.getBoundingClientRect();
    const element = this._getTargetBounds(target);
    const isSeen = element.left < canvas.right && element.right > canvas.left && element.top < canvas.bottom && element.bottom > canvas.top;
    if (!isSeen) return { left, top };
    const tools = container.querySelector<HTMLElement>('.djs-palette')!;
    const logo = container.parentElement!.querySelector<HTMLElement>('.bjs-powered-by')!;
    const nearest = tools.offsetLeft + tools.offsetWidth;
    const farthest = canvas.width - offsetWidth;
    const getLowest = (x: number) => (x + offsetWidth > logo.offsetLeft ? logo.offsetTop : canvas.height) - offsetHeight;
    const placeBeside = (x: number) => ({ left: x, top: clamp(top, 0, getLowest(x)) });
    if (left <= farthest) return placeBeside(Math.max(left, nearest));
    const otherSide = element.left - canvas.left - offsetWidth - gap;
    if (otherSide >= nearest) return placeBeside(otherSide);
    const below = element.bottom - canvas.top + gap;
    return below <= getLowest(farthest) ? { left: farthest, top: below } : placeBeside(farthest);
  }

  /** With the signs beside an event: a second click on one must not find the pad there. */
  _getTargetBounds(target: ContextPadTarget): DOMRect {
    const bounds = kit._getTargetBounds.call(this, target);
    if (Array.isArray(target)) return bounds;
    const overlays = `[data-container-id="${CSS.escape(target.id)}"]`;
    const signs = [...this.canvas.getContainer().querySelectorAll(`${overlays} .bpmn-element-overlay__right > *`)];
    return Object.assign(bounds, { right: Math.max(bounds.right, ...signs.map((sign) => sign.getBoundingClientRect().right)) });
  }

  private followPicture(): void {
    const { _current: current } = this as unknown as Internals;
    if (!current) return;
    const { left, top } = this._getPosition(current.target);
    Object.assign(current.html.style, { left: `${left}px`, top: `${top}px` });
  }

  private change(act: () => void): void {
    if (this.isPressed) this.missedChange = act;
    else act();
  }

  private release(): void {
    const [{ _current: previous }, missedChange] = [this as unknown as Internals, this.missedChange];
    this.isPressed = false;
    this.missedChange = null;
    missedChange?.();
    // the kit finds its place only later, but a menu opens below it at once
    const { _current: current } = this as unknown as Internals;
    if (missedChange && previous && current) current.html.style.cssText = previous.html.style.cssText;
  }
}
