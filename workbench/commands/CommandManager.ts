/*
 * Keeps the command records and runs their handlers. Both ways of registering end in one private
 * method, which checks the name and fills in a missing description or predicate, so a stored
 * record is complete. Running and checking look the record up by name and throw for an unknown
 * one. Whether a command is enabled is not checked before it runs; that is up to the caller.
 */
import { suggestClosestName } from '../../base/suggestClosestName';
import type { CommandContext } from './CommandContext';

/** Declares the arguments that it takes; a handler that was registered with context gets that first. */
export type CommandHandler = (...args: never[]) => unknown;
/** Answers at once, from the state at hand: it is asked at every rebuild of a menu or bar. */
export type CommandEnabledPredicate = (...args: never[]) => unknown;
export type CommandDescription = string | string[];

export interface CommandRecord {
  name: string;
  /** The label in the command search. */
  description: string;
  visibleInSearch: boolean;
  callbackFn(...args: unknown[]): unknown;
  enabledPredicateFn(...args: unknown[]): unknown;
  /**
   * Tells whether `callbackFn` takes the context as its first argument.
   */
  expectsCommandContext: boolean;
}

export type CommandExecutionResult = { success: true; returnValue: unknown } | { success: false; error: unknown };

const VALID_COMMAND_NAME_CHARACTERS = ['a-z', '0-9', '-', '_', '.', 'A-Z'];

/** The commands by name. They are never removed or replaced. */
export class CommandManager {
  static readonly HALVEK_COMMAND_PREFIX_REGEX = /^std\./;

  private readonly commands = new Map<string, CommandRecord>();

  isCommandRegistered(name: string): boolean {
    return this.commands.has(name);
  }

  getCommands(): CommandRecord[] {
    return [...this.commands.values()];
  }

  executeCommand(name: string, args: unknown[] = [], context?: CommandContext): unknown {
    const { callbackFn, expectsCommandContext } = this.getCommand(name);
    // With args [1, 2] the handler gets (context, 1, 2) or (1, 2). A missing context is still
    // passed, as undefined, so that the arguments keep their places.
    return expectsCommandContext ? callbackFn(context, ...args) : callbackFn(...args);
  }

  tryToExecuteCommand(name: string, args: unknown[] = [], context?: CommandContext): CommandExecutionResult {
    // An unknown name ends up as a failure too. A handler that returns a promise counts as
    // successful, even if that promise rejects later.
    try {
      return { success: true, returnValue: this.executeCommand(name, args, context) };
    } catch (error) {
      return { success: false, error };
    }
  }

  isCommandEnabled(name: string, args: unknown[] = []): boolean {
    // Any truthy answer enables the command; a promise would therefore always do so.
    return Boolean(this.getCommand(name).enabledPredicateFn(...args));
  }

  register(name: string, handler: CommandHandler, enabled?: CommandEnabledPredicate | null, expectsContext = false): void {
    this.add(name, null, false, handler, enabled, expectsContext);
  }

  /** See the mediator for the forms of the arguments. */
  registerInCommandSearch(name: string, ...args: unknown[]): void {
    if (args.length === 0) return;
    // A single argument is taken for the handler. An empty array counts as a description, and the
    // label is then made from the name.
    const hasDescription = args.length > 1 && (typeof args[0] === 'string' || Array.isArray(args[0]));
    if (args.length > 1 && !hasDescription && typeof args[0] !== 'function')
      throw new Error(`Failed registering command '${name}': ${args.join(',')}`);
    // The leading null lines up both forms: (handler, enabled) becomes (null, handler, enabled).
    const [description, handler, enabled, expectsContext] = hasDescription ? args : [null, ...args];
    this.add(
      name,
      description as CommandDescription | null,
      true,
      handler as CommandHandler,
      enabled as CommandEnabledPredicate | undefined,
      expectsContext === true,
    );
  }

  private add(
    name: string,
    description: CommandDescription | null,
    visibleInSearch: boolean,
    handler: CommandHandler,
    enabled: CommandEnabledPredicate | null | undefined,
    expectsCommandContext: boolean,
  ): void {
    if (/[^a-z0-9\-_.]/i.test(name)) {
      const valid = VALID_COMMAND_NAME_CHARACTERS.map((characters) => `"${characters}"`).join(', ');
      throw new Error(`Command name is not valid: ${name} (valid characters are ${valid})`);
    }
    // Replacing a command silently would change what existing menus and keys run.
    if (this.commands.has(name)) throw new Error(`Command already registered: ${name}`);
    // Several labels become one text with a line for each: ['Save', 'Store'] gives "Save\nStore".
    // Without a predicate the command is always enabled.
    this.commands.set(name, {
      name,
      description: [description ?? []].flat().join('\n') || deriveDescription(name),
      visibleInSearch,
      callbackFn: handler as CommandRecord['callbackFn'],
      enabledPredicateFn: (enabled as CommandRecord['enabledPredicateFn'] | null | undefined) ?? (() => true),
      expectsCommandContext,
    });
  }

  private getCommand(name: string): CommandRecord {
    const command = this.commands.get(name);
    if (command) return command;
    throw new Error(`Command '${name}' is not registered. Did you mean '${suggestClosestName(name, [...this.commands.keys()])}'?`);
  }
}

/** "std.editor.saveFocusedDocument" gives "Editor: Save focused document". */
function deriveDescription(name: string): string {
  // Only the first part goes before the colon: "std.window.zoom-in.fast" gives "Window: Zoom in
  // fast".
  const [first = '', ...rest] = name.replace(CommandManager.HALVEK_COMMAND_PREFIX_REGEX, '').split('.');
  const text = rest
    .join(' ')
    .replaceAll('-', ' ')
    .replace(/[A-Z]/g, (letter) => ` ${letter}`)
    .toLowerCase();
  return `${capitalize(first)}: ${capitalize(text)}`;
}

const capitalize = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);
