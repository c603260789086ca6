import type EventBus from 'diagram-js/lib/core/EventBus';
import Mouse from 'diagram-js/lib/features/mouse/Mouse';

/** The kit knows the pointer once it has moved. Over a diagram that opens it may rest, and what is pasted then has to hang on it, too. */
export class RestingPointer extends Mouse {
  declare private _lastMoveEvent: MouseEvent | null;

  constructor(eventBus: EventBus) {
    super(eventBus);
    eventBus.on('element.hover', ({ originalEvent }: { originalEvent: MouseEvent }) => {
      this._lastMoveEvent ??= originalEvent;
    });
  }
}
