import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type ToolManager from 'diagram-js/lib/features/tool-manager/ToolManager';
import type { Injector } from 'didi';
import { placeInView } from './placeInView';

const entries = ':is(.djs-context-pad, .djs-palette) .entry';

/** To the kit the entries of palette and context pad are boxes for the mouse. Here they become buttons that the keyboard reaches, too. */
export class EntryButtons {
  static readonly $inject = ['canvas', 'eventBus', 'toolManager', 'hoverTooltip', 'injector'];

  constructor(canvas: Canvas, eventBus: EventBus, toolManager: ToolManager, hint: { _hide(): void }, injector: Injector) {
    const container = canvas.getContainer();
    eventBus.on(['contextPad.open', 'palette.changed'], () => {
      for (const entry of container.querySelectorAll<HTMLElement>(entries)) {
        entry.role = 'button';
        entry.tabIndex = 0;
        entry.ariaLabel ??= entry.title;
      }
    });
    eventBus.on('detach', () => hint._hide()); // a tab that is changed by key goes from below the pointer
    container.addEventListener('focusout', ({ target }) => {
      if ((target as HTMLElement).matches(entries)) canvas.restoreFocus(); // the pressed entry went with its pad
    });
    container.addEventListener('keydown', (event) => {
      const entry = event.target as HTMLElement;
      if (!entry.matches(entries) || (event.key !== 'Enter' && event.key !== ' ')) return;
      event.preventDefault();
      entry.click();
      placeInView(injector);
    });
    container.addEventListener('keyup', ({ key }) => {
      if (key === 'Escape') toolManager.setActive(null as never); // while the pointer rests on the tool, the kit takes it for a second click
    });
  }
}
