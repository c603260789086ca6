import type { Halvek } from '../Halvek';

interface CommandRow {
  run(halvek: Halvek, ...args: never[]): unknown;
  /** Gets the same arguments, but never a context. Without it the command is always enabled. */
  enabled?(halvek: Halvek, ...args: never[]): unknown;
  /** Lists the command in the command search: under these labels, or with true under one that is made from its name. */
  search?: string[] | string | true;
  /** `run` gets the `CommandContext` before the arguments. */
  withContext?: boolean;
}

export type CommandTable = Record<string, CommandRow>;

export function registerCommands(halvek: Halvek, table: CommandTable): void {
  const { commands } = halvek;
  for (const [name, row] of Object.entries(table)) {
    const run = (...args: never[]) => row.run(halvek, ...args);
    const enabled = row.enabled && ((...args: never[]) => row.enabled!(halvek, ...args));
    if (row.search) commands.registerInCommandSearch(name, row.search === true ? [] : row.search, run, enabled, row.withContext);
    else if (row.withContext) commands.registerWithContext(name, run, enabled);
    else commands.register(name, run, enabled);
  }
}
