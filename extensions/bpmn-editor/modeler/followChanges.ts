import type { Element } from 'bpmn-js/lib/model/Types';
import type EventBus from 'diagram-js/lib/core/EventBus';

interface Flow {
  source?: Element | null;
}

interface DrawnElement extends Flow {
  id: string;
  type: string;
  parent?: DrawnElement | null;
  children?: DrawnElement[];
}

/**
 * After each command, the ids of all elements whose marks may be different: those that changed, with what lies in them and has their colour, and
 * those at which a changed flow begins or began. The kit names only the first. Some of the ids may be gone.
 */
export function followChanges(eventBus: EventBus, onChanged: (elementIds: Set<string>) => void): void {
  let ids = new Set<string>();
  const add = ({ id, children = [] }: DrawnElement) => {
    ids.add(id);
    children.forEach(add);
  };
  const addSource = ({ source }: Flow) => source && ids.add(source.id);
  eventBus.on('element.updateId', ({ element }: { element: Element }) => void ids.add(element.id));
  eventBus.on('connection.remove', ({ element }: { element: Flow }) => void addSource(element));
  eventBus.on(
    ['commandStack.connection.reconnect.executed', 'commandStack.connection.reconnect.reverted'],
    ({ context: { oldSource, newSource } }: { context: Record<'oldSource' | 'newSource', Element | undefined> }) => {
      addSource({ source: oldSource });
      addSource({ source: newSource });
    },
  );
  eventBus.on('elements.changed', ({ elements }: { elements: DrawnElement[] }) => {
    elements.forEach(addSource);
    // what lies on a lane belongs to its pool
    new Set(elements.map((element) => (element.type === 'bpmn:Lane' && element.parent) || element)).forEach(add);
    onChanged(ids);
    ids = new Set();
  });
}
