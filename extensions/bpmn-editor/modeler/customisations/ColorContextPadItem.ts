/*
 * Adds an entry to the context pad that opens and closes a panel of colour swatches for one
 * element. A click on a swatch passes its colours to the kit's modeling service and closes the
 * panel. The field that holds the panel also tells whether it is open, and every way of closing
 * ends in the same method, which may be called at any time. The injector has to be handed over
 * before the panel is first opened.
 */
import type Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { Element } from 'bpmn-js/lib/model/Types';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type { ContextPadEntries } from 'diagram-js/lib/features/context-pad/ContextPadProvider';
import type { Injector } from 'didi';
import type { Halvek } from '../../../../workbench/Halvek';
import { type BpmnElementColor, presetColors } from '../../shared/elementColors';
import type { ContextPadItem } from './contextPad';
import './colorPanel.css';

/** Opens a panel of colours below the open context pad. */
export class ColorContextPadItem implements ContextPadItem {
  private panel: HTMLElement | null = null;
  private injector!: Injector;

  constructor(private readonly halvek: Halvek) {}

  initialize(injector: Injector): void {
    this.injector = injector;
    // The panel belongs to the element it was opened for, so it goes when the selection or the
    // view changes. With no panel open these events do nothing.
    injector
      .get<EventBus>('eventBus')
      .on(['selection.changed', 'canvas.viewbox.changing', 'detach', 'diagram.destroy'], () => this.close());
  }

  showAtElement(): boolean {
    return true;
  }

  addToEntries(element: Element, entries: ContextPadEntries): ContextPadEntries {
    // The state is read at the click, not when the entries are built, so the same entry opens the
    // panel and closes it again.
    const click = () => (this.panel ? this.close() : this.open(element));
    const html = '<div class="entry" draggable="true" lang="de"></div>';
    return {
      ...entries,
      'custom-color-picker': { group: 'edit', className: 'fas fa-palette', title: 'Farbe wählen', html, action: { click } },
    };
  }

  private open(element: Element): void {
    this.panel = document.createElement('div');
    this.panel.className = 'color-panel';
    this.panel.tabIndex = -1; // a press between two colours leaves the focus in the panel
    this.panel.append(...this.getColors().map((color) => this.createSwatch(element, color)));
    this.panel.addEventListener('keydown', ({ key }) => key === 'Escape' && this.close());
    this.panel.addEventListener('focusout', (event) => this.closeFromOutside(event));
    document.body.append(this.panel);
    // Works only once the panel is in the page. With the focus inside, Escape reaches the panel
    // and leaving it can be noticed. There is a button in any case, as "No Color" is always in the
    // list.
    this.panel.querySelector('button')!.focus();
  }

  /** The entry that opened the panel closes it itself. */
  private closeFromOutside({ relatedTarget }: FocusEvent): void {
    // If the focus moves to the entry, closing here would let the click that follows find no panel
    // and open a new one. A null target, when nothing else takes the focus, closes too.
    if (!(relatedTarget as HTMLElement | null)?.closest('.color-panel, [data-action=custom-color-picker]')) this.close();
  }

  private close(): void {
    const { panel } = this;
    if (!panel) return;
    this.panel = null; // it loses the focus when it goes
    panel.remove();
    // The kit gives the focus back to the canvas only if nothing else in the page holds it, so the
    // panel has to be removed first.
    this.injector.get<Canvas>('canvas').restoreFocus();
  }

  /** A saved colour does not replace another one of the same name. */
  private getColors(): BpmnElementColor[] {
    const saved = this.halvek.settings.get<BpmnElementColor[] | null>('bpmn.customColors') ?? [];
    const colors = [{ label: 'No Color' }, ...presetColors, ...saved];
    // The first of a name stays: if a preset at index 2 and a saved colour at index 9 share a
    // label, findIndex gives 2 for both and the saved one drops out.
    return colors.filter(({ label }, index) => colors.findIndex((other) => other.label === label) === index);
  }

  private createSwatch(element: Element, { label, backgroundColor, borderColor }: BpmnElementColor): HTMLElement {
    const swatch = document.createElement('button');
    swatch.type = 'button';
    swatch.className = 'color-panel__swatch';
    swatch.title = label;
    swatch.ariaLabel = label;
    if (backgroundColor) swatch.style.setProperty('--fill', backgroundColor);
    if (borderColor) swatch.style.setProperty('--border', borderColor);
    swatch.addEventListener('click', () => {
      // For "No Color" both values are undefined, which takes the element's colours away.
      this.injector.get<Modeling>('modeling').setColor([element], { fill: backgroundColor, stroke: borderColor });
      this.close();
    });
    return swatch;
  }
}
