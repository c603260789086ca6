/*
 * Hooks into the command stack after a pool is created, relabelled or has its properties changed,
 * and carries the result over to its process. The handlers end in `update`, which issues a further
 * modeling command, so undoing the user's step takes the process change back with it.
 */
import type Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type { Element } from 'bpmn-js/lib/model/Types';
import CommandInterceptor from 'diagram-js/lib/command/CommandInterceptor';
import type EventBus from 'diagram-js/lib/core/EventBus';

interface Event<Context> {
  context: Context;
}

/** The process of a new pool can be executed. It bears the pool's name until it gets one of its own. */
export class PoolProcess extends CommandInterceptor {
  static override readonly $inject = ['eventBus', 'modeling'];

  constructor(
    eventBus: EventBus,
    private readonly modeling: Modeling,
  ) {
    super(eventBus);
    this.postExecuted('shape.create', ({ context: { shape } }: Event<{ shape: Element }>) => {
      const { name, processRef } = shape.businessObject;
      if (processRef) this.update(shape, { isExecutable: true, name: processRef.name || name });
    });
    this.postExecuted('element.updateLabel', ({ context: { element, oldLabel } }: Event<{ element: Element; oldLabel?: string }>) =>
      this.rename(element, oldLabel),
    );
    this.postExecuted('element.updateProperties', ({ context }: Event<{ element: Element; oldProperties: { name?: string } }>) => {
      // Without this check, a change of some other property would give an unnamed process the
      // pool's name.
      if ('name' in context.oldProperties) this.rename(context.element, context.oldProperties.name);
    });
  }

  private rename(element: Element, previousName: string | undefined): void {
    const { name, processRef } = element.businessObject;
    // The process follows only while its name equals the pool's old one, with missing and empty
    // names counting as equal. Pool and process "A" both become "B"; a process called "X" stays
    // "X".
    if (processRef && processRef.name !== name && (processRef.name || '') === (previousName || '')) this.update(element, { name });
  }

  private update(pool: Element, properties: object): void {
    this.modeling.updateModdleProperties(pool, pool.businessObject.processRef, properties);
  }
}
