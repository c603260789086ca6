import type { Moddle, ModdleElement } from 'bpmn-js/lib/model/Types';
import type EventBus from 'diagram-js/lib/core/EventBus';

/** Earlier than the kit's own rules, which would leave it out. */
const priority = 3000;

/** Copying an element, or making another kind of it, also takes along what other programs wrote into it. */
export class CompleteCopies {
  static readonly $inject = ['eventBus', 'moddle'];

  constructor(eventBus: EventBus, moddle: Moddle) {
    eventBus.on('moddleCopy.canCopyProperties', priority, ({ sourceElement, targetElement }: Record<string, ModdleElement>) => {
      Object.assign(targetElement.$attrs, sourceElement.$attrs);
    });
    eventBus.on('moddleCopy.canCopyProperty', priority, ({ property }: { property?: ModdleElement }) =>
      property?.$descriptor?.isGeneric ? copyForeignElement(moddle, property) : undefined,
    );
  }
}

function copyForeignElement(moddle: Moddle, element: ModdleElement): ModdleElement {
  const { $type, $children, ...properties } = element;
  const copy = moddle.createAny($type, element.$descriptor.ns.uri, properties);
  if ($children)
    copy.$children = $children.map((child: ModdleElement) => Object.assign(copyForeignElement(moddle, child), { $parent: copy }));
  return copy;
}
