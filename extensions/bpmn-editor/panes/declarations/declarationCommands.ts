/*
 * Registers three commands that return declaration texts, one for each builder in
 * `declarationBuilders`. A command loads the builders, gets the model of the given document,
 * determines the element and passes both on.
 */
import type { CommandTable } from '../../../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import type { BpmnDocumentModel } from '../../document/BpmnDocumentModel';
import { BPMN_DOCUMENT_TYPE } from '../../documentType';

/**
 * Used only as a type, so it does not load the builders. That is left to the dynamic import when a
 * command runs.
 */
type Builders = typeof import('./declarationBuilders')['declarationBuilders'];

/** Texts that tell the script editors which names the engine offers to the scripts of an element. */
export const declarationCommands: CommandTable = {
  'bpmn.editor.getDefaultJavaScriptDeclarationFile': build('default'),
  'bpmn.editor.getDataObjectJavaScriptDeclarationFile': build('dataObject'),
  'bpmn.editor.getTriggerValueByEventJavaScriptDeclarationFile': build('triggerValue'),
};

function build(kind: keyof Builders): CommandTable[string] {
  return {
    // Without a document the comparison fails as well, so the command is disabled.
    enabled: (_halvek, editorDocument?: EditorDocument) => editorDocument?.documentType === BPMN_DOCUMENT_TYPE,
    /** Without an id for the only selected element. */
    async run({ editors }: Halvek, editorDocument: EditorDocument, elementId?: string): Promise<string> {
      const { declarationBuilders } = await import('./declarationBuilders');
      const { elements, selection } = (await editors.getEditorDocumentModel(editorDocument)) as BpmnDocumentModel;
      // An empty id counts as none. If this gives null, the default and data object texts can
      // still be built, but the builder for trigger values asserts an element.
      const element = elementId ? elements.getById(elementId) : selection.getOnlyElementOrNull();
      return declarationBuilders[kind](editorDocument.uri, elements.getAllElements(), element);
    },
  };
}
