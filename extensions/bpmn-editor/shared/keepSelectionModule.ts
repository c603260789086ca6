import type EventBus from 'diagram-js/lib/core/EventBus';
import type Selection from 'diagram-js/lib/features/selection/Selection';
import { hasSecondaryModifier } from 'diagram-js/lib/util/Mouse';

const beforeTheKit = 1100;

class KeepSelection {
  static readonly $inject = ['eventBus', 'selection'];

  constructor(eventBus: EventBus, selection: Selection) {
    eventBus.on('element.click', beforeTheKit, (event: { element: object; stopPropagation(): void }) => {
      const selected = selection.get();
      if (selected.length === 1 && selected[0] === event.element && !hasSecondaryModifier(event as never)) event.stopPropagation();
    });
  }
}

/** A click on the selected element leaves it selected: it often only ends the typing of its label, and the panes belong to it. */
export const keepSelectionModule = {
  __init__: ['keepSelection'],
  keepSelection: ['type', KeepSelection],
};
