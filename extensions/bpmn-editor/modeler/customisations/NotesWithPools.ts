import type { Element, Shape } from 'bpmn-js/lib/model/Types';
import { collectElementsAnnotations } from 'bpmn-js/lib/util/AnnotationUtil';
import { is, isAny } from 'bpmn-js/lib/util/ModelUtil';
import CommandInterceptor from 'diagram-js/lib/command/CommandInterceptor';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
import { getBBox, getEnclosedElements } from 'diagram-js/lib/util/Elements';
import type { Point } from 'diagram-js/lib/util/Types';
import { partition } from 'es-toolkit';

interface Event {
  context: { shapes: Shape[]; delta?: Point; newParent?: Element };
}

const [beforeTheKit, afterTheKit] = [1500, 900];

/**
 * Notes and groups lie on the canvas itself. When a pool or subprocess is dragged or deleted, the kit takes along what lies within it. With this,
 * notes that stick out come along as well, and so does all of it with the arrow keys. A copy has it, too: after a cut it would be gone.
 */
export class NotesWithPools extends CommandInterceptor {
  static override readonly $inject = ['eventBus', 'canvas'];

  constructor(eventBus: EventBus, canvas: Canvas) {
    super(eventBus);
    const isHere = (element: Element) => canvas.findRoot(element) === canvas.getRootElement();
    const withNotes = (shapes: Shape[]): Shape[] => {
      const containers = shapes.filter((shape) => isAny(shape, ['bpmn:Participant', 'bpmn:SubProcess']) && isHere(shape));
      if (containers.length === 0) return shapes;
      const artifacts = (canvas.getRootElement().children as Shape[]).filter((child) => is(child, 'bpmn:Artifact') && 'width' in child);
      const followers = new Set<unknown>([
        ...collectElementsAnnotations(containers).map(({ annotation }) => annotation),
        ...containers.flatMap((container) => Object.values(getEnclosedElements(artifacts as never, getBBox(container as never)))),
      ]);
      return [...new Set([...shapes, ...artifacts.filter((artifact) => followers.has(artifact))])];
    };
    const addNotes = ({ context }: Event) => {
      const { shapes, delta, newParent } = context;
      const isMoved = delta?.x !== 0 || delta.y !== 0; // or they only get another parent
      if (isMoved && (!newParent || isHere(newParent))) context.shapes = withNotes(shapes);
    };
    // a copy is pasted where its first element finds a place, and notes and groups only find the canvas itself
    eventBus.on('copyPaste.canCopyElements', ({ elements }: { elements: Shape[] }) =>
      partition(withNotes(elements), (element) => !is(element, 'bpmn:Artifact')).flat(),
    );
    eventBus.on('shape.move.start', afterTheKit, addNotes); // they are seen moving
    this.preExecute('elements.move', beforeTheKit, addNotes);
  }
}
