import type { CommandTable } from '../../../workbench/commands/registerCommands';

/** Puts a field of a row on the clipboard. */
export const copyProperty: CommandTable[string] = {
  async run(_, row: object, key: string) {
    const value = row[key as keyof typeof row] as unknown;
    await navigator.clipboard.writeText(typeof value === 'string' ? value : (JSON.stringify(value, null, 2) ?? ''));
  },
};
