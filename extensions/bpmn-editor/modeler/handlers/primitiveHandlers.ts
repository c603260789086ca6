/*
 * Carries out the changes to the model that the composite plans are made of, and takes them back.
 * Each `execute` keeps in its context what `revert` needs, so the handlers themselves hold no
 * state of a command. The elements they return are those to be drawn again. Where an id changes,
 * the registry of ids in `moddle` is changed with it, in both directions.
 */
import type { Element, Moddle, ModdleElement } from 'bpmn-js/lib/model/Types';
import type CommandHandler from 'diagram-js/lib/command/CommandHandler';
import type { CommandContexts } from '../../shared/commands/BpmnCommandFactory';

type Context<Name extends keyof CommandContexts> = CommandContexts[Name] & { oldValues?: Record<string, unknown> };

/** Sets properties of one object. A process and the like are known by their ids, which follow. */
export class UpdateBusinessObjectHandler implements CommandHandler {
  static readonly $inject = ['moddle'];

  constructor(private readonly moddle: Moddle) {}

  execute(context: Context<'UpdateBusinessObjectHandler'>): Element[] {
    const { element, businessObject, properties } = context;
    if (!element) throw new Error('element required');
    if (!businessObject) throw new Error('businessObject required');
    // Read before anything is written. A property that was not set is kept as undefined, so that
    // undo clears it again.
    context.oldValues ??= Object.fromEntries(Object.keys(properties).map((name) => [name, businessObject.get(name)]));
    return this.write(context, properties);
  }

  revert(context: Context<'UpdateBusinessObjectHandler'>): Element[] {
    return this.write(context, context.oldValues!);
  }

  private write({ element, businessObject }: CommandContexts['UpdateBusinessObjectHandler'], values: Record<string, unknown>): Element[] {
    const { ids } = this.moddle;
    // Only an object that the registry knows under its present id counts. Others, whose id was
    // never claimed, just get the new value.
    const isRenamed = 'id' in values && ids.assigned(businessObject.id) === businessObject;
    if (isRenamed) ids.unclaim(businessObject.id);
    for (const [name, value] of Object.entries(values)) businessObject.set(name, value);
    // Has to come after the loop, since `businessObject.id` is the new id only then; the old one
    // had to be released before it.
    if (isRenamed) ids.claim(businessObject.id, businessObject);
    return [element];
  }
}

export class UpdateBusinessObjectListHandler implements CommandHandler {
  execute(context: CommandContexts['UpdateBusinessObjectListHandler'] & { previousList?: ModdleElement[] }): Element[] {
    const { element, currentObject, propertyName, objectsToAdd = [], objectsToRemove = [] } = context;
    if (!currentObject) throw new Error('currentObject required');
    if (!propertyName) throw new Error('propertyName required');
    const list: ModdleElement[] = currentObject.get(propertyName);
    context.previousList = list;
    // Builds a new array rather than changing the old one, which `revert` puts back as it was.
    // Added objects go to the end.
    currentObject.set(propertyName, [...list.filter((object) => !objectsToRemove.includes(object)), ...objectsToAdd]);
    return [element];
  }

  revert(context: CommandContexts['UpdateBusinessObjectListHandler'] & { previousList?: ModdleElement[] }): Element[] {
    context.currentObject.set(context.propertyName, context.previousList);
    return [context.element];
  }
}

/** The definitions are no element of the canvas: nothing is drawn anew. */
export class UpdateDefinitionHandler implements CommandHandler {
  static readonly $inject = ['moddle'];

  constructor(private readonly moddle: Moddle) {}

  execute(context: CommandContexts['UpdateDefinitionHandler'] & { oldId?: string }): Element[] {
    context.oldId = context.element.id;
    // A blank id keeps the present one, which is then released and claimed again.
    return this.rename(context.element, context.newDefinitionId?.trim() ? context.newDefinitionId : context.oldId!);
  }

  revert({ element, oldId }: CommandContexts['UpdateDefinitionHandler'] & { oldId?: string }): Element[] {
    return this.rename(element, oldId!);
  }

  private rename(definitions: ModdleElement, id: string): Element[] {
    this.moddle.ids.unclaim(definitions.id);
    definitions.id = id;
    this.moddle.ids.claim(id, definitions);
    return [];
  }
}
