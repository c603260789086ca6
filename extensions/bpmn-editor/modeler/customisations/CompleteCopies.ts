import type ModdleCopy from 'bpmn-js/lib/features/copy-paste/ModdleCopy';
import type BpmnFactory from 'bpmn-js/lib/features/modeling/BpmnFactory';
import type Modeler from 'bpmn-js/lib/Modeler';
import type { Element, Moddle, ModdleElement } from 'bpmn-js/lib/model/Types';
import type EventBus from 'diagram-js/lib/core/EventBus';

/** Earlier than the kit's own rules, which would leave it out. */
const priority = 3000;
/** Once the copy is there, and before the kit gives it what it refers to. */
const withCopy = 800;

interface PasteEvent {
  /** Of one paste. */
  cache: Record<string, ModdleElement | undefined>;
  descriptor: {
    businessObject: ModdleElement;
    referencedRootElement?: ModdleElement;
    referencedRootElements?: { idx: number; referencedElement?: ModdleElement }[];
  };
}

/** Copying an element, or making another kind of it, also takes along what other programs wrote into it. */
export class CompleteCopies {
  static readonly $inject = ['eventBus', 'moddle', 'bpmnjs', 'bpmnFactory', 'moddleCopy'];

  constructor(eventBus: EventBus, moddle: Moddle, modeler: Modeler, factory: BpmnFactory, moddleCopy: ModdleCopy) {
    eventBus.on('moddleCopy.canCopyProperties', priority, ({ sourceElement, targetElement }: Record<string, ModdleElement>) => {
      Object.assign(targetElement.$attrs, sourceElement.$attrs);
    });
    eventBus.on('moddleCopy.canCopyProperty', priority, ({ property }: { property?: ModdleElement }) =>
      property?.$descriptor?.isGeneric ? copyForeignElement(moddle, property) : undefined,
    );
    // the kit gives ids free, and does not always take them again when an undo or redo brings their elements back: others could get them
    eventBus.on(['shape.added', 'connection.added'], ({ element: { businessObject } }: { element: Element }) => {
      for (const owner of [businessObject, businessObject.processRef])
        if (owner && !moddle.ids.assigned(owner.id)) moddle.ids.claim(owner.id, owner);
    });
    // the kit would give each element a message, signal or error of its own
    eventBus.on('copyPaste.pasteElement', withCopy, ({ cache, descriptor }: PasteEvent) => {
      const { businessObject, referencedRootElement, referencedRootElements = [] } = descriptor;
      const refer = (owner: ModdleElement, original?: ModdleElement) => {
        if (!original) return;
        const isSame = ({ id, name }: ModdleElement) => id === original.id && name === original.name;
        const key = `root element ${original.id}`;
        cache[key] ??=
          modeler.getDefinitions().rootElements.find(isSame) ?? moddleCopy.copyElement(original, factory.create(original.$type) as never);
        owner.set(`${original.$type.slice(5).toLowerCase()}Ref`, cache[key]);
      };
      refer(businessObject.eventDefinitions?.[0] ?? businessObject, referencedRootElement);
      for (const { idx, referencedElement } of referencedRootElements)
        refer(businessObject.extensionElements.values[idx], referencedElement);
      delete descriptor.referencedRootElement;
      delete descriptor.referencedRootElements;
    });
  }
}

function copyForeignElement(moddle: Moddle, element: ModdleElement): ModdleElement {
  const { $type, $children, ...properties } = element;
  const copy = moddle.createAny($type, element.$descriptor.ns.uri, properties);
  if ($children)
    copy.$children = $children.map((child: ModdleElement) => Object.assign(copyForeignElement(moddle, child), { $parent: copy }));
  return copy;
}
