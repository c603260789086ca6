/*
 * Puts checks, performance marks and error reports around the plain command manager. Every
 * execution first asks whether the command is enabled, with the same arguments that the handler
 * will get. After that there are two ways: one throws on failure, the other returns a result
 * object. A check that itself fails counts as not enabled and opens an error notification, from
 * which the user can reach a dialog with the full text to copy.
 */
import debug from 'debug';
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { Performance } from '../../base/Performance';
import { writeJson } from '../../base/writeJson';
import type { DialogManager } from '../dialogs/DialogManager';
import type { NotificationManager } from '../notifications/NotificationManager';
import type { ClickEvent, CommandContext } from './CommandContext';
import {
  type CommandDescription,
  type CommandEnabledPredicate,
  type CommandExecutionResult,
  type CommandHandler,
  CommandManager,
  type CommandRecord,
} from './CommandManager';

const log = debug('/CommandMediator');

/** Runs named operations for menus, bars, keys, links and code. */
export class CommandMediator extends AbstractEmitter<Record<never, []>> {
  /**
   * Created here and kept private, so commands are reached through the checks of this class.
   */
  private readonly commandManager = new CommandManager();

  constructor(
    private readonly dialog: DialogManager,
    private readonly performance: Performance,
    private readonly notifications: NotificationManager,
  ) {
    super();
  }

  /** The command search does not list it. */
  register(name: string, handler: CommandHandler, enabled?: CommandEnabledPredicate | null): void {
    this.commandManager.register(name, handler, enabled);
  }

  /** The handler gets the `CommandContext` first; it is undefined when code executes the command without one. */
  registerWithContext(name: string, handler: CommandHandler, enabled?: CommandEnabledPredicate | null): void {
    this.commandManager.register(name, handler, enabled, true);
  }

  /** Without a description one is made from the name. */
  registerInCommandSearch(name: string, handler: CommandHandler, enabled?: CommandEnabledPredicate | null, withContext?: boolean): void;
  registerInCommandSearch(
    name: string,
    description: CommandDescription,
    handler: CommandHandler,
    enabled?: CommandEnabledPredicate | null,
    withContext?: boolean,
  ): void;
  registerInCommandSearch(name: string, ...args: unknown[]): void {
    this.commandManager.registerInCommandSearch(name, ...args);
  }

  registerInCommandSearchWithContext(
    name: string,
    description: CommandDescription,
    handler: CommandHandler,
    enabled: CommandEnabledPredicate | null = null,
  ): void {
    // The null default for `enabled` holds its place, so that the final true lands on the context
    // flag.
    this.commandManager.registerInCommandSearch(name, description, handler, enabled, true);
  }

  /** Gives what the handler returns, without waiting for it. Throws when the command is not enabled or fails. */
  executeCommand<Result = unknown>(name: string, args: unknown[] = [], context?: CommandContext): Result {
    log('%s (%s)', name, context?.type ?? 'code');
    this.performance.mark(`halvek:executeCommand ${name} #start`);
    // Stands outside the try block, so a refused command throws without being logged as failed. It
    // then leaves a start mark without an end mark.
    this.assertEnabled(name, args);
    try {
      // For an asynchronous handler this is the promise: the end mark tells when the handler
      // returned, not when its work was done, and a later rejection is left to the caller.
      const result = this.commandManager.executeCommand(name, args, context) as Result;
      this.performance.mark(`halvek:executeCommand ${name} #end`);
      return result;
    } catch (error) {
      console.error(`Command '${name}' failed:`, error);
      throw error;
    }
  }

  tryToExecuteCommand(name: string, args: unknown[] = [], context?: CommandContext): CommandExecutionResult {
    this.performance.mark(`halvek:tryToExecuteCommand ${name} #start`);
    // `tryTo` turns errors into results, so the end mark is set after a failure as well.
    const result = this.tryTo(name, args, context);
    this.performance.mark(`halvek:tryToExecuteCommand ${name} #end`);
    return result;
  }

