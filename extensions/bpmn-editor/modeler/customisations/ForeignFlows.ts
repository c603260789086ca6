import type { Connection, Shape } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import CommandInterceptor from 'diagram-js/lib/command/CommandInterceptor';
import type EventBus from 'diagram-js/lib/core/EventBus';

interface Event {
  context: { shapes: Shape[]; newParent?: Shape; newHost?: Shape; closure: { allConnections: Record<string, Connection> } };
}

const beforeTheKit = 2000;

/** After each move the kit deletes the flows that it would not draw itself. This keeps them while everything stays within its parent. */
export class ForeignFlows extends CommandInterceptor {
  static override readonly $inject = ['eventBus'];

  constructor(eventBus: EventBus) {
    super(eventBus);
    const moves = new WeakSet<object>();
    this.preExecute('elements.move', beforeTheKit, ({ context }: Event) => {
      const { shapes, newParent, newHost } = context;
      const staysWithin = (shape: Shape) => (!newParent || newParent === shape.parent) && (!newHost || newHost === shape.host);
      if (shapes.every((shape) => is(shape, 'bpmn:Artifact') || staysWithin(shape))) moves.add(context); // notes lie on the canvas itself
    });
    this.postExecuted('elements.move', beforeTheKit, ({ context }: Event) => {
      if (moves.has(context)) context.closure.allConnections = {};
    });
  }
}
