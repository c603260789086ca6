import type { DialogFormData } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';

/** By what it was typed for. */
const unsent = new Map<string, DialogFormData>();

/** What was typed into a dialog and the engine did not take: the next one starts with it. */
export const getUnsent = (id: string): DialogFormData => unsent.get(id) ?? {};

/** Runs a command of the engine with what was typed into the dialog of this title. */
export async function sendTyped(
  { commands, engines }: Halvek,
  { id, title, formData = {} }: { id: string; title: string; formData?: DialogFormData },
  command: string,
  args: { engineUrl: string; [name: string]: unknown },
): Promise<void> {
  unsent.set(id, formData);
  try {
    if (!commands.isCommandEnabled(command, [args]))
      throw new Error(`The engine "${engines.getEngineName(args.engineUrl)}" is not connected.`);
    await commands.executeCommand(command, [args]);
  } catch (cause) {
    throw new Error(`${title} failed: ${(cause as Error).message}`, { cause });
  }
  unsent.delete(id);
}
