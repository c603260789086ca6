/*
 * Offers the declarations for the expression editor as a command, which takes a document and
 * returns text.
 */
import type { CommandTable } from '../../../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../../../workbench/editors/EditorDocument';
import type { EngineDebuggerDocumentModel } from '../../document/EngineDebuggerDocumentModel';

export const declarationCommands: CommandTable = {
  'engineDebugger.getDefaultJavaScriptDeclarationFile': {
    async run({ editors }, editorDocument: EditorDocument): Promise<string> {
      const model = (await editors.getEditorDocumentModel(editorDocument)) as EngineDebuggerDocumentModel;
      // Imported when the command runs, so loading the extension does not require the builder.
      return (await import('./buildDeclarations')).buildDeclarations(model);
    },
  },
};
