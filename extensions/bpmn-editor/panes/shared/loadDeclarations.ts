import type { EditorDocument } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';

export type DeclarationKind = 'Default' | 'DataObject' | 'TriggerValueByEvent';

/**
 * For `declarationFiles` of a code editor: the names that a script of the element may use, read when the editor gets the focus. Without an
 * element it is the only selected one.
 */
export function loadDeclarations(
  quarrow: Halvek,
  editorDocument: EditorDocument,
  kinds: DeclarationKind[] = ['Default'],
  elementId?: string,
): () => Promise<string[]> {
  return () =>
    Promise.all(
      kinds.map((kind) =>
        quarrow.commands.executeCommand<Promise<string>>(`bpmn.editor.get${kind}JavaScriptDeclarationFile`, [editorDocument, elementId]),
      ),
    );
}
