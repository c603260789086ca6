import type CommandHandler from 'diagram-js/lib/command/CommandHandler';

/** Whatever the function executes is one step. */
export class StepHandler implements CommandHandler {
  preExecute({ run }: { run(): void }): void {
    run();
  }
}
