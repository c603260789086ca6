import type { Connection, Element, Shape } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import CommandInterceptor from 'diagram-js/lib/command/CommandInterceptor';
import type CommandStack from 'diagram-js/lib/command/CommandStack';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
import { selfAndAllChildren } from 'diagram-js/lib/util/Elements';

interface Event {
  context: { shape?: Shape; oldShape?: Shape };
}

interface Context {
  elements: Element[];
  parents?: Element['parent'][];
}

const beforeTheKit = 2000;

/**
 * A call activity that another program drew with its contents shows a process that others may call as well. When it is deleted or becomes
 * something else, the contents go from the canvas, and stay in the process. Copies of it are without them.
 */
export class ForeignCalls extends CommandInterceptor {
  static override readonly $inject = ['eventBus', 'canvas', 'commandStack'];

  constructor(eventBus: EventBus, canvas: Canvas, commandStack: CommandStack) {
    super(eventBus);
    commandStack.register('elements.hide', createHideHandler(canvas));
    this.preExecute(['shape.delete', 'shape.replace'], beforeTheKit, ({ context: { shape, oldShape = shape } }: Event) => {
      if (!is(oldShape!, 'bpmn:CallActivity')) return;
      const elements = getContents(oldShape!);
      if (elements.length > 0) commandStack.execute('elements.hide', { elements });
    });
    eventBus.on('copyPaste.createTree', ({ element, children }: { element: Element; children: Element[] }) => {
      if (is(element, 'bpmn:CallActivity')) children.length = 0;
    });
  }
}

/** Lines first. */
function getContents(call: Shape): Element[] {
  const shapes = selfAndAllChildren(call.children as Shape[], true) as Shape[];
  const lines = new Set(shapes.flatMap(({ incoming = [], outgoing = [] }) => [...incoming, ...outgoing] as Connection[]));
  const labels = [...lines].flatMap(({ labels = [] }) => labels as unknown as Shape[]);
  return [...lines, ...labels, ...shapes];
}

const createHideHandler = (canvas: Canvas) => ({
  execute(context: Context) {
    context.parents = context.elements.map(({ parent }) => parent);
    for (const element of context.elements)
      if ('waypoints' in element) canvas.removeConnection(element as never);
      else canvas.removeShape(element as never);
    return [];
  },
  revert({ elements, parents }: Context) {
    for (const [index, element] of [...elements.entries()].reverse())
      if ('waypoints' in element) canvas.addConnection(element as never, parents![index] as never);
      else canvas.addShape(element as never, parents![index] as never);
    return [];
  },
});
