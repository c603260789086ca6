/*
 * Takes the drawn contents of a call activity off the canvas before the activity is deleted or
 * replaced. Flows that cross its border are deleted through modeling, while the rest goes through
 * a command of its own that works on the canvas alone, so one undo brings back both. Copying drops
 * the contents separately, while the copy tree is built.
 */
import type Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { Connection, Element, Parent, Shape } from 'bpmn-js/lib/model/Types';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import CommandInterceptor from 'diagram-js/lib/command/CommandInterceptor';
import type CommandStack from 'diagram-js/lib/command/CommandStack';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
import { selfAndAllChildren } from 'diagram-js/lib/util/Elements';
import { uniq } from 'es-toolkit';

interface Event {
  context: { shape?: Shape; oldShape?: Shape };
}

interface Context {
  elements: Element[];
  places?: [parent: Parent, index: number][];
}

const beforeTheKit = 2000;

/**
 * A call activity that another program drew with its contents shows a process that others may call as well. When it is deleted or becomes
 * something else, the contents go from the canvas, and stay in the process. Copies of it are without them.
 */
export class ForeignCalls extends CommandInterceptor {
  static override readonly $inject = ['eventBus', 'canvas', 'commandStack', 'modeling'];

  constructor(eventBus: EventBus, canvas: Canvas, commandStack: CommandStack, modeling: Modeling) {
    super(eventBus);
    commandStack.register('elements.hide', createHideHandler(canvas));
    // A deletion has only shape, a replacement has oldShape, and the default covers both.
    this.preExecute(['shape.delete', 'shape.replace'], beforeTheKit, ({ context: { shape, oldShape = shape } }: Event) => {
      if (!is(oldShape!, 'bpmn:CallActivity')) return;
      const contents = selfAndAllChildren(oldShape!.children as Shape[], true) as Shape[];
      const lines = new Set(contents.flatMap(({ incoming = [], outgoing = [] }) => [...incoming, ...outgoing] as Connection[]));
      // A line from a child to the call activity itself counts as crossing too, since contents
      // holds only what is inside.
      const isWithin = ({ source, target }: Connection) => [source, target].every((end) => contents.includes(end as Shape));
      for (const line of lines) if (!isWithin(line)) modeling.removeConnection(line); // as with any element
      // what belongs to others or lies in them comes first
      const elements = [...lines, ...contents.reverse()].flatMap((element) => [...(element.labels as unknown as Element[]), element]);
      // Labels can be listed twice, as children and by their owner, and crossing lines have lost
      // their parent by now. Either would fail in the handler, which needs a parent for each
      // element.
      commandStack.execute('elements.hide', { elements: uniq(elements).filter(({ parent }) => parent) });
    });
    eventBus.on('copyPaste.createTree', ({ element, children }: { element: Element; children: Element[] }) => {
      // Emptied in place, because the caller goes on with this same array.
      if (is(element, 'bpmn:CallActivity')) children.length = 0;
    });
  }
}

const createHideHandler = (canvas: Canvas) => ({
  execute(context: Context) {
    // Each index is read just before its own removal, so it counts only the siblings still there:
    // two neighbours at 0 and 1 are both noted as 0.
    context.places = context.elements.map((element) => {
      const parent = element.parent as Parent;
      const index = parent.children.indexOf(element);
      if ('waypoints' in element) canvas.removeConnection(element as never);
      else canvas.removeShape(element as never);
      return [parent, index];
    });
    return context.elements;
  },
  revert({ elements, places }: Context) {
    // Backwards, so that each index fits again: the second neighbour returns to 0, then the first
    // to 0, which pushes the second to 1. Parents also return before their children.
    for (const [index, element] of [...elements.entries()].reverse())
      if ('waypoints' in element) canvas.addConnection(element as never, ...(places![index] as [never, number]));
      else canvas.addShape(element as never, ...(places![index] as [never, number]));
    return elements;
  },
});
