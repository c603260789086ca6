import type Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { Element } from 'bpmn-js/lib/model/Types';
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
    injector
      .get<EventBus>('eventBus')
      .on(['selection.changed', 'canvas.viewbox.changing', 'detach', 'diagram.destroy'], () => this.close());
  }

  showAtElement(): boolean {
    return true;
  }

  addToEntries(element: Element, entries: ContextPadEntries): ContextPadEntries {
    const click = () => (this.panel ? this.close() : this.open(element));
    return { ...entries, 'custom-color-picker': { group: 'edit', className: 'fas fa-palette', title: 'Farbe wählen', action: { click } } };
  }

  private open(element: Element): void {
    const pad = document.querySelector('.djs-context-pad.open');
    if (!pad) return;
    const { left, bottom } = pad.getBoundingClientRect();
    this.panel = document.createElement('div');
    this.panel.className = 'color-panel';
    this.panel.style.setProperty('--left', `${left}px`);
    this.panel.style.setProperty('--top', `${bottom}px`);
    this.panel.append(...this.getColors().map((color) => this.createSwatch(element, color)));
    document.body.append(this.panel);
    document.addEventListener('pointerdown', this.closeFromOutside, { capture: true });
  }

  /** The entry that opened the panel closes it itself. */
  private readonly closeFromOutside = ({ target }: Event): void => {
    if (!(target as HTMLElement).closest('.color-panel, .djs-context-pad')) this.close();
  };

  private close(): void {
    document.removeEventListener('pointerdown', this.closeFromOutside, { capture: true });
    this.panel?.remove();
    this.panel = null;
  }

  /** A saved colour does not replace another one of the same name. */
  private getColors(): BpmnElementColor[] {
    const saved = this.halvek.settings.get<BpmnElementColor[] | null>('bpmn.customColors') ?? [];
    const colors = [{ label: 'No Color' }, ...presetColors, ...saved];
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
      this.injector.get<Modeling>('modeling').setColor([element], { fill: backgroundColor, stroke: borderColor });
      this.close();
    });
    return swatch;
  }
}
