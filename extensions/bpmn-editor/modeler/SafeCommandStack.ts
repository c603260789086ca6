import UpdateCategoryValueRefsBehavior from 'bpmn-js/lib/features/modeling/behavior/UpdateCategoryValueRefsBehavior';
import UpdateFlowNodeRefsBehavior from 'bpmn-js/lib/features/modeling/behavior/UpdateFlowNodeRefsBehavior';
import CommandStack, { type CommandContext, type CommandStackAction, type CurrentExecution } from 'diagram-js/lib/command/CommandStack';
import type { Element } from 'diagram-js/lib/model/Types';
import type { Injector } from 'didi';

/** What the kit keeps to itself. */
interface Internals {
  _injector: Injector;
  _currentExecution: CurrentExecution;
  _stack: CommandStackAction[];
  _stackIdx: number;
}

/**
 * After an exception the kit's own stack believes for good to be inside the failed command: edits are drawn and never reported again, so
 * that nobody saves them. This one takes back what the command had done, and goes on.
 */
export class SafeCommandStack extends CommandStack {
  /** The last command that holds: the same again whenever undo or redo leads back here. */
  get position(): CommandStackAction['id'] | null {
    const { _stack, _stackIdx } = this as unknown as Internals;
    return _stack[_stackIdx]?.id ?? null;
  }

  override execute(command: string, context: CommandContext): void {
    this.guard(() => super.execute(command, context));
  }

  override undo(): void {
    this.guard(() => super.undo());
  }

  override redo(): void {
    this.guard(() => super.redo());
  }

  /** The kit copies the whole list for each element of a pool that moves. */
  _markDirty(elements?: Element | Element[]): void {
    const { dirty } = (this as unknown as Internals)._currentExecution;
    for (const element of [elements ?? []].flat()) dirty.push(element);
  }

  private guard(run: () => void): void {
    const internals = this as unknown as Internals;
    const execution = internals._currentExecution;
    const isNested = execution.actions.length > 0; // its outer command is guarded
    try {
      run();
    } catch (error) {
      if (isNested) throw error;
      const failed = execution.actions[0]?.id;
      execution.actions.length = 0;
      execution.dirty.length = 0; // what could not be drawn
      execution.atomic = false;
      if (failed !== undefined && internals._stack[internals._stackIdx]?.id === failed) super.undo();
      internals._stack.length = internals._stackIdx + 1;
      // what keeps the lists of lanes and groups may wait for the end of the failed command for good
      for (const behavior of [UpdateFlowNodeRefsBehavior, UpdateCategoryValueRefsBehavior]) internals._injector.instantiate(behavior);
      throw error;
    }
  }
}