  /** False for an unknown command and for a failing check, which are also reported. */
  isCommandEnabled(name: string, args: unknown[] = []): boolean {
    try {
      // The manager throws for an unknown name, just as a failing predicate does.
      return this.commandManager.isCommandEnabled(name, args);
    } catch (error) {
      this.reportFailingCheck(name, error as Error);
      return false;
    }
  }

  isRegistered(name: string): boolean {
    return this.commandManager.isCommandRegistered(name);
  }

  getCommands(): CommandRecord[] {
    return this.commandManager.getCommands();
  }

  getEnabledCommandsVisibleInSearch(): CommandRecord[] {
    // The predicates are asked without arguments here, so those of searchable commands must cope
    // with that.
    return this.getCommands().filter(({ name, visibleInSearch }) => visibleInSearch && this.isCommandEnabled(name));
  }

  /** `onClick={getClickHandler()('std.window.new')}` */
  getClickHandler(): (name: string, args?: unknown[]) => (event: ClickEvent) => void {
    return (name, args = []) => {
      // Checked when the handler is made, not at the click, so a wrong call shows up as soon as
      // the component is drawn.
      if (!Array.isArray(args)) throw new Error(`Expected \`commandArgs\` to be omitted or an Array, got ${writeJson(args, 0)}`);
      return (mouseEvent) => {
        this.executeCommand(name, args, { type: 'mouse', mouseEvent });
      };
    };
  }

  /**
   * Completes when the dialog has closed, whichever way it was answered.
   */
  async showCopyErrorDialog(title: string, text: string): Promise<void> {
    await this.dialog.open(
      {
        title,
        content: { type: 'text_input', id: 'error', value: text, readonly: true, focus: true, multiline: text.includes('\n') },
        actions: [
          { label: 'Close', response: 'close', cancel: true },
          { label: 'Copy & Close', response: 'copyAndClose', default: true },
        ],
      },
      async ({ response }) => {
        // Runs as the dialog's validator, so the text is copied before the dialog closes. If the
        // copying fails, the dialog stays open. A cancellation has no response and just closes it.
        if (response === 'copyAndClose') await navigator.clipboard.writeText(text);
        return { closeDialog: true };
      },
    );
  }

  private tryTo(name: string, args: unknown[], context?: CommandContext): CommandExecutionResult {
    try {
      // Has its own try block so that a refusal becomes a result without being logged as a failed
      // command.
      this.assertEnabled(name, args);
    } catch (error) {
      return { success: false, error };
    }
    const result = this.commandManager.tryToExecuteCommand(name, args, context);
    if (!result.success) console.error(`Command '${name}' failed:`, result.error);
    return result;
  }

  /**
   * Covers unknown names too, since those count as not enabled. The caller gets this general
   * error, while the suggestion of a similar name appears in the notification.
   */
  private assertEnabled(name: string, args: unknown[]): void {
    // without the arguments: they may hold a text of the user or a login
    if (!this.isCommandEnabled(name, args)) throw new Error(`Executed command is not enabled: ${name}`);
  }

  /** Menus and bars check again at every rebuild: as long as a report stands there, it is not repeated. */
  private reportFailingCheck(name: string, error: Error): void {
    const message = `An error occurred during isCommandEnabled('${name}'): ${error.message}`;
    // Compares only the beginning, because the content goes on with a stack that may differ from
    // one check to the next.
    if (this.notifications.getViewData().notifications.some(({ options }) => String(options.content).startsWith(message))) return;
    const text = `${message}\n${error.stack}`;
    console.error(text);
    this.notifications.open(
      { type: 'error', content: text, source: name, actions: [{ label: 'Show Error', action: 'open-dialog' }] },
      (response) => {
        // The response is either the string 'close' or an object with an action, so the string has
        // to be ruled out first.
        if (response === 'close' || response.action !== 'open-dialog') return;
        void this.showCopyErrorDialog(`isCommandEnabled('${name}') Error`, text);
      },
    );
  }
}
