import type EventBus from 'diagram-js/lib/core/EventBus';
import type Dragging from 'diagram-js/lib/features/dragging/Dragging';
import { install as trapClick } from 'diagram-js/lib/util/ClickTrap';

/**
 * A browser sends a click after a drag, which would select what lies there. The kit keeps it away, but with it any other click of the next 0.4 s:
 * here only until the mouse is pressed again.
 */
export class ClickAfterDrag {
  static readonly $inject = ['dragging', 'eventBus'];

  constructor(dragging: Dragging, eventBus: EventBus) {
    dragging.setOptions({ trapClick: undefined }); // tools that want the click say false
    eventBus.on('drag.cleanup', ({ originalEvent }: { originalEvent?: unknown }) => {
      const drag = dragging.context();
      if (!drag.active || drag.trapClick === false) return;
      if (originalEvent instanceof Event) originalEvent.preventDefault(); // the press that puts an element down would take the focus from its name
      window.addEventListener('mousedown', trapClick(eventBus), { capture: true, once: true });
    });
  }
}
