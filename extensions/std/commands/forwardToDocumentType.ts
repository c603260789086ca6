import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';

type CommandRow = CommandTable[string];

/**
 * A command that every document type may answer in its own way: its extension registers `command`, a dot and the name of the type. Without
 * that the command is disabled. It is meant for the given document or else for the focused one, and hands it on when `takesDocument` is true.
 */
export function forwardToDocumentType(command: string, search: CommandRow['search'], takesDocument = false): CommandRow {
  const findTarget = ({ editors }: Halvek, editorDocument?: EditorDocument) => editorDocument ?? editors.getFocusedEditorDocument();
  return {
    search,
    enabled(halvek, editorDocument?: EditorDocument) {
      const target = findTarget(halvek, editorDocument);
      return target !== null && isRunnable(halvek, `${command}.${target.documentType}`);
    },
    run(halvek, editorDocument?: EditorDocument) {
      const target = findTarget(halvek, editorDocument)!;
      halvek.commands.executeCommand(`${command}.${target.documentType}`, takesDocument ? [target] : []);
    },
  };
}

/** Asks only for what is there: the check of an unknown command is reported as an error. */
export function isRunnable({ commands }: Halvek, command: string, args: unknown[] = []): boolean {
  return commands.isRegistered(command) && commands.isCommandEnabled(command, args);
}
