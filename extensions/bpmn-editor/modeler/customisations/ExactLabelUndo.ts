/*
 * Remembers in the context of each label change whether the name was undefined, and restores that
 * once the change is reverted.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import CommandInterceptor from 'diagram-js/lib/command/CommandInterceptor';
import type EventBus from 'diagram-js/lib/core/EventBus';

interface Event {
  context: { element: Element; hadNoName?: boolean };
}

/** The kit would give an element without a name an empty one. */
export class ExactLabelUndo extends CommandInterceptor {
  static override readonly $inject = ['eventBus'];

  constructor(eventBus: EventBus) {
    super(eventBus);
    this.execute('element.updateLabel', ({ context }: Event) => {
      // Read before the kit writes the new name, and again on redo. An empty string counts as a
      // name.
      context.hadNoName = context.element.businessObject.get('name') === undefined;
    });
    this.reverted('element.updateLabel', ({ context }: Event) => {
      if (context.hadNoName) context.element.businessObject.set('name', undefined);
    });
  }
}
