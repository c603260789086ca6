import type BpmnFactory from 'bpmn-js/lib/features/modeling/BpmnFactory';
import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import type CommandHandler from 'diagram-js/lib/command/CommandHandler';
import type CommandStack from 'diagram-js/lib/command/CommandStack';
import type { BpmnCommandDescriptor } from '../../shared/commands/BpmnCommandFactory';

export interface Tools {
  /** `values` or `fields` become its children. */
  create(
    type: string,
    parent: ModdleElement | undefined,
    attributes: Record<string, unknown> & { values?: ModdleElement[]; fields?: ModdleElement[] },
  ): ModdleElement;
}

/** Reads the diagram and says what is to be done; changes nothing. */
export type Plan<Context> = (context: Context, tools: Tools) => BpmnCommandDescriptor[];

/** A command that consists of others: the whole plan stands before the first of them runs, and one undo takes all back. */
export function createCompositeHandler<Context>(plan: Plan<Context>) {
  return class implements CommandHandler {
    static readonly $inject = ['commandStack', 'bpmnFactory'];

    constructor(
      private readonly commandStack: CommandStack,
      private readonly bpmnFactory: BpmnFactory,
    ) {}

    preExecute(context: Context): void {
      for (const { cmd, context: part } of plan(context, this.getTools())) this.commandStack.execute(cmd, part);
    }

    private getTools(): Tools {
      return {
        create: (type, parent, attributes) => {
          const object = this.bpmnFactory.create(type, attributes);
          object.$parent = parent;
          for (const child of attributes.values ?? attributes.fields ?? []) child.$parent = object;
          return object;
        },
      };
    }
  };
}
