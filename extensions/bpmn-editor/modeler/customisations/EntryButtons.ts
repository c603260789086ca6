import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type { Injector } from 'didi';
import { placeInView } from './placeInView';

const entries = ':is(.djs-context-pad, .djs-palette) .entry';

/** To the kit the entries of palette and context pad are boxes for the mouse. Here they become buttons that the keyboard reaches, too. */
export class EntryButtons {
  static readonly $inject = ['canvas', 'eventBus', 'injector'];

  constructor(canvas: Canvas, eventBus: EventBus, injector: Injector) {
    const container = canvas.getContainer();
    eventBus.on(['contextPad.open', 'palette.changed'], () => {
      for (const entry of container.querySelectorAll<HTMLElement>(entries)) {
        entry.role = 'button';
        entry.tabIndex = 0;
        entry.ariaLabel ??= entry.title;
      }
    });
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
  }
}
